using System.Numerics;

namespace Engine;

/// <summary>A walkable rectangle, parallel to the axes, with the ground's height at its corners.</summary>
public readonly record struct NavField(
    float MinX, float MinZ, float MaxX, float MaxZ,
    float HeightMinMin, float HeightMaxMin, float HeightMinMax, float HeightMaxMax)
{
    public Vector2 Centre => new((MinX + MaxX) * 0.5f, (MinZ + MaxZ) * 0.5f);

    public bool Contains(float x, float z, float slack = 1e-4f) =>
        x >= MinX - slack && x <= MaxX + slack && z >= MinZ - slack && z <= MaxZ + slack;

    public float HeightAt(float x, float z)
    {
        var u = Math.Clamp((x - MinX) / (MaxX - MinX), 0, 1);
        var v = Math.Clamp((z - MinZ) / (MaxZ - MinZ), 0, 1);
        return float.Lerp(float.Lerp(HeightMinMin, HeightMaxMin, u), float.Lerp(HeightMinMax, HeightMaxMax, u), v);
    }

    public Vector3 Nearest(Vector3 point)
    {
        var (x, z) = (Math.Clamp(point.X, MinX, MaxX), Math.Clamp(point.Z, MinZ, MaxZ));
        return new Vector3(x, HeightAt(x, z), z);
    }
}

/// <summary>The side of a field on which a neighbour lies.</summary>
public enum NavSide
{
    Right,
    Left,
    Front,
    Back,
}

/// <summary>The open part of the edge between two fields, as a range along the edge.</summary>
public readonly record struct NavGate(int To, NavSide Side, float From, float Till);
