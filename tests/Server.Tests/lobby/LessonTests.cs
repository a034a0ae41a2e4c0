using System.Collections;

namespace Server.Tests;

/// <summary>A lesson on a button of the lobby.</summary>
public sealed class LessonTests(RunningServer server)
{
    [Fact]
    public void A_lesson_waits_for_the_player_and_leaves_only_its_button_to_him()
    {
        using var gamer = new Gamer(server);
        var isDone = false;
        var guide = UILobby.Instance!.Node.Add<UIGuideMachine>();
        var practice = Scene.Find("Practice")!;
        var (parent, place, box) = (practice.Parent, practice.Index, BoxOf(practice));
        UILobby.Instance.ShowExerciseWindow();
        gamer.Client.Engine.Step(1);
        guide.RunInternal(new GuideStatementBlock
        {
            OverwriteRaycast = true,
            Statements = [new GuideExecutionObjectOperation { Finder = new() { Path = "Practice" }, Operation = GuideExecutionObjectOperation.OperationType.Click }, new Note { Write = () => isDone = true }],
        });
        gamer.Client.Engine.Step(1);
        gamer.Client.Engine.Step(1);
        Assert.Null(Scene.Find("GUIDE_WINDOW"));
        UIWindowManager.TopWindow!.Close();
        gamer.Client.Until(() => practice.Parent != parent);
        gamer.Client.Engine.Step(1);
        Assert.Equal(box, BoxOf(practice));
        Assert.Throws<InvalidOperationException>(() => gamer.Client.Engine.Tap("Battle"));
        Assert.False(isDone);
        gamer.Client.Engine.Tap("Practice");
        gamer.Client.Until(() => isDone);
        Assert.Equal((parent, place, box), (practice.Parent, practice.Index, BoxOf(practice)));
        gamer.Client.Until(() => Scene.Find("EXERCISE_WINDOW") is not null); // the button has worked as always
    }

    private static string BoxOf(Node node) => ((UiNode)node).WorldRect is var box ? $"{box.X:0} {box.Y:0} {box.Width:0} {box.Height:0}" : "";

    private sealed class Note : GuideExecution
    {
        public Action Write = static () => { };

        public override IEnumerator? OnStart()
        {
            Write();
            return null;
        }
    }
}
