/*
 * Gives the human figures their rig, bare head, robe binding and motion clips. Moves records each
 * clip by handing Motions.Record a function that poses the rig for a time t, which the functions
 * treat as running from 0 to 1 over the clip. These functions share helpers such as Curl, Lie and
 * Wave, and their turns build on one another within a pose. Drape is a separate step that changes
 * the weights of a finished mesh. All of it depends on the bone names and joint heights set in
 * MakeRig.
 */
using System.Numerics;
using Engine;

namespace Pack.Art.Figures;

/// <summary>What all human figures share: a skeleton 1.8 units tall with large head and hands, and their motions.</summary>
internal static class PersonArt
{
    /// <summary>
    /// Joints are given in the model's space, not relative to the parent: HandL at 0.84 lies 0.3
    /// below ArmL at 1.14. Left is negative X and the front is positive Z. Drape reads the heights
    /// of LegL and FootL as waist and knee, so moving these joints also moves the robe's bending
    /// zones. Points without a bone, such as 0 and 99, don't follow the motions.
    /// </summary>
    public static Rig MakeRig() => new Rig()
        .Bone("Hips", null, 0, 0.72f, 0).Bone("Spine", "Hips", 0, 0.86f, 0).Bone("Head", "Spine", 0, 1.22f, 0)
        .Bone("ArmL", "Spine", -0.25f, 1.14f, 0).Bone("HandL", "ArmL", -0.33f, 0.84f, 0)
        .Bone("ArmR", "Spine", 0.25f, 1.14f, 0).Bone("HandR", "ArmR", 0.33f, 0.84f, 0)
        .Bone("LegL", "Hips", -0.12f, 0.7f, 0).Bone("FootL", "LegL", -0.12f, 0.36f, 0)
        .Bone("LegR", "Hips", 0.12f, 0.7f, 0).Bone("FootR", "LegR", 0.12f, 0.36f, 0)
        .Bone("Scarf1", "Spine", 0, 1.2f, -0.13f).Bone("Scarf2", "Scarf1", 0, 1.02f, -0.42f)
            .Bone("Scarf3", "Scarf2", 0, 0.84f, -0.7f)
        .Point(0, null, 0, 0, 0).Point(1, null, 0, 2.2f, 0).Point(2, "Hips", 0, 0.55f, 0).Point(3, "Spine", 0, 1.05f, 0)
        .Point(4, "HandR", 0.34f, 0.74f, 0.45f).Point(5, "HandL", -0.33f, 0.74f, 0).Point(6, "Spine", 0, 1.1f, -0.25f)
            .Point(8, null, 0, 0.05f, 0).Point(99, null, 0, 1.95f, 0);

    /// <summary>The bare head. A chin that slopes more would lie in the dark and look like a beard.</summary>
    public static void AddHead(MeshBuilder b, Rig rig)
    {
        b.Bone = rig["Head"];
        b.Color = Palette.Skin;
        // Each pair is a height above the base and a radius. The head runs from 1.2 to 1.66 and is
        // widest, 0.27, at 1.5; its base lies 0.02 below the Head joint, so it turns near the
        // neck.
        b.Lathe(new Vector3(0, 1.2f, 0.01f), 8, (0, 0.16f), (0.04f, 0.225f), (0.14f, 0.255f), (0.3f, 0.27f), (0.46f, 0.2f));
    }

