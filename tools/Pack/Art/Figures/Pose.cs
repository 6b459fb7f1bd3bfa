using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>The pose of a rig at one moment of a motion. Bones that aren't set stay at rest.</summary>
internal sealed class Pose(Rig rig)
{
    public Dictionary<int, Vector3> Angles { get; } = [];

    public Dictionary<int, Vector3> Shifts { get; } = [];

    public Dictionary<int, Vector3> Sizes { get; } = [];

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

    /// <summary>
    /// Stretches a bone along y and makes it slimmer, or the other way round, so that its volume stays the same.
    /// </summary>
    public Pose Stretch(string bone, float by)
    {
        var slim = 1 / MathF.Sqrt(Math.Max(by, 0.01f));
        Sizes[rig[bone]] = Sizes.GetValueOrDefault(rig[bone], Vector3.One) * new Vector3(slim, by, slim);
        return this;
    }

    public Pose Grow(string bone, float by)
    {
        Sizes[rig[bone]] = Sizes.GetValueOrDefault(rig[bone], Vector3.One) * by;
        return this;
    }
}

/// <summary>Records motions from poses over time.</summary>
internal static class Motions
{
    /// <summary>Looped motions are even and need few keys; others may be as quick as a hit.</summary>
    private const int KeysPerSecond = 15, KeysOfAction = 30;

    /// <summary>Eases a share from 0 to 1 at both ends.</summary>
    public static float Smooth(float share)
    {
        share = Math.Clamp(share, 0, 1);
        return share * share * (3 - 2 * share);
    }

    /// <summary>The eased share of a time span that has passed: 0 before the span, 1 after it.</summary>
    public static float Between(float time, float from, float to) => Smooth((time - from) / (to - from));

    /// <summary>Rises from 0 to 1 and falls back to 0.</summary>
    public static float Arc(float share) => MathF.Sin(Math.Clamp(share, 0, 1) * MathF.PI);

    /// <summary>Records a clip: `move` sets the pose of each key, given the share of the length that has passed.</summary>
    public static MotionClip Record(Rig rig, string name, float length, bool loops, Action<Pose, float> move)
    {
        var count = Math.Max((int)(length * (loops ? KeysPerSecond : KeysOfAction)), 2) + 1;
        var poses = new Pose[count];
        for (var i = 0; i < count; i++) move(poses[i] = new Pose(rig), (float)i / (count - 1));
        float[] times = [.. Enumerable.Range(0, count).Select(i => length * i / (count - 1))];
        var clip = new MotionClip { Name = name, Length = length, Loops = loops };
        // Every bone has a track, so that a motion also resets the bones that the previous motion turned.
        for (var bone = 0; bone < rig.Count; bone++)
        {
            var at = bone;
            clip.Tracks.Add(Track(MotionChannel.Rotation, [.. poses.Select(p => Rotation(p.Angles.GetValueOrDefault(at)))]));
            if (bone == 0 || poses.Any(p => p.Shifts.ContainsKey(at)))
                clip.Tracks.Add(Track(MotionChannel.Position,
                    [.. poses.Select(p => new Vector4(rig.RestPosition(at) + p.Shifts.GetValueOrDefault(at), 0))]));
            if (poses.Any(p => p.Sizes.ContainsKey(at)))
                clip.Tracks.Add(Track(MotionChannel.Scale,
                    [.. poses.Select(p => new Vector4(p.Sizes.GetValueOrDefault(at, Vector3.One), 0))]));

            MotionTrack Track(MotionChannel channel, Vector4[] values) => values.All(v => v == values[0])
                ? new MotionTrack { Path = rig.PathOf(at), Channel = channel, Times = [0], Values = [values[0]] }
                : new MotionTrack { Path = rig.PathOf(at), Channel = channel, Times = times, Values = values };
        }
        return clip;
    }

    /// <summary>
    /// Gives each clip a track for every bone that any of the clips moves, or a figure would keep parts of its previous pose.
    /// </summary>
    public static void Complete(Rig rig, IReadOnlyCollection<MotionClip> clips)
    {
        var moved = clips.SelectMany(static c => c.Tracks).Select(static t => (t.Path, t.Channel)).Distinct().ToList();
        foreach (var clip in clips)
        {
            foreach (var (path, channel) in moved)
            {
                if (clip.Tracks.Exists(t => t.Path == path && t.Channel == channel)) continue;
                var bone = Enumerable.Range(0, rig.Count).First(i => rig.PathOf(i) == path);
                var rest = channel == MotionChannel.Scale ? Vector4.One : new Vector4(rig.RestPosition(bone), 0);
                clip.Tracks.Add(new MotionTrack { Path = path, Channel = channel, Times = [0], Values = [rest] });
            }
        }
    }

    private static Vector4 Rotation(Vector3 angles)
    {
        var q = Space.FromAngles(angles);
        return new Vector4(q.X, q.Y, q.Z, q.W);
    }
}
