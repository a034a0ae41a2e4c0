using System.Globalization;
using Quorvex;

namespace Engine.Tests;

/// <summary>What clips and animators show and call, frame by frame.</summary>
public sealed class AnimationTests : IDisposable
{
    private readonly Quorvex.Engine engine = Quorvex.Engine.Headless();
    private readonly Node card = new("Card"), face = new("Face");
    private readonly Listener listener;

    public AnimationTests()
    {
        face.SetParent(card);
        listener = card.Add<Listener>();
    }

    public void Dispose() => engine.Dispose();

    // The clip is 1/8 s long; 1/4 s is a long frame.
    [Theory]
    [InlineData(ClipWrap.Once, 0, "0.0625 0.03125 0.03125 0.0625", "start mid||end|")]
    [InlineData(ClipWrap.Once, 0, "0.25 0.25", "start mid end|")]
    [InlineData(ClipWrap.Once, 0.1, "0.25", "end")]
    [InlineData(ClipWrap.Loop, 0, "0.25 0.0625", "start mid end start mid end start|mid")]
    [InlineData(ClipWrap.Loop, 0.0625, "0.0625 0.03125", "mid end start|")]
    [InlineData(ClipWrap.PingPong, 0, "0.125 0.125 0.125", "start mid end|mid start|mid end")]
    public void Events_come_once_however_long_a_frame_is(ClipWrap wrap, double start, string frames, string expected)
    {
        var clip = new AnimationClip("Turn", 0.125, wrap, [], [new(0.125, "Hear", "end"), new(0, "Hear", "start"), new(0.0625, "Hear", "mid")]);
        var player = card.Add<ClipPlayer>();
        player.Clips = [clip];
        card.SetParent(null);
        player.Play("Turn", start);
        Assert.Equal("", listener.Take());

        var heard = frames.Split(' ').Select(frame =>
        {
            engine.Step(double.Parse(frame, CultureInfo.InvariantCulture));
            return listener.Take();
        });
        Assert.Equal(expected, string.Join("|", heard));
        Assert.Equal(wrap != ClipWrap.Once, player.IsPlaying());
    }

    [Fact]
    public void A_player_shows_the_first_pose_at_each_activation_and_keeps_the_last()
    {
        var player = card.Add<ClipPlayer>();
        player.Clips = [new("Drop", 1, ClipWrap.Once, [new("Face", "pos.y", (0, 8f), (1, 0f)), new("Face", "active", (0, true), (1, false))])];
        card.SetParent(null);
        Assert.Equal(8, face.LocalPosition.Y);
        for (var i = 0; i < 2; i++)
            engine.Step(0.25);
        Assert.Equal((4, true), (face.LocalPosition.Y, face.Active));
        for (var i = 0; i < 4; i++)
            engine.Step(0.25);
        Assert.Equal((0, false, false), (face.LocalPosition.Y, face.Active, player.IsPlaying("Drop")));

        card.Active = false;
        card.Active = true;
        Assert.Equal((8, true, true), (face.LocalPosition.Y, face.Active, player.IsPlaying("Drop")));
        player.Sample("Drop", 0.75);
        Assert.Equal(2, face.LocalPosition.Y);
    }

    [Fact]
    public void An_event_at_the_end_comes_also_when_the_last_pose_hides_the_player()
    {
        var player = card.Add<ClipPlayer>();
        player.Clips = [new("Leave", 0.25, ClipWrap.Once, [new("", "active", (0, true), (0.25, false))], [new(0.25, "Hear", "gone")])];
        card.SetParent(null);
        engine.Step(0.25);
        Assert.Equal((false, "gone"), (card.Active, listener.Take()));
    }

    // Steps are 1/8 s. Turn takes 1/4 s and rotates the face by 90 degrees, Shake loops and lifts it to 4.
    [Theory]
    [InlineData("step", "None 0/0")]
    [InlineData("Turn step step step step", "Turn 0/0, Turn 45/0, None 0/0 turned, None 0/0")]
    [InlineData("Turn off on step", "Turn 0/0")]
    [InlineData("off Turn on step", "None 0/0")]
    [InlineData("Turn Reset step", "None 0/0")]
    [InlineData("+Shake step step step step", "Shake 0/0, Shake 0/2, Shake 0/4, Shake 0/4")]
    [InlineData("+Shake step step step -Shake step step step", "Shake 0/0, Shake 0/2, Shake 0/4, None 0/4, None 0/2, None 0/0")]
    [InlineData("+Shake step step step off on step", "Shake 0/0, Shake 0/2, Shake 0/4, Shake 0/0")]
    [InlineData("Play step", "None 0/0 turned")]
    public void An_animator_goes_as_its_parameters_tell(string script, string expected)
    {
        var animator = card.Add<Animator>();
        animator.States =
        [
            new(new("None", 0, ClipWrap.Once, [])),
            new(new("Turn", 0.25, ClipWrap.Once, [new("Face", "rot.y", (0, 0f), (0.25, 90f))], [new(0.25, "Hear", "turned")]), next: "None"),
            new(new("Shake", 1, ClipWrap.Loop, [new("Face", "pos", (0, new System.Numerics.Vector3(0, 4, 0)))])),
        ];
        animator.Transitions = [new(null, "Turn", "Turn"), new(null, "Shake", "Shake", 0.25), new("Shake", "None", "!Shake", 0.25)];
        (animator.Triggers, animator.Flags) = (["Turn"], ["Shake"]);
        card.SetParent(null);

        var seen = new List<string>();
        foreach (var word in script.Split(' '))
            switch (word)
            {
                case "step":
                    engine.Step(0.125);
                    seen.Add($"{animator.State} {MathF.Round(face.LocalEulerAngles.Y)}/{face.LocalPosition.Y} {listener.Take()}".Trim());
                    break;
                case "on" or "off": card.Active = word == "on"; break;
                case "+Shake" or "-Shake":
                    animator.Set("Shake", word[0] == '+');
                    Assert.True(animator.InTransition);
                    break;
                case "Reset": animator.Reset("Turn"); break;
                case "Play":
                    animator.Play("Turn", 0.5);
                    Assert.Equal(("Turn", 0.5, 0.25, false), (animator.State, animator.NormalizedTime, animator.Length, animator.IsLooping));
                    break;
                default: animator.SetTrigger(word); break;
            }
        Assert.Equal(expected, string.Join(", ", seen));
    }

    [Fact]
    public void Smoothing_arrives_at_any_frame_rate_and_stands_still_without_time()
    {
        float fine = 0, coarse = 0, fineSpeed = 0, coarseSpeed = 0;
        for (var i = 0; i < 64; i++)
            fine = Motion.SmoothDamp(fine, 1, ref fineSpeed, 0.5, 1 / 128.0);
        for (var i = 0; i < 4; i++)
            coarse = Motion.SmoothDamp(coarse, 1, ref coarseSpeed, 0.5, 1 / 8.0);
        Assert.Equal(fine, coarse, 1e-4f);
        Assert.InRange(fine, 0.5f, 0.99f);
        Assert.Equal(fine, Motion.SmoothDamp(fine, 1, ref fineSpeed, 0, 0));
        Assert.Equal(1, Motion.SmoothDamp(fine, 1, ref fineSpeed, 0, 0.1));

        var fast = 100f;
        Assert.Equal(1, Motion.SmoothDamp(0.9f, 1, ref fast, 0.5, 0.1));
    }

    private sealed class Listener : Component
    {
        private readonly List<string> heard = [];

        public string Take()
        {
            var text = string.Join(" ", heard);
            heard.Clear();
            return text;
        }

        private void Hear(string what) => heard.Add(what);
    }
}
