using System.Globalization;

namespace Quorvex.Game;

/// <summary>The town between the tutorial's battles: it thanks with a chest, and one button leads on.</summary>
public sealed class TrainingLobby : TrainingBehaviour
{
    private static readonly Color Later = new(0.25f, 0.22f, 0.4f, 1);

    [Slot] private Button BattleButton;
    [Slot] private Image StepBarImage;
    [Slot] private Label StepBarText, DescriptionText;

    /// <summary>One for each step.</summary>
    [Slot] private UIRewardItem[] RewardsContent = [];

    /// <summary>A chest that is won on the way.</summary>
    public sealed class UIRewardItem
    {
        public int m_ChestID;
        public ChestPrefab? m_RewardContentRect;
        public Node? m_CompleteFrame;

        /// <summary>Marks the one that is won now.</summary>
        public Node? m_NextFrame;
        public Image? m_FrameImage;
    }

    public TrainingLobbyStep? CurrentStep => CurrentStepRoot?.Get<TrainingLobbyStep>();

    public override void Initial()
    {
        if (CurrentStep is not { } step)
            return;
        RefreshGUI(step);
        ShowRewards(CurrentStepIndex);
        UILobby.Instance?.PostWork(DoUpdateChest(RewardsContent[CurrentStepIndex].m_ChestID));
    }

    protected override void OnCreate() => BattleButton.Click.Add(OnClick_Battle);

    private void RefreshGUI(TrainingLobbyStep step)
    {
        StepBarImage.Fill = (float)step.CurrentStep / step.TotalStep;
        StepBarText.Text = string.Create(CultureInfo.InvariantCulture, $"<size=60>{step.CurrentStep}</size>/{step.TotalStep}");
        DescriptionText.Text = QXLocalization.Get(step.DescriptionID);
        Array.ForEach(step.ActiveObjects, static node => node.Active = true);
    }

    private void ShowRewards(int current)
    {
        for (var i = 0; i < RewardsContent.Length; i++)
        {
            var reward = RewardsContent[i];
            reward.m_RewardContentRect?.ChestType = AutoGen.ChestConfig.Resolve(reward.m_ChestID)?.Type ?? 0;
            reward.m_CompleteFrame?.Active = i <= current;
            reward.m_NextFrame?.Active = i == current;
            reward.m_FrameImage?.Color = i > current + 1 ? Later : Color.White;
        }
    }

    /// <summary>Asks for the step's chest; the server gives it once. Its story is told only to players who still have it.</summary>
    private IEnumerator DoUpdateChest(int id)
    {
        if (id != 0)
            yield return UILobby.Ask(() => QXClient.TutorialChest(id));
        if (UILobby.Instance?.ChestWindow is not { } chests)
            yield break;
        chests.Assign();
        if (id == 0 || chests.GetChest(id) is not null)
            base.Initial();
    }

    private void OnClick_Battle()
    {
        if (CurrentStep is not { } step)
            return;
        if (KSChestConfigDataCenter.CheckChestList())
            UILobby.Instance?.DoWork(DoBattle(step));
        else
            UIMessage.Tell(KSGlobalString.CHEST_SLOTS_FULL);
    }

    /// <summary>The next record is not saved yet: who leaves the battle comes back here.</summary>
    private IEnumerator DoBattle(TrainingLobbyStep step)
    {
        SendOverEvent("");
        QXModuleManager.Instance?.LoadTraining(step.NextStep, isExercise: false);
        yield break;
    }
}
