namespace Quorvex.Game;

/// <summary>Who opened a window and wants to know when it covers and uncovers them.</summary>
public interface IGenericWindowHandler
{
    /// <summary>The window has opened.</summary>
    void OnEnterBackground();

    /// <summary>The window was closed while it was the top one.</summary>
    void OnAssignForeground();
}
