using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>Chooses the stage of a match, and moves the camera: the flight of the opening, the own seat, the views of a replay.</summary>
public sealed class BattleSceneVisual : Component
{
    private const string Stages = "battle/map";
    private const double ApproachTime = .15, CloserTime = .5;
    private const float Closer = .15f;

    [Slot] private Camera m_DefaultCamera;
    [Slot] private ClipPlayer m_CameraAnimation;
    [Slot] private Node m_OpeningCameraRoot, m_OpeningCameraAnimatedRoot, m_CameraRoot, m_CameraDummy, m_ReviewCameraRoot;
    [Slot] private Node[] m_ReviewCameraDummy = [];
    [Slot] private string[] m_StageList = [];

    private int m_CurrentReviewIndex;
    private TaskHandle? approach;

    public Camera currentCamera => m_DefaultCamera;

    /// <summary>The loaded stage.</summary>
    public BattleSceneComponent? bscom { get; private set; }

    private static ClientBattleData Data => QXBattleData.Instance;

    /// <param name="plots">Where cores will stand, by x and z.</param>
    public IEnumerator Load(IReadOnlyList<Vector2> plots)
    {
        var name = m_StageList[Math.Min(GetStageIndex(), m_StageList.Length - 1)];
        yield return null;
        if (AssetBundleLoader.LoadAsset<BattleSceneComponent>(Stages, name) is { } stage) bscom = stage.Instantiate(Node);
        else Log.Error($"BattleSceneVisual cannot Load {name}");
        bscom?.Node.GetBelow<Stage>()?.Plots = plots;
    }

    /// <summary>Which stage the match is played on; the same for all who see it.</summary>
    public int GetStageIndex()
    {
        var arenas = KSArenaConfigDataCenter.Arenas;
        switch (Data.MatchType)
        {
            case MatchType.NormalGame or MatchType.ProtectedNormalGame:
                var stage = 0;
                for (var i = 1; i < arenas.Count && arenas[i].Trophy <= Data.Players[0].Trophy; i++)
                    stage = arenas[i].Arena;
                return stage;
            case MatchType.FixedCardLevelGame or MatchType.MaxCardLevelGame or MatchType.LeagueGame or MatchType.NonMatchGame:
                return (int)(Math.Abs((long)Data.MatchID) % m_StageList.Length);
            default:
                return arenas.Count > 0 ? arenas[0].Arena : 0;
        }
    }

    /// <summary>Flies in, and goes on when everything that moves has come to rest.</summary>
    public IEnumerator PlayOpening(int centerId, int side)
    {
        var camera = m_DefaultCamera.Node;
        var home = camera.Parent;
        Seat(camera, m_OpeningCameraAnimatedRoot);
        TurnForSide(m_OpeningCameraRoot, side ^ 1);
        if (bscom?.m_LightRoot is { } lights) TurnForSide(lights, side);
        m_CameraAnimation.Node.Active = true;
        Play(m_CameraAnimation);
        var (island, extra, bridge) = (bscom?.m_IslandAnimation, bscom?.m_ExBridgeAnimation, Bridge(centerId));
        bridge?.Node.Active = true;
        foreach (var player in (ClipPlayer?[])[island, bridge, extra])
            if (player is not null) Play(player);
        foreach (var player in (ClipPlayer?[])[extra, bridge, island, m_CameraAnimation])
            while (player?.IsPlaying() == true)
                yield return null;
        camera.SetParent(home, keepWorld: true);
        m_CameraAnimation.Node.Active = false;
    }

    public void SkipOpening(int centerId)
    {
        if (Bridge(centerId) is { } bridge) bridge.Node.Active = true;
        SampleToEnd(Bridge(centerId));
        SampleToEnd(bscom?.m_IslandAnimation);
        SampleToEnd(bscom?.m_ExBridgeAnimation);
    }

    public TaskHandle PlayCameraApproach(int side)
    {
        approach?.Stop();
        return approach = StartTask(Approach());

        IEnumerator Approach()
        {
            var camera = m_DefaultCamera.Node;
            camera.SetParent(SelectCameraRoot(side), keepWorld: true);
            yield return QXAnimator.TransformLocalTo(camera, Vector3.Zero, Quaternion.Identity, ApproachTime);
            Seat(camera, camera.Parent!);
        }
    }

    /// <summary>Towards the middle of the field, for the moment that decides the match.</summary>
    public void MoveCloser()
    {
        StartTask(Move());

        IEnumerator Move()
        {
            var usual = m_DefaultCamera.FieldOfView;
            for (double time = 0; time < CloserTime;)
            {
                yield return null;
                time = Math.Min(CloserTime, time + Clock.Delta);
                m_DefaultCamera.FieldOfView = usual / (1 + Closer * MathF.Sin((float)(time / CloserTime) * MathF.PI / 2));
            }
        }
    }

    public void ApproachCameraWithSide(int side)
    {
        Seat(m_DefaultCamera.Node, SelectCameraRoot(side));
        if (bscom?.m_LightRoot is { } lights) TurnForSide(lights, side);
    }

    /// <summary>The next seat of those who only look on.</summary>
    public void NextView(int side)
    {
        m_CurrentReviewIndex = (m_CurrentReviewIndex + 1) % m_ReviewCameraDummy.Length;
        PlayCameraApproach(side);
    }

    protected override void OnCreate()
    {
        m_CurrentReviewIndex = 0;
        m_DefaultCamera.Node.Active = true;
    }

    private Node SelectCameraRoot(int side)
    {
        var isReview = Data.IsReplay || Data.IsWatch;
        TurnForSide(isReview ? m_ReviewCameraRoot : m_CameraRoot, side);
        return isReview ? m_ReviewCameraDummy[m_CurrentReviewIndex] : m_CameraDummy;
    }

    private ClipPlayer? Bridge(int centerId) => bscom?.m_BridgesAnimation.ElementAtOrDefault(centerId - 1);

    private static void Play(ClipPlayer player)
    {
        player.PlayAutomatically = false;
        player.Play();
    }

    private static void SampleToEnd(ClipPlayer? player)
    {
        if (player is null) return;
        player.PlayAutomatically = false;
        player.Stop();
        player.Sample(null, player.Length());
    }

    private static void TurnForSide(Node pivot, int side) => pivot.LocalEulerAngles = new(0, side == 1 ? 180 : 0, 0);

    private static void Seat(Node camera, Node seat)
    {
        camera.SetParent(seat);
        (camera.LocalPosition, camera.LocalRotation, camera.LocalScale) = (Vector3.Zero, Quaternion.Identity, Vector3.One);
    }
}
