using System.Numerics;

namespace Engine;

/// <summary>What a track moves.</summary>
public enum MotionChannel
{
    Position,
    Rotation,
    Scale,
    /// <summary>Shows the object while the x value is above 0.5.</summary>
    Active,
}

/// <summary>One property of one object over time. Times rise; between two keys the values run straight.</summary>
[Stored]
public sealed partial class MotionTrack
{
    /// <summary>From the animator's object down, such as "Hips/Spine".</summary>
    [Stored] public string Path { get; set; } = "";

    [Stored] public MotionChannel Channel { get; set; }

    [Stored] public float[] Times { get; set; } = [];

    [Stored] public Vector4[] Values { get; set; } = [];

    /// <summary>The value at a time. The hint remembers the last key, since time mostly moves on a little.</summary>
    public Vector4 At(float time, ref int hint)
    {
        if (Times.Length == 0) return Vector4.Zero;
        if (hint >= Times.Length || Times[hint] > time) hint = 0;
        while (hint + 1 < Times.Length && Times[hint + 1] <= time) hint++;
        if (hint + 1 == Times.Length || time <= Times[hint]) return Values[hint];
        var share = (time - Times[hint]) / (Times[hint + 1] - Times[hint]);
        if (Channel == MotionChannel.Active) return Values[hint];
        if (Channel != MotionChannel.Rotation) return Vector4.Lerp(Values[hint], Values[hint + 1], share);
        // Keys lie close together: the straight way between two rotations differs too little to see.
        var end = Vector4.Dot(Values[hint], Values[hint + 1]) < 0 ? -Values[hint + 1] : Values[hint + 1];
        return Vector4.Normalize(Vector4.Lerp(Values[hint], end, share));
    }
}

/// <summary>A recorded motion of an object tree.</summary>
[Stored]
public sealed partial class MotionClip : Asset
{
    [Stored] public float Length { get; set; } = 1;

    [Stored] public bool Loops { get; set; }

    [Stored] public List<MotionTrack> Tracks { get; set; } = [];
}
