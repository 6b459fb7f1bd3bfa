using System.Numerics;

namespace Pack.Art.Studio;

/// <summary>One coloured triangle of the world; corners clockwise from outside. What glows fully needs no other light.</summary>
internal readonly record struct Facet(Vector3 A, Vector3 B, Vector3 C, Vector3 Color, float Glow)
{
    public Vector3 Normal { get; } = Vector3.Normalize(Vector3.Cross(B - A, C - A));
}
