namespace Quorvex;

/// <summary>Yielded by a task to wait for some game time, counted anew from each yield.</summary>
public sealed record Seconds(double Length);