    /// <summary>The motions by the states that play them.</summary>
    public static Dictionary<string, MotionClip> Moves(Rig rig)
    {
        // In the motions below, a negative first angle swings a hanging limb forwards, while a
        // positive one leans the spine forwards or bends a knee.
        var clips = new Dictionary<string, MotionClip>();
        Add("Idle", 2.4f, true, Stand);
        Add("Run", 0.62f, true, Run);
        // The names mislead here: "Stand" and "Walk" play the rider's pose from the method Sit,
        // while standing on foot is "Idle". The clip "Sit" further down has its own pose on the
        // ground.
        Add("Stand", 2.4f, true, (p, t) => Sit(p, t, false));
        Add("Walk", 0.8f, true, (p, t) => Sit(p, t, true), "Ride");
        // The side only mirrors the twist of the body and the sweep of the arm; the right arm
        // strikes in both cuts.
        Add("Attack", 0.5f, false, static (p, t) => Slash(p, t, 1));
        Add("Attack2", 0.5f, false, static (p, t) => Slash(p, t, -1));
        Add("Attack3", 0.7f, false, Chop);
        Add("Skill", 0.8f, false, Thrust);
        Add("Skill2", 0.9f, false, Whirl);
        Add("Skill3", 0.7f, false, Leap);
        Add("Skill4", 1, false, Cast);
        Add("Skill5", 0.5f, false, Dash);
        Add("Skill6", 0.6f, false, Throw);
        Add("Skill7", 0.9f, false, Volley);
        Add("Skill8", 1, false, Plant);
        Add("Roll", 0.5f, false, static (p, t) =>
        {
            // The head needs room below it while it is upside down.
            var over = Motions.Arc(t);
            Curl(p, over * 0.9f + 0.1f);
            // The height dips by about 0.01 while the body is barely curled, since the bracket is
            // negative until over passes 0.36, and then rises to 0.27 when over is 1. The full 360
            // degrees end in the starting direction.
            p.Turn("Hips", 360 * t).Shift("Hips", 0, over * (0.42f * over - 0.15f), 0);
        });
        // The share runs from 1 to 0, so the figure is thrown back at once and then recovers.
        Add("Hit", 0.45f, false, static (p, t) => Stagger(p, 1 - Motions.Smooth(t)));
        // Float takes a share where the other motions take the time, so here t itself carries the
        // figure from upright into the pose. Hold_Rise and Hold_Fall below keep that share fixed.
        Add("Hit_Air", 0.3f, false, Float);
        Add("Hold", 0.45f, false, static (p, t) => Stagger(p, 1 - Motions.Smooth(t)));
        Add("Hold_Rise", 0.6f, true, static (p, t) => Float(p, 1));
        Add("Hold_Fall", 0.6f, true, static (p, t) => Float(p, 1.3f));
        // One recording serves three names, and a change to it shows in all of them. It bypasses
        // Add, so the dictionary gets no "Lie" entry.
        var lying = Motions.Record(rig, "Lie", 1.6f, true, static (p, t) => Lie(p, 1, 0.04f * MathF.Sin(t * MathF.Tau)));
        (clips["Hold_Lie"], clips["Hold_Tare"], clips["Hold_Drop"]) = (lying, lying, lying);
        Add("Hit_Lie", 0.3f, false, static (p, t) => Lie(p, 1, 0.25f * Motions.Arc(t)), "Hit_Tare");
        Add("Recovery", 0.6f, false, static (p, t) => Lie(p, 1 - Motions.Smooth(t), 0));
        // The body is down at t = 0.6. The bounce then runs until 0.85, where (t - 0.6) * 4
        // reaches 1.
        Add("Die", 1, false, static (p, t) => Lie(p, Motions.Between(t, 0, 0.6f), 0.12f * Motions.Arc((t - 0.6f) * 4)));
        Add("Revive", 0.9f, false, static (p, t) => Lie(p, 1 - Motions.Smooth(t), 0));
        Add("Dizzy", 1.4f, true, static (p, t) =>
        {
            // Sine and cosine are a quarter turn apart, so the body sways in a circle instead of
            // along a line.
            var (sin, cos) = MathF.SinCos(t * MathF.Tau);
            p.Turn("Hips", 6 * sin, 0, 7 * cos).Turn("Spine", 10, 0, 6 * cos).Turn("Head", 16 + 8 * sin, 0, 16 * cos);
            p.Turn("ArmL", 12 * sin, 0, -14).Turn("ArmR", -12 * sin, 0, 14);
            Wave(p, t, 8, 4);
        });
        Add("Victory", 1.4f, false, Cheer);
        Add("Born", 0.7f, false, static (p, t) =>
        {
            Curl(p, 0.8f * (1 - Motions.Smooth(t)));
            // The figure drops from 0.9 in the first half. The dip that absorbs the landing begins
            // at t = 0.29, before the fall has ended, so the two blend.
            p.Shift("Hips", 0, 0.9f * (1 - Motions.Smooth(t * 2)) - 0.25f * Motions.Arc(t * 1.4f - 0.4f), 0);
            Wave(p, t, 14, 50 * (1 - t));
        });
        Add("Fun1", 2.2f, false, static (p, t) =>
        {
            var look = Motions.Arc(t);
            p.Turn("ArmR", -150 * look, 0, 24 * look).Turn("HandR", -50 * look)
                .Turn("Head", -8 * look, 34 * MathF.Sin(t * MathF.Tau)).Turn("Spine", -4 * look);
            Wave(p, t, 6, 8);
        }, "Fun");
        Add("Fun2", 2.6f, false, Talk, "Story");
        Add("Story1", 1.6f, false, static (p, t) =>
        {
            // A bow with folded hands.
            var fold = Motions.Between(t, 0, 0.22f) - Motions.Between(t, 0.82f, 1);
            // The bow lies wholly inside the time the hands are folded: they close by 0.22, the
            // body goes down by 0.45, rises from 0.6 to 0.82, and only then do the hands part.
            var bow = Motions.Between(t, 0.22f, 0.45f) - Motions.Between(t, 0.6f, 0.82f);
            p.Turn("ArmL", -62 * fold, 34 * fold).Turn("HandL", -46 * fold)
                .Turn("ArmR", -62 * fold, -34 * fold).Turn("HandR", -46 * fold).Turn("Spine", 30 * bow).Turn("Head", 14 * bow);
            // The negative lift cancels the spine's 30 degrees, so the scarf keeps hanging down
            // while the body bows.
            Wave(p, t, 4, -30 * bow);
        });
        Add("Story2", 1.4f, false, static (p, t) =>
        {
            var point = Motions.Between(t, 0, 0.2f) - Motions.Between(t, 0.8f, 1);
            p.Turn("ArmL", -94 * point, -6 * point).Turn("Spine", 6 * point, -16 * point).Turn("Head", -4 * point, 10 * point);
            Wave(p, t, 5, 10);
        });
        Add("Open", 1.6f, true, static (p, t) =>
        {
            // Two whole swings fit into the clip, so the loop closes without a jump. The arms use
            // them with opposite signs and work in turn.
            var work = MathF.Sin(t * MathF.Tau * 2);
            p.Shift("Hips", 0, -0.34f, 0).Turn("LegL", -88).Turn("FootL", 96).Turn("LegR", -40).Turn("FootR", 96)
                .Turn("Spine", 34).Turn("Head", -6);
            p.Turn("ArmL", -52 + 8 * work, 12).Turn("ArmR", -52 - 8 * work, -12).Turn("HandL", -16).Turn("HandR", -16);
            Wave(p, t, 4, -36, room: 0);
        });
        Add("Show", 1.8f, false, static (p, t) =>
        {
            // One turn with the weapon, then a pose.
            var (spin, pose) = (Motions.Between(t, 0.05f, 0.4f), Motions.Between(t, 0.3f, 0.5f));
            var settle = 1 - Motions.Between(t, 0.88f, 1);
            // Only the pose is scaled by settle. The spin stays at 360, which is the starting
            // direction already; fading it out would turn the figure back.
            p.Turn("Hips", 0, 360 * spin - 24 * pose * settle)
                .Shift("Hips", 0, 0.16f * Motions.Arc(t * 3) - 0.1f * pose * settle, 0);
            p.Turn("ArmR", (-40 * Motions.Arc(t * 2.4f) - 60 * pose) * settle, 0, 60 * pose * settle)
                .Turn("ArmL", 20 * pose * settle, 0, -46 * pose * settle).Turn("HandL", -50 * pose * settle);
            p.Turn("LegL", -30 * pose * settle).Turn("FootL", 34 * pose * settle)
                .Turn("LegR", 22 * pose * settle).Turn("Head", 0, 26 * pose * settle);
            Wave(p, t * 2, 12, 14 + 50 * Motions.Arc(t * 2));
        });
        Add("Failure", 1.8f, false, static (p, t) =>
        {
            // Nothing fades out here, so the clip ends with the figure on its knee.
            var down = Motions.Between(t, 0, 0.4f);
            p.Shift("Hips", 0, -0.34f * down, 0)
                .Turn("LegR", 8 * down).Turn("FootR", 84 * down).Turn("LegL", -84 * down).Turn("FootL", 88 * down)
                .Turn("Spine", 26 * down).Turn("Head", 22 * down).Turn("ArmL", -26 * down).Turn("ArmR", -30 * down);
            Wave(p, t, 4, -30 * down, 1 - down);
        });
        Add("Sit", 2.4f, true, static (p, t) =>
        {
            var breath = MathF.Sin(t * MathF.Tau);
            // The thighs turn outwards by 42 degrees and the shins fold inwards by 100, which
            // crosses the legs on the ground.
            p.Shift("Hips", 0, -0.5f + 0.008f * breath, 0).Turn("LegL", -78, -42).Turn("FootL", 0, 0, 100).Turn("LegR", -78, 42)
                .Turn("FootR", 0, 0, -100);
            p.Turn("ArmL", -28, 0, -6).Turn("HandL", -50, 0, 30).Turn("ArmR", -28, 0, 6).Turn("HandR", -50, 0, -30)
                .Turn("Spine", 2 * breath);
            Wave(p, t, 4, -6, room: 0);
        });
        return clips;

        void Add(string name, float length, bool loops, Action<Pose, float> move, string? alsoFor = null)
        {
            // An existing name is replaced without an error. The second name gets the same clip,
            // not a second recording.
            clips[name] = Motions.Record(rig, name, length, loops, move);
            if (alsoFor is not null) clips[alsoFor] = clips[name];
        }
    }

