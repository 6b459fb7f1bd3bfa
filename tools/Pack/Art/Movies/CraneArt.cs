/*
 * Models a crane from a three-bone rig, one mesh and a looping wing beat, and returns them as a
 * Figure. The builder's Bone and Color apply to the shapes added after them, so the order of the
 * statements decides which bone moves a shape. OpeningMovie plays the clip by its name, "Idle".
 */
using System.Numerics;
using Engine;
using Pack.Art.Figures;

namespace Pack.Art.Movies;

/// <summary>A white crane on the wing, seen from afar.</summary>
internal static class CraneArt
{
    public static Figure Make()
    {
        var rig = new Rig().Bone("Body", null, 0, 0, 0).Bone("WingL", "Body", -0.08f, 0.05f, 0)
            .Bone("WingR", "Body", 0.08f, 0.05f, 0);
        var b = new MeshBuilder { Bone = 0, Color = Palette.Plaster.Shaded(1.1f) };
        b.Spike(new Vector3(0, 0, -0.35f), new Vector3(0, 0.04f, 0.5f), 0.11f, 5)
            .Limb(new Vector3(0, 0.03f, 0.3f), new Vector3(0, 0.1f, 0.8f), 0.04f, 0.03f, 4);
        b.Color = Palette.Lantern;
        b.Spike(new Vector3(0, 0.1f, 0.78f), new Vector3(0, 0.09f, 1), 0.03f, 4);
        // The sign mirrors one set of corners for both wings. The dark tip reuses the inner
        // sheet's two outer corners, so the two stay joined.
        foreach (var (wing, sign) in new[] { ("WingL", -1f), ("WingR", 1f) })
        {
            b.Bone = rig[wing];
            b.Color = Palette.Plaster.Shaded(1.1f);
            b.Sheet(new(0.05f * sign, 0.05f, -0.16f), new(0.05f * sign, 0.05f, 0.2f), new(0.75f * sign, 0.08f, 0.16f),
                new(0.7f * sign, 0.08f, -0.14f));
            b.Color = Palette.Hair;
            b.Sheet(new(0.7f * sign, 0.08f, -0.14f), new(0.75f * sign, 0.08f, 0.16f), new(1.15f * sign, 0.05f, -0.02f),
                new(0.95f * sign, 0.06f, -0.2f));
        }
        var flight = Motions.Record(rig, "Idle", 1, true, static (p, t) =>
        {
            // The angle swings from -24 to 36 degrees, with opposite signs for the two wings. A
            // whole sine period ends where it began, so the loop has no jump.
            var beat = 30 * MathF.Sin(t * MathF.Tau) + 6;
            p.Turn("WingL", 0, 0, -beat).Turn("WingR", 0, 0, beat).Shift("Body", 0, -0.06f * MathF.Sin(t * MathF.Tau), 0);
        });
        return new Figure(0, rig, new Dictionary<string, MotionClip> { ["Idle"] = flight }, new Dictionary<int,
            Mesh>
        { [0] = rig.Finish(b, 0) });
    }
}
