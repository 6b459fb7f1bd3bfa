/*
 * Builds the toad: a rig with a head, a jaw and four legs, a mesh shaped around its joints, and
 * the clips recorded for it. Make creates the rig first, because Body and Moves look up its bones
 * by name. Body and its helpers share one mesh builder whose current Bone and Color stay in force
 * until changed, so AddHead leaves the builder on the jaw and AddFoot draws for whichever leg is
 * current. Hop and Lie are partial poses that several clips reuse; turns and shifts add up, so a
 * clip can put its own movement on top.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>石蟾: a boulder with a mouth, broad and low, with moss and flowers on its back.</summary>
internal static class ToadArt
{
    public static Figure Make()
    {
        // Jaw hangs on Head and Head on Body, so each inherits the movement of the one before.
        // Joints are in the figure's space, and parents have to come before their children.
        var rig = new Rig()
            .Bone("Body", null, 0, 0.5f, -0.1f).Bone("Head", "Body", 0, 0.62f, 0.3f).Bone("Jaw", "Head", 0, 0.42f, 0.22f)
            .Bone("ForeL", "Body", -0.52f, 0.42f, 0.42f).Bone("ForeR", "Body", 0.52f, 0.42f, 0.42f)
            .Bone("HindL", "Body", -0.58f, 0.4f, -0.45f).Bone("HindR", "Body", 0.58f, 0.4f, -0.45f)
            .Point(0, null, 0, 0, 0).Point(1, null, 0, 1.75f, 0).Point(2, "Body", 0, 0.1f, 0.3f).Point(3, "Body", 0, 0.6f, 0)
            .Point(4, "ForeR", 0.7f, 0.1f, 0.6f).Point(5, "ForeL", -0.7f, 0.1f, 0.6f).Point(6, "Body", 0, 0.9f, -0.5f)
            .Point(8, null, 0, 0.05f, 0).Point(99, null, 0, 1.55f, 0);
        return new Figure(2003, rig, Moves(rig), new Dictionary<int, Mesh> { [2003] = Body(rig) });
    }

    private static Mesh Body(Rig rig)
    {
        var skin = Color.Lerp(Palette.Stone, Palette.Water, 0.25f);
        var b = new MeshBuilder { Bone = rig["Body"], Color = skin };
        b.Ball(new Vector3(0, 0.56f, -0.14f), new Vector3(0.78f, 0.52f, 0.76f), 9);
        b.Color = Palette.Plaster.Shaded(0.88f);
        // The pale belly sits lower and further forward than the body: it reaches z = 0.72 against
        // 0.62, so it shows at the front, while the back stays stone.
        b.Ball(new Vector3(0, 0.38f, 0.08f), new Vector3(0.62f, 0.36f, 0.64f), 8);
        b.Color = Palette.Moss;
        // Rises to 1.14, a little above the body's top at 1.08, so that a flat patch of moss shows
        // on the back.
        b.Ball(new Vector3(0.04f, 0.94f, -0.24f), new Vector3(0.54f, 0.2f, 0.5f), 8);
        b.Color = Palette.Leaf;
        b.Ball(new Vector3(-0.2f, 1.03f, -0.3f), new Vector3(0.26f, 0.14f, 0.26f), 6);
        foreach (var (x, z, size) in new[] { (0.2f, -0.1f, 1f), (-0.26f, -0.3f, 0.8f), (0.06f, -0.48f, 0.9f) })
        {
            b.Color = Palette.Plaster;
            b.Limb(new Vector3(x, 1.02f, z), new Vector3(x, 1.22f * size + 0.04f, z), 0.035f, 0.03f, 5);
            b.Color = Palette.Lantern;
            // The cap starts slightly below the stem's end, to leave no gap: for size 1 the stem
            // ends at 1.26 and the cap begins at 1.24.
            b.Lathe(new Vector3(x, 1.2f * size + 0.04f, z), 7, (0, 0.13f * size), (0.04f, 0.12f * size), (0.11f, 0));
        }
        for (var i = 0; i < 9; i++)
        {
            // Steps of 0.74 radians, about 42 degrees, spread nine lumps once around the body. The
            // remainder of i by 3 sets them at heights of 0.66, 0.75 and 0.84 in turn.
            var (sin, cos) = MathF.SinCos(i * 0.74f + 0.4f);
            b.Color = skin.Shaded(i % 2 == 0 ? 0.8f : 1.15f);
            b.Ball(new Vector3(sin * 0.68f, 0.66f + i % 3 * 0.09f, -0.16f + cos * 0.62f), 0.1f, 5);
        }
        // Changes the builder's Bone and Color, so the legs below have to set their own.
        AddHead(b, rig, skin);
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            b.Bone = rig["Fore" + side];
            b.Color = skin.Shaded(0.92f);
            var shoulder = rig.Joint("Fore" + side);
            // The leg ends at fixed heights above the ground, but its x and z follow the joint, so
            // moving a joint in the rig takes the foot along.
            b.Limb(shoulder, new Vector3(shoulder.X + 0.14f * sign, 0.08f, shoulder.Z + 0.12f), 0.16f, 0.11f);
            AddFoot(b, new Vector3(shoulder.X + 0.14f * sign, 0.06f, shoulder.Z + 0.2f), skin);
            b.Bone = rig["Hind" + side];
            // AddFoot has changed the colour, so it is set again for the thigh.
            b.Color = skin.Shaded(0.96f);
            var hip = rig.Joint("Hind" + side);
            b.Ball(hip + new Vector3(0.08f * sign, 0, 0.06f), new Vector3(0.24f, 0.27f, 0.36f), 7);
            AddFoot(b, new Vector3(hip.X + 0.22f * sign, 0.06f, hip.Z + 0.3f), skin);
        }
        return rig.Finish(b, 2003);
    }

    /// <summary>
    /// Moves the builder on to Head and then to Jaw, and leaves it there.
    /// </summary>
    private static void AddHead(MeshBuilder b, Rig rig, Color skin)
    {
        b.Bone = rig["Head"];
        b.Color = skin.Shaded(1.08f);
        b.Ball(new Vector3(0, 0.68f, 0.42f), new Vector3(0.56f, 0.27f, 0.4f), 9);
        foreach (var sign in new[] { -1f, 1f })
        {
            b.Color = skin;
            b.Ball(new Vector3(0.31f * sign, 0.94f, 0.42f), new Vector3(0.19f, 0.19f, 0.18f), 8);
            b.Color = Palette.Gold.Shaded(1.15f);
            // The eye reaches z = 0.62 and the bulge behind it 0.6, so a thin golden cap shows.
            // The pupil is a flat box across its front, a level slit.
            b.Ball(new Vector3(0.34f * sign, 0.96f, 0.53f), new Vector3(0.125f, 0.13f, 0.09f), 8);
            b.Color = Palette.Hair;
            b.Box(new Vector3(0.345f * sign, 0.96f, 0.62f), new Vector3(0.13f, 0.04f, 0.03f));
            b.Color = skin.Shaded(0.75f);
            // The mirrored turn lifts the outer ends of the lids, which makes the toad scowl.
            b.Block(new Vector3(0.32f * sign, 1.08f, 0.5f), new Vector3(0.3f, 0.07f, 0.2f), new Vector3(0, 0, 18 * sign));
        }
        b.Bone = rig["Jaw"];
        b.Color = Palette.Plaster.Shaded(0.95f);
        b.Ball(new Vector3(0, 0.47f, 0.43f), new Vector3(0.53f, 0.17f, 0.39f), 9);
        b.Color = Palette.Lantern.Shaded(0.7f);
        // The inside of the mouth belongs to the jaw as well, so it swings down with it and comes
        // into view when the mouth opens.
        b.Ball(new Vector3(0, 0.55f, 0.42f), new Vector3(0.45f, 0.1f, 0.34f), 8);
    }

    /// <summary>
    /// Draws for the current bone; `at` is in the figure's space.
    /// </summary>
    private static void AddFoot(MeshBuilder b, Vector3 at, Color skin)
    {
        b.Color = skin.Shaded(0.82f);
        // The middle toe is 0.05 ahead of the outer two. With its centre at 0.06 and a radius of
        // 0.065, a toe just reaches the ground.
        for (var toe = -1; toe <= 1; toe++)
            b.Ball(at + new Vector3(toe * 0.1f, 0, 0.06f - MathF.Abs(toe) * 0.05f), new Vector3(0.07f, 0.065f, 0.12f), 5);
    }

    private static Dictionary<string, MotionClip> Moves(Rig rig)
    {
        var clips = new Dictionary<string, MotionClip>();
        Add("Idle", 1.8f, true, static (p, t) =>
        {
            var breath = MathF.Sin(t * MathF.Tau);
            // The jaw swells in the first half of the wave and keeps its size in the second,
            // because negative breath is cut off at 0.
            p.Stretch("Body", 1 + 0.025f * breath).Grow("Jaw", 1 + 0.07f * MathF.Max(breath, 0)).Turn("Head", -2 * breath);
        });
        // Hop starts at rest and comes back to it, so it can loop here and also serve as the
        // single jump of Victory.
        Add("Run", 0.7f, true, static (p, t) => Hop(p, t, 0.5f));
        Add("Attack", 0.8f, false, static (p, t) =>
        {
            // The tongue is too quick to be seen, so only the mouth and the body move.
            var (back, snap) = (Motions.Between(t, 0, 0.42f), Motions.Between(t, 0.42f, 0.52f));
            // Back and snap stay at 1 once reached; settle fades their sum to 0 by the end.
            var settle = 1 - Motions.Between(t, 0.68f, 1);
            // The body first draws back by 0.2 and then lunges: at 0.52 it is at -0.2 + 0.62 =
            // 0.42 in front of its place, leaning 12 degrees forward.
            p.Shift("Body", 0, (-0.08f * back + 0.06f * snap) * settle, (-0.2f * back + 0.62f * snap) * settle)
                .Turn("Body", (-14 * back + 26 * snap) * settle);
            // The jaw swells to 1.24 while the toad draws back and is at its normal size after the
            // snap, since back - snap is then 0. Meanwhile it opens from 6 to 48 degrees.
            p.Turn("Head", (-12 * back - 20 * snap) * settle)
                .Turn("Jaw", (6 * back + 42 * snap) * settle).Grow("Jaw", 1 + 0.24f * (back - snap) * settle);
        });
        Add("Skill", 1.1f, false, static (p, t) =>
        {
            // A high jump that ends with a heavy landing.
            var air = Motions.Arc((t - 0.25f) / 0.4f);
            // Spans in shares of the clip: crouch until 0.28, air from 0.25 to 0.65, land from
            // 0.64 to 0.89. They barely overlap, so the sums below show one phase at a time.
            var (crouch, land) = (Motions.Arc(t * 3.6f), Motions.Arc((t - 0.64f) * 4));
            p.Shift("Body", 0, 1.9f * air - 0.16f * crouch - 0.14f * land, 0)
                .Turn("Body", -18 * Motions.Arc((t - 0.2f) * 5) + 16 * Motions.Arc((t - 0.45f) * 5));
            p.Stretch("Body", 1 - 0.22f * crouch + 0.16f * air - 0.3f * land);
            // The sign mirrors the turn about z, which spreads the legs to both sides; air brings
            // them back for the landing.
            foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
                p.Turn("Fore" + side, -50 * air, 0, 40 * sign * air).Turn("Hind" + side, 70 * air, 0, 20 * sign * air);
        });
        Add("Hit", 0.4f, false, static (p, t) =>
        {
            // Full recoil in the first key, then an easing back to rest.
            var back = 1 - Motions.Smooth(t);
            p.Turn("Body", -14 * back).Stretch("Body", 1 - 0.14f * back).Turn("Jaw", 26 * back).Shift("Body", 0, 0, -0.1f * back);
        });
        // Ends at -150 degrees, where Hold starts and around which it swings.
        Add("Hit_Air", 0.25f, false, static (p, t) => p.Turn("Body", -150 * t));
        Add("Hold", 0.5f, true, static (p, t) => p.Turn("Body", -150 + 10 * MathF.Sin(t * MathF.Tau)));
        Add("Hold_Lie", 0.9f, true, static (p, t) => Lie(p, 1, t));
        // Two whole kicks, so the legs end where they began, as at the start of Hold_Lie.
        Add("Hit_Lie", 0.3f, false, static (p, t) => Lie(p, 1, t * 2));
        Add("Recovery", 0.7f, false, static (p, t) =>
        {
            // Upright at 1 / 1.3 = 0.77 of the clip; the hop is added to the height from Lie.
            Lie(p, 1 - Motions.Smooth(t * 1.3f), 0);
            p.Shift("Body", 0, 0.4f * Motions.Arc(t), 0);
        });
        Add("Die", 1.1f, false, static (p, t) =>
        {
            Lie(p, Motions.Between(t, 0.05f, 0.45f), 0);
            // The hop ends at 1 / 2.2 = 0.45, just when the body has come to lie. The jaw then
            // falls open and stays so in the last key.
            p.Shift("Body", 0, 0.3f * Motions.Arc(t * 2.2f), 0).Turn("Jaw", 30 * Motions.Between(t, 0.5f, 0.7f));
        });
        Add("Born", 1, false, static (p, t) =>
        {
            // A boulder that opens its eyes.
            var up = Motions.Between(t, 0.15f, 0.6f);
            // Starts sunk by 0.42 and pressed to 0.86 of its height, with folded legs. As up goes
            // to 1, these offsets vanish together, and a short stretch follows.
            p.Shift("Body", 0, -0.42f * (1 - up), 0).Stretch("Body", 0.86f + 0.14f * up + 0.12f * Motions.Arc((t - 0.45f) * 3));
            foreach (var side in new[] { "L", "R" }) p.Turn("Fore" + side, -60 * (1 - up)).Turn("Hind" + side, 50 * (1 - up));
            p.Turn("Jaw", 34 * Motions.Arc((t - 0.6f) * 2.6f));
        });
        Add("Dizzy", 1.2f, true, static (p, t) =>
        {
            var (sin, cos) = MathF.SinCos(t * MathF.Tau);
            // Sine and cosine make body and head sway in circles, while the jaw hangs open at a
            // constant 14 degrees.
            p.Turn("Body", 5 * sin, 0, 7 * cos).Turn("Head", 8 * cos, 0, 12 * sin).Turn("Jaw", 14);
        });
        Add("Victory", 0.9f, false, static (p, t) => Hop(p, t, 0.5f));
        return clips;

        void Add(string name, float length, bool loops, Action<Pose, float> move) =>
            clips[name] = Motions.Record(rig, name, length, loops, move);
    }

    /// <summary>
    /// One jump with a crouch before it and a squash after it; `high` is the height at its peak.
    /// </summary>
    private static void Hop(Pose p, float t, float high)
    {
        // In the air from 0.2 to 0.85, highest at 0.525. Press has two bumps, before 0.2 and after
        // 0.82, so the body is lowered and flattened on the ground and stretched in flight.
        var (air, press) = (Motions.Arc((t - 0.2f) / 0.65f), Motions.Arc(t * 5) + Motions.Arc((t - 0.82f) * 5.5f));
        p.Shift("Body", 0, high * air - 0.09f * press, 0)
            .Turn("Body", -16 * Motions.Arc((t - 0.15f) * 3) + 14 * Motions.Arc((t - 0.5f) * 3))
            .Stretch("Body", 1 + 0.1f * air - 0.13f * press);
        foreach (var side in new[] { "L", "R" }) p.Turn("Fore" + side, -46 * air).Turn("Hind" + side, 62 * air);
    }

    /// <summary>Lies on its back, legs in the air.</summary>
    private static void Lie(Pose p, float down, float kick)
    {
        // Whole numbers of kicks give 0, so the legs are then still. A smaller `down` also weakens
        // the kicking.
        var wave = 20 * MathF.Sin(kick * MathF.Tau) * down;
        // The body turns about its joint at 0.5, and the lift puts the joint at 0.92. The tallest
        // cap, 0.85 above the joint, then ends just over the ground instead of in it. Legs kick in
        // diagonal pairs.
        p.Turn("Body", -172 * down).Shift("Body", 0, 0.42f * down, 0)
            .Turn("ForeL", wave).Turn("ForeR", -wave).Turn("HindL", -wave).Turn("HindR", wave);
    }
}
