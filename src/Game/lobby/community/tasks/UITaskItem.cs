using AutoGen;

namespace Quorvex.Game;

/// <summary>A task in a list: what to do, how far it is, and the chest that it brings.</summary>
public abstract class UITaskItem : Component
{
    private const float FinishedAlpha = 0.6f;

    [Slot] private Label _Title, _ExpValue;
    [Slot] private Image m_Picture, _ExpImg, _ChestImg;
    [Slot] private Button _RewardBtn, m_ChestButton;

    /// <summary>Shown while a reward waits, and once it was taken.</summary>
    [Slot] private Node _ExpUpPS, m_FinishedMark;
    [Slot] private Group m_Group;

    public AchievementEntity? EntityData { get; private set; }

    /// <summary>None for a task that the data sheet no longer has.</summary>
    public Achievement? TableData { get; private set; }

    protected Button RewardButton => _RewardBtn;

    protected bool IsOpen => EntityData is { Done: false, HasReward: false };

    protected int Target => TableData?.getAttribute($"Level{EntityData!.Level}").ToInt32() ?? 0;

    /// <summary>The chest of the level that the player works on.</summary>
    protected virtual int RewardChest => TableData!.getAttribute($"RewardID{EntityData!.Level}").ToInt32();

    public void Assign(AchievementEntity entity)
    {
        (EntityData, TableData) = (entity, Achievement.Resolve(entity.Template));
        Node.Active = TableData is not null;
        if (TableData is not null)
            Fill(entity, TableData);
    }

    protected virtual void Fill(AchievementEntity entity, Achievement kind)
    {
        var isFinished = entity is { Done: true, HasReward: false };
        var value = entity.Level >= kind.Total ? Math.Min(entity.Value, Target) : entity.Value;
        _Title.Text = KSAccountDataCenter.GetAchievementTitle(kind);
        m_Picture.Sprite = Assets.Art.Sprite($"icons/{kind.Icon}");
        _ExpImg.Fill = entity.Value == 0 ? 0 : Math.Min(1, (float)entity.Value / Target);
        _ExpImg.Sprite = Assets.Art.Sprite(entity.HasReward || isFinished ? "panels/bar.bar-green" : "panels/bar");
        _ExpValue.Text = Text.Of($"{value:N0}/{Target:N0}");
        _ChestImg.Sprite = ChestConfig.Resolve(RewardChest) is { } chest ? KSGameTools.Chest2Sprite(chest.Type) : null;
        m_ChestButton.Node.Active = !isFinished;
        _RewardBtn.Interactable = _ExpUpPS.Active = entity.HasReward;
        m_FinishedMark.Active = isFinished;
        m_Group.Alpha = isFinished ? FinishedAlpha : 1;
    }

    protected virtual void OnGUIClick()
    {
        if (EntityData is { HasReward: true } entity)
            UILobby.Instance?.AchievementReward(entity.SerialNumber, TableData!.Type);
    }

    protected override void OnPrepare()
    {
        _RewardBtn.Click.Add(OnGUIClick);
        m_ChestButton.Click.Add(() => UILobby.Instance?.PopupArenaChestInfo((UiNode)m_ChestButton.Node, ChestConfig.Resolve(RewardChest)));
    }
}
