namespace Quorvex.Game;

/// <summary>Puts a guild's mark together.</summary>
[Window("GUILD_MARK_WINDOW")]
public sealed class UIGuildMarkWindow : UIAnimatedWindow
{
    public static readonly string DEFAULT_B = KSGuildCenter.Ground(1), DEFAULT_F = KSGuildCenter.Picture(1);

    [Slot] private UIGuildMark _Mark;
    [Slot] private Node m_Grounds, m_Pictures;
    [Slot] private Toggle m_ChoicePrefab;
    [Slot(Optional = true)] private Sound? _AudioClip;

    private readonly List<Toggle> grounds = [], pictures = [];
    private string OriginalGB = "", OriginalGF = "";

    public Signal<(string back, string front)> OnValueChanged { get; } = new();

    public string SelectGB { get; private set; } = "";
    public string SelectGF { get; private set; } = "";

    /// <summary>Begins with the mark that there is.</summary>
    public void Assign(string? iconB, string? iconF)
    {
        // The back key closes the window without taking its listener away.
        OnValueChanged.Clear();
        OriginalGB = string.IsNullOrEmpty(iconB) ? DEFAULT_B : iconB;
        OriginalGF = string.IsNullOrEmpty(iconF) ? DEFAULT_F : iconF;
        OnGUIReset();
    }

    public void OnGUIReset() => Choose(OriginalGB, OriginalGF);

    public void OnGUIOk()
    {
        OnValueChanged.Raise((SelectGB, SelectGF));
        OnGUIClose();
    }

    public void OnGUIClose()
    {
        OnValueChanged.Clear();
        Close();
    }

    protected override void OnCreate()
    {
        for (var i = 1; i <= KSGuildCenter.Marks; i++)
        {
            var (ground, picture) = (KSGuildCenter.Ground(i), KSGuildCenter.Picture(i));
            grounds.Add(Make(m_Grounds, ground, () => Choose(ground, SelectGF)));
            pictures.Add(Make(m_Pictures, picture, () => Choose(SelectGB, picture)));
        }
    }

    private Toggle Make(Node parent, string sprite, Action choose)
    {
        var choice = m_ChoicePrefab.Instantiate(parent);
        choice.Node.Child("Picture")!.Get<Image>()!.Sprite = KSSpriteManager.GetSprite(sprite);
        choice.Changed.Add(isOn =>
        {
            if (!isOn)
                return;
            KSAudioManager.Instance?.PlaySound(_AudioClip);
            choose();
        });
        return choice;
    }

    private void Choose(string ground, string picture)
    {
        (SelectGB, SelectGF) = (ground, picture);
        _Mark.Assign(ground, picture);
        for (var i = 0; i < KSGuildCenter.Marks; i++)
        {
            grounds[i].SetSilently(KSGuildCenter.Ground(i + 1) == ground);
            pictures[i].SetSilently(KSGuildCenter.Picture(i + 1) == picture);
        }
    }
}
