using System.Numerics;

namespace Engine;

/// <summary>The pose of a bone relative to its parent, and which parts of it clips have changed.</summary>
internal struct BonePose
{
    public Vector3 Position;
    public Quaternion Rotation;
    public Vector3 Scale;
    public float Active;
    private int touched;

    public static BonePose Of(SceneObject? bone) => new()
    {
        Position = bone?.LocalPosition ?? Vector3.Zero,
        Rotation = bone?.LocalRotation ?? Quaternion.Identity,
        Scale = bone?.LocalScale ?? Vector3.One,
        Active = bone?.Active ?? true ? 1 : 0,
    };

    public void Blend(MotionChannel channel, Vector4 value, float weight)
    {
        touched |= 1 << (int)channel;
        switch (channel)
        {
            case MotionChannel.Position:
                Position = Vector3.Lerp(Position, new Vector3(value.X, value.Y, value.Z), weight);
                break;
            case MotionChannel.Rotation:
                var rotation = new Quaternion(value.X, value.Y, value.Z, value.W);
                Rotation = weight >= 1 ? rotation : Quaternion.Lerp(Rotation, rotation, weight);
                break;
            case MotionChannel.Scale:
                Scale = Vector3.Lerp(Scale, new Vector3(value.X, value.Y, value.Z), weight);
                break;
            default:
                if (weight >= 0.5f) Active = value.X;
                break;
        }
    }

    /// <summary>Blends with another pose of the same bone.</summary>
    public void Blend(in BonePose other, float share)
    {
        touched |= other.touched;
        if (Touches(MotionChannel.Position)) Position = Vector3.Lerp(Position, other.Position, share);
        if (Touches(MotionChannel.Rotation)) Rotation = Quaternion.Lerp(Rotation, other.Rotation, share);
        if (Touches(MotionChannel.Scale)) Scale = Vector3.Lerp(Scale, other.Scale, share);
        if (share >= 0.5f) Active = other.Active;
    }

    /// <summary>
    /// A part that was changed once returns to the rest pose when no clip changes it any more; other parts are left to other
    /// code.
    /// </summary>
    public void RememberTouched(in BonePose shown) => touched = shown.touched;

    public readonly void ApplyTo(SceneObject? bone)
    {
        if (touched == 0 || bone is null || bone.IsDestroyed) return;
        if (Touches(MotionChannel.Position)) bone.LocalPosition = Position;
        if (Touches(MotionChannel.Rotation)) bone.LocalRotation = Rotation;
        if (Touches(MotionChannel.Scale)) bone.LocalScale = Scale;
        if (Touches(MotionChannel.Active)) bone.Active = Active > 0.5f;
    }

    private readonly bool Touches(MotionChannel channel) => (touched & 1 << (int)channel) != 0;
}