    /// <summary>Binds a robe, which hangs from the hips, to both thighs, and below the knees to the shins.</summary>
    public static Mesh Drape(Rig rig, Mesh mesh)
    {
        // With the rig above the waist is 0.7 and the knee 0.36.
        var (waist, knee) = (rig.Joint("LegL").Y, rig.Joint("FootL").Y);
        var (hips, legL, legR, footL, footR) = (Bone("Hips"), Bone("LegL"), Bone("LegR"), Bone("FootL"), Bone("FootR"));
        for (var i = 0; i < mesh.Weights.Length; i++)
        {
            var place = mesh.Positions[i];
            // Only vertices bound first to the hips and below the waist are changed; whatever
            // hangs on other bones keeps its weights. The mesh is changed in place.
            if (mesh.Weights[i].Bone0 != hips || place.Y >= waist) continue;
            // The weights change gradually from left to right, so that running legs don't tear the robe in two.
            var right = Math.Clamp(place.X / 0.4f + 0.5f, 0, 1);
            // Heights are negated because Between wants rising limits. At Y = 0.53 and X = 0 the
            // thigh share is 0.5, which gives the hips 0.5 and each thigh 0.25. The shins take
            // over fully 0.2 below the knee.
            var (thigh, shin) = (Motions.Between(-place.Y, -waist, -knee), Motions.Between(-place.Y, -knee, 0.2f - knee));
            // Both cases add up to 1 and agree at the knee, where thigh is 1 and shin 0, so the
            // robe has no crease there. Four weights can't hold all five bones, hence the split.
            mesh.Weights[i] = place.Y > knee
                ? new BoneWeights(hips, legL, legR, 0, new Vector4(1 - thigh, thigh * (1 - right), thigh * right, 0))
                : new BoneWeights(legL, legR, footL, footR,
                    new Vector4((1 - shin) * (1 - right), (1 - shin) * right, shin * (1 - right), shin * right));
        }
        return mesh;

        byte Bone(string name) => (byte)rig[name];
    }

