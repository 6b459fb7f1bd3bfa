/*
 * Builds the floating lantern monster: its rig, one mesh and its animation clips. Make creates the
 * rig once and hands it to Body and Moves, so joints, geometry and clips agree on the bone names.
 * Body draws in rest-pose model coordinates and switches the builder's Bone as it goes from paper
 * to lid, fire, arms and tail. Moves records small pose functions whose time t runs from 0 to 1
 * over a clip, and Hover and Lie hold the poses that several clips share.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>灯笼妖: an old paper lantern that came alive. It floats, and spits fire from afar.</summary>
internal static class WispArt
{
    public static Figure Make()
    {
        // Joints are given in model space, not relative to the parent: Tail2 at 0.2 is a height
        // above the origin, not a distance from Tail1 at 0.36. The Lid joint sits 0.1 behind the
        // middle, so the cap tips about a point towards its back.
        var rig = new Rig()
            .Bone("Body", null, 0, 0.72f, 0).Bone("Lid", "Body", 0, 1.12f, -0.1f)
            .Bone("ArmL", "Body", -0.36f, 0.8f, 0).Bone("ArmR", "Body", 0.36f, 0.8f, 0)
            .Bone("Tail1", "Body", 0, 0.36f, 0).Bone("Tail2", "Tail1", 0, 0.2f, 0)
            .Bone("Fire", "Body", 0, 1.2f, 0)
            .Point(0, null, 0, 0, 0).Point(1, null, 0, 1.75f, 0).Point(2, "Body", 0, 0.2f, 0).Point(3, "Body", 0, 0.75f, 0)
            .Point(4, "ArmR", 0.55f, 0.8f, 0.25f).Point(5, "ArmL", -0.55f, 0.8f, 0.25f).Point(6, "Body", 0, 0.8f, -0.4f)
            .Point(8, null, 0, 0.05f, 0).Point(99, null, 0, 1.6f, 0);
        // The number 2002 is the figure's id, the key of its mesh and the id given to Finish in
        // Body. Change them together.
        return new Figure(2002, rig, Moves(rig), new Dictionary<int, Mesh> { [2002] = Body(rig) });
    }

    private static Mesh Body(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["Body"] };
        // Ribs of paper, brighter where the fire burns behind them.
        (float Height, float Radius)[] rings =
            [(0.38f, 0.22f), (0.5f, 0.36f), (0.64f, 0.43f), (0.8f, 0.44f), (0.95f, 0.38f), (1.07f, 0.24f)];
        // Starts at 1 because a band joins ring i - 1 to ring i, so six rings give five bands. The
        // bands from 0.5 to 0.8 are brightest, the one above them less so, and the outer two are
        // dark.
        for (var i = 1; i < rings.Length; i++)
        {
            b.Color = Palette.Lantern.Shaded(i is 2 or 3 ? 1.22f : i == 4 ? 1.08f : 0.94f);
            b.Lathe(Vector3.Zero, 10, rings[i - 1], rings[i]);
            b.Color = Palette.DarkWood;
            // The top ring gets no wooden rib, since the lid's rim at 1.06 with radius 0.27
            // already surrounds it. The other ribs stand out 0.012 from the paper.
            if (i == rings.Length - 1) continue;
            var (height, radius) = rings[i];
            b.Lathe(Vector3.Zero, 10, (height - 0.012f, radius + 0.012f), (height + 0.012f, radius + 0.012f));
        }
        b.Color = Palette.Gold;
        b.Lathe(Vector3.Zero, 8, (0.32f, 0.16f), (0.4f, 0.24f));
        // AddFace sets colours but no bone, so it has to be called while Body is still current.
        AddFace(b);
        b.Bone = rig["Lid"];
        b.Color = Palette.Gold;
        b.Lathe(Vector3.Zero, 8, (1.06f, 0.27f), (1.13f, 0.27f), (1.18f, 0.13f));
        foreach (var sign in new[] { -1f, 1f })
            b.Spike(new Vector3(0.2f * sign, 1.1f, 0), new Vector3(0.36f * sign, 1.3f, 0), 0.06f, 4);
        // Fire is a bone beside the lid, not under it, so clips can open the lid or scale the
        // flames separately.
        b.Bone = rig["Fire"];
        (float X, float Z, float Tall, Color Color)[] flames =
        [
            (0, 0, 0.42f, Palette.LanternPaper),
            (0.07f, 0.03f, 0.28f, Palette.Gold),
            (-0.07f, -0.02f, 0.3f, Palette.Gold.Shaded(1.1f)),
        ];
        foreach (var (x, z, tall, color) in flames)
        {
            b.Color = color;
            b.Lathe(new Vector3(x, 1.14f, z), 5, (0, 0.06f), (tall * 0.35f, 0.1f), (tall, 0));
        }
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            b.Bone = rig["Arm" + side];
            var shoulder = rig.Joint("Arm" + side);
            b.Color = Palette.DarkWood;
            b.Limb(shoulder, shoulder + new Vector3(0.16f * sign, -0.04f, 0.1f), 0.035f, 0.03f, 4);
            b.Color = Palette.Plaster;
            // Three claws fan out from just inside the arm's end, which leaves no gap. On the
            // right, spreads of -0.07, 0 and 0.07 put the tips 0.239, 0.26 and 0.281 out from the
            // shoulder and 0.12 below, 0.05 below and 0.02 above it.
            foreach (var spread in new[] { -0.07f, 0, 0.07f })
            {
                var tip = shoulder + new Vector3((0.26f + spread * 0.3f) * sign, -0.05f + spread, 0.22f);
                b.Spike(shoulder + new Vector3(0.15f * sign, -0.04f, 0.09f), tip, 0.03f, 4);
            }
        }
        b.Bone = rig["Tail1"];
        b.Color = Palette.Gold;
        b.Ball(rig.Joint("Tail1") - new Vector3(0, 0.07f, 0), 0.07f);
        b.Bone = rig["Tail2"];
        // Six strips stand 60 degrees apart, in alternating shades. They start at 0.26, inside the
        // gold ball that reaches down to 0.22, so their upper ends are hidden.
        for (var i = 0; i < 6; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.Tau / 6);
            b.Color = Palette.Lantern.Shaded(i % 2 == 0 ? 0.95f : 0.8f);
            b.Limb(new Vector3(sin * 0.02f, 0.26f, cos * 0.02f), new Vector3(sin * 0.075f, 0.02f, cos * 0.075f),
                0.016f, 0.03f, 3);
        }
        return rig.Finish(b, 2002);
    }

    /// <summary>Torn holes, with fire behind them.</summary>
    private static void AddFace(MeshBuilder b)
    {
        foreach (var sign in new[] { -1f, 1f })
        {
            b.Color = Palette.Hair;
            b.Block(new Vector3(0.16f * sign, 0.83f, 0.41f), new Vector3(0.2f, 0.15f, 0.08f),
                new Vector3(0, 18 * sign, 24 * sign));
            b.Color = Palette.Gold.Shaded(1.2f);
            // The glow stands further forward than the dark hole, or it would be buried in it. Its
            // tilt of 45 needs no sign, as a square turned that way looks the same on both sides.
            b.Block(new Vector3(0.15f * sign, 0.82f, 0.44f), new Vector3(0.08f, 0.08f, 0.06f), new Vector3(0, 18 * sign, 45));
        }
        b.Color = Palette.Hair;
        b.Block(new Vector3(0, 0.6f, 0.41f), new Vector3(0.36f, 0.13f, 0.08f), Vector3.Zero);
        // Three upper teeth stand at -0.11, 0 and 0.11. The test i < 1 leaves two lower ones at
        // -0.055 and 0.055, in the gaps. Upper tips reach down to 0.585 and lower ones up to 0.61,
        // so the rows interlock.
        for (var i = -1; i <= 1; i++)
        {
            b.Color = Palette.Gold.Shaded(1.15f);
            b.Spike(new Vector3(i * 0.11f, 0.665f, 0.45f), new Vector3(i * 0.11f, 0.585f, 0.46f), 0.04f, 4);
            if (i < 1)
                b.Spike(new Vector3(i * 0.11f + 0.055f, 0.535f, 0.45f), new Vector3(i * 0.11f + 0.055f, 0.61f, 0.46f), 0.036f, 4);
        }
    }

    /// <summary>
    /// Looping clips must end in the pose they start with, so their waves make whole cycles over t.
    /// The pose functions are static and get all they need from the pose and t.
    /// </summary>
    private static Dictionary<string, MotionClip> Moves(Rig rig)
    {
        var clips = new Dictionary<string, MotionClip>();
        Add("Idle", 2.2f, true, static (p, t) => Hover(p, t));
        Add("Run", 0.9f, true, static (p, t) =>
        {
            Hover(p, t);
            p.Turn("Body", 22).Turn("Tail1", -46).Turn("Tail2", -20 + 8 * MathF.Sin(t * MathF.Tau)).Turn("Fire", -40);
        });
        Add("Attack", 0.8f, false, static (p, t) =>
        {
            // The lantern breathes in until it is round, then spits.
            var (full, out_) = (Motions.Between(t, 0, 0.45f), Motions.Between(t, 0.45f, 0.55f));
            // Settle fades the whole pose back to rest over the last 0.3. Before that, the scale
            // is 1.2 at t 0.45 and 1 + 0.2 - 0.32 = 0.88 at 0.55, while the body's turn goes from
            // -26 to 26.
            var settle = 1 - Motions.Between(t, 0.7f, 1);
            p.Grow("Body", 1 + (0.2f * full - 0.32f * out_) * settle).Turn("Body", (-26 * full + 52 * out_) * settle);
            p.Shift("Body", 0, (0.16f * full - 0.1f * out_) * settle, (-0.14f * full + 0.1f * out_) * settle);
            p.Turn("Lid", -50 * out_ * settle).Turn("ArmL", 0, 0, -50 * full * settle).Turn("ArmR", 0, 0, 50 * full * settle)
                .Turn("Tail1", -50 * out_ * settle);
        });
        Add("Skill", 1.1f, false, static (p, t) =>
        {
            var (up, out_) = (Motions.Between(t, 0, 0.4f), Motions.Between(t, 0.5f, 0.6f));
            var settle = 1 - Motions.Between(t, 0.8f, 1);
            // The spin of 1080 degrees is three full turns and so ends where it began. It needs no
            // settle factor, unlike the lift.
            p.Shift("Body", 0, (0.5f * up - 0.34f * out_) * settle, 0)
                .Turn("Body", 0, 1080 * Motions.Between(t, 0.05f, 0.62f), 0);
            p.Stretch("Body", 1 + (0.18f * up - 0.3f * out_) * settle)
                .Turn("ArmL", 0, 0, -70 * up * settle).Turn("ArmR", 0, 0, 70 * up * settle);
            p.Grow("Fire", 1 + 1.2f * up * settle).Turn("Lid", -30 * out_ * settle);
        });
        Add("Hit", 0.4f, false, static (p, t) =>
        {
            // Back starts at 1, so the clip opens at full recoil and only eases out of it.
            var back = 1 - Motions.Smooth(t);
            p.Turn("Body", -34 * back, 0, 12 * back).Stretch("Body", 1 - 0.2f * back).Turn("Lid", -40 * back)
                .Turn("Tail1", 40 * back).Shift("Body", 0, 0, -0.12f * back);
        });
        // Ends with Body at -100 and Tail1 at 50, the values Hold starts from. Change the two
        // clips together.
        Add("Hit_Air", 0.25f, false, static (p, t) => p.Turn("Body", -100 * t).Turn("Tail1", 50 * t));
        Add("Hold", 0.5f, true, static (p, t) =>
            p.Turn("Body", -100 + 12 * MathF.Sin(t * MathF.Tau)).Turn("Tail1", 50).Turn("Lid", -30));
        // The three lying clips share one pose. Here rock swings between -1 and 1, which tilts the
        // body between 16 and 24 degrees. Recovery starts from the same pose with rock 0 and
        // lowers down from 1 to 0.
        Add("Hold_Lie", 1, true, static (p, t) => Lie(p, 1, MathF.Sin(t * MathF.Tau)));
        Add("Hit_Lie", 0.3f, false, static (p, t) => Lie(p, 1, 3 * Motions.Arc(t)));
        Add("Recovery", 0.6f, false, static (p, t) => Lie(p, 1 - Motions.Smooth(t), 0));
        Add("Die", 1.1f, false, static (p, t) =>
        {
            // The fire goes out first, then the paper falls.
            var down = Motions.Between(t, 0.3f, 0.62f);
            Lie(p, down, 0);
            // The fade from 0.2 to 0.4 takes away the full size of 1, so the floor of 0.01 keeps
            // the scale above zero.
            p.Grow("Fire", Math.Max(1 + 0.8f * Motions.Arc(t * 3) - Motions.Between(t, 0.2f, 0.4f), 0.01f))
                .Stretch("Body", 1 - 0.35f * Motions.Between(t, 0.55f, 0.8f));
        });
        Add("Born", 0.9f, false, static (p, t) =>
        {
            var up = Motions.Between(t, 0.05f, 0.7f);
            p.Grow("Body", 0.1f + 0.9f * up + 0.16f * Motions.Arc((t - 0.5f) * 2)).Shift("Body", 0, -0.5f * (1 - up), 0)
                .Turn("Body", 0, 540 * up, 0).Grow("Fire", 0.1f + up * 0.9f + Motions.Arc((t - 0.6f) * 3));
        });
        Add("Dizzy", 1.2f, true, static (p, t) =>
        {
            var (sin, cos) = MathF.SinCos(t * MathF.Tau);
            // The two tilts are a quarter cycle apart, so the lantern reels in a circle instead of
            // rocking along one line.
            p.Turn("Body", 16 * sin, 0, 18 * cos).Shift("Body", 0, -0.2f + 0.03f * sin, 0).Turn("Lid", -18).Grow("Fire", 0.5f);
        });
        Add("Victory", 0.8f, false, static (p, t) =>
            p.Shift("Body", 0, 0.35f * Motions.Arc(t), 0).Turn("Body", 0, 360 * Motions.Smooth(t), 0)
                .Grow("Fire", 1 + Motions.Arc(t)));
        return clips;

        // Stores the clip under the name it is recorded with. A repeated name would replace the
        // earlier clip without an error.
        void Add(string name, float length, bool loops, Action<Pose, float> move) =>
            clips[name] = Motions.Record(rig, name, length, loops, move);
    }

    /// <summary>
    /// The flame flickers four times and sways three times in a cycle. Both are whole numbers, so
    /// Idle and Run loop without a jump.
    /// </summary>
    private static void Hover(Pose p, float t)
    {
        var (sin, cos) = MathF.SinCos(t * MathF.Tau);
        p.Shift("Body", 0, 0.07f * sin, 0).Turn("Body", 3 * cos, 0, 4 * sin)
            .Turn("Tail1", 8 * cos, 0, 8 * sin).Turn("Tail2", 10 * cos, 0, 10 * sin);
        p.Stretch("Fire", 1 + 0.14f * MathF.Sin(t * MathF.Tau * 4)).Turn("Fire", 6 * MathF.Sin(t * MathF.Tau * 3), 0, 6 * cos)
            .Turn("ArmL", 0, 0, 10 * sin).Turn("ArmR", 0, 0, -10 * sin);
    }

    /// <summary>Lies on the ground, on its side.</summary>
    private static void Lie(Pose p, float down, float rock) =>
        p.Turn("Body", -70 * down, 0, (20 + 4 * rock) * down).Shift("Body", 0, -0.3f * down, 0).Turn("Tail1", 60 * down)
            .Turn("Lid", -26 * down).Turn("ArmL", 0, 0, 40 * down).Turn("ArmR", 0, 0, -40 * down);
}
