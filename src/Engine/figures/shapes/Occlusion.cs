/*
 * Bakes soft shadows into the colours of a finished mesh, whose vertices are read three by three
 * as triangles. Bake sends the rays of Spiral out from each distinct corner, picks nearby
 * triangles by their Bounds and lets Hit measure how soon a ray is stopped; Darken then writes the
 * shade. Places come from a copy while colours go to the mesh itself, so its vertex list must keep
 * its length meanwhile. A second call would darken the result again.
 */
using System.Numerics;
using System.Runtime.InteropServices;

namespace Quorvex;

/// <summary>
/// Darkens corners and folds in the vertex colours. This did most for the carved look, and costs nothing while drawing.
/// </summary>
internal static class Occlusion
{
    private const float Strength = .8f;

    private readonly record struct Ball(Vector3 Centre, float Radius);

    public static void Bake(MeshBuilder mesh, float reach, bool hasGround, int rays = 24)
    {
        var directions = Enumerable.Range(0, rays).Select(i => Spiral(i, rays)).ToArray();
        ShapeCorner[] vertices = [.. mesh.Vertices];
        var bounds = Enumerable.Range(0, vertices.Length / 3).Select(i => Bounds(vertices, i * 3)).ToArray();

        // Corners with equal place and normal get one shade together. Each index lies in just one
        // group, so the parallel writes never meet.
        Parallel.ForEach(Enumerable.Range(0, vertices.Length).GroupBy(i => (vertices[i].Position, vertices[i].Normal)), corners =>
        {
            // A little off the surface and towards the middle of a triangle, so that seams don't shade themselves.
            var (position, normal) = corners.Key;
            var eye = position * .94f + bounds[corners.First() / 3].Centre * .06f + normal * .015f;
            // A triangle lies within its ball, so one farther off than this cannot be hit within
            // reach.
            var near = Enumerable.Range(0, bounds.Length)
                .Where(t => Vector3.Distance(bounds[t].Centre, eye) < bounds[t].Radius + reach).ToArray();
            float hidden = 0, total = 0;
            foreach (var ray in directions)
            {
                var weight = Vector3.Dot(ray, normal);
                if (weight <= .05f)
                    continue;
                // The ground is the plane y = 0: from a height of .2, a ray with Y = -.5 meets it
                // after .4. An eye below it gets 0, which counts as fully hidden.
                var distance = hasGround && ray.Y < -.01f ? MathF.Min(reach, MathF.Max(0, eye.Y) / -ray.Y) : reach;
                foreach (var t in near)
                    distance = MathF.Min(distance, Hit(eye, ray, vertices.AsSpan(t * 3, 3)));
                // A hit at a quarter of the reach hides three quarters of the ray's weight.
                hidden += weight * (1 - distance / reach);
                total += weight;
            }
            foreach (var corner in corners)
                Darken(ref CollectionsMarshal.AsSpan(mesh.Vertices)[corner], Strength * hidden / MathF.Max(total, 1e-6f));
        });
    }

    /// <summary>By a power, not by a factor: shadows stay saturated, and cream does not turn into dirty grey.</summary>
    private static void Darken(ref ShapeCorner vertex, float shade)
    {
        if (vertex.Glow > .5f)
            return;
        if (vertex.Glow > 0)
            shade *= .4f;
        if (vertex.IsTeam)
        {
            vertex.Colour *= 1 - .62f * shade;
            return;
        }
        var colour = vertex.Colour;
        var brightest = MathF.Max(colour.X, MathF.Max(colour.Y, colour.Z));
        // A shade of .8 gives a power of 2.08 if the brightest channel is .8 or more, but 1 at .3
        // or less, where only the factor darkens.
        var power = 1 + 1.35f * shade * Math.Clamp((brightest - .3f) * 2, 0, 1);
        vertex.Colour = (1 - .34f * shade)
            * new Vector3(MathF.Pow(colour.X, power), MathF.Pow(colour.Y, power * 1.04f), MathF.Pow(colour.Z, power * .97f));
    }

    private static Vector3 Spiral(int index, int count)
    {
        // Heights are the middles of equal slices, which have equal areas on a sphere, so the rays
        // spread evenly. With 24 they run from .958 to -.958.
        float height = 1 - 2 * (index + .5f) / count, width = MathF.Sqrt(1 - height * height), angle = index * 2.39996f;
        return new(width * MathF.Cos(angle), height, width * MathF.Sin(angle));
    }

    private static Ball Bounds(ShapeCorner[] vertices, int first)
    {
        Vector3[] corners = [vertices[first].Position, vertices[first + 1].Position, vertices[first + 2].Position];
        var centre = (corners[0] + corners[1] + corners[2]) / 3;
        return new(centre, corners.Max(corner => Vector3.Distance(centre, corner)));
    }

    /// <summary>Distance to the triangle along the ray, or infinity.</summary>
    private static float Hit(Vector3 origin, Vector3 ray, ReadOnlySpan<ShapeCorner> triangle)
    {
        Vector3 corner = triangle[0].Position, toSecond = triangle[1].Position - corner, toThird = triangle[2].Position - corner;
        var across = Vector3.Cross(ray, toThird);
        // The sign tells which side is met, and both count. Near 0 the ray runs along the triangle
        // or the triangle has no area, and dividing would fail.
        var area = Vector3.Dot(toSecond, across);
        if (MathF.Abs(area) < 1e-9f)
            return float.PositiveInfinity;
        Vector3 offset = origin - corner, turned = Vector3.Cross(offset, toSecond);
        float u = Vector3.Dot(offset, across) / area, v = Vector3.Dot(ray, turned) / area;
        var distance = Vector3.Dot(toThird, turned) / area;
        var isInside = u >= 0 && v >= 0 && u + v <= 1 && distance > .004f;
        return isInside ? distance : float.PositiveInfinity;
    }
}
