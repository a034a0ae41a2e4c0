namespace Quorvex.Game;

/// <summary>What a badge can tell of. The names are part of the keys under which the counts are stored.</summary>
[Flags]
public enum ENotifyID
{
    None = 0,
    Daily = 2,
    Achievement = 4,
    StallCard = 8,
    LeveUpCard = 16,
    Material = 32,
    News = 64,
    FirstNews = 128,
    SpecialOffer = 256,
    Mail = 512,
    DonateRequest = 1024,
    Newbie = 2048,
    FriendCoupon = 4096,

    /// <summary>All that is counted at the start.</summary>
    All = Daily | Achievement | StallCard | LeveUpCard | Material | Mail | Newbie,
}
