using System.Collections;

namespace Quorvex.Game;

/// <summary>
/// What screens and operations say, each in one line: a text by its number, with the values for its gaps. Where there is no box
/// nothing is said, and a question is answered with no.
/// </summary>
public sealed partial class UIMessage
{
    /// <summary>Stands for what the box shows now.</summary>
    private Question? current;

    /// <summary>Something the player has to read. Who wants to can wait until he has.</summary>
    public static IEnumerator Tell(int text, params ReadOnlySpan<object?> values) => Tell(Text.Format(QXLocalization.Get(text), values));

    public static IEnumerator Tell(string text) =>
        Put(box => box.Show(text, QXLocalization.Get(KSGlobalString.CONFIRM)));

    /// <summary>A few words that float by.</summary>
    public static void Hint(int text, params ReadOnlySpan<object?> values) => Instance?.PopHint(Text.Format(QXLocalization.Get(text), values));

    /// <summary>Asks the player; wait for it, then read <see cref="Question.IsYes"/>.</summary>
    public static Question Ask(
        int text, int yes = KSGlobalString.CONFIRM, int no = KSGlobalString.CANCEL, Sprite? picture = null, ReadOnlySpan<object?> values = default)
    {
        var content = Text.Format(QXLocalization.Get(text), values);
        return Put(box =>
        {
            box.Show2(content, QXLocalization.Get(yes), QXLocalization.Get(no));
            box.ShowPicture(picture);
        });
    }

    private static Question Put(Action<UIMessage> show)
    {
        var question = new Question();
        if (Instance is { } box)
        {
            show(box);
            box.current = question;
        }
        return question;
    }

    /// <summary>Lasts as long as its own box. Escape, or another box in its place, means no.</summary>
    public sealed class Question : IEnumerator
    {
        public bool IsYes { get; internal set; }

        object? IEnumerator.Current => null;
        bool IEnumerator.MoveNext() => Instance?.current == this;
        void IEnumerator.Reset() => throw new NotSupportedException();
    }
}
