/*
 * Builds the bamboo figure in two variants that share skeleton and motions and differ in id and
 * mesh. Make lays out the rig first, then passes it to Moves, which records the clips, and to
 * Body, which shapes the mesh around the same joints. Bone names tie these steps together, and a
 * name that the rig lacks throws. While the mesh is built, the builder's current Bone and Color
 * carry over from statement to statement and into the helpers, so the order of statements decides
 * which bone a shape follows. Motion code sees time as a share from 0 to 1 and fills a fresh pose
 * for each key.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>竹墩: a sawn-off piece of bamboo that came alive. Round, low and cross.</summary>
internal static class SproutArt
{
    public static Figure Make(bool isOld = false)
    {
        // Joints are given in the figure's space, not relative to the parent: Leaf1 at 0.84 under
        // Top at 0.5 rests 0.34 above it. A parent has to be added before its children, because
        // Bone looks it up by name at once.
        var rig = new Rig()
            .Bone("Body", null, 0, 0.2f, 0).Bone("Top", "Body", 0, 0.5f, 0)
            .Bone("ArmL", "Body", -0.36f, 0.48f, 0.04f).Bone("ArmR", "Body", 0.36f, 0.48f, 0.04f)
            .Bone("LegL", "Body", -0.17f, 0.2f, 0).Bone("LegR", "Body", 0.17f, 0.2f, 0)
            .Bone("Leaf1", "Top", 0.05f, 0.84f, 0).Bone("Leaf2", "Top", -0.08f, 0.84f, -0.05f)
            .Point(0, null, 0, 0, 0).Point(1, null, 0, 1.5f, 0).Point(2, "Body", 0, 0.05f, 0).Point(3, "Body", 0, 0.45f, 0)
            .Point(4, "ArmR", 0.6f, 0.42f, 0.2f).Point(5, "ArmL", -0.6f, 0.42f, 0.2f).Point(6, "Body", 0, 0.5f, -0.4f)
                .Point(8, null, 0, 0.05f, 0).Point(99, null, 0, 1.25f, 0);
        // The id names the figure and is also the key of its mesh, so both come from this one
        // value.
        var id = isOld ? 2011 : 2001;
        return new Figure(id, rig, Moves(rig), new Dictionary<int, Mesh> { [id] = Body(rig, id, isOld) });
    }

    /// <summary>A young sprout is green; an old one is yellow and mossy, with a beard and mushrooms.</summary>
    private static Mesh Body(Rig rig, int id, bool isOld)
    {
        var bark = isOld ? Color.Lerp(Palette.Gold, Palette.Wood, 0.35f) : Palette.Bamboo;
        var b = new MeshBuilder { Bone = rig["Body"], Color = bark.Shaded(0.82f) };
        // The pairs are height above the given base and radius there, so this lower half runs from
        // 0.12 to 0.52.
        b.Lathe(new Vector3(0, 0.12f, 0), 9, (0, 0.3f), (0.1f, 0.4f), (0.34f, 0.42f), (0.4f, 0.39f));
        b.Color = Palette.Leaf.Shaded(1.12f);
        // With a radius of 0.43 against 0.39 on both sides, this ring covers the seam at 0.52 to
        // 0.54 where the Body part ends and the Top part starts.
        b.Lathe(new Vector3(0, 0.49f, 0), 9, (0, 0.43f), (0.06f, 0.43f));
        b.Bone = rig["Top"];
        b.Color = bark;
        b.Lathe(new Vector3(0, 0.54f, 0), 9, (0, 0.39f), (0.28f, 0.37f), (0.32f, 0.4f));
        b.Color = Palette.Plaster;
        // The cut surface is made of stacked discs. This one ends at 0.875, just above the bark
        // rim at 0.86, and the dark core ends at 0.89, so that no two tops lie in the same plane.
        b.Lathe(new Vector3(0, 0.84f, 0), 9, (0, 0.37f), (0.035f, 0.36f));
        b.Color = bark.Shaded(0.6f);
        b.Lathe(new Vector3(0, 0.86f, 0), 9, (0, 0.26f), (0.03f, 0.25f));
        // The face and the moss are added while Bone is still Top; moved below the loop, they
        // would swing with a leg.
        AddFace(b);
        if (isOld) AddMossAndShoots(b);
        // The side completes the bone's name and the sign mirrors x, with left at negative x.
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            b.Bone = rig["Arm" + side];
            b.Color = Palette.Moss;
            var shoulder = rig.Joint("Arm" + side);
            b.Limb(shoulder, shoulder + new Vector3(0.15f * sign, -0.06f, 0.1f), 0.05f, 0.045f, 5);
            b.Color = Palette.Leaf;
            // The leaf starts shortly before the arm ends, so the two overlap. On the right it
            // runs from (0.49, 0.43, 0.12) to (0.7, 0.38, 0.28), and the rig's point 4 lies about
            // halfway along it.
            b.Spike(shoulder + new Vector3(0.13f * sign, -0.05f, 0.08f), shoulder + new Vector3(0.34f * sign, -0.1f, 0.24f),
                0.075f, 4);
            b.Bone = rig["Leg" + side];
            b.Color = Palette.Wood.Shaded(0.85f);
            // The foot reaches down to 0.2 - 0.11 - 0.1 = -0.01, so it touches the ground without
            // a gap.
            b.Ball(rig.Joint("Leg" + side) + new Vector3(0.02f * sign, -0.11f, 0.04f), new Vector3(0.13f, 0.1f, 0.17f));
        }
        AddLeaf(b, rig, "Leaf1", new Vector3(0.22f, 0.34f, 0.05f), new Vector3(0.52f, 0.22f, 0.12f));
        AddLeaf(b, rig, "Leaf2", new Vector3(-0.16f, 0.4f, -0.1f), new Vector3(-0.36f, 0.34f, -0.24f));
        return rig.Finish(b, id);
    }

    /// <summary>
    /// Leaves Bone as it finds it, so the caller must have set it to the part that carries the
    /// moss.
    /// </summary>
    private static void AddMossAndShoots(MeshBuilder b)
    {
        for (var i = -3; i <= 3; i++)
        {
            b.Color = Palette.Moss.Shaded(i % 2 == 0 ? 1 : 1.2f);
            var root = new Vector3(i * 0.07f, 0.53f, 0.4f - MathF.Abs(i) * 0.02f);
            // The middle strand is the longest, from 0.53 down to 0.2; the outer ones at i = -3
            // and 3 end at 0.38. This gives the beard its point.
            var tip = new Vector3(i * 0.06f, 0.2f + MathF.Abs(i) * 0.06f, 0.5f - MathF.Abs(i) * 0.02f);
            b.Spike(root, tip, 0.06f, 4);
        }
        foreach (var (x, z, tall) in new[] { (0.32f, 0.14f, 0.2f), (0.36f, -0.06f, 0.13f), (-0.3f, -0.2f, 0.16f) })
        {
            b.Color = Palette.Plaster;
            b.Limb(new Vector3(x, 0.84f, z), new Vector3(x * 1.1f, 0.86f + tall, z * 1.1f), 0.03f, 0.025f, 5);
            b.Color = Palette.Lantern;
            // The cap sits exactly on the stem's end. Both use x and z times 1.1, which makes the
            // stem lean outwards, so these values have to change together.
            b.Lathe(new Vector3(x * 1.1f, 0.86f + tall, z * 1.1f), 7, (0, 0.12f), (0.04f, 0.11f), (0.1f, 0));
        }
    }

    private static void AddFace(MeshBuilder b)
    {
        foreach (var sign in new[] { -1f, 1f })
        {
            b.Color = Palette.Plaster.Shaded(1.1f);
            b.Ball(new Vector3(0.15f * sign, 0.66f, 0.34f), new Vector3(0.105f, 0.115f, 0.06f), 8);
            b.Color = Palette.Hair;
            // The pupil reaches z = 0.425 and the white of the eye 0.4, so the pupil stands out in
            // front. It is also a little nearer to the middle.
            b.Ball(new Vector3(0.135f * sign, 0.65f, 0.395f), new Vector3(0.05f, 0.06f, 0.03f), 6);
            b.Color = Palette.Moss.Shaded(0.65f);
            // A positive turn about z lifts the end at positive x. With the mirrored sign the
            // outer ends of both brows go up and the inner ends down, which gives the cross look.
            b.Block(new Vector3(0.155f * sign, 0.775f, 0.37f), new Vector3(0.21f, 0.05f, 0.07f), new Vector3(0, 0, 22 * sign));
        }
        b.Color = Palette.DarkWood.Shaded(0.8f);
        b.Block(new Vector3(0, 0.535f, 0.4f), new Vector3(0.2f, 0.05f, 0.05f), Vector3.Zero);
        b.Color = Palette.Plaster;
        b.Block(new Vector3(0.05f, 0.55f, 0.42f), new Vector3(0.045f, 0.05f, 0.04f), Vector3.Zero);
    }

    /// <summary>A stalk with a drooping leaf.</summary>
    private static void AddLeaf(MeshBuilder b, Rig rig, string bone, Vector3 bend, Vector3 tip)
    {
        b.Bone = rig[bone];
        var foot = rig.Joint(bone);
        b.Color = Palette.Moss;
        b.Limb(foot, foot + bend, 0.03f, 0.02f, 4);
        b.Color = Palette.Leaf.Shaded(1.05f);
        // Starts at 90 % of the stalk to overlap with it. The tip is lower than the bend, 0.22
        // against 0.34 for Leaf1, so the leaf droops.
        b.Spike(foot + bend * 0.9f, foot + tip, 0.085f, 4);
    }

    private static Dictionary<string, MotionClip> Moves(Rig rig)
    {
        var clips = new Dictionary<string, MotionClip>();
        Add("Idle", 1.6f, true, static (p, t) =>
        {
            // One full sine wave per clip makes the first and last key equal, which a loop needs
            // to run on without a jerk.
            var breath = MathF.Sin(t * MathF.Tau);
            p.Stretch("Body", 1 + 0.03f * breath).Turn("Leaf1", 5 * breath, 0, 6 * breath)
                .Turn("Leaf2", -5 * breath, 0, -6 * breath);
            p.Turn("ArmL", 0, 0, 10 * breath).Turn("ArmR", 0, 0, -10 * breath);
        });
        Add("Run", 0.5f, true, static (p, t) =>
        {
            // The absolute sine gives two hops per loop, while the plain sine swings the legs
            // once: at 0.25 and 0.75 the body is at its highest, with opposite legs in front.
            var (air, (sin, _)) = (MathF.Abs(MathF.Sin(t * MathF.Tau)), MathF.SinCos(t * MathF.Tau));
            p.Shift("Body", 0, 0.12f * air, 0).Turn("Body", 8, 0, 9 * sin).Stretch("Body", 0.9f + 0.16f * air);
            p.Turn("LegL", 40 * sin).Turn("LegR", -40 * sin).Turn("ArmL", 0, 0, -50 * air).Turn("ArmR", 0, 0, 50 * air);
            p.Turn("Leaf1", -20 * air).Turn("Leaf2", -20 * air);
        });
        Add("Attack", 0.7f, false, static (p, t) =>
        {
            // Crouch stays at 1 once reached, so ram has to outweigh it: the body leans -22
            // degrees at 0.35 and -22 + 70 = 48 at 0.5. Settle then fades the sum to 0, and the
            // clip ends at rest.
            var (crouch, ram) = (Motions.Between(t, 0, 0.35f), Motions.Between(t, 0.35f, 0.5f));
            var settle = 1 - Motions.Between(t, 0.7f, 1);
            p.Turn("Body", (-22 * crouch + 70 * ram) * settle).Stretch("Body", 1 + (-0.22f * crouch + 0.34f * ram) * settle);
            p.Shift("Body", 0, 0.16f * Motions.Arc((t - 0.3f) * 2.4f), 0.4f * ram * settle).Turn("ArmL", 0, 0, -60 * ram * settle)
                .Turn("ArmR", 0, 0, 60 * ram * settle);
        });
        Add("Skill", 0.9f, false, static (p, t) =>
        {
            var air = Motions.Arc((t - 0.15f) / 0.5f);
            // Two whole turns, so the body faces forward again at 0.65, just as the jump from 0.15
            // to 0.65 ends.
            p.Shift("Body", 0, 0.75f * air, 0).Turn("Body", 0, 720 * Motions.Between(t, 0.1f, 0.65f), 0);
            // Arc is 0 outside its span, so the three terms take turns: a crouch until 0.17, the
            // stretch in the air, and a squash to about 0.66 after landing, near 0.745.
            p.Stretch("Body", 1 + 0.25f * air - 0.34f * Motions.Arc((t - 0.62f) * 4) - 0.2f * Motions.Arc(t * 6))
                .Turn("ArmL", 0, 0, -70 * air).Turn("ArmR", 0, 0, 70 * air);
        });
        Add("Hit", 0.4f, false, static (p, t) =>
        {
            // Starts at full strength in the first key, so the blow shows at once, and then eases
            // back to rest.
            var back = 1 - Motions.Smooth(t);
            p.Turn("Body", -26 * back).Stretch("Body", 1 - 0.16f * back).Turn("Leaf1", 40 * back).Turn("Leaf2", 40 * back);
        });
        // Ends at -80 degrees, the angle around which Hold swings and at which it starts.
        Add("Hit_Air", 0.25f, false, static (p, t) => p.Turn("Body", -80 * t));
        Add("Hold", 0.4f, true, static (p, t) => p.Turn("Body", -80 + 10 * MathF.Sin(t * MathF.Tau)).Turn("ArmL", 0, 0, -50)
            .Turn("ArmR", 0, 0, 50));
        Add("Hold_Lie", 0.8f, true, static (p, t) => Lie(p, 1, t));
        // Two whole kicks, so the clip starts and ends in the pose with which Hold_Lie begins.
        Add("Hit_Lie", 0.3f, false, static (p, t) => Lie(p, 1, t * 2));
        Add("Recovery", 0.5f, false, static (p, t) =>
        {
            // Back on its feet at 1 / 1.4 = 0.71 of the clip. Shifts add up, so the hop below
            // comes on top of the height that Lie sets.
            Lie(p, 1 - Motions.Smooth(t * 1.4f), 0);
            p.Shift("Body", 0, 0.3f * Motions.Arc(t), 0);
        });
        Add("Die", 1, false, static (p, t) =>
        {
            // Stays down from 0.4 on, so the last key leaves the body on its back.
            Lie(p, Motions.Between(t, 0, 0.4f), 0);
            p.Turn("Leaf1", 60 * t).Turn("Leaf2", 60 * t).Stretch("Body", 1 - 0.12f * Motions.Arc((t - 0.35f) * 5));
        });
        Add("Born", 0.8f, false, static (p, t) =>
        {
            var up = Motions.Between(t, 0.1f, 0.6f);
            // Starts 1.05 below its place, which puts the cut top at 0.89 - 1.05 = -0.16, under
            // the ground. It rises in one full turn and overshoots in a small hop.
            p.Shift("Body", 0, -1.05f * (1 - up) + 0.25f * Motions.Arc((t - 0.45f) * 2.6f), 0).Turn("Body", 0, 360 * up, 0);
            p.Stretch("Body", 1 + 0.2f * Motions.Arc((t - 0.4f) * 2.4f)).Turn("Leaf1", -40 * (1 - up))
                .Turn("Leaf2", -40 * (1 - up));
        });
        Add("Dizzy", 1, true, static (p, t) =>
        {
            // Sine and cosine on two axes make the body's top circle instead of rock.
            var (sin, cos) = MathF.SinCos(t * MathF.Tau);
            p.Turn("Body", 10 * sin, 0, 12 * cos).Turn("Leaf1", 0, 0, 20 * sin).Turn("Leaf2", 0, 0, 20 * cos);
        });
        Add("Victory", 0.6f, false, static (p, t) => p.Shift("Body", 0, 0.3f * Motions.Arc(t), 0)
            .Turn("ArmL", 0, 0, -80 * Motions.Arc(t)).Turn("ArmR", 0, 0, 80 * Motions.Arc(t)));
        return clips;

        // Uses one name as key and as clip name, so the two can't differ.
        void Add(string name, float length, bool loops, Action<Pose, float> move) =>
            clips[name] = Motions.Record(rig, name, length, loops, move);
    }

    /// <summary>Lies on its back, legs in the air.</summary>
    private static void Lie(Pose p, float down, float kick) => p.Turn("Body", -92 * down)
        .Shift("Body", 0, 0.2f * down, -0.1f * down)
        .Turn("LegL", 24 * MathF.Sin(kick * MathF.Tau) * down).Turn("LegR", -24 * MathF.Sin(kick * MathF.Tau) * down)
        .Turn("ArmL", 0, 0, -40 * down).Turn("ArmR", 0, 0, 40 * down);
}
