namespace Quorvex;

/// <summary>What a watched video would bring.</summary>
public sealed class KSAdRewards : IWireRecord
{
    public int RewardType;
    public int TrophyRebound;
    public List<QXAdRewardResult> Rewards = [];

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref RewardType);
        io.F(ref TrophyRebound);
        io.Lax(ref Rewards);
    }
}

public struct QXAdRewardResult : IWireRecord
{
    public CoreID CID;
    public int Number;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref CID);
        io.F(ref Number);
    }
}

/// <summary>What a match dropped, with counts.</summary>
public sealed class KSDropResult : IWireRecord
{
    public Dictionary<CoreID, int> Drop2Num = [];

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.Lax(ref Drop2Num);
    }
}

/// <summary>One turn of the wheel. The lists hold a count and the template it counts.</summary>
public sealed class KSFortuneWheelResult : IWireRecord
{
    public int ChestID;
    public int Resource;
    public int Stone;
    public int Bonus;
    public List<List<int>> ChipInfo = [];
    public List<List<int>> MaterialInfo = [];
    public List<List<int>> CardInfo = [];

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref ChestID);
        io.F(ref Resource);
        io.F(ref Stone);
        io.F(ref Bonus);
        io.Lax(ref ChipInfo);
        io.Lax(ref MaterialInfo);
        io.Lax(ref CardInfo);
    }
}

/// <summary>How many of a limited thing are left.</summary>
public struct KSLimitInfo : IWireRecord
{
    public CoreID CID;
    public int remain;
    public int total;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref CID);
        io.F(ref remain);
        io.F(ref total);
    }
}

/// <summary>What the last opened chest held.</summary>
public struct SOpenChestResult()
{
    public int ChestID, Type, Resource, Stone, Bonus;

    // Each entry is a count and what it counts: the player's own entities.
    public List<List<int>> ChipInfo = [], MaterialInfo = [], CardInfo = [];
    public List<AutoGen.ESubscriptionContent> SubscriptionContents = [];
}
