namespace GameBase.UtilsExt;

/// <summary>Positions, rotations and scales of objects.</summary>
public static partial class EngineUtils
{
    /// <summary>A world position and rotation with the object's own scale.</summary>
    public record struct TransformData(Vector3 position, Quaternion rotation, Vector3 scale);

    public static TransformData GetTransformData(SceneObject transform) =>
        new(transform.Position, transform.Rotation, transform.LocalScale);

    public static SceneObject Reset(SceneObject transform)
    {
        transform.LocalScale = Vector3.One;
        transform.LocalRotation = Quaternion.Identity;
        transform.LocalPosition = Vector3.Zero;
        return transform;
    }

    public static SceneObject ResetTransform(SceneObject sceneObject) => Reset(sceneObject);

    /// <summary>Gives an object the parent and pose of another one.</summary>
    public static void CopyTransform(SceneObject from, SceneObject to)
    {
        to.SetParent(from.Parent);
        to.LocalPosition = from.LocalPosition;
        to.LocalRotation = from.LocalRotation;
        to.LocalScale = from.LocalScale;
    }

    public static void CopyTransformSRT(SceneObject from, SceneObject to)
    {
        to.Position = from.Position;
        to.Rotation = from.Rotation;
        to.LocalScale = from.LocalScale;
    }

    /// <summary>Divides the object's own scale by its world scale.</summary>
    public static SceneObject? ResetLossyScale(SceneObject? transform)
    {
        if (transform is null) return null;
        var world = transform.WorldScale;
        transform.LocalScale /= new Vector3(OneIfZero(world.X), OneIfZero(world.Y), OneIfZero(world.Z));
        return transform;

        static float OneIfZero(float scale) => scale == 0 ? 1 : scale;
    }

    /// <summary>
    /// Whether a point lies in a vertical field or on its border. Corners: lower left, upper left, any, lower right.
    /// </summary>
    public static bool IsPointInField2D(Vector3 point, Vector3[] field) =>
        point.X >= field[0].X && point.X <= field[3].X && point.Y >= field[0].Y && point.Y <= field[1].Y;

    public static bool IsFieldAInFieldB2D(Vector3[] a, Vector3[] b) => Array.TrueForAll(a, point => IsPointInField2D(point, b));
}
