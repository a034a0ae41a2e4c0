using System.Xml.Linq;

namespace Quorvex;

internal enum MotionChannel { MoveX, MoveY, MoveZ, TurnX, TurnY, TurnZ, Stretch, Size, Flash }

/// <summary>What a clip does to one part. A channel that is not set keeps the part as it was built.</summary>
internal sealed class MotionTrack
{
    private static readonly string[] Names =
        ["move.x", "move.y", "move.z", "turn.x", "turn.y", "turn.z", "stretch", "size", "flash"];

    private readonly Curve?[] channels;

    public MotionTrack(XElement element) =>
        channels = Names.Select(name => element.Attribute(name) is null ? null : element.Curve(name, "")).ToArray();

    public float At(MotionChannel channel, float time, bool isLoop, float otherwise = 0) =>
        channels[(int)channel]?.At(time, isLoop) ?? otherwise;
}
