namespace Quorvex.Game;

/// <summary>The platform's own accounts, by which a player finds his game again on another device.</summary>
public interface IGamesService
{
    bool IsSignedIn { get; }
    string ID { get; }
    string Name { get; }

    /// <param name="done">Is told once whether the player has signed in.</param>
    void SignIn(Action<bool> done);
    void SignOut();
}
