/*
 * Runs iterator tasks, timers and waits on a headless engine and checks in which frame a step
 * happens. Worker.Routine picks an iterator by name; its steps log the frame number and a word, so
 * "0a 2b" means that the start ran in frame 0 and the next step in frame 2. That a task was
 * released shows by "freed", logged in a finally block.
 */
using System.Collections;
using Quorvex;

namespace Engine.Tests;

/// <summary>In which frame each step of a task runs, and that what a task holds is freed.</summary>
public sealed class TaskTests : IDisposable
{
    private readonly Quorvex.Engine engine = Quorvex.Engine.Headless();
    private readonly Worker worker;
    private readonly Node node = new("Worker");

    public TaskTests()
    {
        node.SetParent(null);
        worker = node.Add<Worker>();
    }

    public void Dispose() => engine.Dispose();

    // Frames take 1/4 s. The start lies before frame 1.
    [Theory]
    [InlineData("frames", "0a 1b 2c")]
    [InlineData("nested", "0in 0a 1b 2c 2out")]
    [InlineData("seconds", "0a 2b 4c")]
    [InlineData("handle", "0a 2b")]
    [InlineData("ready", "0a 0b")]
    [InlineData("waitobject", "0a 3b")]
    [InlineData("nettask", "0a 2b")]
    [InlineData("all", "0a 4b")]
    [InlineData("stop", "0a 1b 1freed")]
    [InlineData("stopall", "0in 0a 1b 1freed")]
    [InlineData("throw", "0in 0a 1freed")]
    [InlineData("hide", "0a 1b 1freed")]
    [InlineData("disable", "0a 1b 2c")]
    public void Steps_run_in_their_frames(string kind, string expected)
    {
        // StartTask runs the first step at once, hence the 0 before the engine has stepped. Six
        // frames are enough for the longest case, which ends in frame 4.
        worker.StartTask(worker.Routine(kind));
        for (var i = 0; i < 6; i++)
            engine.Step(0.25);
        Assert.Equal(expected, string.Join(" ", worker.Log));
    }

    /// <summary>
    /// Count raises Steps when it is resumed, so one frame gives 1. The copy under the hidden node
    /// gets a handle from OnCreate too, but its task has ended without being resumed.
    /// </summary>
    [Fact]
    public void A_task_of_a_copy_lives_on_only_where_the_copy_is_shown()
    {
        var template = new Node("T");
        template.AddToTemplate(typeof(Beginner));
        var hidden = new Node("Hidden") { Active = false };
        hidden.SetParent(null);
        var (shown, unseen) = (template.Instantiate().Get<Beginner>()!, template.Instantiate(hidden).Get<Beginner>()!);
        engine.Step();
        Assert.Equal((1, true), (shown.Steps, shown.Task!.IsRunning));
        Assert.Equal((0, false), (unseen.Steps, unseen.Task!.IsRunning));
        Assert.False(unseen.StartTask(unseen.Count()).IsRunning);
        Assert.Equal(0, unseen.Steps);
    }

    [Fact]
    public void Timers_run_in_game_time_also_while_their_node_is_off()
    {
        // Frame 1 gives b, frame 2 gives a and then b, frame 3 gives b. Neither the call that
        // throws nor the switched-off node nor StopTasks may keep these from running.
        var calls = "";
        worker.Call(0.5, () => calls += "a");
        worker.Call(0.25, () => calls += "b", every: 0.25);
        worker.Call(0.25, () => calls += "never").Cancel();
        worker.Call(0.25, () => throw new InvalidOperationException("ends only this call"));
        node.Active = false;
        worker.StopTasks();
        for (var i = 0; i < 3; i++)
            engine.Step(0.25);
        Assert.Equal("babb", calls);
        // Game time stands still, so nothing is due. The scale has to go back to 1 afterwards, or
        // the silence after Destroy would prove nothing.
        Clock.Scale = 0;
        engine.Step(0.25);
        Assert.Equal("babb", calls);
        Clock.Scale = 1;
        node.Destroy();
        engine.Step(0.25);
        Assert.Equal("babb", calls);
    }

    private sealed class Worker : Component
    {
        public List<string> Log { get; } = [];

        /// <summary>
        /// An iterator runs nothing until it is reached, so Disable takes effect only in frame 1.
        /// StartTask in "handle" and Finishing are different: they begin while the routine is being
        /// built. In "seconds", 0.5 is two frames of 0.25, and 0.3 is rounded up to two as well.
        /// </summary>
        public IEnumerator Routine(string kind) => kind switch
        {
            "frames" => Steps(null, null),
            "nested" => Outer(Steps(null, null)),
            "seconds" => Steps(new Seconds(0.5), new Seconds(0.3)),
            "handle" => Steps(StartTask(Wait(2))),
            "ready" => Steps(Wait(0)),
            "waitobject" => Steps(Wait(3)),
            "nettask" => Steps(Finishing(2)),
            "all" => Steps(Quorvex.Wait.All(Wait(3), null, Wait(1))),
            "stop" => Guarded(() => { }, isEnd: true),
            "stopall" => Outer(Guarded(StopTasks)),
            "throw" => Outer(Guarded(() => throw new InvalidOperationException("ends only this task"), isEnd: true)),
            "hide" => Guarded(() => Node.Active = false),
            "disable" => Steps(null, Disable()),
            _ => throw new ArgumentException(kind),
        };

        private IEnumerator Steps(params object?[] waits)
        {
            Say("a");
            for (var i = 0; i < waits.Length; i++)
            {
                yield return waits[i];
                Say($"{(char)('b' + i)}");
            }
        }

        private IEnumerator Outer(IEnumerator inner)
        {
            Say("in");
            yield return inner;
            Say("out");
        }

        /// <summary>
        /// A b logged after the action shows that a step which stops its own task still runs on to
        /// its next yield. When the action throws, b is left out but "freed" is not.
        /// </summary>
        private IEnumerator Guarded(Action action, bool isEnd = false)
        {
            try
            {
                Say("a");
                yield return null;
                action();
                Say("b");
                if (isEnd)
                    yield break;
                yield return null;
                Say("never");
            }
            finally
            {
                Say("freed");
            }
        }

        private IEnumerator Disable()
        {
            Enabled = false;
            yield return null;
        }

        private static IEnumerator Wait(int frames)
        {
            for (var i = 0; i < frames; i++)
                yield return null;
        }

        /// <summary>
        /// The timer counts in the 0.25 s of the test's frames, so the .NET task completes in the
        /// given frame.
        /// </summary>
        private Task Finishing(int frame)
        {
            var source = new TaskCompletionSource();
            Call(frame * 0.25, source.SetResult);
            return source.Task;
        }

        private void Say(string what) => Log.Add($"{Clock.Frame}{what}");
    }

    private sealed class Beginner : Component
    {
        public int Steps { get; private set; }
        public TaskHandle? Task { get; private set; }

        public IEnumerator Count()
        {
            for (; ; Steps++)
                yield return null;
        }

        protected override void OnCreate() => Task = StartTask(Count());
    }
}
