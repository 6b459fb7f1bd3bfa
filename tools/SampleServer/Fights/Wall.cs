using System.Numerics;

namespace SampleServer;

/// <summary>A wall or another thing that stops fighters, seen from above.</summary>
/// <param name="Yaw">How far the wall is turned, in degrees from north to east.</param>
internal sealed record Wall(float X, float Z, float Width, float Depth, float Yaw)
{
    /// <summary>Where a fighter of that radius stands once the wall has pushed it out; the same place if it is free.</summary>
    public Vector2 PushOut(Vector2 place, float radius)
    {
        var (middle, corner) = (new Vector2(X, Z), new Vector2(Width, Depth) / 2);
        var turn = Matrix3x2.CreateRotation(float.DegreesToRadians(-Yaw), middle);
        Matrix3x2.Invert(turn, out var back);
        var nearest = Vector2.Transform(Vector2.Clamp(Vector2.Transform(place, back), middle - corner, middle + corner), turn);
        var distance = Vector2.Distance(place, nearest);
        return distance == 0 || distance >= radius ? place : nearest + (place - nearest) * (radius / distance);
    }
}
