using AutoGen;
using static Quorvex.KSGlobalEnum;

namespace Quorvex.Game;

/// <summary>
/// Gives what a chest held, one thing with each tap, and shows all of it at the end. What moves and when stands in the template:
/// its animator branches by the kind and rarity of the reward, and says when one can tap on.
/// </summary>
[Window("OPEN_CHEST_WINDOW")]
public sealed class UIOpenChest : UIGenericWindow
{
    public const string ANIMATOR_RARITY = "Rarity", ANIMATOR_TYPE = "Type";

    private const double Presentation = 1;

    /// <summary>By then a reward has landed. Painting cards takes time that nobody notices while nothing moves.</summary>
    private const double Landing = 0.9, LegendaryLanding = 1.7;

    /// <summary>Kinds of chests that hold only one race.</summary>
    private const int HumanChest = 13, DevilChest = 14, FusionChest = 15;

    /// <summary>Shines as if it were rarer than it is.</summary>
    private const int RarityOfStarShards = 5;

    [Slot] private Animator _PlayAnimator;
    [Slot] private ClipPlayer m_Curtain, m_Flight;

    // The chest, and what comes out of it.
    [Slot] private ChestPrefab _Chest;
    [Slot] private GoodsPicture _ICON, m_Ahead;
    [Slot] private Label _Name, _Rare, _Lv, _Num, _Total;
    [Slot] private Image _ExpImg;
    [Slot] private UINumberTween _NumberTween;
    [Slot] private Node m_New, m_Left;

    /// <summary>Behind the rewards of chests that hold only one race.</summary>
    [Slot] private Node _HumanBK, _DevilBK, _FusionBK;

    // By rarity, common first.
    [Slot] private Image[] m_Lights;
    [Slot] private Color[] m_Tints;
    [Slot] private Sound[] _CardAudioClip;

    /// <summary>By <see cref="ChestType"/>, without cards.</summary>
    [Slot] private Sound[] _MiscAudioClip;
    [Slot] private Sound m_OpenClip;

    // All at a glance.
    [Slot] private ChestPrefab m_Emptied;
    [Slot] private Node m_Goods, m_Cards;
    [Slot] private UIOpenChestSubscription _ScriptionObj;

    private readonly Queue<UIReward.Data> _Resoult = new();
    private DelayedCall? firstReward, preparation;
    private UIReward.Data? unlisted;
    private bool isSummary;

    /// <summary>The kinds of rewards, in the order in which they come.</summary>
    public enum ChestType { RESOURCE, STONE, SCRAP, MATERIAL, CARD }

    /// <summary>What is just being shown.</summary>
    public UIReward.Data? Current { get; private set; }

    /// <summary>Starts with a closed chest. The window has to be shown.</summary>
    /// <param name="result">What the server has told of it.</param>
    /// <param name="rewards">The same, as it was when the chest was opened.</param>
    public void Assign(in SOpenChestResult result, IReadOnlyList<UIReward.Data> rewards)
    {
        _Resoult.Clear();
        foreach (var reward in rewards)
            _Resoult.Enqueue(reward);
        foreach (var row in Node.GetAllBelow<UIRewardChest>(inactive: true))
            row.Assign(null);
        var chest = ChestConfig.Resolve(result.ChestID);
        _ScriptionObj.Assign(chest, result.SubscriptionContents);
        PlayCard(chest);
    }

    /// <summary>The next reward, or after the last one the summary.</summary>
    public void OnGUIShowChest()
    {
        Open();
        if (_Resoult.TryDequeue(out var reward))
        {
            Perform(reward);
            _PlayAnimator.Play("OpenChest-Init");
        }
        else
        {
            isSummary = true;
            _PlayAnimator.Play("OpenChest-Resoult");
        }
    }

    /// <summary>Escape passes over what is still in the chest, but not over the summary.</summary>
    public override bool GoBack()
    {
        if (isSummary)
            return false;
        firstReward?.Cancel();
        for (Open(); _Resoult.TryDequeue(out unlisted); AddToSummary()) { }
        OnGUIShowChest();
        return true;
    }

    /// <summary>The reward leaves the chest; the animator says when.</summary>
    public void Fly()
    {
        m_Flight.Play("land");
        if (Current is { } reward)
            PlaySFX(reward.ResourceType == ChestType.CARD ? _CardAudioClip[RarityIndex(reward)] : _MiscAudioClip[(int)reward.ResourceType]);
    }

    public void OnGUIClose() => Close();

    public void OnGUIDrag2Subscription()
    {
        Close();
        UIShop.Instance?.Drag2Subscription();
    }