    /// <summary>Moves the scarf: it hangs down where there is `room`, is lifted by the speed, and ripples.</summary>
    private static void Wave(Pose p, float t, float ripple, float lift, float room = 1)
    {
        // A lift of 0 or less lets the scarf hang fully, 15 by half, and from 30 on not at all. A
        // room of 0 switches the hanging off.
        var hanging = room * Math.Clamp(1 - lift / 30, 0, 1);
        p.Turn("Scarf1", -28 * hanging).Turn("Scarf2", -30 * hanging).Turn("Scarf3", -8 * hanging);
        // Each link lags one radian behind the one before, so the ripple travels down the scarf.
        // The later links take only a fifth of the lift because they already turn with their
        // parents. In looping clips, callers may multiply t only by whole numbers, or the scarf
        // jumps at the seam.
        for (var i = 1; i <= 3; i++)
            p.Turn("Scarf" + i, lift * (i == 1 ? 1 : 0.2f) + ripple * MathF.Sin(t * MathF.Tau - i), 0,
                ripple * 0.5f * MathF.Cos(t * MathF.Tau - i));
    }

    private static void Stand(Pose p, float t)
    {
        var breath = MathF.Sin(t * MathF.Tau);
        p.Shift("Hips", 0, 0.012f * breath, 0).Turn("Spine", 2 * breath)
            .Turn("Head", -2 * breath, 4 * MathF.Sin(t * MathF.Tau + 1));
        p.Turn("ArmL", 4 * breath, 0, -8).Turn("ArmR", -4 * breath, 0, 8).Turn("HandL", -12).Turn("HandR", -12);
        Wave(p, t, 4, 0);
    }

