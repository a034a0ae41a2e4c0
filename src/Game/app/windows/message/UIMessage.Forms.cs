namespace Quorvex.Game;

/// <summary>
/// What screens and operations say, each in one line: a text by its number, with the values for its gaps. Where there is no box
/// nothing is said, and a question is answered with no. <c>Fail</c> and <c>Note</c> show nothing before somebody waits for them.
/// </summary>
public sealed partial class UIMessage
{
    /// <summary>Seconds until the button of an error can be tapped.</summary>
    private const float ErrorButtonDelay = 2;

    /// <summary>Stands for what the box shows now.</summary>
    private Question? current;

    /// <summary>Something the player has to read. The caller can wait until he has.</summary>
    public static Question Tell(int text, params ReadOnlySpan<object?> values) => Tell(QXLocalization.Get(text, values));

    public static Question Tell(string text, int button = KSGlobalString.CONFIRM) =>
        Put(box => box.WaitClick(text, QXLocalization.Get(button), waitOthers: false));

    /// <summary>Something has failed, and goes on when this has ended. The button comes late, so that the text is read.</summary>
    public static IEnumerator? Fail(ClientErrors request) =>
        Fail(Platform.IsDiskFull ? QXLocalization.Get(KSGlobalString.DISK_FULL) : KSGlobalString.SVError(request));

    public static IEnumerator? Fail(string text, int button = KSGlobalString.RETRY) =>
        Instance?.WaitClick(text, QXLocalization.Get(button), ErrorButtonDelay, waitOthers: false);

    /// <summary>Something that goes by itself after a while.</summary>
    public static IEnumerator? Note(int text, float seconds) => Instance?.Show(QXLocalization.Get(text), seconds, waitOthers: false);

    /// <summary>A few words that float by.</summary>
    public static void Hint(int text, params ReadOnlySpan<object?> values) => Instance?.PopHint(QXLocalization.Get(text, values));

    /// <summary>Asks the player; wait for it, then read <see cref="Question.IsYes"/>.</summary>
    public static Question Ask(
        int text, int yes = KSGlobalString.CONFIRM, int no = KSGlobalString.CANCEL, Sprite? picture = null, ReadOnlySpan<object?> values = default)
    {
        var content = QXLocalization.Get(text, values);
        return Put(box => box.WaitClick2(content, QXLocalization.Get(yes), QXLocalization.Get(no), picture, waitOthers: false));
    }

    /// <summary>Tells what is waited for, until it is disposed of.</summary>
    /// <param name="text">Its number.</param>
    /// <param name="after">Seconds that nobody has to explain.</param>
    public static Cover Wait(int text, float after = 0) =>
        new((after > 0 ? Instance?.ShowDelayed(QXLocalization.Get(text), after) : Instance?.Show(QXLocalization.Get(text), null)) ?? 0);

    /// <summary>The first step of a routine shows its box; for the rest the question waits by itself.</summary>
    private static Question Put(Func<UIMessage, IEnumerator> routine)
    {
        var question = new Question();
        if (Instance is { } box)
        {
            routine(box).MoveNext();
            box.current = question;
        }
        return question;
    }

    /// <summary>Lasts as long as its own box. Escape, or another box in its place, means no.</summary>
    public sealed class Question : IEnumerator
    {
        public bool IsYes { get; internal set; }

        public bool IsOpen => Instance?.current == this;

        object? IEnumerator.Current => null;
        bool IEnumerator.MoveNext() => IsOpen;
        void IEnumerator.Reset() => throw new NotSupportedException();
    }

    /// <summary>A box without buttons, for <c>using</c>.</summary>
    public readonly struct Cover(int number) : IDisposable
    {
        public void Dispose() => Instance?.Hide(number);
    }
}
