namespace Quorvex.Game;

/// <summary>Has opened a window, and hears when that covers and uncovers it.</summary>
public interface IGenericWindowHandler
{
    /// <summary>The window has opened.</summary>
    void OnEnterBackground();

    /// <summary>The window was closed while it was the top one.</summary>
    void OnAssignForeground();
}
