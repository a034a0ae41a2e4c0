using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>What is seen of a unit. It goes where the unit went, a frame of the battle later, and so moves smoothly.</summary>
public sealed class UnitView : Component
{
    /// <summary>In the clip of the same name.</summary>
    private const float LandsAfter = .2f;

    private const float ManHeight = 1.62f;

    private const double DarkenTime = 1.2;
    private static readonly Vector3 Ash = new(.24f, .19f, .26f);

    /// <summary>So much of two figures' breadth stays free of the other one.</summary>
    private const float Apart = .85f;

    private const float AsideTime = .15f;

    private const float HintSmoothTime = .15f, NoticeableStep = .004f;

    [Slot(Optional = true)] private Figure? m_Figure;
    [Slot(Optional = true)] private KSIPlayEffectAgent? m_HitEffect, m_StrikeEffect, m_PopEffect, m_DeathEffect;

    private readonly List<Node> mountPoints = [];
    private StateCues? cues;
    private KSStateActivator? parts;
    private Vector3 before, now, aside;
    private float reach;
    private float headingBefore, heading;

    /// <summary>The share of a turn that it makes in a frame of the battle.</summary>
    private float turnShare;

    private Node? seat;
    private bool isHinted;
    private TaskHandle? hint;

    /// <summary>None for a preview.</summary>
    public KSQuorvexAI? Unit { get; private set; }

    public Figure? Figure => m_Figure;

    /// <summary>Its height, where a man is 1.</summary>
    public float Stature { get; private set; } = 1;

    /// <summary>How high above the ground its body begins.</summary>
    public float Hover { get; private set; }

    // Points of the model; those that its template lacks are made up from the size of the figure.
    public Node HitPoint { get; private set; } = null!;
    public Node ProjectPoint { get; private set; } = null!;
    public Node HeadPoint { get; private set; } = null!;
    public Node SummonPoint { get; private set; } = null!;

    /// <summary>Where its bars hang.</summary>
    public Node HPUIDummy { get; private set; } = null!;

    /// <summary>In front of a building, on its foot: a bar there hides nobody behind it.</summary>
    public Node FootPoint { get; private set; } = null!;

    public static UnitView? Of(KSQuorvexAI? unit) => (unit?.Tag as UnitView).Live();

    public void Assign(KSQuorvexAI unit)
    {
        Unit = unit;
        unit.Tag = this;
        foreach (var look in Node.GetAllBelow<TeamLook>(inactive: true))
            look.Wear();
        before = now = unit.Position.ToVector3();
        headingBefore = heading = HeadingAtFirst(unit.Side, IsBuilding);
        turnShare = Math.Clamp((float)KSGameConfigDataCenter.GConfig.CommonTurnSpeed * KSGlobalDefine.GAME_FRAME_SECONDS, 0, 1);
        m_Figure?.Time = Rnd.Range(0f, 1f);
        Draw(1);
    }

    /// <summary>A frame of the battle is over.</summary>
    public void FrameDone()
    {
        (before, headingBefore) = (now, heading);
        now = Unit!.Position.ToVector3();
        if (m_Figure is null || m_Figure.Motion is not ("idle" or "walk")) return;
        var isWalking = seat is null && Vector3.DistanceSquared(before, now) > NoticeableStep * NoticeableStep && !Unit.IsIn<KSPushBackLogic>();
        m_Figure.Motion = isWalking ? "walk" : "idle";
    }

