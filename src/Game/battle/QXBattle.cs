using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// The module of a battle. It holds the battle itself and whoever shows or plays it; hand, bars and banners attach to
/// <see cref="Views"/> and <see cref="Control"/>.
/// </summary>
public sealed partial class QXBattle : QXModule
{
    private QXBattleLogger? logger;

    /// <summary>For the last seconds, by their number less one.</summary>
    [Slot] private Sound[] m_CountDownSound = [];

    /// <summary>The battle that is shown now, if any.</summary>
    [Only] public static QXBattle? Instance { get; private set; }

    private static ClientBattleData Data => QXBattleData.Instance;

    /// <summary>Valid from the moment when the HUD is made.</summary>
    public BattleSim Sim { get; private set; } = null!;
    public KSLSManager Turns { get; private set; } = null!;
    public BattleClock Clock { get; private set; } = null!;

    /// <summary>Plays the own seat. Spectators and replays have one too, for the look of their hand; it takes no input.</summary>
    public PlayerControl Control => Clock.Controls[Data.MainID.Index];

    /// <summary>Is told all moments of the battle. Each part of the picture adds itself and removes itself.</summary>
    public SafeView Views { get; private set; } = null!;

    public BattleSceneView Scene { get; private set; } = null!;

    /// <summary>Shows the field; points of the world come to the screen through it.</summary>
    public Camera Camera => Scene.battleCamera;

    /// <summary>The next seat of a spectator's camera.</summary>
    public void NextView() => Scene.visualScene.NextView(Data.MainSide);

    public override IEnumerator OnLoad()
    {
        Quorvex.Clock.Scale = 1;
        Platform.KeepAwake = true;
        var content = ClientBattleContent.Current;
        if (m_Trainer?.Players is { } players) Data.BuildTraining(content, players, OwnPlayer.Create(content) ?? new(), Lookups.Text);
        else if (Order is MatchOrder match) yield return CheckInPlayer(match);
        else if (Order is ReplayOrder replay) Data.ResetReplay(content, replay.Record);
        else if (Order is PracticeOrder practice) Data.ResetSingle(content, practice.Seed, practice.Player, practice.Opponent);
        if (Data.PlayMode == QXBattleData.Mode.Single)
            Data.Opponent ??= ComputerPlayers.RebuildNPCPlayer(content, Data, Lookups.Text, Dice());
        MakeBattle(content);
        if (IsOnline) link = new(this);
        if (AssetBundleLoader.LoadAsset<BattleSceneView>("battle/common", "BattleScene") is not { } scene) throw new InvalidDataException("there is no battle scene");
        Scene = scene.Instantiate();
        // Behind the loading screen nobody sees the field. What stands on it is painted for the seat of the camera.
        Camera.Enabled = false;
        Scene.visualScene.ApproachCameraWithSide(Data.MainSide);
        yield return Scene.visualScene.Load([.. Sim.Scene.CorePlaces().Select(place => new Vector2(place.x.ToFloat(), place.z.ToFloat()))]);
        // Other threads paint the ground while all else is loaded.
        var field = StartTask(World.Prepare(Camera));
        yield return LoadHud();
        yield return Data.LoadAll(content);
        Scene.Join(Views);
        yield return LoadHands(Scene.Node);
        Views.Add(new BattlePhases(this, m_CountDownSound));
        yield return PaintHud();
        while (field.IsRunning && !World.HasField)
            yield return null;
        yield return Data.PaintUnits();
        yield return field;
        Camera.Enabled = true;
    }

    public override void OnLoaded()
    {
        Engine.CanDoze = false;
        StartTask(OnStart(ClientBattleContent.Current));
    }

    public override IEnumerator OnUnload()
    {
        Quorvex.Clock.Scale = World.Pace = 1;
        Platform.KeepAwake = false;
        Scene.Live()?.Node.Destroy();
        Data.UnloadAll();
        World.FreeOld();
        yield break;
    }

    protected override void OnDestroyed()
    {
        link?.Detach();
        logger?.Close();
        KSAudioManager.Instance?.StopAllSound();
    }

    private void MakeBattle(BattleContent content)
    {
        logger = QXBattleLogger.IsOn ? new(Data) : null;
        Sim = new(content, Data, logger ?? (IBattleLog)EngineLog.Instance);
        Views = new(EngineLog.Instance);
        Sim.View = Views;
        Turns = new(Data.IsSingle ? KSLSManager.Mode.Single : KSLSManager.Mode.Multiple) { BlockEvents = Data.IsReplay || Data.IsWatch };
        Turns.Attach(Sim);
        foreach (var turn in Data.Record?.Turns ?? [])
            Turns.RecvAction(turn);
        Clock = new(Sim, Turns, live: Data.PlayMode == QXBattleData.Mode.Multiple);
        for (var seat = 0; seat < Data.PlayerCount; seat++)
            Clock.Controls.Add(new(Sim, new(seat), localHuman: seat == Data.MainID.Index && !Data.IsOnlooking));
        AddComputers();
    }

    private void AddComputers()
    {
        if (Data.StandIn is not null || Data is { Is2v2: true, PlayMode: QXBattleData.Mode.Single })
        {
            // As in the laboratory, so that both play the same match.
            for (var seat = 0; seat < Data.PlayerCount; seat++)
            {
                if (Data.StandIn is null && seat == Data.MainID.Index) continue;
                Clock.Computers.Add(new(
                    Clock.Controls, seat, seat ^ 1, (seat == 0 ? Data.StandIn : Data.Opponent) ?? NpcSettings.Default, Data.Random.seed * 2 + seat));
            }
        }
        else if (Data.IsSingle)
            Clock.Computers.AddRange(ComputerPlayers.SettingNPCAI(Clock.Controls, Data.Opponent ?? NpcSettings.Default, Dice().Next()));
        else if (Data.IsProtectedMatch && Lookups.Account is { } account)
            Clock.Computers.AddRange(ComputerPlayers.SettingNPCAI(
                Clock.Controls,
                NpcSettings.OfProtectedMatch(KSGameConfigDataCenter.GConfig, KSArenaConfigDataCenter.Reached(account.Trophy), account.Suspect, account.Trophy),
                Dice().Next()));
    }

    /// <summary>Dice that are none of the battle's.</summary>
    private static KSRandom Dice() => new(Rnd.Range(1, int.MaxValue));
}
