namespace Quorvex.Game;

/// <summary>Somebody with a place in a list. The first three have medals, the player's own row and that of his guild are green.</summary>
public abstract class UIRankRow : Component
{
    private static readonly string[] Medals = ["shapes/place.epic", "shapes/place.rare", "shapes/place.common"];

    [Slot] private Image m_Panel, m_RankBackground;
    [Slot] private Label m_RankText, m_NameText, m_GuildText, m_TrophyText;
    [Slot] private Portrait m_Portrait;
    [Slot] private UIGuildMark m_GuildIcon, m_GuildMark;
    [Slot] private Node m_NoteRow;

    internal static Sprite? MedalOf(int rank) => Assets.Art.Sprite(rank <= Medals.Length ? Medals[rank - 1] : "shapes/step");

    protected void Show(int account, int rank, string name, int score)
    {
        ShowOwn(account == QXClient.Account?.ID.ID);
        m_RankBackground.Sprite = MedalOf(rank);
        m_RankText.Text = $"{rank}";
        m_NameText.Text = QXLocalization.FixDynamic(name);
        m_TrophyText.Text = Text.Of($"{score:N0}");
        m_Portrait.Show(account);
        (m_Portrait.Node.Active, m_GuildMark.Node.Active) = (true, false);
    }

    /// <summary>The row is about a guild: its mark stands where a player has his face.</summary>
    protected void ShowMark(int guild, string background, string icon)
    {
        ShowOwn(UIGuild.HasGuild && guild == UIGuild.GuildID.ID);
        m_Portrait.Node.Active = false;
        m_GuildMark.Assign(background, icon);
    }

    protected void ShowNote(string note, string background, string icon)
    {
        m_NoteRow.Active = note.Length > 0;
        m_GuildText.Text = QXLocalization.FixDynamic(note);
        m_GuildIcon.Assign(background, icon);
    }

    protected abstract void OnClicked();

    protected override void OnPrepare() => Node.Get<Button>()?.Click.Add(OnClicked);

    private void ShowOwn(bool isOwn) => m_Panel.Sprite = Assets.Art.Sprite(isOwn ? "panels/row-own" : "panels/row");
}
