namespace Quorvex.Battle;

/// <summary>Base of the conditions that compare a player's number with one of their own.</summary>
public abstract class QXStrCondBasicCount : QXStrategyCond;
