using AutoGen;

namespace Quorvex.Game;

/// <summary>What the last season has brought: one chest for all, and one of three to choose.</summary>
[Window("SEASON_REWARD_WINDOW")]
public sealed class UISeasonReward : UIGenericWindow
{
    [Slot] private Node _ArenaIconDummy;
    [Slot] private Label _ArenaName, _HighestTrophy, _CurrentTrophy;

    /// <summary>The way out, once everything is taken.</summary>
    [Slot] private Node _CloseObj;
    [Slot] private Button _FixedBtn, _ChooseBtn;
    [Slot] private ChestPrefab m_FixedChest;

    /// <summary>Marks what is taken: the choice, and the chest for all.</summary>
    [Slot] private Node[] _Complete;

    /// <summary>The boxes to choose from.</summary>
    [Slot] private Node _ChooseAni;

    public static bool HasChooseReward => QXClient.Account is { SeasonChooseReward.Length: > 0 };
    public static bool HasReward => QXClient.Account is { SeasonReward.Length: > 0 };

    public void Assign()
    {
        Show();
        if (QXClient.Account is not { } account)
            return;
        var arena = KSArenaConfigDataCenter.GetArena(account.PreviousSeasonHighestTrophy);
        KSArenaPrefabManager.Place(arena, _ArenaIconDummy);
        _ArenaName.Text = QXLocalization.Get(KSArenaConfigDataCenter.GetNameID(arena).ID);
        _HighestTrophy.Text = Text.Of($"{account.PreviousSeasonHighestTrophy:N0}");
        _CurrentTrophy.Text = Text.Of($"{account.PreviousSeasonTrophy:N0}");
        if (account.SeasonReward is [var chest, ..] && ChestConfig.Resolve(chest.ID) is { } kind)
            m_FixedChest.ChestType = kind.Type;
        _ChooseAni.Active = false;
    }

    protected override void OnCreate() => this.Follow(OnEVTCheckClose);

    private void OnEVTCheckClose()
    {
        _ChooseAni.Active &= HasChooseReward;
        _CloseObj.Active = !HasChooseReward && !HasReward;
        (_ChooseBtn.Interactable, _Complete[0].Active) = (HasChooseReward, !HasChooseReward);
        (_FixedBtn.Interactable, _Complete[1].Active) = (HasReward, !HasReward);
    }

    public void OnGUIClickRace() => _ChooseAni.Active = true;

    public void OnGUIClickORC() => UILobby.Instance?.SeasonChooseReward(ESeasonRewardType.Fixed, 0);

    /// <param name="idx">The box of the humans, of the devils, of the fusions.</param>
    public void OnGUIClickChoice(int idx) => UILobby.Instance?.SeasonChooseReward(ESeasonRewardType.Choose, idx);

    public void OnGUIHideChoice() => _ChooseAni.Active = false;
}