    /// <summary>A page that came over the chest has taken its place in the show: it goes on with what is still inside.</summary>
    public override void OnAssignForeground()
    {
        base.OnAssignForeground();
        _PlayAnimator.Play("Wait");
        firstReward = Call(Presentation, OnGUIShowChest);
    }

    public override void OnEnterBackground()
    {
        base.OnEnterBackground();
        firstReward?.Cancel();
        preparation?.Cancel();
    }

    protected override void OnCreate() => _NumberTween.onValueChanged.Add(OnEVTValueChanged);

    private void PlayCard(ChestConfig? chest)
    {
        isSummary = false;
        ShowLeft();
        Current = unlisted = null;
        m_TitleText?.Text = QXLocalization.Get(chest?.NameID ?? 0);
        (_Chest.ChestType, _Chest.IsOpen) = (chest?.Type ?? 0, false);
        (m_Emptied.ChestType, m_Emptied.IsOpen) = (_Chest.ChestType, true);
        _HumanBK.Active = chest?.Type == HumanChest;
        _DevilBK.Active = chest?.Type == DevilChest;
        _FusionBK.Active = chest?.Type == FusionChest;
        m_Curtain.Sample("open", 0);
        m_Flight.Sample("land", 0);
    }

    private void Open()
    {
        if (!_Chest.IsOpen)
        {
            _Chest.IsOpen = true;
            m_Curtain.Play("open");
            PlaySFX(m_OpenClip);
        }
        AddToSummary();
    }

    private void ShowLeft()
    {
        m_Left.Active = _Resoult.Count > 0;
        _Total.Text = $"{_Resoult.Count}";
    }

    private void Perform(UIReward.Data reward)
    {
        Current = unlisted = reward;
        m_Flight.Stop();
        m_Flight.Sample("land", 0);
        var tint = m_Tints[RarityIndex(reward)];
        foreach (var light in m_Lights)
            light.Color = tint;
        ShowLeft();
        _ICON.Show(reward.What);
        _Name.Text = reward.Name;
        (_Rare.Text, _Rare.Color) = (RarityOf(reward), tint);
        _Lv.Text = reward.ResourceType == ChestType.CARD ? QXLocalization.Get(KSGlobalString.LEVEL, reward.Level) : "";
        _Num.Text = UIReward.Amount(reward, reward.Num);
        m_New.Active = reward.IsNew;
        UINumberTween.Begin1(_NumberTween, reward.Before, reward.After, reward.Format, null);
        OnEVTValueChanged(reward.Before);
        preparation?.Cancel();
        preparation = Call(reward.Rarity >= CARD_RARITY.LENGENDARY ? LegendaryLanding : Landing, Prepare);
        _PlayAnimator.Set(ANIMATOR_TYPE, reward.ResourceType is ChestType.SCRAP or ChestType.MATERIAL ? (int)reward.ResourceType : (int)ChestType.CARD);
        _PlayAnimator.Set(ANIMATOR_RARITY, IsOfStarSign(reward) ? RarityOfStarShards : (int)reward.Rarity);
    }

    private void OnEVTValueChanged(float count)
    {
        if (Current is { } reward)
            (_ExpImg.Fill, _ExpImg.Sprite) = (reward.Part(count), reward.Bar(count));
    }

    /// <summary>Paints what comes next.</summary>
    private void Prepare()
    {
        AddToSummary();
        if (_Resoult.TryPeek(out var next))
            m_Ahead.Show(next.What);
    }

    /// <summary>The reward that was shown takes the next free place.</summary>
    private void AddToSummary()
    {
        if (unlisted is not { } reward)
            return;
        unlisted = null;
        foreach (var row in (reward.ResourceType == ChestType.CARD ? m_Cards : m_Goods).GetAllBelow<UIRewardChest>(inactive: true))
            if (!row.Node.Active)
            {
                row.Assign(reward);
                return;
            }
    }

    private static string RarityOf(UIReward.Data reward) =>
        reward.ResourceType is ChestType.RESOURCE or ChestType.STONE ? QXLocalization.Get(KSGlobalString.RESOURCE_CARD)
        : IsOfStarSign(reward) ? QXLocalization.Get(KSGlobalString.CARD_CONSTELLATION_SCRAP)
        : KSGameTools.Rarity2String(reward.Rarity);

    private static bool IsOfStarSign(UIReward.Data reward) => reward.ResourceType == ChestType.SCRAP && KSGameTools.IsZodiacChip(reward.ChestID);

    private static int RarityIndex(UIReward.Data reward) => Math.Clamp((int)reward.Rarity, (int)CARD_RARITY.COMMON, (int)CARD_RARITY.LENGENDARY) - 1;

    private static void PlaySFX(Sound clip) => KSAudioManager.Instance?.PlaySound(clip);
}
