namespace Quorvex.Game;

/// <summary>A service that tells the player something later, while he is away.</summary>
public interface IReminders
{
    /// <summary>What is due already is left out.</summary>
    /// <returns>By this number it can be taken back.</returns>
    int Schedule(TimeSpan delay, string title, string text);

    void Cancel(int id);
}
