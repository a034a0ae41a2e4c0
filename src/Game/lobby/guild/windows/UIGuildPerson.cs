using AutoGen;

namespace Quorvex.Game;

/// <summary>A member in a list: by his trophies, or by what he did for the chest.</summary>
public sealed class UIGuildPerson : Component, IPlayerRow
{
    private static readonly Color Away = Color.Parse("#CBC4DA");

    [Slot] private Label _Name, _Donated, _Trophies, _Crown, _Number, _Identity;
    [Slot] private Image _ImageBK, _NumImgBK;
    [Slot] private Sprite[] _NumImgBKS = [];
    [Slot] private Sprite m_RowSprite, m_OwnSprite, m_PlaceSprite;
    [Slot] private Node _Live, m_TrophyGroup, m_CrownGroup;

    /// <summary>For those so high up that their arena begins anew with each season.</summary>
    [Slot] private Node _ImageArena;
    [Slot] private Portrait m_Portrait;

    public GuildUserView? UserView { get; private set; }

    public int PlayerID => UserView?.PlayerID ?? 0;

    /// <summary>The battle that he is in; 0 for none.</summary>
    public int MatchID
    {
        get;
        set
        {
            field = value;
            _Live.Active = value != 0;
        }
    }

    public void AssignByTrophies(GuildUserView userView, int number)
    {
        CommonAssign(userView, number);
        _Donated.Text = $"{userView.GuildWeekDonaciones}";
        _Trophies.Text = Text.Of($"{userView.Trophy:N0}");
        (_Donated.Node.Parent!.Active, m_TrophyGroup.Active, m_CrownGroup.Active) = (true, true, false);
        _ImageBK.Color = Color.White;
    }

    /// <param name="joined">He has taken part in the run.</param>
    public void AssignByChest(GuildUserView userView, int number, int crown, bool joined)
    {
        CommonAssign(userView, number);
        _Crown.Text = $"{crown}";
        (_Donated.Node.Parent!.Active, m_TrophyGroup.Active, m_CrownGroup.Active) = (false, false, joined);
        _ImageBK.Color = joined ? Color.White : Away;
        _ImageArena.Active &= joined;
    }

    public void OnGUIClick() => UILobby.Instance?.ShowUserInfoWindow(PlayerID);

    public void OnGUIClickLive()
    {
        if (MatchID != 0)
            UILobby.Instance?.GuildWatch(MatchID);
    }

    private void CommonAssign(GuildUserView userView, int number)
    {
        if (PlayerID != userView.PlayerID)
            MatchID = 0;
        UserView = userView;
        m_Portrait.Show(userView.PlayerID);
        (_Name.Text, _Number.Text) = (QXLocalization.FixDynamic(userView.PlayerName), $"{number}");
        (_Identity.Text, _Identity.Color) = (KSGameTools.GuildIdentity2String(userView.GuildIdentity), KSGameTools.GuildIdentity2Color(userView.GuildIdentity));
        _NumImgBK.Sprite = number <= _NumImgBKS.Length ? _NumImgBKS[number - 1] : m_PlaceSprite;
        _ImageBK.Sprite = userView.PlayerID == QXClient.Account?.ID.ID ? m_OwnSprite : m_RowSprite;
        KSArenaPrefabManager.FitSeason(userView.Trophy, _ImageArena);
    }
}
