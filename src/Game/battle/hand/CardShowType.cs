namespace Quorvex.Game;

/// <summary>How a player's hand is shown here: played by the viewer, seen, seen from behind, or not at all.</summary>
public enum CardShowType { OPEN_CONTROLLABLE, OPEN, CLOSE, INVISIBLE }
