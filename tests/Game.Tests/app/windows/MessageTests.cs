/*
 * Checks that flows which use the shared UIMessage don't disturb each other. A box may replace
 * another, come late, or wait its turn, and its flow must then answer for that box alone. The
 * tests start flows with StartTask or show boxes directly, let time pass with screen.Wait, and
 * read the labels through Buttons. The gallery screen supplies the engine and the message box.
 */
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>Several flows share one message box.</summary>
public sealed class MessageTests : IDisposable
{
    private readonly GalleryScreen screen = new();
    private static UIMessage Message => UIMessage.Instance!;

    public void Dispose() => screen.Dispose();

    [Fact]
    public void The_late_button_of_an_error_belongs_to_no_other_box()
    {
        // The button comes one second after the text, so there is none yet. The next box takes
        // over before that, and after 1.5 seconds it must still have just its own two.
        Message.StartTask(Message.WaitClick("The connection was lost.", "Try again", 1, waitOthers: false));
        Assert.Equal("", Buttons());
        Message.StartTask(Message.WaitClick2("Battle?", "Yes", "No", waitOthers: false));
        screen.Wait(1.5);
        Assert.Equal("Yes No", Buttons());
        screen.Engine.Tap("row/No");
        Assert.Equal(UIMessage.ButtonClicked.BUTTON_2, Message.GetButtonClicked());

        // The same call left undisturbed, to show that the button does come in time.
        Message.StartTask(Message.WaitClick("The connection was lost.", "Try again", 1, waitOthers: false));
        screen.Wait(1.5);
        Assert.Equal("Try again", Buttons());

        var left = Message.StartTask(Message.WaitClick("The connection was lost.", "OK", 1, waitOthers: false));
        screen.Wait(0.5);
        // Stopping the flow halfway through its delay must bring the button at once, or the player
        // would be left with a box he can't close.
        left.Stop();
        Assert.Equal("OK", Buttons());
    }

    [Fact]
    public void Whoever_taps_on_a_hint_means_what_lies_below_it()
    {
        Message.PopHint("Your guild needs a name.");
        screen.Wait(0.5);
        // The hint is visible but must not take taps.
        Assert.False(Engine.IsInReach((UiNode)Scene.Find("Hints/Hint")!));
    }

    [Fact]
    public void A_field_behind_the_box_waits_for_its_end()
    {
        var window = UIWindowManager.LoadWindow<UIModifyNameWindow>()!;
        window.Show();
        screen.Wait(0.8);
        screen.Engine.Type("An");
        Message.Show("That did not work.", "OK");
        screen.Wait(0.1);
        // These letters must go nowhere while the box is open. Enter closes it, and the next n
        // reaches the field again, which makes Ann.
        screen.Engine.Type("yone");
        screen.Engine.Key(Key.Enter);
        Assert.False(Message.isShown);
        screen.Engine.Type("n");
        Assert.Equal("Ann", window.Node.GetBelow<TextInput>()!.Text);
    }

    /// <param name="end">How the player, or another flow, ends the question.</param>
    [Theory]
    [InlineData("yes", true)]
    [InlineData("no", false)]
    [InlineData("escape", false)]
    [InlineData("other box", false)]
    [InlineData("other question", false)]
    public void A_question_answers_for_its_own_box(string end, bool isYes)
    {
        // The question object keeps its own answer, apart from whatever box is shown later.
        var question = UIMessage.Ask(KSGlobalString.LANGUAGE_CHANGE, yes: KSGlobalString.OPEN);
        var isOver = false;
        Message.StartTask(Wait());
        screen.Wait(0.5);
        Assert.False(isOver);
        if (end == "escape") Message.Dismiss();
        else if (end == "other box") UIMessage.Tell(KSGlobalString.LANGUAGE_CHANGE);
        else if (end == "other question") UIMessage.Ask(KSGlobalString.LANGUAGE_CHANGE);
        // After another box or question has taken the place, this tap on Yes answers that one. The
        // first question is over by then and must stay at no.
        if (end != "escape") screen.Engine.Tap(end == "no" ? "row/No" : "row/Yes");
        screen.Wait(0.1);
        Assert.Equal((true, isYes, false), (isOver, question.IsYes, Message.isShown));

        System.Collections.IEnumerator Wait()
        {
            yield return question;
            isOver = true;
        }
    }

