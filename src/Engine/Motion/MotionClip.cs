using System.Numerics;

namespace Engine;

/// <summary>The property that a track animates.</summary>
public enum MotionChannel
{
    Position,
    Rotation,
    Scale,
    /// <summary>The object is active while the x value is above 0.5.</summary>
    Active,
}

/// <summary>A property of an object over time. Times increase; values are interpolated linearly.</summary>
[Stored]
public sealed partial class MotionTrack
{
    /// <summary>The path from the animator's object, such as "Hips/Spine".</summary>
    [Stored] public string Path { get; set; } = "";

    [Stored] public MotionChannel Channel { get; set; }

    [Stored] public float[] Times { get; set; } = [];

    [Stored] public Vector4[] Values { get; set; } = [];

    /// <summary>The value at a time. `hint` keeps the last key's index, since time usually only advances a little.</summary>
    public Vector4 At(float time, ref int hint)
    {
        if (Times.Length == 0) return Vector4.Zero;
        if (hint >= Times.Length || Times[hint] > time) hint = 0;
        while (hint + 1 < Times.Length && Times[hint + 1] <= time) hint++;
        if (hint + 1 == Times.Length || time <= Times[hint]) return Values[hint];
        if (Channel == MotionChannel.Active) return Values[hint];
        var share = (time - Times[hint]) / (Times[hint + 1] - Times[hint]);
        if (Channel != MotionChannel.Rotation) return Vector4.Lerp(Values[hint], Values[hint + 1], share);
        // Keys are so close together that linear interpolation of rotations is sufficient.
        var end = Vector4.Dot(Values[hint], Values[hint + 1]) < 0 ? -Values[hint + 1] : Values[hint + 1];
        return Vector4.Normalize(Vector4.Lerp(Values[hint], end, share));
    }
}

/// <summary>An animation of an object tree.</summary>
[Stored]
public sealed partial class MotionClip : Asset
{
    [Stored] public float Length { get; set; } = 1;

    [Stored] public bool Loops { get; set; }

    [Stored] public List<MotionTrack> Tracks { get; set; } = [];
}
