using System.Numerics;
using Engine;

namespace Pack.Art;

/// <summary>How a rig stands at one moment of a motion: what is not named rests.</summary>
internal sealed class Pose(Rig rig)
{
    public Dictionary<int, Vector3> Angles { get; } = [];

    public Dictionary<int, Vector3> Shifts { get; } = [];

    public Pose Turn(string bone, float x, float y = 0, float z = 0)
    {
        Angles[rig[bone]] = Angles.GetValueOrDefault(rig[bone]) + new Vector3(x, y, z);
        return this;
    }

    public Pose Shift(string bone, float x, float y, float z)
    {
        Shifts[rig[bone]] = Shifts.GetValueOrDefault(rig[bone]) + new Vector3(x, y, z);
        return this;
    }
}

/// <summary>Records motions from poses over time.</summary>
internal static class Motions
{
    private const int KeysPerSecond = 15;

    /// <summary>Asks for the pose at each key, with the share of the length that has passed.</summary>
    public static MotionClip Record(Rig rig, string name, float length, bool loops, Action<Pose, float> move)
    {
        var count = Math.Max((int)(length * KeysPerSecond), 2) + 1;
        var poses = new Pose[count];
        for (var i = 0; i < count; i++) move(poses[i] = new Pose(rig), (float)i / (count - 1));
        float[] times = [.. Enumerable.Range(0, count).Select(i => length * i / (count - 1))];
        var clip = new MotionClip { Name = name, Length = length, Loops = loops };
        // Every bone has a track, so that a motion also brings back what the one before it had turned.
        for (var bone = 0; bone < rig.Count; bone++)
        {
            var at = bone;
            clip.Tracks.Add(Track(MotionChannel.Rotation, [.. poses.Select(p => Rotation(p.Angles.GetValueOrDefault(at)))]));
            if (bone == 0 || poses.Any(p => p.Shifts.ContainsKey(at)))
                clip.Tracks.Add(Track(MotionChannel.Position, [.. poses.Select(p => new Vector4(rig.RestPosition(at) + p.Shifts.GetValueOrDefault(at), 0))]));

            MotionTrack Track(MotionChannel channel, Vector4[] values) => values.All(v => v == values[0])
                ? new MotionTrack { Path = rig.PathOf(at), Channel = channel, Times = [0], Values = [values[0]] }
                : new MotionTrack { Path = rig.PathOf(at), Channel = channel, Times = times, Values = values };
        }
        return clip;
    }

    private static Vector4 Rotation(Vector3 angles)
    {
        var q = Space.FromAngles(angles);
        return new Vector4(q.X, q.Y, q.Z, q.W);
    }
}
