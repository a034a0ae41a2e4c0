/*
 * Places the line and its two ends, turns the ends towards each other and scrolls the texture by
 * one frame's time, so the beam flows only while this is called every frame.
 */
namespace Quorvex.Game;

/// <summary>A beam between two points, with something at each end.</summary>
public sealed class KSBeam : Component
{
    [Slot] private Node beamStart, beamEnd;
    [Slot] private Line line;
    [Slot] private float textureLengthScale = 3, textureScrollSpeed = 8;

    public void ShootBeamInDir(Vector3 start, Vector3 end)
    {
        beamStart.WorldPosition = line.Start = start;
        beamEnd.WorldPosition = line.End = end;
        beamStart.LookAt(end);
        beamEnd.LookAt(start);
        if (line.SharedMaterials is not [var material, ..]) return;
        const string texture = "_MainTex";
        // The texture repeats with length: 6 units at a scale of 3 give 2 repeats.
        material.SetTextureScale(texture, new(Vector3.Distance(start, end) / textureLengthScale, 1));
        material.SetTextureOffset(texture, material.GetTextureOffset(texture) - new Vector2((float)Clock.Delta * textureScrollSpeed, 0));
    }
}
