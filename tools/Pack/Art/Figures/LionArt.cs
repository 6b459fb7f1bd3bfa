/*
 * Builds the stone lion both as an animated figure and as a boneless statue from the same shapes.
 * Each way makes a rig from BeastArt with the same numbers and hands it to Body, which reads the
 * rig's joints to place legs, head and tail and then finishes the mesh. One MeshBuilder passes
 * through the helpers and carries the current bone and colour, which hold for the shapes added
 * after them, so the order of the steps matters.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>
/// 石狮子: the stone lion from the court's gate, twice the hero's height, overgrown with moss and with embers in its eyes.
/// </summary>
internal static class LionArt
{
    public static Figure Make()
    {
        // Statue repeats these numbers; change both together, or the statue and the figure get
        // different shapes.
        var beast = new BeastArt(1.55f, 0.85f, 0.52f, (0.85f, 0.25f), 2);
        var rig = beast.MakeRig();
        // The number 3001 names the figure, keys its mesh and goes to rig.Finish in Body, so a new
        // number has to be set in all three places.
        return new Figure(3001, rig, beast.Moves(rig), new Dictionary<int, Mesh> { [3001] = Body(rig) });
    }

    /// <summary>The lion as a statue for maps, without bones.</summary>
    public static Mesh Statue()
    {
        var rig = new BeastArt(1.55f, 0.85f, 0.52f, (0.85f, 0.25f), 2).MakeRig();
        // Body can't do without a rig, since the joints place the limbs, so the binding to bones
        // is emptied only afterwards.
        var mesh = Body(rig);
        (mesh.Name, mesh.BindPoses, mesh.Weights) = ("lion statue", [], []);
        return mesh;
    }

    private static Mesh Body(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["Hips"], Color = Palette.Stone };
        b.Ball(new Vector3(0, 1.5f, -0.75f), new Vector3(0.66f, 0.66f, 0.72f), 8);
        b.Color = Palette.Moss;
        b.Ball(new Vector3(0.06f, 2, -0.62f), new Vector3(0.44f, 0.2f, 0.5f), 6);
        b.Bone = rig["Chest"];
        b.Color = Palette.Stone.Shaded(1.08f);
        b.Ball(new Vector3(0, 1.62f, 0.4f), new Vector3(0.8f, 0.86f, 0.86f), 8);
        b.Color = Palette.Moss.Shaded(1.1f);
        b.Ball(new Vector3(-0.2f, 2.3f, 0.1f), new Vector3(0.34f, 0.18f, 0.36f), 6);
        // The collar sets no bone and so belongs to the Chest chosen above. AddHead switches to
        // other bones and has to come later.
        AddCollar(b);
        AddHead(b, rig);
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            AddLeg(b, rig, "Fore" + side, "Paw" + side, sign, 0.34f);
            AddLeg(b, rig, "Hind" + side, "Heel" + side, sign, 0.38f);
        }
        b.Bone = rig["Tail1"];
        b.Color = Palette.DarkStone;
        b.Limb(rig.Joint("Tail1"), rig.Joint("Tail2"), 0.16f, 0.2f);
        b.Bone = rig["Tail2"];
        b.Color = Palette.Stone.Shaded(0.85f);
        // Three spikes fan out from one base: for i = -1, 0, 1 the tips lie 0.59, 0.75 and 0.59
        // above the joint.
        for (var i = -1; i <= 1; i++)
            b.Spike(rig.Joint("Tail2") - new Vector3(0, 0.1f, 0),
                rig.Joint("Tail2") + new Vector3(0.3f * i, 0.75f - 0.16f * Math.Abs(i), -0.1f), 0.24f, 6);
        return rig.Finish(b, 3001);
    }

    /// <summary>A red band with a bell.</summary>
    private static void AddCollar(MeshBuilder b)
    {
        // The left matrix applies first: the band tilts around its own centre and then moves to
        // the neck. In the other order it would swing around the model's origin.
        b.At(Matrix4x4.CreateRotationX(0.9f) * Matrix4x4.CreateTranslation(0, 1.95f, 0.72f), () =>
        {
            b.Color = Palette.Lantern.Shaded(0.9f);
            b.Lathe(Vector3.Zero, 10, (-0.1f, 0.8f), (0.1f, 0.74f));
        });
        b.Color = Palette.Gold;
        b.Ball(new Vector3(0, 1.4f, 1.24f), new Vector3(0.2f, 0.2f, 0.18f), 8);
        b.Color = Palette.DarkWood;
        b.Box(new Vector3(0, 1.3f, 1.38f), new Vector3(0.2f, 0.04f, 0.1f));
    }

    private static void AddHead(MeshBuilder b, Rig rig)
    {
        var head = rig.Joint("Head");
        b.Bone = rig["Head"];
        b.Color = Palette.PaleStone;
        b.Ball(head + new Vector3(0, 0.2f, 0.12f), new Vector3(0.66f, 0.64f, 0.6f), 8);
        b.Box(head + new Vector3(0, 0.02f, 0.62f), new Vector3(0.72f, 0.34f, 0.44f));
        b.Color = Palette.Stone.Shaded(0.8f);
        b.Box(head + new Vector3(0, 0.2f, 0.82f), new Vector3(0.32f, 0.18f, 0.14f));
        b.Color = Palette.DarkStone.Shaded(0.9f);
        b.Ball(head + new Vector3(0, 0.16f, -0.34f), new Vector3(0.74f, 0.78f, 0.44f), 8);
        // A mane of stone curls.
        for (var ring = 0; ring < 3; ring++)
        {
            var count = 7 + ring;
            for (var i = 0; i < count; i++)
            {
                // The angle counts from straight up and runs from -2.15 to 2.15 radians, about 123
                // degrees to each side, which leaves a gap below for the jaw. Dividing by count -
                // 1 puts a curl on both ends.
                var (sin, cos) = MathF.SinCos((i / (count - 1f) - 0.5f) * 4.3f);
                var away = 0.68f + 0.1f * ring;
                // The sum binds tighter than &, so this tests whether i + ring is even, and
                // neighbours in a ring alternate.
                b.Color = (i + ring & 1) == 0 ? Palette.DarkStone : Palette.Stone.Shaded(0.78f);
                b.Ball(head + new Vector3(sin * away, 0.22f + cos * away, 0.16f - 0.26f * ring), 0.2f + 0.02f * ring);
            }
        }
        foreach (var sign in new[] { -1f, 1f })
        {
            b.Color = Palette.DarkStone.Shaded(0.7f);
            b.Ball(head + new Vector3(0.27f * sign, 0.3f, 0.62f), new Vector3(0.17f, 0.15f, 0.1f), 8);
            b.Color = Palette.Lantern.Shaded(1.2f);
            b.Ball(head + new Vector3(0.26f * sign, 0.29f, 0.69f), new Vector3(0.1f, 0.1f, 0.06f), 6);
            b.Color = Palette.PaleStone.Shaded(1.1f);
            b.Block(head + new Vector3(0.27f * sign, 0.5f, 0.66f), new Vector3(0.42f, 0.13f, 0.2f), new Vector3(0, 0, 20 * sign));
            b.Color = Palette.Plaster;
            b.Spike(head + new Vector3(0.24f * sign, -0.1f, 0.78f), head + new Vector3(0.24f * sign, -0.36f, 0.8f), 0.06f, 4);
            b.Color = Palette.Stone;
            b.Spike(head + new Vector3(0.5f * sign, 0.55f, 0.1f), head + new Vector3(0.72f * sign, 0.98f, 0), 0.17f, 5);
        }
        // From here on the shapes follow the Jaw bone, though they are still placed from the Head
        // joint. The upper fangs above stay with the head when the mouth opens.
        b.Bone = rig["Jaw"];
        b.Color = Palette.Stone;
        b.Box(head + new Vector3(0, -0.3f, 0.5f), new Vector3(0.6f, 0.16f, 0.5f));
        b.Color = Palette.Lantern.Shaded(0.62f);
        b.Box(head + new Vector3(0, -0.2f, 0.5f), new Vector3(0.4f, 0.06f, 0.44f));
        b.Color = Palette.Plaster;
        foreach (var x in new[] { -0.2f, 0.2f }) b.Spike(head + new Vector3(x, -0.24f, 0.7f),
            head + new Vector3(x, -0.06f, 0.72f), 0.05f, 4);
    }

    private static void AddLeg(MeshBuilder b, Rig rig, string upper, string lower, float sign, float thick)
    {
        var (hip, knee) = (rig.Joint(upper), rig.Joint(lower));
        b.Bone = rig[upper];
        b.Color = Palette.Stone.Shaded(0.95f);
        b.Ball(hip + new Vector3(-0.04f * sign, -0.04f, 0), new Vector3(thick * 0.95f, thick * 1.15f, thick), 7);
        b.Limb(hip, knee, thick * 0.9f, thick * 0.72f);
        b.Bone = rig[lower];
        b.Color = Palette.Stone;
        // The shin drops straight from the knee to a fixed height of 0.16, whatever the length of
        // the leg.
        b.Limb(knee, knee with { Y = 0.16f }, thick * 0.72f, thick * 0.8f);
        b.Color = Palette.PaleStone;
        for (var i = -1; i <= 1; i++) b.Ball(new Vector3(hip.X + 0.17f * i + 0.02f * sign, 0.13f, hip.Z + 0.24f),
            new Vector3(0.12f, 0.13f, 0.18f));
    }
}
