using System.Numerics;

namespace Pack.Art.Studio;

/// <summary>
/// A coloured triangle of the world, with its corners clockwise from outside. With full glow it needs no other light.
/// </summary>
internal readonly record struct Facet(Vector3 A, Vector3 B, Vector3 C, Vector3 Color, float Glow)
{
    public Vector3 Normal { get; } = Vector3.Normalize(Vector3.Cross(B - A, C - A));

    /// <summary>Whether the facet is a reflection in the water.</summary>
    public bool IsMirrored { get; private init; }

    public Facet MirroredAt(float level)
    {
        return new Facet(Turned(A), Turned(C), Turned(B), Color, Glow) { IsMirrored = true };

        Vector3 Turned(Vector3 point) => point with { Y = 2 * level - point.Y };
    }
}
