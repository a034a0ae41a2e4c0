using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>A player of a recorded battle, with the deck that he had then.</summary>
public sealed class UIReviewPlayer : Component
{
    [Slot] private Portrait m_Portrait;
    [Slot] private Image m_RaceImage;
    [Slot] private Label m_NameText, m_GuildText, m_TrophyText, m_TrophyPlusText;
    [Slot] private UIGuildMark m_GuildIcon;
    [Slot] private UIDeckCard[] m_CardImages = [];
    [Slot] private Node m_VictoryStamp;
    [Slot] private Button m_Btn;

    /// <summary>Where his menu opens.</summary>
    [Slot] private UIUserActionWindow.Space m_Space;

    private int m_AccountID;

    public bool isVictory { set => m_VictoryStamp.Active = value; }

    /// <summary>What the battle has brought him; 0 is not shown.</summary>
    public int trophyPlusValue
    {
        set
        {
            m_TrophyPlusText.Node.Active = value != 0;
            m_TrophyPlusText.Text = $"+{value}";
        }
    }

    public void Show(QXNetPlayerData player, Color side)
    {
        m_AccountID = player.AccID;
        m_Portrait.Show(player.AccID);
        (m_NameText.Text, m_NameText.Color) = (QXLocalization.FixDynamic(player.Name), side);
        m_GuildText.Text = QXLocalization.FixDynamic(player.GuildName);
        m_RaceImage.Sprite = CardFace.CrestOf(player.Race);
        m_TrophyText.Text = Text.Of($"{player.Trophy:N0}");
        m_GuildIcon.Assign(player.GuildIconBackground, player.GuildIcon);
        for (var i = 0; i < m_CardImages.Length; i++)
        {
            m_CardImages[i].Node.Active = i < player.Deck.Count;
            if (i < player.Deck.Count)
                m_CardImages[i].Show(player.Deck[i].ID, player.Deck[i].Level, player.Deck[i].SP);
        }
    }

    protected override void OnCreate() =>
        m_Btn.Click.Add(() => UILobby.Instance?.ShowUserActionWindow(m_AccountID, (UiNode)m_Btn.Node, m_Space));
}
