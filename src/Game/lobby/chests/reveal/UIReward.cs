using static Quorvex.KSGlobalEnum;

namespace Quorvex.Game;

/// <summary>Something won, among others.</summary>
public class UIReward : Component
{
    [Slot] private GoodsPicture _Img;
    [Slot(Optional = true)] private Label? _Name, _Num;

    /// <summary>Shines behind legendary cards.</summary>
    [Slot(Optional = true)] private Node? _Legendary;

    /// <summary>So many of something, and what the player has of it now.</summary>
    /// <param name="ID">The player's own record or, from the wheel, the thing itself; 0 for money.</param>
    public sealed record Data(int ChestID, UIOpenChest.ChestType ResourceType, int ID, int Num)
    {
        /// <summary>The card, the item or the currency itself.</summary>
        public CoreID What { get; init; } = CoreID.Empty;

        public int Before => Math.Max(0, After - Num);
        public int After { get; init; }

        /// <summary>So many bring a card to its next level, or shards together; 0 where there is nothing to reach.</summary>
        public int Goal { get; init; }

        /// <summary>Of a card.</summary>
        public int Level { get; init; }

        /// <summary>The player never had one.</summary>
        public bool IsNew { get; init; }

        public CARD_RARITY Rarity => ResourceType switch
        {
            UIOpenChest.ChestType.CARD => QXAssets.GetCard(What.ID).Rarity,
            UIOpenChest.ChestType.RESOURCE or UIOpenChest.ChestType.STONE => CARD_RARITY.COMMON,
            _ => QXAssets.GetMaterial(What.ID).Rarity,
        };

        public string Name => ResourceType switch
        {
            UIOpenChest.ChestType.RESOURCE => QXLocalization.Get(KSGlobalString.GOLD),
            UIOpenChest.ChestType.STONE => QXLocalization.Get(KSGlobalString.STONE),
            UIOpenChest.ChestType.CARD => QXAssets.GetCard(What.ID).name,
            _ => QXAssets.GetMaterial(What.ID).name,
        };

        /// <summary>For a counter of what the player has.</summary>
        public string Format => Goal > 0 ? Text.Of($"{{0:N0}}/{Goal:N0}") : "{0:N0}";

        /// <summary>How full a bar is with so many.</summary>
        public float Part(float count) => Goal > 0 ? Math.Clamp(count / Goal, 0, 1) : 1;

        /// <summary>It is green as soon as there are enough.</summary>
        public Sprite? Bar(float count) => Assets.Art.Sprite(Goal > 0 && count >= Goal ? "panels/bar.bar-green" : "panels/bar");
    }

    public bool Hide { set => Node.Active = !value; }
    public string Name { set => _Name?.Text = value; }
    public string Num { set => _Num?.Text = value; }

    /// <summary>Nothing hides the row.</summary>
    public virtual void Assign(Data? data)
    {
        Hide = data is null;
        if (data is null)
            return;
        _Img.Show(data.What);
        Name = data.Name;
        Num = Amount(data, data.Num);
        _Legendary?.Active = data is { ResourceType: UIOpenChest.ChestType.CARD, Rarity: CARD_RARITY.LENGENDARY };
    }

    public static string Amount(Data data, int number) =>
        data.ResourceType is UIOpenChest.ChestType.RESOURCE or UIOpenChest.ChestType.STONE ? Text.Of($"+{number:N0}") : Text.Of($"x{number:N0}");
}
