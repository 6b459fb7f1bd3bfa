using System.Numerics;

namespace Engine;

/// <summary>The plane of an element in the world.</summary>
internal struct UiPlacement(in Matrix4x4 toWorld)
{
    private Vector3 origin = toWorld.Translation;
    private readonly Vector3 right = new(toWorld.M11, toWorld.M12, toWorld.M13);
    private readonly Vector3 up = new(toWorld.M21, toWorld.M22, toWorld.M23);

    public readonly Vector3 ToWorld(Vector3 point) => origin + right * point.X + up * point.Y;

    /// <summary>The upright area that covers a rectangle of the element.</summary>
    public readonly UiArea Cover(Vector2 min, Vector2 max)
    {
        var centre = ToWorld(new Vector3((min + max) / 2, 0));
        var half = Vector3.Abs(right) * ((max.X - min.X) / 2) + Vector3.Abs(up) * ((max.Y - min.Y) / 2);
        return new UiArea(new Vector2(centre.X - half.X, centre.Y - half.Y), new Vector2(centre.X + half.X, centre.Y + half.Y));
    }

    /// <summary>Whether any part of a rectangle of the element lies between two depths.</summary>
    public readonly bool Reaches(Vector2 depths, Vector2 min, Vector2 max)
    {
        var centre = ToWorld(new Vector3((min + max) / 2, 0)).Z;
        var half = MathF.Abs(right.Z) * ((max.X - min.X) / 2) + MathF.Abs(up.Z) * ((max.Y - min.Y) / 2);
        return centre + half >= depths.X && centre - half <= depths.Y;
    }

    /// <summary>Moves the plane so that a point of it is at a whole pixel; a rotated plane stays unchanged.</summary>
    public void Snap(Vector2 point)
    {
        if (right.Y != 0 || up.X != 0) return;
        var place = ToWorld(new Vector3(point, 0)) * Screen.PixelsPerUnit;
        origin.X += (MathF.Round(place.X) - place.X) / Screen.PixelsPerUnit;
        origin.Y += (MathF.Round(place.Y) - place.Y) / Screen.PixelsPerUnit;
    }
}
