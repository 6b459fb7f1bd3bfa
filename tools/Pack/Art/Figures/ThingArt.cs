/*
 * Builds simple figures that have a single bone, shared motions and, apart from the notice board,
 * one mesh. One makes a rig from a height, lets a shape method fill a mesh builder through Mesh,
 * and records the clips in Moves; Board goes through the same helpers but combines two meshes on
 * one rig. The shape methods know nothing of rig or id: they set the builder's Color before the
 * shapes it is meant for, and leave Bone at the value from Mesh. A new object therefore needs a
 * shape method and a line in Make.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>Objects that tables treat as figures: drops, breakable objects, and objects in the town.</summary>
internal static class ThingArt
{
    /// <summary>
    /// Figures are built one by one as the caller enumerates, and enumerating again builds them
    /// anew.
    /// </summary>
    public static IEnumerable<Figure> Make()
    {
        yield return One(6001, Flame);
        yield return One(6002, Bundle);
        yield return One(6003, Jar);
        yield return One(6004, StrawMan, 1.8f);
        yield return One(7001, Portal, 2.2f);
        yield return Board();
    }

    /// <summary>
    /// The height doesn't scale the mesh; it places the points, and should fit what the shape
    /// method builds. The straw man's hat, for example, ends at 1.52 + 0.28 = 1.8.
    /// </summary>
    private static Figure One(int id, Action<MeshBuilder> build, float height = 0.9f)
    {
        var rig = MakeRig(height);
        return new Figure(id, rig, Moves(rig), new Dictionary<int, Mesh> { [id] = Mesh(rig, id, build) });
    }

    /// <summary>
    /// A height of 1.8 puts the chest at 0.9, the name plate at 2 and the point above the head at
    /// 2.2. There are no hands or back, so BuildPoints leaves null at 4, 5 and 6.
    /// </summary>
    private static Rig MakeRig(float height) => new Rig().Bone("Body", null, 0, 0, 0)
        .Point(0, null, 0, 0, 0).Point(1, null, 0, height + 0.4f, 0).Point(2, "Body", 0, height * 0.3f, 0)
            .Point(3, "Body", 0, height / 2, 0).Point(8, null, 0, 0.05f, 0).Point(99, null, 0, height + 0.2f, 0);

    private static Mesh Mesh(Rig rig, int id, Action<MeshBuilder> build)
    {
        // Bone 0 is Body, the one bone that MakeRig adds.
        var b = new MeshBuilder { Bone = 0 };
        build(b);
        return rig.Finish(b, id);
    }

    /// <summary>
    /// Idle moves nothing but still records resting tracks, which undo the turn of another clip.
    /// Hit wobbles about z and fades out through 1 - t. Die swells to about 1.06 near t = 0.19 and
    /// then shrinks; the formula reaches 0 at t = 1, so the floor of 0.01 keeps the scale above
    /// zero. Die alone sets a size, so Record gives the other two no scale track.
    /// </summary>
    private static Dictionary<string, MotionClip> Moves(Rig rig) => new()
    {
        ["Idle"] = Motions.Record(rig, "Idle", 1, true, static (_, _) => { }),
        ["Hit"] = Motions.Record(rig, "Hit", 0.3f, false, static (p, t) => p.Turn("Body", 0, 0, 8 * MathF.Sin(t * 20) * (1 - t))),
        ["Die"] = Motions.Record(rig, "Die", 0.3f, false, static (p, t) =>
            p.Grow("Body", Math.Max(1 + 0.6f * t - 1.6f * t * t, 0.01f))),
    };

    /// <summary>A flame without a wick: experience.</summary>
    private static void Flame(MeshBuilder b)
    {
        b.Color = Palette.Gold.Shaded(1.15f);
        // A radius of 0 at both ends closes the shape to a point. It hovers, from 0.1 to 0.7 above
        // the ground.
        b.Lathe(new Vector3(0, 0.1f, 0), 7, (0, 0), (0.05f, 0.13f), (0.16f, 0.19f), (0.28f, 0.15f), (0.42f, 0.07f), (0.6f, 0));
        b.Color = Palette.Lantern.Shaded(1.4f);
        // The size scales heights and radii alike: the flame with 0.6 is 0.3 high and at most
        // 0.096 wide from its axis.
        foreach (var (x, z, size) in new[] { (0.24f, 0.05f, 0.6f), (-0.2f, 0.14f, 0.45f), (-0.04f, -0.25f, 0.5f) })
            b.Lathe(new Vector3(x, 0.08f, z), 5, (0, 0), (0.12f * size, 0.16f * size), (0.5f * size, 0));
    }

    /// <summary>A bundle of cloth.</summary>
    private static void Bundle(MeshBuilder b)
    {
        b.Color = Palette.Jade;
        b.Ball(new Vector3(0, 0.2f, 0), new Vector3(0.27f, 0.22f, 0.27f), 7);
        b.Color = Palette.Jade.Shaded(1.2f);
        foreach (var sign in new[] { -1f, 1f })
        {
            // Four corners of cloth start at one spot, two along x and two along z; the golden
            // ball added last hides where they meet.
            b.Spike(new Vector3(0, 0.38f, 0), new Vector3(0.24f * sign, 0.52f, 0.04f), 0.08f, 5);
            b.Spike(new Vector3(0, 0.38f, 0), new Vector3(0.04f, 0.5f, 0.2f * sign), 0.06f, 5);
        }
        b.Color = Palette.Gold;
        b.Ball(new Vector3(0, 0.4f, 0), 0.07f);
    }

    private static void Jar(MeshBuilder b)
    {
        b.Color = Palette.Wood.Shaded(0.9f);
        b.Lathe(Vector3.Zero, 9, (0, 0.17f), (0.18f, 0.3f), (0.42f, 0.31f), (0.6f, 0.16f), (0.68f, 0.16f), (0.71f, 0.2f));
        b.Color = Palette.Lantern;
        // The lid starts at 0.69 with a radius of 0.21, a little below and outside the jar's rim
        // (0.71 and 0.2), so it seems to close over it.
        b.Lathe(new Vector3(0, 0.69f, 0), 8, (0, 0.21f), (0.05f, 0.2f), (0.13f, 0.08f), (0.15f, 0));
        b.Color = Palette.Gold;
        b.Lathe(new Vector3(0, 0.62f, 0), 8, (0, 0.185f), (0.04f, 0.185f));
        // The label's centre is 0.287 from the axis, in a direction of 20 degrees, half of the 40
        // that a side spans. At this height the jar's radius is about 0.306, and 0.306 * cos 20° =
        // 0.287 is the distance of the flat side. Changing the jar's profile or its number of
        // sides means moving the label.
        b.Color = Palette.Plaster;
        // Flat on one of the nine sides.
        b.Block(new Vector3(0.098f, 0.32f, 0.27f), new Vector3(0.14f, 0.14f, 0.03f), new Vector3(0, 20, 45));
    }

    /// <summary>A straw dummy on a post, for hits.</summary>
    private static void StrawMan(MeshBuilder b)
    {
        var straw = Palette.Gold.Shaded(1.05f);
        b.Color = Palette.DarkWood;
        b.Limb(Vector3.Zero, new Vector3(0, 1.3f, 0), 0.07f, 0.06f);
        b.Lathe(Vector3.Zero, 8, (0, 0.34f), (0.07f, 0.3f), (0.09f, 0));
        b.Color = straw;
        // The waist is narrowest at 0.42 + 0.36 = 0.78, with a radius of 0.19; the belt further
        // down, with 0.22, is placed around it.
        b.Lathe(new Vector3(0, 0.42f, 0), 9, (0, 0.34f), (0.12f, 0.25f), (0.36f, 0.19f), (0.68f, 0.28f), (0.8f, 0.12f));
        foreach (var side in new[] { -1f, 1f })
        {
            b.Color = straw.Shaded(0.92f);
            b.Limb(new Vector3(0.16f * side, 1.1f, 0), new Vector3(0.58f * side, 1.14f, 0), 0.1f, 0.08f);
            b.Color = straw.Shaded(1.15f);
            // The offset is used for y and z, so the three straws fan out diagonally.
            foreach (var tip in new[] { -0.09f, 0, 0.09f })
                b.Spike(new Vector3(0.56f * side, 1.14f, 0), new Vector3(0.78f * side, 1.14f + tip, tip), 0.06f, 4);
            b.Color = Palette.Lantern;
            // The cuff is thicker than the arm and ends at 0.56, where the straws begin, so it
            // covers their thick ends.
            b.Limb(new Vector3(0.5f * side, 1.13f, 0), new Vector3(0.56f * side, 1.14f, 0), 0.11f, 0.11f);
        }
        b.Color = Palette.Lantern;
        b.Lathe(new Vector3(0, 0.74f, 0), 9, (0, 0.2f), (0.01f, 0.22f), (0.08f, 0.22f), (0.09f, 0.2f));
        b.Color = Palette.Plaster;
        b.Ball(new Vector3(0, 1.42f, 0), new Vector3(0.24f, 0.23f, 0.23f), 8);
        b.Color = Palette.DarkWood;
        foreach (var side in new[] { -1f, 1f }) b.Ball(new Vector3(0.09f * side, 1.43f, 0.2f), 0.035f);
        b.Color = straw.Shaded(0.85f);
        b.Lathe(new Vector3(0, 1.52f, 0), 9, (0, 0.46f), (0.03f, 0.45f), (0.26f, 0.05f), (0.28f, 0));
    }

    /// <summary>An old stone ring to walk through, on a slab so flat that heroes and pets stand on it and not in it.</summary>
    private static void Portal(MeshBuilder b)
    {
        b.Color = Palette.DarkStone;
        // The last pair has the same height as the one before and a radius of 0, which closes the
        // slab with a flat top.
        b.Lathe(Vector3.Zero, 10, (0, 1.15f), (0.04f, 1.1f), (0.04f, 0));
        for (var i = 0; i < 15; i++)
        {
            // Stones are 24 degrees apart, and number 7 is at the very top. Numbers 0 and 14 end
            // up at -168 and 168 degrees, again 24 apart, so the ring closes at the bottom.
            var angle = (i - 7) * MathF.Tau / 15;
            var (sin, cos) = MathF.SinCos(angle);
            // Moss is tested first, since its numbers 2, 6, 10 and 14 are even and would otherwise
            // become plain stone.
            b.Color = i % 4 == 2 ? Palette.Moss : (i & 1) == 0 ? Palette.Stone : Palette.PaleStone.Shaded(0.92f);
            // The angle grows from the top towards positive x, while a positive turn about z goes
            // the other way, hence the minus. Stones are 0.42 wide and their centres about 0.424
            // apart, so a different count needs a different width.
            b.Block(new Vector3(sin * 1.02f, 1.22f + cos * 1.02f, 0), new Vector3(0.42f, 0.3f, 0.36f),
                new Vector3(0, 0, -angle * Space.RadiansToDegrees));
        }
        b.Color = Palette.Jade.Shaded(1.15f);
        b.Ball(new Vector3(0, 2.5f, 0), 0.14f);
    }

    /// <summary>
    /// The board is the model's body and the poster its weapon, so that posters can be changed like any other part.
    /// </summary>
    private static Figure Board()
    {
        var rig = MakeRig(2.4f);
        var frame = Mesh(rig, 7002, static b =>
        {
            b.Color = Palette.Wood;
            foreach (var x in new[] { -0.95f, 0.95f }) b.Limb(new Vector3(x, 0, 0), new Vector3(x, 2.3f, 0), 0.09f, 0.08f);
            b.Color = Palette.DarkWood;
            // The panel's front is at z = 0.005 and the poster at 0.02; the gap keeps the two
            // surfaces from flickering through each other.
            b.Box(new Vector3(0, 1.35f, -0.03f), new Vector3(1.9f, 1.5f, 0.07f));
            b.Color = Palette.Tile;
            // Two slopes meet at y = 2.55, and the beam below covers the seam. They are sheets
            // because a roof this thin is also seen from underneath.
            b.Sheet(new(-1.25f, 2.2f, 0.4f), new(-1.1f, 2.55f, 0), new(1.1f, 2.55f, 0), new(1.25f, 2.2f, 0.4f));
            b.Sheet(new(1.25f, 2.2f, -0.4f), new(1.1f, 2.55f, 0), new(-1.1f, 2.55f, 0), new(-1.25f, 2.2f, -0.4f));
            b.Color = Palette.PaleStone;
            b.Box(new Vector3(0, 2.56f, 0), new Vector3(2.3f, 0.08f, 0.1f));
        });
        var poster = Mesh(rig, 7102, static b =>
        {
            b.Color = Color.White;
            // These corners return as numbers in the texture coordinates: 1.7 is the width, 1.34
            // the height and 0.68 the lower edge. So x = 0.85 gives 0, x = -0.85 gives 1, and y
            // from 0.68 to 2.02 gives 0 to 1. A new size has to be entered in both places.
            b.Quad(new(0.85f, 0.68f, 0.02f), new(0.85f, 2.02f, 0.02f), new(-0.85f, 2.02f, 0.02f), new(-0.85f, 0.68f, 0.02f));
        });
        // The picture covers the whole sheet.
        poster.Uvs = [.. poster.Positions.Select(static p => new Vector2(0.5f - p.X / 1.7f, (p.Y - 0.68f) / 1.34f))];
        // Both meshes were finished with this rig and hang on its one bone, so the poster moves
        // along with the board.
        return new Figure(7002, rig, Moves(rig), new Dictionary<int, Mesh> { [7002] = frame, [7102] = poster });
    }
}