    /// <summary>Gestures of the hands during speech.</summary>
    private static void Talk(Pose p, float t)
    {
        var open = Motions.Between(t, 0, 0.12f) - Motions.Between(t, 0.88f, 1);
        // These beats don't close over the clip. That doesn't show, since open is 0 at both ends
        // and the clip doesn't loop.
        var (beat, other) = (MathF.Sin(t * 19), MathF.Sin(t * 13 + 1));
        p.Turn("ArmR", (-38 + 14 * beat) * open, -14 * open).Turn("HandR", (-56 + 16 * other) * open);
        p.Turn("ArmL", (-24 + 12 * other) * open, 14 * open).Turn("HandL", (-48 - 14 * beat) * open);
        p.Turn("Spine", 2 * other * open, 5 * beat * open).Turn("Head", 5 * MathF.Abs(beat) * open, 7 * other * open);
        Wave(p, t * 2, 5, 8);
    }

    private static void Run(Pose p, float t)
    {
        var (sin, cos) = MathF.SinCos(t * MathF.Tau);
        // The sideways twists of hips, spine and head, 7, -12 and 5, add up to 0, so the face
        // looks ahead while the body swings. The body bobs twice per cycle, once for each step.
        p.Shift("Hips", 0, 0.05f * MathF.Abs(cos) - 0.02f, 0).Turn("Hips", 8, 7 * sin).Turn("Spine", 6, -12 * sin)
            .Turn("Head", -12, 5 * sin);
        // The knees bend between 0 and 64 degrees and never the wrong way. Each arm swings against
        // the leg on its own side.
        p.Turn("LegL", -48 * sin).Turn("FootL", 32 + 32 * cos).Turn("LegR", 48 * sin).Turn("FootR", 32 - 32 * cos);
        p.Turn("ArmL", 46 * sin, 0, -12).Turn("HandL", -48).Turn("ArmR", -46 * sin, 0, 12).Turn("HandR", -48);
        Wave(p, t * 2, 10, 42);
    }

    /// <summary>Sits on a mount, with the hands at the reins. The saddle is behind the figure's place.</summary>
    private static void Sit(Pose p, float t, bool isGoing)
    {
        var sway = MathF.Sin(t * MathF.Tau);
        p.Turn("LegL", -62, 0, -34).Turn("FootL", 58).Turn("LegR", -62, 0, 34).Turn("FootR", 58);
        p.Turn("ArmL", -44 + 3 * sway, 0, 8).Turn("HandL", -34).Turn("ArmR", -44 + 3 * sway, 0, -8).Turn("HandR", -34);
        p.Turn("Spine", isGoing ? 6 + 4 * sway : 2 * sway).Shift("Hips", 0, isGoing ? 0.03f * sway : 0, -0.26f).Turn("Head", -4);
        Wave(p, t, isGoing ? 8 : 4, isGoing ? 30 : 0, room: 0);
    }

    /// <summary>A cut from one side to the other; with `side` 1 it begins on the right.</summary>
    private static void Slash(Pose p, float t, float side)
    {
        // The swing winds up from 0 to -1 until t = 0.3 and cuts through to 1 by 0.5. Both
        // formulas give -1 at 0.3, which avoids a jump.
        var swing = t < 0.3f ? -Motions.Smooth(t / 0.3f) : -1 + 2 * Motions.Between(t, 0.3f, 0.5f);
        var settle = 1 - Motions.Between(t, 0.7f, 1);
        // The head turns against hips and spine: 58 degrees of twist less 40 leaves 18, so the
        // face stays near the target.
        p.Turn("Hips", 4, -30 * swing * side * settle).Turn("Spine", 10 * settle, -28 * swing * side * settle)
            .Turn("Head", 0, 40 * swing * side * settle);
        p.Turn("ArmR", (-85 + 30 * swing) * settle, -50 * swing * side * settle, 20 * settle).Turn("HandR", -10 * settle);
        p.Turn("ArmL", 20 * settle, 0, -30 * settle).Turn("LegL", -28 * settle).Turn("FootL", 22 * settle)
            .Turn("LegR", 22 * settle);
        Wave(p, t, 12, 25);
    }

