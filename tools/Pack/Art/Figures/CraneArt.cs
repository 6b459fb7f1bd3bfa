/*
 * Models two cranes from simple solids, one in flight and one standing, each as a Figure with its
 * own small rig, a single mesh and a single looping clip. In both methods the rig comes first,
 * then the mesh, whose builder applies its current Bone and Color to the shapes added after them,
 * and last the motion. The only clip is named Idle, to which ActionGraph.Make falls back for
 * states without a match.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>White cranes with a red crown, for the water's edge and the sky over it.</summary>
internal static class CraneArt
{
    /// <summary>
    /// A flying crane, seen from afar. `ahead` shifts the beat of its wings, so that a flock doesn't fly in step.
    /// </summary>
    public static Figure Make(float ahead = 0)
    {
        var rig = new Rig().Bone("Body", null, 0, 0, 0).Bone("WingL", "Body", -0.08f, 0.05f, 0)
            .Bone("WingR", "Body", 0.08f, 0.05f, 0);
        var b = new MeshBuilder { Bone = 0, Color = Palette.Plaster.Shaded(1.1f) };
        b.Spike(new Vector3(0, 0, -0.35f), new Vector3(0, 0.04f, 0.5f), 0.11f, 5)
            .Limb(new Vector3(0, 0.03f, 0.3f), new Vector3(0, 0.1f, 0.8f), 0.04f, 0.03f, 4);
        b.Color = Palette.Lantern;
        b.Spike(new Vector3(0, 0.1f, 0.78f), new Vector3(0, 0.09f, 1), 0.03f, 4);
        foreach (var (wing, sign) in new[] { ("WingL", -1f), ("WingR", 1f) })
        {
            // Set before the wing's sheets, so that they follow the wing and not the body.
            b.Bone = rig[wing];
            b.Color = Palette.Plaster.Shaded(1.1f);
            b.Sheet(new(0.05f * sign, 0.05f, -0.16f), new(0.05f * sign, 0.05f, 0.2f), new(0.75f * sign, 0.08f, 0.16f),
                new(0.7f * sign, 0.08f, -0.14f));
            b.Color = Palette.Hair;
            // The dark tip begins with the two outer corners of the white sheet, so no gap opens
            // between them.
            b.Sheet(new(0.7f * sign, 0.08f, -0.14f), new(0.75f * sign, 0.08f, 0.16f), new(1.15f * sign, 0.05f, -0.02f),
                new(0.95f * sign, 0.06f, -0.2f));
        }
        var flight = Motions.Record(rig, "Idle", 1, true, (p, t) =>
        {
            // A shift of 0.5 is half a beat. Any shift still loops cleanly, because the sine
            // repeats after exactly one clip. The wings swing between -24 and 36 degrees, and the
            // body moves against them.
            var wave = MathF.Sin((t + ahead) * MathF.Tau);
            var beat = 30 * wave + 6;
            p.Turn("WingL", 0, 0, -beat).Turn("WingR", 0, 0, beat).Shift("Body", 0, -0.06f * wave, 0);
        });
        return new Figure(0, rig, new Dictionary<string, MotionClip> { ["Idle"] = flight }, new Dictionary<int,
            Mesh>
        { [0] = rig.Finish(b, 0) });
    }

    /// <summary>A crane that stands on one leg, looks around, and now and then bows to the water.</summary>
    public static Figure MakeStanding()
    {
        var rig = new Rig().Bone("Body", null, 0, 0.82f, 0).Bone("Neck", "Body", 0, 0.98f, 0.2f)
            .Bone("Head", "Neck", 0, 1.5f, 0.34f);
        var (white, black) = (Palette.Plaster.Shaded(1.14f), Palette.Hair.Shaded(1.2f));
        var b = new MeshBuilder { Bone = 0, Color = white };
        b.Spike(new Vector3(0, 1, 0.34f), new Vector3(0, 0.76f, -0.5f), 0.2f, 6);
        b.Color = black;
        b.Spike(new Vector3(0, 0.92f, -0.16f), new Vector3(0, 0.56f, -0.62f), 0.13f, 5);
        // One leg is straight and runs to 0.3 below the figure's origin, so its end is sunk into
        // whatever surface the crane is placed on; the other is folded up. Both belong to the Body
        // and tilt with it.
        b.Limb(new Vector3(0.05f, 0.8f, 0), new Vector3(0.05f, 0.4f, -0.03f), 0.025f, 0.018f, 4)
            .Limb(new Vector3(0.05f, 0.4f, -0.03f), new Vector3(0.05f, -0.3f, 0), 0.018f, 0.018f, 4)
            .Limb(new Vector3(-0.06f, 0.8f, 0.02f), new Vector3(-0.06f, 0.52f, 0.22f), 0.025f, 0.018f, 4)
            .Limb(new Vector3(-0.06f, 0.52f, 0.22f), new Vector3(-0.05f, 0.6f, -0.08f), 0.018f, 0.015f, 4);
        b.Bone = rig["Neck"];
        b.Color = white;
        b.Limb(new Vector3(0, 0.96f, 0.22f), new Vector3(0, 1.2f, 0.38f), 0.075f, 0.05f, 5);
        b.Color = black;
        b.Limb(new Vector3(0, 1.2f, 0.38f), new Vector3(0, 1.5f, 0.33f), 0.05f, 0.036f, 5);
        b.Bone = rig["Head"];
        b.Color = white;
        b.Ball(new Vector3(0, 1.53f, 0.37f), new Vector3(0.05f, 0.055f, 0.075f), 6);
        b.Color = Palette.Lantern;
        b.Ball(new Vector3(0, 1.575f, 0.37f), new Vector3(0.035f, 0.025f, 0.05f), 5);
        b.Color = Palette.Gold;
        b.Spike(new Vector3(0, 1.525f, 0.42f), new Vector3(0, 1.49f, 0.68f), 0.02f, 4);
        var rest = Motions.Record(rig, "Idle", 14, true, static (p, t) =>
        {
            // Over 14 seconds the crane looks aside from about 1.7 to 5.6 and bows from 7.7 to
            // 12.3, so the two never mix. Each difference rises to 1, holds and returns to 0
            // before the loop starts again.
            var bow = Motions.Between(t, 0.55f, 0.66f) - Motions.Between(t, 0.78f, 0.88f);
            var look = Motions.Between(t, 0.12f, 0.17f) - Motions.Between(t, 0.34f, 0.4f);
            // The body sways four whole times per clip, which keeps the loop closed. The Neck
            // takes most of the bow, as a larger turn of the Body would swing the legs.
            p.Turn("Body", 14 * bow + MathF.Sin(t * MathF.Tau * 4), 0, 0).Turn("Neck", 95 * bow, 12 * look)
                .Turn("Head", 20 * bow, 46 * look);
        });
        return new Figure(0, rig, new Dictionary<string, MotionClip> { ["Idle"] = rest },
            new Dictionary<int, Mesh> { [0] = rig.Finish(b, 0) });
    }
}
