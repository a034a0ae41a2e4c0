namespace Quorvex;

/// <summary>An article of a stall that the data sheet fills: a shop item, and the one number that its stall shows.</summary>
public sealed record QXShopCommon(int ID, int Value);
