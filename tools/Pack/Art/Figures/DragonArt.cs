/*
 * Builds figure 3002, a four-legged water dragon, as one mesh on a skeleton and motions from
 * BeastArt. Make creates the rig first, because Body and its helpers read joint positions from it
 * to place head, tail and legs, and bones to bind them to. The helpers share one MeshBuilder,
 * whose Bone and Color hold for the shapes added next, so each helper sets both before it draws.
 * At the end rig.Finish turns the builder into the mesh.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>蛟龙: a water dragon with a long neck and a golden mane, twice as long as it is high.</summary>
internal static class DragonArt
{
    private static readonly Color Scales = Color.Parse("#3F8C8A");
    private static readonly Color Belly = Color.Parse("#CFE0C8");

    public static Figure Make()
    {
        var beast = new BeastArt(1.2f, 0.95f, 0.4f, (1.15f, 0.75f), 1.7f);
        var rig = beast.MakeRig();
        // One number serves as model id and skin key: FigureRecipes makes "prefab/model/3002" and
        // "prefab/model/skin/s_3002" from them. Body passes it to Finish too, so change all of
        // them together.
        return new Figure(3002, rig, beast.Moves(rig), new Dictionary<int, Mesh> { [3002] = Body(rig) });
    }

    private static Mesh Body(Rig rig)
    {
        var b = new MeshBuilder();
        // These centres are literals while head, tail and legs follow the rig's joints, so other
        // proportions in Make need other values here.
        Vector3 hips = new(0, 1.2f, -0.95f), middle = new(0, 1.3f, -0.1f), chest = new(0, 1.3f, 0.75f);
        AddTrunk(b, rig["Hips"], hips, middle, 0.5f, 0.54f);
        AddTrunk(b, rig["Chest"], middle, chest, 0.54f, 0.52f);
        // The neck curves upwards.
        var head = rig.Joint("Head");
        Vector3[] neck = [chest, new(0, 1.62f, 1.32f), new(0, 2.05f, 1.46f), head];
        // Each piece starts as wide as the last one ended: 0.47 to 0.40, 0.40 to 0.33, 0.33 to
        // 0.26. The whole neck is bound to the chest bone.
        for (var i = 1; i < neck.Length; i++)
            AddTrunk(b, rig["Chest"], neck[i - 1], neck[i], 0.54f - i * 0.07f, 0.47f - i * 0.07f);
        AddHead(b, rig);
        AddTail(b, rig, hips);
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            AddLeg(b, rig, "Fore" + side, "Paw" + side, sign);
            AddLeg(b, rig, "Hind" + side, "Heel" + side, sign);
        }
        return rig.Finish(b, 3002);
    }

    /// <summary>A piece of the body with its pale underside and the comb on its back.</summary>
    private static void AddTrunk(MeshBuilder b, int bone, Vector3 from, Vector3 to, float thick, float thin)
    {
        b.Bone = bone;
        b.Color = Scales.Shaded(0.94f);
        b.Ball(from, thick, 8).Ball(to, thin, 8).Limb(from, to, thick, thin, 8);
        var along = (to - from).Normalized();
        // A piece that runs towards +Z gets +Y, and the rising neck turns this towards -Z, its
        // back. The result depends on the order of from and to, and a piece parallel to X has
        // none, as the cross product is zero.
        var up = Vector3.Cross(along, Vector3.UnitX).Normalized();
        b.Color = Belly;
        // Lowered by 0.3 of the radius and 0.8 as wide, the belly reaches 1.1 radii down, so it
        // shows on the underside; at a radius of 0.5 it stands out by 0.05.
        b.Limb(from - up * (thick * 0.3f), to - up * (thin * 0.3f), thick * 0.8f, thin * 0.8f, 8);
        for (var i = 0; i < 3; i++)
        {
            // The spikes stand at 1/6, 1/2 and 5/6 of the length, so their spacing continues
            // across joined pieces of equal length.
            var at = Vector3.Lerp(from, to, (i + 0.5f) / 3) + up * (thick * 0.82f);
            b.Color = i % 2 == 0 ? Palette.Gold : Palette.Lantern;
            b.Spike(at, at + up * 0.34f - along * 0.2f, 0.11f, 4);
        }
    }

    private static void AddHead(MeshBuilder b, Rig rig)
    {
        var head = rig.Joint("Head");
        b.Bone = rig["Head"];
        b.Color = Scales.Shaded(1.12f);
        b.Ball(head + new Vector3(0, 0.1f, 0.1f), new Vector3(0.4f, 0.38f, 0.44f), 8);
        b.Box(head + new Vector3(0, 0.06f, 0.62f), new Vector3(0.42f, 0.26f, 0.66f));
        b.Ball(head + new Vector3(0, 0.16f, 0.94f), new Vector3(0.25f, 0.16f, 0.14f), 7);
        for (var i = 0; i < 9; i++)
        {
            // The angle runs from -1.8 to 1.8 radians with 0 straight up, so the mane fans over
            // the head from one side to the other; i = 4 is the top, 0.42 above the joint.
            var (sin, cos) = MathF.SinCos((i / 8f - 0.5f) * 3.6f);
            var root = head + new Vector3(sin * 0.34f, 0.12f + cos * 0.3f, -0.12f);
            b.Color = i % 2 == 0 ? Palette.Gold : Palette.Gold.Shaded(0.84f);
            b.Spike(root, root + new Vector3(sin * 0.4f, cos * 0.3f, -0.56f), 0.14f, 4);
        }
        foreach (var sign in new[] { -1f, 1f })
        {
            b.Color = Palette.Hair;
            b.Ball(head + new Vector3(0.28f * sign, 0.22f, 0.4f), new Vector3(0.1f, 0.12f, 0.1f), 6);
            b.Color = Palette.Lantern.Shaded(1.25f);
            b.Ball(head + new Vector3(0.31f * sign, 0.23f, 0.44f), new Vector3(0.07f, 0.08f, 0.06f), 6);
            // Antlers, and whiskers that hang from its nose.
            b.Color = Palette.Plaster;
            var horn = head + new Vector3(0.2f * sign, 0.42f, 0.02f);
            var fork = horn + new Vector3(0.16f * sign, 0.42f, -0.22f);
            b.Limb(horn, fork, 0.07f, 0.05f, 5).Limb(fork, fork + new Vector3(0.06f * sign, 0.36f, -0.16f), 0.05f, 0.02f, 5)
                .Limb(fork, fork + new Vector3(0.24f * sign, 0.14f, 0.06f), 0.04f, 0.02f, 5);
            b.Color = Palette.Gold;
            var nose = head + new Vector3(0.2f * sign, 0.06f, 0.92f);
            var bend = nose + new Vector3(0.34f * sign, -0.1f, 0.1f);
            b.Limb(nose, bend, 0.035f, 0.03f, 4).Limb(bend, bend + new Vector3(0.16f * sign, -0.42f, -0.16f), 0.03f, 0.015f, 4);
            b.Color = Palette.Plaster;
            b.Spike(head + new Vector3(0.15f * sign, -0.06f, 0.84f), head + new Vector3(0.15f * sign, -0.28f, 0.86f), 0.045f, 4);
        }
        b.Bone = rig["Jaw"];
        b.Color = Belly;
        b.Box(head + new Vector3(0, -0.15f, 0.56f), new Vector3(0.34f, 0.12f, 0.58f));
        b.Color = Palette.Lantern.Shaded(0.7f);
        // Spans -0.10 to -0.07 in height, so it rests on the jaw, whose top is at -0.09, and
        // touches the underside of the snout at -0.07.
        b.Box(head + new Vector3(0, -0.085f, 0.58f), new Vector3(0.24f, 0.03f, 0.5f));
    }

    private static void AddTail(MeshBuilder b, Rig rig, Vector3 hips)
    {
        var (first, second) = (rig.Joint("Tail1"), rig.Joint("Tail2"));
        AddTrunk(b, rig["Tail1"], hips, first, 0.46f, 0.34f);
        AddTrunk(b, rig["Tail1"], first, second, 0.34f, 0.22f);
        b.Bone = rig["Tail2"];
        b.Color = Scales;
        var tip = second + new Vector3(0, 0.3f, -0.8f);
        b.Limb(second, tip, 0.22f, 0.07f, 7);
        for (var i = -1; i <= 1; i++)
        {
            b.Color = i == 0 ? Palette.Lantern : Palette.Gold;
            b.Spike(tip, tip + new Vector3(0.26f * i, 0.36f - 0.12f * Math.Abs(i), -0.46f), 0.14f, 4);
        }
    }

    private static void AddLeg(MeshBuilder b, Rig rig, string upper, string lower, float sign)
    {
        var (hip, knee) = (rig.Joint(upper), rig.Joint(lower));
        b.Bone = rig[upper];
        b.Color = Scales;
        b.Ball(hip, new Vector3(0.22f, 0.3f, 0.26f), 7).Limb(hip, knee, 0.2f, 0.14f);
        b.Bone = rig[lower];
        b.Limb(knee, knee with { Y = 0.12f }, 0.14f, 0.12f);
        b.Color = Palette.Plaster;
        for (var i = -1; i <= 1; i++)
        {
            // The foot ends straight below the knee, but the claws take X and Z from the hip, so
            // the two meet only while the rig keeps both joints nearly in line.
            var root = new Vector3(hip.X + 0.1f * i, 0.1f, hip.Z + 0.06f);
            var tip = new Vector3(hip.X + 0.14f * i + 0.02f * sign, 0.02f, hip.Z + 0.36f);
            b.Spike(root, tip, 0.06f, 4);
        }
    }
}
