/*
 * Builds the playable hero as one rig, one set of clips and six separate meshes: three bodies that
 * differ in cloth colour, and a sword, a hat and a scarf. All the meshes are drawn in the same
 * rest-pose model space and get their bind poses from the same rig in Finish, which is why the
 * gear fits any of the bodies. Geometry goes through a MeshBuilder whose Bone, Color and Place
 * apply to the shapes that follow. The clips are pose functions of t, which runs from 0 to 1, and
 * Strike, Wave and Smooth supply their shared motion.
 */
using System.Numerics;
using Engine;

namespace Pack.Art;

/// <summary>The hero: 1.8 units, slim, with a large head, large hands and a long scarf, so that he reads from afar.</summary>
internal static class HeroArt
{
    public static Figure Make()
    {
        // Joints are model positions, not offsets from the parent. The Foot bones sit at 0.36, at
        // knee height, so turning one bends the knee and carries the whole lower leg.
        var rig = new Rig()
            .Bone("Hips", null, 0, 0.72f, 0).Bone("Spine", "Hips", 0, 0.86f, 0).Bone("Head", "Spine", 0, 1.22f, 0)
            .Bone("ArmL", "Spine", -0.25f, 1.14f, 0).Bone("HandL", "ArmL", -0.33f, 0.84f, 0)
            .Bone("ArmR", "Spine", 0.25f, 1.14f, 0).Bone("HandR", "ArmR", 0.33f, 0.84f, 0)
            .Bone("LegL", "Hips", -0.12f, 0.7f, 0).Bone("FootL", "LegL", -0.12f, 0.36f, 0)
            .Bone("LegR", "Hips", 0.12f, 0.7f, 0).Bone("FootR", "LegR", 0.12f, 0.36f, 0)
            .Bone("Scarf1", "Spine", 0, 1.2f, -0.13f).Bone("Scarf2", "Scarf1", 0, 1.02f, -0.34f).Bone("Scarf3", "Scarf2", 0, 0.82f, -0.5f);
        // The keys must match the names given to the builders, which are typed separately as
        // strings.
        return new Figure(1001, rig, Moves(rig), new Dictionary<int, Mesh>
        {
            [1001] = Body(rig, Palette.Cloth, "1001"),
            [1002] = Body(rig, Palette.Jade.Shaded(0.85f), "1002"),
            [1003] = Body(rig, Palette.Lantern.Shaded(0.8f), "1003"),
            [1101] = Sword(rig),
            [1201] = Hat(rig),
            [1301] = Scarf(rig),
        });
    }

