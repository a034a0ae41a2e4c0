namespace Quorvex;

/// <summary>What shows the frames and brings the user's input. Headless runs have none.</summary>
public interface IDisplay : IDisposable
{
    bool IsClosing { get; }
    bool IsFocused { get; }
    bool IsMinimised { get; }

    void Read(RawInput input);
    void Draw();
}
