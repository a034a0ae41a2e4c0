namespace Quorvex.Game;

/// <summary>Starts the social network once a run, when the program itself is up. On a computer there is none.</summary>
public sealed class KSFacebook : Component
{
    private const double Delay = 3;

    public static bool Initialized { get; private set; }

    protected override void OnStart() => Call(Delay, Initialize);

    private static void Initialize()
    {
        if (Initialized)
            return;
        Initialized = true;
        Log.Write("KSFacebook: there is no social network on this machine");
    }
}