    private static void Chop(Pose p, float t)
    {
        // The first phase stays at 1 while the second grows, so the two amounts add up: the right
        // arm goes to -170 and ends the blow at -50. The other skills below are built alike, and
        // settle leads them back to rest.
        var (up, down) = (Motions.Between(t, 0, 0.35f), Motions.Between(t, 0.35f, 0.5f));
        var settle = 1 - Motions.Between(t, 0.75f, 1);
        p.Turn("ArmR", (-170 * up + 120 * down) * settle, 0, -12 * settle)
            .Turn("ArmL", (-150 * up + 100 * down) * settle, 0, 14 * settle);
        p.Turn("Spine", (-14 * up + 44 * down) * settle).Turn("Head", (6 * up - 20 * down) * settle)
            .Shift("Hips", 0, (0.1f * up - 0.22f * down) * settle, 0);
        p.Turn("LegL", -40 * down * settle).Turn("FootL", 50 * down * settle).Turn("LegR", 24 * down * settle)
            .Turn("FootR", 20 * down * settle);
        Wave(p, t, 14, 40 * up * settle);
    }

    private static void Thrust(Pose p, float t)
    {
        var (back, push) = (Motions.Between(t, 0, 0.3f), Motions.Between(t, 0.3f, 0.42f));
        var settle = 1 - Motions.Between(t, 0.72f, 1);
        // The twists go from 60 degrees in the wind-up to -45 in the thrust. The head's 45 cancels
        // the latter, so the figure looks straight along its blade.
        p.Turn("Hips", 0, (40 * back - 75 * push) * settle).Turn("Spine", 14 * push * settle, (20 * back - 30 * push) * settle);
        p.Turn("Head", 0, (-50 * back + 95 * push) * settle)
            .Turn("ArmR", -88 * back * settle, (30 * back + 40 * push) * settle, 0);
        p.Turn("ArmL", (-60 * back + 90 * push) * settle, 0, -40 * push * settle)
            .Shift("Hips", 0, -0.12f * push * settle, 0.16f * push * settle);
        p.Turn("LegL", -46 * push * settle).Turn("FootL", 52 * push * settle).Turn("LegR", 38 * push * settle);
        Wave(p, t, 12, 46 * push * settle);
    }

    private static void Whirl(Pose p, float t)
    {
        var open = Motions.Arc(t * 0.9f + 0.05f);
        // Two whole turns end in the starting direction, so no settling is needed.
        p.Turn("Hips", 0, 720 * Motions.Smooth(t), 0).Shift("Hips", 0, 0.25f * Motions.Arc(t), 0);
        p.Turn("ArmR", -60 * open, 0, 60 * open).Turn("ArmL", -20 * open, 0, -64 * open).Turn("LegL", -24 * open, 0, -12 * open)
            .Turn("FootL", 44 * open);
        Wave(p, t * 3, 14, 70 * open);
    }

    private static void Leap(Pose p, float t)
    {
        var air = Motions.Arc(t);
        Curl(p, 0.5f * air);
        // The right arm's turn comes on top of the one from Curl: at the peak -30 and -120 make
        // -150.
        p.Shift("Hips", 0, 0.9f * air, 0).Turn("Hips", 24 * air).Turn("ArmR", -120 * air, 0, 20 * air);
        Wave(p, t, 14, 66 * air);
    }

    /// <summary>Gathers power with both hands and releases it upwards.</summary>
    private static void Cast(Pose p, float t)
    {
        // The pause from 0.4 to 0.45 holds the gathered pose. At the release gather - release
        // falls to 0, which opens the hands and straightens the elbows.
        var (gather, release) = (Motions.Between(t, 0, 0.4f), Motions.Between(t, 0.45f, 0.6f));
        var settle = 1 - Motions.Between(t, 0.8f, 1);
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
            p.Turn("Arm" + side, (-70 * gather - 90 * release) * settle, -34 * sign * (gather - release) * settle,
                20 * sign * release * settle).Turn("Hand" + side, -40 * (gather - release) * settle);
        p.Turn("Spine", (12 * gather - 24 * release) * settle).Turn("Head", (10 * gather - 26 * release) * settle);
        p.Shift("Hips", 0, (-0.1f * gather + 0.16f * release) * settle, 0).Turn("LegL", -20 * gather * settle)
            .Turn("FootL", 30 * gather * settle);
        Wave(p, t, 14, 60 * release * settle);
    }

