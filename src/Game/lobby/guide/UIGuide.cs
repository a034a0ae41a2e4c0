namespace Quorvex.Game;

/// <summary>Leads a player through the lobby whenever he enters it.</summary>
public abstract class UIGuide : Component
{
    public abstract void Run();

    public abstract void Stop();
}
