using Quorvex.Battle;

namespace Quorvex.Game;

/// <summary>
/// The module of a battle. It holds the battle itself and whoever shows or plays it; hand, bars and banners attach to
/// <see cref="Views"/> and <see cref="Control"/>.
/// </summary>
public sealed partial class QXBattle : QXModule
{
    private static QXBattle? s_Intance;

    /// <summary>The battle that is shown now, if any.</summary>
    public static QXBattle? Instance => s_Intance.Live();

    public static ClientBattleData Data => ClientBattleData.Current;

    /// <summary>Valid from the moment when the HUD is made.</summary>
    public BattleSim Sim { get; private set; } = null!;
    public KSLSManager Turns { get; private set; } = null!;
    public BattleClock Clock { get; private set; } = null!;

    /// <summary>Plays the own seat. Spectators and replays have one too, for the look of their hand; it takes no input.</summary>
    public PlayerControl Control => Clock.Controls[Data.MainID.Index];

    /// <summary>Is told all moments of the battle. Each part of the picture adds itself and removes itself.</summary>
    public SafeView Views { get; private set; } = null!;

    /// <summary>Shows the field; points of the world come to the screen through it.</summary>
    public Camera Camera { get; private set; } = null!;

    /// <summary>Stops battle and units, for the question whether to quit and for the tutorial.</summary>
    public bool Pause
    {
        get => Clock.Pause;
        set => Clock.Pause = value;
    }

    protected override void OnCreate() => s_Intance = this;

    protected override void OnDestroyed()
    {
        if (s_Intance == this) s_Intance = null;
    }
}