    /// <summary>A low dash ahead; the blade stays behind until the end.</summary>
    private static void Dash(Pose p, float t)
    {
        var (low, cut) = (Motions.Between(t, 0, 0.16f), Motions.Between(t, 0.55f, 0.72f));
        var settle = 1 - Motions.Between(t, 0.84f, 1);
        // The head bends back by 40 against the 50 degrees of hips and spine, so the face looks
        // ahead. Multiplying by low lets every turn grow from the rest pose.
        p.Turn("Hips", 34 * low * settle, -14 * low * settle).Shift("Hips", 0, -0.24f * low * settle, 0)
            .Turn("Spine", 16 * low * settle, (18 - 50 * cut) * low * settle).Turn("Head", -40 * low * settle, 16 * cut * settle);
        p.Turn("ArmR", (56 - 150 * cut) * low * settle, 0, 34 * low * settle)
            .Turn("ArmL", 50 * low * settle, 0, -24 * low * settle);
        p.Turn("LegL", -78 * low * settle).Turn("FootL", 60 * low * settle)
            .Turn("LegR", 40 * low * settle).Turn("FootR", 16 * low * settle);
        Wave(p, t * 2, 10, 74 * low * settle);
    }

    private static void Throw(Pose p, float t)
    {
        // The underscore is there because out is a keyword.
        var (back, out_) = (Motions.Between(t, 0, 0.36f), Motions.Between(t, 0.36f, 0.5f));
        var settle = 1 - Motions.Between(t, 0.72f, 1);
        p.Turn("Hips", 0, (30 * back - 56 * out_) * settle)
            .Turn("Spine", (-12 * back + 34 * out_) * settle, (26 * back - 44 * out_) * settle)
            .Turn("Head", 0, (-44 * back + 74 * out_) * settle);
        p.Turn("ArmR", (-150 * back + 76 * out_) * settle, 0, 22 * back * settle)
            .Turn("HandR", (-60 * back + 56 * out_) * settle);
        p.Turn("ArmL", (-62 * back + 84 * out_) * settle, 0, -22 * settle * back)
            .Turn("LegL", -34 * out_ * settle).Turn("FootL", 34 * out_ * settle).Turn("LegR", 26 * out_ * settle);
        Wave(p, t, 12, 40 * out_ * settle);
    }

    /// <summary>Raises both hands, then swings them forward.</summary>
    private static void Volley(Pose p, float t)
    {
        // The arms stop overhead from 0.4 to 0.46, then swing from -166 to -82, which points them
        // roughly forwards.
        var (up, down) = (Motions.Between(t, 0, 0.4f), Motions.Between(t, 0.46f, 0.58f));
        var settle = 1 - Motions.Between(t, 0.78f, 1);
        foreach (var (side, sign) in new[] { ("L", -1f), ("R", 1f) })
        {
            p.Turn("Arm" + side, (-166 * up + 84 * down) * settle, 0, 30 * sign * (up - down) * settle)
                .Turn("Hand" + side, -24 * (up - down) * settle);
        }
        p.Turn("Spine", (-18 * up + 38 * down) * settle).Turn("Head", (-16 * up + 6 * down) * settle)
            .Shift("Hips", 0, (0.08f * up - 0.2f * down) * settle, 0);
        p.Turn("LegL", -36 * down * settle).Turn("FootL", 46 * down * settle)
            .Turn("LegR", 20 * down * settle).Turn("FootR", 14 * down * settle);
        Wave(p, t, 14, (10 + 56 * down) * settle);
    }