    [Fact]
    public void Enter_gives_the_first_answer()
    {
        Message.Show2("Battle?", "Yes", "No");
        // Puts the key straight into the input, and the frames of Wait have to act on it.
        screen.Engine.Input.Keys.Add(Key.Enter);
        screen.Wait(0.1);
        Assert.Equal((UIMessage.ButtonClicked.BUTTON_1, false), (Message.GetButtonClicked(), Message.isShown));
    }

    [Fact]
    public void A_box_in_the_place_of_another_keeps_nothing_of_it()
    {
        Message.Show2("Battle?", "Yes", "No");
        Message.Show("Saved.", "OK");
        Assert.Equal("OK", Buttons());
        screen.Wait(0.5);
        // The single button sits on the node named Yes too, though its label is OK. A tap on it
        // must not pass for the answer to the earlier question.
        screen.Engine.Tap("row/Yes");
        Assert.Equal((UIMessage.ButtonClicked.NONE, false), (Message.GetButtonClicked(), Message.isShown));
    }

    [Fact]
    public void Only_the_own_box_is_hidden()
    {
        Message.StartTask(Message.Show("Connecting…", 1, waitOthers: false));
        // Takes the place of a box due after one second. That one must neither appear nor hide
        // this one, which goes only when its own handle is passed to Hide.
        var mine = Message.Show("Saved.", "OK");
        screen.Wait(1.5);
        Assert.True(Message.isShown);
        Message.Hide(mine);
        Assert.False(Message.isShown);

        var late = Message.ShowDelayed("Loading…", 1);
        screen.Wait(0.5);
        // Hidden after half of its delay, so it must not turn up when the second is over.
        Message.Hide(late);
        screen.Wait(1);
        Assert.False(Message.isShown);
    }

    [Fact]
    public void A_window_that_loads_leaves_an_open_question_alone()
    {
        Message.Show2("Battle?", "Yes", "No");
        // Loading in the background must not put a box of its own over the question.
        UIWindowManager.LoadWindowAsync<UIGenericWindow>("GALLERY_WINDOW");
        screen.Wait(1);
        Assert.Equal("Yes No", Buttons());
    }

    [Fact]
    public void Boxes_that_wait_for_others_come_one_after_the_other()
    {
        // Both flows start at once, but the second shows its box only after the first has been
        // answered.
        foreach (var text in (string[])["one", "two"])
            Message.StartTask(Message.WaitClick(text, text, waitOthers: true));
        Assert.Equal("one", Buttons());
        screen.Engine.Tap("row/Yes");
        screen.Wait(0.5);
        Assert.Equal("two", Buttons());
        screen.Engine.Tap("row/Yes");
        screen.Wait(0.5);
        Assert.False(Message.isShown);
    }

    [Fact]
    public void A_box_works_over_a_battle_that_stands_still()
    {
        // Game time stands still, yet the one-second delay of the button and the closing of the
        // box must run on.
        Clock.Scale = 0;
        Message.StartTask(Message.WaitClick("You play on another device.", "OK", 1, waitOthers: false));
        screen.Wait(1.5);
        screen.Engine.Tap("row/Yes");
        screen.Wait(0.5);
        Assert.Equal((false, 0), (Message.isShown, Message.Node.GetAllBelow<Button>().Count));
    }

    /// <summary>
    /// Joins the labels of the buttons now below the box, so an empty text means that there is
    /// none.
    /// </summary>
    private static string Buttons() => string.Join(' ', Message.Node.GetAllBelow<Button>().Select(button => button.Node.Get<Label>()!.Text));
}
