using System.Numerics;

namespace Engine;

public sealed partial class SceneObject
{
    private Vector3 localPosition;
    private Quaternion localRotation = Quaternion.Identity;
    private Vector3 localScale = Vector3.One;
    private Matrix4x4 toWorld = Matrix4x4.Identity;
    private Quaternion worldRotation = Quaternion.Identity;
    private bool poseStale = true;

    /// <summary>The rectangle of an interface element, which then sets the local position.</summary>
    public UiRect? Rect { get; internal set; }

    /// <summary>A number that changes with the world pose, so that other code can skip unchanged objects.</summary>
    public int PoseVersion { get; private set; }

    /// <summary>Set by colliders, so that only their movements are reported to `Collisions`.</summary>
    internal bool ReportsMoves { get; set; }

    public Vector3 LocalPosition
    {
        get => Rect is null ? localPosition : Rect.LocalPosition;
        set
        {
            if (Rect is not null)
            {
                Rect.LocalPosition = value;
                return;
            }
            if (localPosition == value) return;
            localPosition = value;
            InvalidatePose();
        }
    }

    public Quaternion LocalRotation
    {
        get => localRotation;
        set
        {
            if (localRotation == value) return;
            localRotation = value;
            InvalidatePose();
        }
    }

    public Vector3 LocalScale
    {
        get => localScale;
        set
        {
            if (localScale == value) return;
            localScale = value;
            InvalidatePose();
        }
    }

    /// <summary>Degrees around x, y and z, applied in the order z, x, y.</summary>
    public Vector3 LocalAngles
    {
        get => Space.ToAngles(localRotation);
        set => LocalRotation = Space.FromAngles(value);
    }

    public Vector3 Angles
    {
        get => Space.ToAngles(Rotation);
        set => Rotation = Space.FromAngles(value);
    }

    public Vector3 Position
    {
        get
        {
            // Avoids copying the whole matrix.
            RefreshPose();
            return toWorld.Translation;
        }
        set => LocalPosition = Parent is null ? value : Parent.PointFromWorld(value);
    }

    public Quaternion Rotation
    {
        get
        {
            RefreshPose();
            return worldRotation;
        }
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Conjugate(Parent.Rotation) * value);
    }

    /// <summary>The product of all scales up to the root; exact unless a rotated parent has an uneven scale.</summary>
    public Vector3 WorldScale => Parent is null ? localScale : localScale * Parent.WorldScale;

    public Matrix4x4 ToWorld
    {
        get
        {
            RefreshPose();
            return toWorld;
        }
    }

    public Vector3 Forward
    {
        get => Vector3.Transform(Vector3.UnitZ, Rotation);
        set => LookAlong(value);
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);

    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);

    /// <summary>Rotates the forward axis to a direction; a zero vector changes nothing.</summary>
    public void LookAlong(Vector3 direction) => Rotation = Space.LookRotation(direction, Vector3.UnitY, Rotation);

    public void LookAt(Vector3 point) => LookAlong(point - Position);

    public Vector3 PointToWorld(Vector3 local) => Vector3.Transform(local, ToWorld);

    public Vector3 PointFromWorld(Vector3 world)
    {
        RefreshPose();
        // Most moving objects are children of a root at the origin.
        if (toWorld.IsIdentity) return world;
        return Matrix4x4.Invert(toWorld, out var inverse) ? Vector3.Transform(world, inverse) : Vector3.Zero;
    }

    public Vector3 DirectionToWorld(Vector3 local) => Vector3.Transform(local, Rotation);

    public Vector3 DirectionFromWorld(Vector3 world) => Vector3.Transform(world, Quaternion.Conjugate(Rotation));

    internal Matrix4x4 ToParent
    {
        get
        {
            var matrix = Matrix4x4.CreateScale(localScale) * Matrix4x4.CreateFromQuaternion(localRotation);
            matrix.Translation = LocalPosition;
            return matrix;
        }
    }

    /// <summary>Marks the pose as outdated. If it already is, so are all descendants, and the recursion ends.</summary>
    internal void InvalidatePose()
    {
        if (poseStale) return;
        poseStale = true;
        PoseVersion++;
        if (ReportsMoves) Collisions.ObjectMoved(this);
        Rect?.Moved();
        foreach (var child in children) child.InvalidatePose();
    }

    internal void InvalidateRect()
    {
        if (Rect is null || !Rect.MarkStale()) return;
        InvalidatePose();
        foreach (var child in children) child.InvalidateRect();
    }

    /// <summary>
    /// The local scale that gives a world scale. Where that is 0, as in a panel that has yet to grow, the local scale stays.
    /// </summary>
    private Vector3 ScaleBelow(SceneObject? parent, Vector3 world)
    {
        var around = parent?.WorldScale ?? Vector3.One;
        return new Vector3(Along(0), Along(1), Along(2));

        float Along(int axis) =>
            world[axis] == 0 ? localScale[axis] : around[axis] == 0 ? world[axis] : world[axis] / around[axis];
    }

    private void RefreshPose()
    {
        if (!poseStale) return;
        if (Parent is null)
        {
            toWorld = ToParent;
            worldRotation = localRotation;
        }
        else
        {
            toWorld = ToParent * Parent.ToWorld;
            worldRotation = Parent.worldRotation * localRotation;
        }
        poseStale = false;
    }
}
