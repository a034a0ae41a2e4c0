namespace Quorvex.Game;

/// <summary>Counts a number from one value to another in a label, each time it appears.</summary>
public sealed class UINumberTween : Component
{
    public const string STR_INT_FORMAT = "{0:F0}";
    public const string STR_FLOAT_FORMAT = "{0:#####.#}";

    [Slot(Optional = true)] private Label? _Text;
    [Slot] private float _Duration = 1;
    [Slot] private Curve _Curve = Curve.TryParse("0:0! 1:1!")!;
    [Slot] private float _From, _To;
    [Slot] private string _StrFormat = STR_INT_FORMAT;

    /// <summary>Gets every value that is shown.</summary>
    public Action<float>? CallBack { get; set; }

    public Signal<float> onValueChanged { get; } = new();

    /// <summary>Prepares the first counter at or below a node, which counts once it is played or appears.</summary>
    public static UINumberTween? Begin(Node go, float from, float to, string strFormat)
    {
        var tween = go.GetBelow<UINumberTween>(inactive: true);
        tween?.Prepare(from, to, strFormat);
        return tween;
    }

    public static UINumberTween? Begin1(UINumberTween? tween, float from, float to, string strFormat, Action<float>? callBack)
    {
        tween?.Prepare(from, to, strFormat);
        tween?.CallBack = callBack;
        return tween;
    }

    public void Play()
    {
        StopTasks();
        StartTask(Count());
    }

    protected override void OnCreate() => _Text ??= Node.Get<Label>();

    protected override void OnActivated() => Play();

    protected override void OnDestroyed() => onValueChanged.Clear();

    private void Prepare(float from, float to, string format)
    {
        StopTasks();
        (_From, _To, _StrFormat) = (from, to, format);
        Write(from);
    }

    private IEnumerator Count()
    {
        var start = Clock.Real;
        // Whole numbers stay whole on the way.
        var parts = float.IsInteger(_From) && float.IsInteger(_To) ? 1 : 10;
        while (Clock.Real - start is var elapsed && elapsed < _Duration)
        {
            var part = Ease.Smooth(Math.Clamp(_Curve.At((float)(elapsed / _Duration)), 0, 1));
            Tell(MathF.Round(float.Lerp(_From, _To, part) * parts) / parts);
            yield return null;
        }
        Tell(_To);
    }

    private void Tell(float value)
    {
        Write(value);
        onValueChanged.Raise(value);
        CallBack?.Invoke(value);
    }

    private void Write(float value)
    {
        // A hidden counter may not have looked for its label yet.
        if ((_Text ?? Node.Get<Label>()) is { } label)
            label.Text = Text.Format(_StrFormat, value);
    }
}
