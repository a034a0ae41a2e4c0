/*
 * Starts coroutines in frame 0, steps the engine and compares a log in which 1b means that step b
 * ran in frame 1. Begin sets up the cases of the theory from the iterators Count, Do and WaitFor,
 * which write through Note. The loops advance the shared field frame before they step the engine,
 * so the entries carry the right number. A KSCoroutineState reads as true while its task runs.
 */
using System.Collections;
using Quorvex;
using Quorvex.Game;

namespace Game.Tests;

/// <summary>In which frame each step of a task runs: never twice in one, and never after its end.</summary>
public sealed class TaskRunnerTests : IDisposable
{
    private readonly Engine engine = Engine.Headless();
    private readonly KSCoroutineState task = new();
    private readonly List<string> log = [];
    private int frame;

    public void Dispose() => engine.Dispose();

    /// <summary>
    /// A start runs the first step at once and each engine step runs one more, so three steps of
    /// Count give 0a 1a 2a.
    /// </summary>
    [Theory]
    [InlineData("plain", "0a 1a 2a")]
    [InlineData("restart between steps", "0a 0b 1b 2b")]
    [InlineData("restart from inside", "0a 0b 0freed 1b 2b")]
    [InlineData("resume without pause", "0a 1a 2a")]
    [InlineData("pause", "0a 2a 3a")]
    [InlineData("start while paused", "1a 2a 3a")]
    [InlineData("resume starts others", "1x 1a 2freed 2a 3a")]
    [InlineData("throw", "0x 0freed")]
    [InlineData("stop from inside", "0x 0end 0freed")]
    [InlineData("wait for another", "0a 1a 2a 3end")]
    public void Steps_run_once_in_their_frame(string kind, string expected)
    {
        Begin(kind);
        for (frame = 1; frame < 5; frame++)
        {
            // Posted, so that the resume happens within the engine step. A task begun before the
            // pause then goes on in frame 2, while one started during the pause takes its first
            // step in frame 1. The or joins patterns, so frame == 1 applies to all three kinds.
            if (frame == 1 && kind is "pause" or "start while paused" or "resume starts others")
                Engine.Post(() => KSCoroutineManager.Pause(false));
            engine.Step(0.25);
        }
        Assert.Equal(expected, string.Join(" ", log));
        Assert.False(task);
    }

    [Fact]
    public void A_mark_ends_the_whole_task_with_its_result()
    {
        task.StartCoroutineFull(Outer());
        Assert.True(task);
        engine.Step();
        Assert.False(task);
        Assert.Equal(7, task.GetResult<int>());

        IEnumerator Outer()
        {
            yield return Inner();
            log.Add("not reached");
        }

        IEnumerator Inner()
        {
            // Keeps the task alive past its start; the next step reaches the mark, which ends
            // Outer along with Inner and hands over 7.
            yield return null;
            yield return KSCoroutineUtility.Break(7);
        }
    }

    [Fact]
    public void Whoever_waits_for_a_task_goes_on_when_that_has_what_it_waits_for()
    {
        // Builds a chain of three: Outer waits for inner, which waits for a task bound to a
        // component. Five frames must be enough for the ends to pass through it.
        var (owner, inner) = (new Node(), new KSCoroutineState());
        owner.SetParent(null);
        task.StartCoroutineFull(Outer());
        for (frame = 1; frame < 6; frame++)
            engine.Step();
        Assert.False(task);

        IEnumerator Outer()
        {
            inner.StartCoroutineFull(Inner());
            yield return inner;
        }

        IEnumerator Inner()
        {
            yield return owner.Add<Animator>().StartTask(Count("a", 2));
        }
    }

    [Fact]
    public void A_task_ends_with_its_object()
    {
        var owner = new Node();
        var bound = owner.StartCoroutineFull(Count("a", 3));
        // The first step has run by now, so 0a stays in the log and neither 1a nor 2a may follow.
        owner.Destroy();
        engine.Step();
        Assert.Equal("0a", string.Join(" ", log));
        Assert.False(bound);
    }

    private void Begin(string kind)
    {
        switch (kind)
        {
            case "restart between steps":
                task.StartCoroutineFull(Count("a", 3));
                // The new start must not inherit a step from the old one: no 1a appears, and b
                // runs once per frame.
                task.Reset();
                task.StartCoroutineFull(Count("b", 3));
                break;
            case "restart from inside":
                // The old iterator is replaced while it is still running. It gets to its next
                // yield and is then disposed, hence 0freed after 0b.
                task.StartCoroutineFull(Do("a", () => task.StartCoroutineFull(Count("b", 3))));
                break;
            case "resume without pause":
                task.StartCoroutineFull(Count("a", 3));
                KSCoroutineManager.Pause(false);
                break;
            case "pause":
                task.StartCoroutineFull(Count("a", 3));
                KSCoroutineManager.Pause(true);
                break;
            case "start while paused":
                KSCoroutineManager.Pause(true);
                task.StartCoroutineFull(Count("a", 3));
                break;
            case "resume starts others":
                KSCoroutineManager.Pause(true);
                // The resume itself runs x, which starts a in the same frame; a must not get a
                // second step there.
                KSCoroutineManager.StartCoroutineFull(Do("x", () => task.StartCoroutineFull(Count("a", 3))));
                break;
            case "throw":
                task.StartCoroutineFull(Do("x", () => throw new InvalidOperationException("wanted")));
                break;
            case "stop from inside":
                task.StartCoroutineFull(Do("x", () =>
                {
                    // Reset does not cut off the code that calls it, so end is logged before the
                    // iterator is freed.
                    task.Reset();
                    Note("end");
                }));
                break;
            case "wait for another":
                // The other task finds its end in frame 3, after its last yield, and the waiting
                // one goes on in that same frame.
                var other = KSCoroutineManager.StartCoroutineFull(Count("a", 3));
                task.StartCoroutineFull(WaitFor(other));
                break;
            default:
                task.StartCoroutineFull(Count("a", 3));
                break;
        }
    }

    private IEnumerator Count(string name, int steps)
    {
        for (var i = 0; i < steps; i++)
        {
            Note(name);
            yield return null;
        }
    }

    private IEnumerator Do(string name, Action act)
    {
        try
        {
            Note(name);
            act();
            yield return null;
        }
        finally
        {
            // Shows when the iterator is disposed, which must also happen after a throw or a stop.
            Note("freed");
        }
    }

    private IEnumerator WaitFor(KSCoroutineState other)
    {
        yield return other;
        Note("end");
    }

    private void Note(string text) => log.Add(frame + text);
}
