namespace Quorvex.Game;

/// <summary>A service that shows what a player has achieved, in this game and in others. All answers may come later.</summary>
public interface IPlatformAchievements
{
    /// <summary>Asks the player nothing. Tells whether he is known there.</summary>
    void SignIn(Action<bool> answer);

    /// <summary>Tells what the player has already.</summary>
    void Load(Action<IReadOnlyCollection<string>> answer);

    /// <summary>Tells whether it is kept there now.</summary>
    void Report(string id, Action<bool> answer);
}
