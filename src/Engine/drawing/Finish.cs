namespace Quorvex;

/// <summary>How a part catches the light, and how thick the ink line around it is.</summary>
internal sealed record Finish(float Light, float Dark, float Rim, float Line, float Shade);