    /// <summary>Kneels down and plants the weapon in the ground.</summary>
    private static void Plant(Pose p, float t)
    {
        var (up, down) = (Motions.Between(t, 0, 0.28f), Motions.Between(t, 0.3f, 0.42f));
        var settle = 1 - Motions.Between(t, 0.82f, 1);
        p.Turn("ArmR", (-170 * up + 104 * down) * settle, -16 * down * settle).Turn("HandR", 76 * down * settle)
            .Turn("ArmL", (-150 * up + 92 * down) * settle, 20 * down * settle);
        p.Turn("Spine", (-12 * up + 40 * down) * settle).Turn("Head", (-8 * up - 8 * down) * settle)
            .Shift("Hips", 0, (0.12f * up - 0.5f * down) * settle, 0);
        // The left thigh comes forward with its shin upright; the right thigh stays nearly
        // vertical with the shin folded back, so the right knee is the one on the ground.
        p.Turn("LegL", -86 * down * settle).Turn("FootL", 92 * down * settle)
            .Turn("LegR", -8 * down * settle).Turn("FootR", 92 * down * settle);
        Wave(p, t, 14, (60 * up - 30 * down) * settle);
    }

    private static void Cheer(Pose p, float t)
    {
        // The arms are up after a third of the clip and stay there to the end.
        var up = Motions.Smooth(t * 3);
        p.Turn("ArmR", -165 * up, 0, 10).Turn("ArmL", 0, 0, -35 * up).Shift("Hips", 0, 0.07f * MathF.Abs(MathF.Sin(t * 9)), 0)
            .Turn("Head", -10 * up);
        Wave(p, t * 2, 12, 20);
    }

    private static void Stagger(Pose p, float back)
    {
        p.Turn("Spine", -28 * back).Turn("Head", -20 * back).Turn("ArmL", -40 * back, 0, -30 * back)
            .Turn("ArmR", -40 * back, 0, 30 * back);
        p.Turn("LegL", 18 * back).Turn("LegR", -12 * back).Shift("Hips", 0, 0, -0.08f * back);
        // The remaining share also serves as the scarf's time, so the ripple needs no t of its
        // own.
        Wave(p, back, 10, -20 * back, 1 - back);
    }

    /// <summary>The pose in the air after a knock-back.</summary>
    private static void Float(Pose p, float share)
    {
        // The share may exceed 1: Hold_Fall passes 1.3, which tips the hips by about 81 degrees
        // instead of 62.
        p.Turn("Hips", -62 * share).Turn("Spine", -14 * share).Turn("Head", -24 * share).Shift("Hips", 0, -0.1f * share, 0);
        p.Turn("ArmL", -70 * share, 0, -50 * share).Turn("ArmR", -70 * share, 0, 50 * share).Turn("LegL", -34 * share)
            .Turn("LegR", -52 * share).Turn("FootL", 40 * share).Turn("FootR", 26 * share);
        Wave(p, 0.2f, 10, -60 * share, room: 0);
    }

    /// <summary>Lies on the back, with the scarf below it and a sword flat beside it; `jolt` lifts the chest.</summary>
    private static void Lie(Pose p, float down, float jolt)
    {
        // With down at 1 the hips sink from 0.72 to 0.16, which leaves room for the body's
        // thickness above the ground. Values between 0 and 1 serve for falling and getting up.
        p.Turn("Hips", -86 * down).Shift("Hips", 0, -0.56f * down + jolt * 0.5f, -0.2f * down).Turn("ArmL", 0, 0, -60 * down)
            .Turn("ArmR", 0, 0, 60 * down).Turn("HandR", 0, 90 * down);
        p.Turn("Spine", 60 * jolt).Turn("Head", 14 * down).Turn("LegL", -14 * down - 40 * jolt).Turn("FootL", 26 * down);
        Wave(p, 0, 0, 0, 1 - down);
        // Wave's hanging fades out as the body goes down, and this turn replaces it to lay the
        // scarf along the ground.
        p.Turn("Scarf1", -58 * down);
    }

    private static void Curl(Pose p, float share)
    {
        p.Turn("Spine", 50 * share).Turn("Head", 30 * share).Turn("ArmL", -60 * share).Turn("ArmR", -60 * share)
            .Turn("HandL", -60 * share).Turn("HandR", -60 * share);
        // The shins fold back slightly further than the thighs rise, which tucks the feet under
        // the body. Leap uses half of this and Roll up to the whole.
        p.Turn("LegL", -110 * share).Turn("LegR", -110 * share).Turn("FootL", 120 * share).Turn("FootR", 120 * share);
    }
}