    /// <param name="fraction">From 0 to 1 between the last two frames of the battle.</param>
    public void Draw(float fraction)
    {
        if (seat.Live() is { } place) Node.LocalPosition = place.WorldPosition;
        else Node.LocalPosition = Vector3.Lerp(before, now, fraction) + aside;
        var turn = headingBefore + Turn(headingBefore, heading) * fraction;
        Node.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(turn));
    }

    /// <summary>Half of the way on which the two figures would stand clear of each other.</summary>
    public Vector3 WayOutOf(UnitView other)
    {
        var (way, room) = (now - other.now, (reach + other.reach) * Apart);
        var distance = way.Length();
        return distance > 0 && distance < room ? way / distance * ((room - distance) / 2) : Vector3.Zero;
    }

    /// <summary>Is drawn so far beside its place, after a moment.</summary>
    public void StepAside(Vector3 way, float seconds) => aside = Vector3.Lerp(way, aside, MathF.Exp(-seconds / AsideTime));

    /// <summary>Troops look at the other side; buildings show their front to the viewer.</summary>
    public static float HeadingAtFirst(int side, bool isBuilding) =>
        (isBuilding ? QXBattleData.Instance.MainSide == 0 : side == 1) ? 180 : 0;

    /// <summary>Turns towards it, as far as a frame allows. Buildings stay as they are.</summary>
    public void Face(FVector3 direction)
    {
        if (IsBuilding) return;
        var (x, z) = (direction.x.ToFloat(), direction.z.ToFloat());
        if (x == 0 && z == 0) return;
        heading += Turn(heading, float.RadiansToDegrees(MathF.Atan2(x, z))) * turnShare;
    }

    public void Enter(KSState state)
    {
        parts?.ChangeState(state.m_StateID);
        if (state.m_StateID == KSQuorvexAI.DeathStateID) m_DeathEffect?.Play(this, default);
        if (m_Figure is null) return;
        m_Figure.Speed = state.m_StateID == "FROZEN" ? 0 : 1;
        var length = state.Def.ClipLength.ToFloat();
        if (state.m_StateID == KSQuorvexAI.DeathStateID) m_Figure.React(IsBuilding ? "collapse" : "die", IsBuilding ? 0 : length);
        else if (state.LoopLogic.Any(static logic => logic is KSPerformAttackLogic or KSPerformCastLogic))
            m_Figure.Strike(Unit!.Def.Template.HitTime.ToFloat(), length);
        else if (m_Figure.Motion is not ("idle" or "walk")) m_Figure.Motion = "idle";
    }

    /// <summary>It drops onto the field.</summary>
    public void Pop()
    {
        m_Figure?.React("pop");
        if (m_PopEffect is { } landing) Call(LandsAfter, () => landing.Play(this, default));
    }

    public void PopLater(double seconds)
    {
        SetVisible(false);
        Call(seconds, () =>
        {
            SetVisible(true);
            Pop();
        });
    }

    /// <summary>Its side has won.</summary>
    public void Celebrate()
    {
        if (IsBuilding || m_Figure is null) return;
        headingBefore = heading = HeadingAtFirst(Unit!.Side, isBuilding: true);
        Draw(1);
        m_Figure.Motion = "cheer";
    }

    /// <summary>What is left of it stays, but draws no eye.</summary>
    public void Darken()
    {
        if (m_Figure is not null) StartTask(Fade(m_Figure));

        static System.Collections.IEnumerator Fade(Figure figure)
        {
            for (double time = 0; time < DarkenTime;)
            {
                yield return null;
                time = Math.Min(DarkenTime, time + Clock.Delta);
                foreach (var material in figure.Materials)
                    material.SetVector("_TintColor", new(Ash, .5f * (float)(time / DarkenTime)));
            }
        }
    }

    /// <summary>Its weapon strikes; what flies instead is seen by itself.</summary>
    public void Strike() => m_StrikeEffect?.Play(this, default);

    public void Hit()
    {
        m_HitEffect?.Play(this, default);
        if (m_Figure?.Reaction is "" or "hit" or "jolt") m_Figure.React(IsBuilding ? "jolt" : "hit");
    }

    public void Ride(UnitView vehicle, int place) => seat = vehicle.MountPoint(place);

    public void GetOff()
    {
        seat = null;
        before = now = Unit!.Position.ToVector3();
    }

    public void SetVisible(bool visible) => m_Figure?.Node.Active = visible;

    /// <summary>Marks the unit by a light on its edges that comes and goes.</summary>
    public void SetHintEnabled(bool on)
    {
        isHinted = on;
        if (on && m_Figure is not null && hint is not { IsRunning: true }) hint = StartTask(Glow(m_Figure));
    }

    public void Cue(KSBehavior logic, Cue moment) => cues?.Play(logic, moment, this);
    public void StopCue(KSBehavior logic) => cues?.Stop(logic, this);

    protected override void OnCreate()
    {
        mountPoints.AddRange(Node.GetAllBelow("MountPoint"));
        (var height, reach) = Size();
        if (m_Figure is not null)
        {
            Hover = m_Figure.Bounds.Min.Y - Node.WorldPosition.Y;
            Stature = (height - Hover) / ManHeight;
        }
        HitPoint = Point("HitPoint", new(0, height * .5f, 0));
        ProjectPoint = Point("ProjectPoint", new(0, height * .55f, reach));
        HeadPoint = Point("TopPoint", new(0, height, 0));
        SummonPoint = Point("SummonPoint", default);
        HPUIDummy = Point("HPUI", new(0, height + .25f, 0));
        FootPoint = Point("FootPoint", new(0, 0, reach));
        parts = Node.GetBelow<KSStateActivator>(inactive: true);
        if (Node.Child("State") is { } states) cues = new(states);
    }

    private bool IsBuilding => Unit?.Def.Template.Grid is not null;

    private (float Height, float Reach) Size()
    {
        if (m_Figure is null) return default;
        var (min, max) = m_Figure.Bounds;
        return (max.Y - Node.WorldPosition.Y, (max.X - min.X) * .4f);
    }

    private Node Point(string name, Vector3 usual)
    {
        if (Node.GetBelow(name) is { } found) return found;
        var made = new Node(name) { LocalPosition = usual };
        made.SetParent(Node);
        return made;
    }

    private Node MountPoint(int place) => place < mountPoints.Count ? mountPoints[place] : HeadPoint;

    private System.Collections.IEnumerator Glow(Figure figure)
    {
        while (isHinted)
        {
            var (light, speed) = (1f, 0f);
            while (light > .01f)
            {
                SetRim(light);
                yield return null;
                light = Motion.SmoothDamp(light, 0, ref speed, HintSmoothTime, Clock.Delta);
            }
            SetRim(0);
            yield return null;
        }

        void SetRim(float light)
        {
            foreach (var material in figure.Materials)
                material.SetFloat("_Rim_Light_Intensity", light);
        }
    }

    /// <summary>The shorter way round, in degrees.</summary>
    private static float Turn(float from, float to) => MathF.IEEERemainder(to - from, 360);
}
