/*
 * Turns single values into a Vector4 and back, so that one piece of arithmetic on four floats
 * serves numbers, vectors, colours, flags and enums. Of takes a boxed value, From and To a type
 * known at compile time; unused places are 0. Knows tells which types may make the trip, and the
 * generic methods rely on that without checking it.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace Quorvex;

/// <summary>Plain values as four numbers, so that all of them blend alike and none is boxed on the way.</summary>
internal static class NumberForm
{
    public static bool Knows(Type type) => type == typeof(float) || type == typeof(double) || type == typeof(int) || type == typeof(Vector2) ||
        type == typeof(Vector3) || type == typeof(Vector4) || type == typeof(Color) || Switches(type);

    /// <summary>Flags and names have nothing between two values.</summary>
    public static bool Switches(Type type) => type == typeof(bool) || (type.IsEnum && Enum.GetUnderlyingType(type) == typeof(int));

    /// <summary>
    /// Null, and whatever Knows refuses, such as an enum over byte, becomes four zeros instead of
    /// an error.
    /// </summary>
    public static Vector4 Of(object? value) => value switch
    {
        float number => new(number, 0, 0, 0),
        double number => new((float)number, 0, 0, 0),
        int number => new(number, 0, 0, 0),
        bool flag => new(flag ? 1 : 0, 0, 0, 0),
        Vector2 two => new(two, 0, 0),
        Vector3 three => new(three, 0),
        Vector4 four => four,
        Color color => color.ToVector(),
        Enum name when Switches(name.GetType()) => new(Convert.ToInt32(name, null), 0, 0, 0),
        _ => default,
    };

    /// <summary>
    /// Unsafe.As rereads the bits of the value unchecked, so T must be a type that Knows accepts.
    /// </summary>
    public static Vector4 From<T>(T value)
    {
        if (typeof(T) == typeof(float)) return new(Unsafe.As<T, float>(ref value), 0, 0, 0);
        if (typeof(T) == typeof(double)) return new((float)Unsafe.As<T, double>(ref value), 0, 0, 0);
        if (typeof(T) == typeof(bool)) return new(Unsafe.As<T, bool>(ref value) ? 1 : 0, 0, 0, 0);
        if (typeof(T) == typeof(Vector2)) return new(Unsafe.As<T, Vector2>(ref value), 0, 0);
        if (typeof(T) == typeof(Vector3)) return new(Unsafe.As<T, Vector3>(ref value), 0);
        if (typeof(T) == typeof(Vector4)) return Unsafe.As<T, Vector4>(ref value);
        if (typeof(T) == typeof(Color)) return Unsafe.As<T, Color>(ref value).ToVector();
        // Int and enums over int both end here, having the same four bytes. Floats hold whole
        // numbers exactly only up to 16,777,216.
        return new(Unsafe.As<T, int>(ref value), 0, 0, 0);
    }

    public static T To<T>(Vector4 numbers)
    {
        if (typeof(T) == typeof(float)) return As(numbers.X);
        if (typeof(T) == typeof(double)) return As((double)numbers.X);
        // A blend from false to true flips halfway: 0.49 is still false.
        if (typeof(T) == typeof(bool)) return As(numbers.X >= 0.5f);
        if (typeof(T) == typeof(Vector2)) return As(numbers.AsVector2());
        if (typeof(T) == typeof(Vector3)) return As(numbers.AsVector3());
        if (typeof(T) == typeof(Vector4)) return As(numbers);
        if (typeof(T) == typeof(Color)) return As(new Color(numbers.X, numbers.Y, numbers.Z, numbers.W));
        // Rounds, since a cast alone would turn 2.99 into 2; halves go to the even neighbour, 2.5
        // to 2.
        return As((int)MathF.Round(numbers.X));

        static T As<TValue>(TValue value) => Unsafe.As<TValue, T>(ref value);
    }
}
