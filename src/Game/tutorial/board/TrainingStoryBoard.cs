namespace Quorvex.Game;

/// <summary>What the tutorial shows over the game: the dark, a speech bubble, and a hand that points.</summary>
public sealed class TrainingStoryBoard : Component, IPointerClick
{
    private const double ShowTime = 0.25, HideTime = 0.15, TintTime = 0.1;

    /// <summary>The picture of the mask has the colour.</summary>
    private static readonly Color Bright = Color.White with { A = 0 };

    [Slot] private UiNode StoryRect;
    [Slot] private Label ContentText;
    [Slot] private Animator BubbleAnimator;
    [Slot] private Image MaskImage;
    [Slot] private TrainingGesture m_Gesture;

    /// <summary>Says in the bubble that a tap goes on.</summary>
    [Slot] private Node m_Next;

    /// <summary>Stay bright and can be used whenever the board is shown.</summary>
    [Slot] private Node[] AlwaysTopItems = [];
    [Slot(Optional = true)] private UiNode? AlwaysTopRoot;

    private readonly List<TrainingUIMarkHelper> lifts = [];
    private TaskHandle? m_MaskTween;
    private bool isDark;
    private int clicks;

    public TrainingGesture Gesture => m_Gesture;

    /// <summary>What is just being said, in window pixels.</summary>
    public Rect Words => BubbleAnimator.Node.Active ? ((UiNode)ContentText.Node).WorldRect : default;

    /// <summary>All that is not lifted is dark.</summary>
    public bool IsDark
    {
        set
        {
            if (isDark == value)
                return;
            isDark = value;
            m_MaskTween?.Stop();
            m_MaskTween = StartTask(QXAnimator.TweenColor(MaskImage, value ? Color.White : Bright, TintTime));
        }
    }

    /// <param name="module">Says what, and where the bubble stands.</param>
    /// <param name="tweenBackground">Darkens the screen.</param>
    /// <param name="blockRaycast">A tap anywhere goes on; else taps reach what lies below.</param>
    public IEnumerator Show(TrainingModule module, bool tweenBackground, bool blockRaycast)
    {
        Clear();
        if (AlwaysTopRoot is not null)
            lifts.AddRange(AlwaysTopItems.Select(item => TransformRestorable.Lift<TrainingUIMarkHelper>(item, AlwaysTopRoot)));
        MaskImage.Node.Active = true;
        MaskImage.Raycast = blockRaycast;
        IsDark = tweenBackground;
        if (module.storyId != 0)
        {
            BubbleAnimator.Node.Active = true;
            BubbleAnimator.Set("Show", true);
            StoryRect.Position = ((UiNode)module.Node).Position;
            ContentText.Text = QXLocalization.Get(module.storyId);
            m_Next.Active = blockRaycast;
        }
        KSAudioManager.Instance?.PlaySound(module.soundBegin);
        yield return new Seconds(ShowTime);
    }

    public IEnumerator Hide(TrainingModule module)
    {
        KSAudioManager.Instance?.PlaySound(module.soundEnd);
        IsDark = false;
        BubbleAnimator.Set("Show", false);
        yield return new Seconds(HideTime);
        Clear();
    }

    /// <summary>Everything is gone at once.</summary>
    public void Clear()
    {
        m_MaskTween?.Stop();
        (isDark, MaskImage.Color) = (false, Bright);
        MaskImage.Node.Active = BubbleAnimator.Node.Active = false;
        m_Gesture.Hide();
        lifts.ForEach(static lift => lift.RestoreAndDestroy());
        lifts.Clear();
    }

    /// <summary>Ends with the next tap. One is enough for all who wait.</summary>
    public IEnumerator WaitClick()
    {
        for (var before = clicks; clicks == before;)
            yield return null;
    }

    public void OnPointerClick(PointerEvent pointer) => clicks++;

    protected override void OnCreate() => Clear();
}
