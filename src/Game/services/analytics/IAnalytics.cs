namespace Quorvex.Game;

/// <summary>A service that counts what players do. Nobody waits for it.</summary>
public interface IAnalytics
{
    void Send(string name, IReadOnlyDictionary<string, string> values);
}
