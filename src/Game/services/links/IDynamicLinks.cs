namespace Quorvex.Game;

/// <summary>A service whose links start the game and hand it another link.</summary>
public interface IDynamicLinks
{
    /// <summary>Gives the link that the game was started with, as it was wrapped.</summary>
    Signal<string> Received { get; }

    /// <summary>Wraps a link. The title is what others see of it.</summary>
    string Build(string link, string title);

    /// <summary>Opens one that the player has got.</summary>
    IEnumerator Open(string address);
}