    private static Mesh Body(Rig rig, Color cloth, string name)
    {
        var b = new MeshBuilder();
        b.Bone = rig["Hips"];
        b.Color = cloth.Shaded(0.8f);
        b.Lathe(new Vector3(0, 0.5f, 0), 7, (0, 0.3f), (0.24f, 0.2f), (0.34f, 0.18f));
        b.Color = Palette.Gold;
        // The belt covers 0.8 to 0.86 and is wider than the cloth there, so it hides the place
        // where the skirt, on Hips, meets the torso, on Spine.
        b.Lathe(new Vector3(0, 0.8f, 0), 7, (0, 0.195f), (0.06f, 0.195f));
        b.Bone = rig["Spine"];
        b.Color = cloth;
        b.Lathe(new Vector3(0, 0.84f, 0), 7, (0, 0.17f), (0.24f, 0.24f), (0.35f, 0.12f));
        b.Color = Palette.Plaster;
        // The panel is drawn twice with its corners in opposite order, so it has a face on either
        // side.
        b.Quad(new(-0.05f, 0.88f, 0.2f), new(-0.09f, 1.12f, 0.225f), new(0.09f, 1.12f, 0.225f), new(0.05f, 0.88f, 0.2f));
        b.Quad(new(0.05f, 0.88f, 0.2f), new(0.09f, 1.12f, 0.225f), new(-0.09f, 1.12f, 0.225f), new(-0.05f, 0.88f, 0.2f));
        AddHead(b, rig);
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            b.Bone = rig["Arm" + side];
            b.Color = cloth.Shaded(1.1f);
            // The sleeve is 0.085 at the shoulder and widens to 0.12 at the wrist, although Limb
            // calls these thick and thin.
            Limb(b, rig.Joint("Arm" + side), rig.Joint("Hand" + side), 0.085f, 0.12f);
            b.Bone = rig["Hand" + side];
            b.Color = Palette.Skin;
            b.Lathe(rig.Joint("Hand" + side) + new Vector3(0.01f * sign, -0.2f, 0.01f), 6, (0, 0.06f), (0.09f, 0.105f), (0.2f, 0.06f));
            b.Bone = rig["Leg" + side];
            b.Color = Palette.DarkStone;
            Limb(b, rig.Joint("Leg" + side), rig.Joint("Foot" + side), 0.1f, 0.09f);
            b.Bone = rig["Foot" + side];
            b.Color = Palette.DarkWood;
            Limb(b, rig.Joint("Foot" + side), rig.Joint("Foot" + side) - new Vector3(0, 0.32f, 0), 0.09f, 0.075f);
            b.Box(rig.Joint("Foot" + side) + new Vector3(0, -0.31f, 0.05f), new Vector3(0.15f, 0.1f, 0.27f));
        }
        return Finish(b, rig, name);
    }

    /// <summary>
    /// Hair begins with radius 0.29 against the skull's 0.27 and so covers it. The topknot starts
    /// at 1.72, below the hair's top at 1.77, which leaves no gap. Bone stays on Head afterwards,
    /// so the caller must set its own.
    /// </summary>
    private static void AddHead(MeshBuilder b, Rig rig)
    {
        b.Bone = rig["Head"];
        b.Color = Palette.Skin;
        b.Lathe(new Vector3(0, 1.2f, 0.01f), 8, (0, 0.1f), (0.1f, 0.24f), (0.3f, 0.27f), (0.46f, 0.2f));
        b.Color = Palette.Hair;
        b.Lathe(new Vector3(0, 1.44f, -0.03f), 8, (0, 0.29f), (0.16f, 0.27f), (0.29f, 0.14f), (0.33f, 0));
        b.Box(new Vector3(0, 1.4f, -0.2f), new Vector3(0.4f, 0.3f, 0.14f));
        b.Lathe(new Vector3(0, 1.72f, -0.06f), 6, (0, 0.05f), (0.05f, 0.1f), (0.14f, 0.03f));
        b.Color = Palette.Lantern;
        b.Lathe(new Vector3(0, 1.7f, -0.06f), 6, (0, 0.075f), (0.04f, 0.075f));
        b.Color = Palette.Hair;
        foreach (var x in new[] { -0.1f, 0.1f }) b.Box(new Vector3(x, 1.42f, 0.262f), new Vector3(0.055f, 0.085f, 0.03f));
        foreach (var x in new[] { -0.19f, 0.19f }) b.Box(new Vector3(x, 1.47f, 0.16f), new Vector3(0.09f, 0.2f, 0.12f));
    }

    private static Mesh Sword(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["HandR"] };
        // The sword is modelled upright around the origin, then tipped and moved into the hand.
        // 1.35 radians is about 77 degrees, so the blade points mostly forward. The offset of -0.1
        // is the middle of the hand, which hangs 0.2 below its joint. Place applies to everything
        // drawn below, so it has to be set first.
        b.Place = Matrix4x4.CreateRotationX(1.35f) * Matrix4x4.CreateTranslation(rig.Joint("HandR") + new Vector3(0.01f, -0.1f, 0));
        b.Color = Palette.DarkWood;
        b.Lathe(new Vector3(0, -0.16f, 0), 5, (0, 0.03f), (0.26f, 0.03f));
        b.Color = Palette.Gold;
        b.Box(new Vector3(0, 0.12f, 0), new Vector3(0.2f, 0.05f, 0.07f));
        b.Color = Palette.PaleStone.Shaded(1.2f);
        // Four quads form a flat diamond: edges at x 0.05 either way, ridges at z 0.02 either way.
        // The back pair runs the other way across x, so that its faces point outwards as well.
        b.Quad(new(-0.05f, 0.14f, 0), new(-0.045f, 0.92f, 0), new(0, 0.92f, 0.02f), new(0, 0.14f, 0.02f));
        b.Quad(new(0, 0.14f, 0.02f), new(0, 0.92f, 0.02f), new(0.045f, 0.92f, 0), new(0.05f, 0.14f, 0));
        b.Color = Palette.PaleStone;
        b.Quad(new(0, 0.14f, -0.02f), new(0, 0.92f, -0.02f), new(-0.045f, 0.92f, 0), new(-0.05f, 0.14f, 0));
        b.Quad(new(0.05f, 0.14f, 0), new(0.045f, 0.92f, 0), new(0, 0.92f, -0.02f), new(0, 0.14f, -0.02f));
        b.Lathe(new Vector3(0, 0.92f, 0), 4, (0, 0.045f), (0.1f, 0));
        return Finish(b, rig, "1101");
    }

    /// <summary>
    /// The cone reaches 1.92, above the topknot's 1.86, so the hair does not poke through.
    /// </summary>
    private static Mesh Hat(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["Head"], Color = Palette.Gold.Shaded(0.9f) };
        b.Lathe(new Vector3(0, 1.62f, -0.02f), 9, (0, 0.5f), (0.05f, 0.46f), (0.3f, 0));
        b.Color = Palette.Lantern;
        b.Lathe(new Vector3(0, 1.6f, -0.02f), 9, (0.02f, 0.3f), (0.16f, 0.3f));
        return Finish(b, rig, "1201");
    }

    /// <summary>Round the neck and far out behind him.</summary>
    private static Mesh Scarf(Rig rig)
    {
        var b = new MeshBuilder { Bone = rig["Spine"], Color = Palette.Lantern };
        b.Lathe(new Vector3(0, 1.12f, 0), 8, (0, 0.19f), (0.07f, 0.22f), (0.13f, 0.16f));
        string[] links = ["Scarf1", "Scarf2", "Scarf3"];
        var width = 0.13f;
        // A strip runs from its own joint to the next one and follows a single bone, so the scarf
        // bends only at the joints. The last link has no next joint and ends at a fixed offset
        // instead. Half widths are 0.13, 0.16 and 0.19.
        for (var i = 0; i < links.Length; i++)
        {
            b.Bone = rig[links[i]];
            b.Color = Palette.Lantern.Shaded(1.08f - i * 0.1f);
            var from = rig.Joint(links[i]);
            var to = i + 1 < links.Length ? rig.Joint(links[i + 1]) : from + new Vector3(0, -0.22f, -0.2f);
            var (l, r) = (new Vector3(-width, 0, 0), new Vector3(width, 0, 0));
            // Two quads with opposite corner order, because the cloth is seen from above and
            // below.
            b.Quad(to + l, from + l, from + r, to + r).Quad(to + r, from + r, from + l, to + l);
            width += 0.03f;
        }
        return Finish(b, rig, "1301");
    }

    private static Dictionary<string, MotionClip> Moves(Rig rig)
    {
        // Recorded once and stored under Hit, Hold and Recovery, so a change here alters all
        // three. The half sine is 0 at both ends, and the clip starts and ends at rest.
        var hit = Motions.Record(rig, "Hit", 0.45f, false, static (p, t) =>
        {
            var back = MathF.Sin(t * MathF.PI);
            p.Turn("Spine", -28 * back).Turn("Head", -20 * back).Turn("ArmL", -40 * back, 0, -30 * back).Turn("ArmR", -40 * back, 0, 30 * back);
            p.Turn("LegL", 18 * back).Turn("LegR", -12 * back);
        });
        return new Dictionary<string, MotionClip>
        {
            ["Idle"] = Motions.Record(rig, "Idle", 2.4f, true, static (p, t) =>
            {
                var breath = MathF.Sin(t * MathF.Tau);
                // The head turns against the spine by the same 2 degrees, which keeps it level
                // while the chest breathes.
                p.Shift("Hips", 0, 0.012f * breath, 0).Turn("Spine", 2 * breath).Turn("Head", -2 * breath, 4 * MathF.Sin(t * MathF.Tau + 1));
                p.Turn("ArmL", 4 * breath, 0, -8).Turn("ArmR", -4 * breath, 0, 8).Turn("HandL", -12).Turn("HandR", -12);
                Wave(p, t, 6, 8);
            }),
            ["Run"] = Motions.Record(rig, "Run", 0.62f, true, static (p, t) =>
            {
                var (sin, cos) = MathF.SinCos(t * MathF.Tau);
                // The absolute cosine peaks twice in a cycle, once for each step, and moves the
                // hips between -0.02 and 0.03.
                p.Shift("Hips", 0, 0.05f * MathF.Abs(cos) - 0.02f, 0).Turn("Hips", 8, 7 * sin).Turn("Spine", 6, -12 * sin).Turn("Head", -12, 5 * sin);
                // The legs swing in opposition. The knees use 32 plus or minus 32 times the
                // cosine, so they bend from 0 to 64 degrees and never backwards. Each arm swings
                // against the leg on its own side.
                p.Turn("LegL", -48 * sin).Turn("FootL", 32 + 32 * cos).Turn("LegR", 48 * sin).Turn("FootR", 32 - 32 * cos);
                p.Turn("ArmL", 46 * sin, 0, -12).Turn("HandL", -48).Turn("ArmR", -46 * sin, 0, 12).Turn("HandR", -48);
                Wave(p, t * 2, 10, 42);
            }),
            ["Attack"] = Motions.Record(rig, "Attack", 0.6f, false, static (p, t) => Strike(p, t, 1)),
            ["Skill"] = Motions.Record(rig, "Skill", 0.9f, false, static (p, t) =>
            {
                p.Turn("Hips", 0, 360 * Smooth(t), 0).Shift("Hips", 0, 0.35f * MathF.Sin(t * MathF.PI), 0);
                p.Turn("ArmR", -80, 0, 70).Turn("ArmL", -30, 0, -70).Turn("LegL", -30 * MathF.Sin(t * MathF.PI)).Turn("FootL", 50 * MathF.Sin(t * MathF.PI));
                Wave(p, t * 2, 15, 60);
            }),
            ["Hit"] = hit,
            ["Hold"] = hit,
            ["Recovery"] = hit,
            ["Die"] = Motions.Record(rig, "Die", 1, false, static (p, t) =>
            {
                // The fall is over at t 0.625 and the pose is then held. The cap is needed because
                // Smooth does not clamp: at 1.6 it would give -0.512.
                var fall = Smooth(Math.Min(t * 1.6f, 1));
                p.Turn("Hips", -86 * fall).Shift("Hips", 0, -0.56f * fall, -0.2f * fall).Turn("ArmL", 0, 0, -60 * fall).Turn("ArmR", 0, 0, 60 * fall);
                p.Turn("Head", 14 * fall).Turn("LegL", -14 * fall).Turn("FootL", 26 * fall);
            }),
            ["Victory"] = Motions.Record(rig, "Victory", 1.4f, false, static (p, t) =>
            {
                var up = MathF.Sin(Math.Min(t * 3, 1) * MathF.PI / 2);
                p.Turn("ArmR", -165 * up, 0, 10).Turn("ArmL", 0, 0, -35 * up).Shift("Hips", 0, 0.07f * MathF.Abs(MathF.Sin(t * 9)), 0).Turn("Head", -10 * up);
                Wave(p, t * 2, 12, 20);
            }),
        };
    }

    /// <summary>
    /// Swing goes from 0 to -1 by t 0.3 to wind up, sweeps to 1 by 0.5 and stays there; at 0.4 it
    /// is 0. Both branches give -1 at 0.3, so there is no jump. From 0.7 on, settle fades the blow
    /// out. Side mirrors only the yaw of hips and spine. These add up to 58 degrees at full swing,
    /// and the head turns 40 the other way to keep looking ahead.
    /// </summary>
    private static void Strike(Pose p, float t, float side)
    {
        var swing = t < 0.3f ? -Smooth(t / 0.3f) : -1 + 2 * Smooth(Math.Min((t - 0.3f) / 0.2f, 1));
        var settle = t > 0.7f ? 1 - Smooth((t - 0.7f) / 0.3f) : 1;
        p.Turn("Hips", 4, -30 * swing * side * settle).Turn("Spine", 10 * settle, -28 * swing * side * settle).Turn("Head", 0, 40 * swing * settle);
        p.Turn("ArmR", (-85 + 30 * swing) * settle, 50 * swing * -settle, 20 * settle).Turn("HandR", -10 * settle);
        p.Turn("ArmL", 20 * settle, 0, -30 * settle).Turn("LegL", -28 * settle).Turn("FootL", 22 * settle).Turn("LegR", 22 * settle);
        Wave(p, t, 12, 25);
    }

    /// <summary>The scarf lifts with the speed and ripples.</summary>
    private static void Wave(Pose p, float t, float ripple, float lift)
    {
        // Subtracting i delays each link behind the one before, so the ripple runs down the scarf.
        // The links are chained, so later ones inherit the first one's lift and add only a fifth:
        // a lift of 25 gives 25, 5 and 5. The names must match the rig's.
        for (var i = 1; i <= 3; i++)
            p.Turn("Scarf" + i, lift * (i == 1 ? 1 : 0.2f) + ripple * MathF.Sin(t * MathF.Tau - i), 0, ripple * 0.5f * MathF.Cos(t * MathF.Tau - i));
    }

    /// <summary>
    /// Eases from 0 to 1 with a flat start and end, and gives 0.5 at 0.5. Callers must keep t
    /// between 0 and 1.
    /// </summary>
    private static float Smooth(float t) => t * t * (3 - 2 * t);

    /// <summary>
    /// Draws a tube between two points in the caller's space. A lathe grows along Y, so the quarter
    /// turn about X, applied first, lays it along Z, and the look rotation then aims Z at the
    /// target. The tube runs 0.02 past both ends to close the joints: a thigh of 0.34 becomes 0.38
    /// long. Place is saved and put back, so later shapes are not affected.
    /// </summary>
    private static void Limb(MeshBuilder b, Vector3 from, Vector3 to, float thick, float thin)
    {
        var place = b.Place;
        var along = to - from;
        b.Place = Matrix4x4.CreateFromQuaternion(Space.LookRotation(along, Vector3.UnitZ, Quaternion.Identity)) * Matrix4x4.CreateTranslation(from) * place;
        b.Place = Matrix4x4.CreateRotationX(MathF.PI / 2) * b.Place;
        b.Lathe(new Vector3(0, -0.02f, 0), 6, (0, thick), (along.Length() + 0.04f, thin));
        b.Place = place;
    }

    private static Mesh Finish(MeshBuilder b, Rig rig, string name)
    {
        var mesh = b.Build(name);
        // The bind poses must come from the rig whose bones the builder used, since skinning
        // measures movement from them.
        mesh.BindPoses = rig.BindPoses();
        return mesh;
    }
}
