/*
 * Shows windows, messages and the loading screen when a button asks for them. Actions that wait
 * for a load, an answer or a time run as tasks on this component; the others act at once. An empty
 * slot only drops the step that needs it: without m_Answer the question is still asked, but its
 * answer is not written.
 */
namespace Quorvex.Game;

/// <summary>What the gallery's buttons do, for its pages and its windows.</summary>
public sealed class GalleryActions : Component
{
    [Slot(Optional = true)] private Label? m_Answer;
    [Slot(Optional = true)] private UIGenericInfoWindow? m_Note;
    [Slot(Optional = true)] private Node? m_Log;

    private void Open(string window) => StartTask(OpenWindow(window));

    private static void Tell() => UIMessage.Tell("Your deck is saved.");

    private void Ask() => StartTask(Question());

    /// <summary>
    /// Where Fail gives null there is nothing to wait for, and Nothing supplies a task that ends at
    /// once.
    /// </summary>
    private void Fail() => StartTask(UIMessage.Fail("The connection was lost.") ?? Nothing());

    private static void Hint(string text) => UIMessage.Instance?.PopHint(text);

    private void Load() => StartTask(ShowLoading());

    private void Explain(UiNode what) => m_Note?.Show("A note", "It stands beside what it explains, and any touch closes it.", -1, what);

    /// <summary>
    /// With no log the right side is not evaluated either, so its m_Log needs no check.
    /// </summary>
    private void ToggleLog() => m_Log?.Active = !m_Log.Active;

    private static IEnumerator OpenWindow(string name)
    {
        var load = UIWindowManager.LoadWindowAsync<UIGenericWindow>(name);
        yield return load;
        load.target?.Show();
    }

    private IEnumerator Question()
    {
        var question = UIMessage.Ask(KSGlobalString.MATCH_CHEST_FULL_WARNING, KSGlobalString.TOWN_BATTLE, KSGlobalString.INVITE_DECLINE);
        yield return question;
        m_Answer?.Text = question.IsYes ? "You chose to battle" : "You chose to wait";
    }

    private IEnumerator ShowLoading()
    {
        // The panel is sought above this node; where there is none, the task ends before anything
        // is shown.
        if (Node.GetAbove<UIModulePanel>()?.Loading is not { } loading)
            yield break;
        loading.Show = true;
        yield return new Seconds(3);
        loading.Show = false;
    }

    private static IEnumerator Nothing()
    {
        yield break;
    }
}
