namespace Quorvex;

/// <summary>How much colour a picture keeps; materials name it as their shader.</summary>
internal enum Tone { Full, Faded, Grey }
