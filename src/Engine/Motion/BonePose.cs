using System.Numerics;

namespace Engine;

/// <summary>Where a bone stands in its parent, and which parts of that a clip has touched.</summary>
internal struct BonePose
{
    public Vector3 Position;
    public Quaternion Rotation;
    public Vector3 Scale;
    public float Active;
    private bool moves, turns, scales, switches;

    public static BonePose Of(SceneObject? bone) => new()
    {
        Position = bone?.LocalPosition ?? Vector3.Zero,
        Rotation = bone?.LocalRotation ?? Quaternion.Identity,
        Scale = bone?.LocalScale ?? Vector3.One,
        Active = bone?.Active ?? true ? 1 : 0,
    };

    public void Blend(MotionChannel channel, Vector4 value, float weight)
    {
        switch (channel)
        {
            case MotionChannel.Position:
                Position = Vector3.Lerp(Position, new Vector3(value.X, value.Y, value.Z), weight);
                moves = true;
                break;
            case MotionChannel.Rotation:
                var rotation = new Quaternion(value.X, value.Y, value.Z, value.W);
                Rotation = weight >= 1 ? rotation : Quaternion.Lerp(Rotation, rotation, weight);
                turns = true;
                break;
            case MotionChannel.Scale:
                Scale = Vector3.Lerp(Scale, new Vector3(value.X, value.Y, value.Z), weight);
                scales = true;
                break;
            default:
                if (weight >= 0.5f) Active = value.X;
                switches = true;
                break;
        }
    }

    public readonly void ApplyTo(SceneObject? bone)
    {
        if (bone is null || bone.IsDestroyed) return;
        if (moves) bone.LocalPosition = Position;
        if (turns) bone.LocalRotation = Rotation;
        if (scales) bone.LocalScale = Scale;
        if (switches) bone.Active = Active > 0.5f;
    }
}
