using System.Numerics;

namespace Quorvex;

/// <summary>Four shares of 255 for a corner. What they mean is up to the shader.</summary>
internal readonly record struct PackedColour(byte R, byte G, byte B, byte A)
{
    public static readonly PackedColour White = new(255, 255, 255, 255);

    /// <summary>From shares of 1.</summary>
    public static PackedColour From(Vector4 shares)
    {
        var bytes = Vector4.Clamp(shares, Vector4.Zero, Vector4.One) * 255 + new Vector4(.5f);
        return new((byte)bytes.X, (byte)bytes.Y, (byte)bytes.Z, (byte)bytes.W);
    }

    /// <summary>As one number, for colours that are multiplied by their alpha.</summary>
    public uint Faded(float alpha) =>
        (uint)(R * alpha) | (uint)(G * alpha) << 8 | (uint)(B * alpha) << 16 | (uint)(A * alpha) << 24;
}
