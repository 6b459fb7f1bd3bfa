/*
 * Times the engine's step without any drawing, for crowds of small objects, walkers in a walled
 * yard, animators and resting contacts. MeasureWorld builds one scene after another; MeasureFrame
 * or MeasureResting steps it, adds its figures and resets the world, so that the next scene starts
 * empty. The parts of the yard fit together by layer numbers: 1 for bodies, 2 for the ground, 3
 * for walls. The small components at the end supply the movement that is measured.
 */
using System.Numerics;
using Engine;

namespace Bench;

/// <summary>The cost of a world without drawing: steps, walkers among walls, animators, resting contacts.</summary>
internal static unsafe partial class EngineBench
{
    /// <summary>
    /// AddBody puts eight bodies in a row, so the yard has room for 64: a ninth row would stand at
    /// z = 8 * 7 - 25 = 31, and the yard ends at 30.
    /// </summary>
    private const int Walkers = 60;
    private const int Walls = 200;

    private static void MeasureWorld(Figures figures)
    {
        for (var i = 0; i < 10_000; i++) new SceneObject("Stepper").Add<Stepper>();
        MeasureFrame(figures, "10,000 objects with a step each", 1);

        AddYard();
        for (var i = 0; i < Walkers; i++) AddBody(i).Add<CapsuleWalker>();
        MeasureFrame(figures, $"{Walkers} capsule controllers walking among {Walls} walls", 1);

        // The yard is built again, since MeasureFrame has reset the world.
        AddYard();
        for (var i = 0; i < Walkers; i++) AddBody(i).Add<PathWalker>();
        MeasureFrame(figures, $"{Walkers} agents finding and walking paths there", 1);

        for (var i = 0; i < Figures; i++) AddDancer();
        MeasureFrame(figures, $"{Figures} animators with {Bones} bones", 1);

        MeasureResting(figures);

        // MeasureResting leaves an empty world, so the first root is this dancer: a body with a
        // chain of 40 bones.
        AddDancer();
        var dancer = new Template(World.Roots[0]);
        figures.Add($"copying a template of {dancer.Root.GetAllBelow<Animator>().Count + Bones} objects and destroying the copy",
            Bench.Figures.Compare(500, () => dancer.Copy().DestroyNow())[0], "ms", 0.1);
        World.Reset();
    }

    private static void MeasureFrame(Figures figures, string what, double aim)
    {
        // Long enough for every list to have grown to its full length.
        for (var i = 0; i < 2000; i++) World.StepUnseen();
        // Counted before Compare runs, which allocates arrays of its own. Only this thread's
        // allocations count, and one object of 24 bytes in the 100 frames already gives 0.24 and
        // misses the aim of 0.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++) World.StepUnseen();
        var garbage = (GC.GetAllocatedBytesForCurrentThread() - before) / 100d;
        figures.Add(what, Bench.Figures.Compare(300, static () => World.StepUnseen())[0], "ms", aim);
        figures.Add("   garbage in a frame", garbage, "bytes", 0);
        World.Reset();
    }

    /// <summary>A trigger box full of colliders, compared with an empty world.</summary>
    private static void MeasureResting(Figures figures)
    {
        // Relies on the reset at the end of the scene before: this is the cost of an empty step,
        // subtracted below.
        var empty = Bench.Figures.Compare(300, static () => World.StepUnseen())[0];
        var area = new SceneObject("Area").Add<BoxCollider>();
        (area.Size, area.IsTrigger) = (new Vector3(100), true);
        area.Object.Add<ContactListener>();
        for (var i = 0; i < 500; i++)
            new SceneObject("Guest") { Position = new Vector3(i % 25, 0, i / 25) }.Add<CapsuleCollider>();
        // Lets the contacts begin before the measurement, which is about contacts that merely
        // last.
        for (var i = 0; i < 200; i++) World.StepUnseen();
        var full = Bench.Figures.Compare(300, static () => World.StepUnseen())[0];
        figures.Add("a trigger box with 500 resting colliders, beyond an empty frame", full - empty, "ms", 0.01);
        World.Reset();
    }

    private static void AddYard()
    {
        Layers.Reset();
        // Bodies don't collide with each other, only with the ground and the walls.
        Layers.SetMeeting(1, 1, false);
        AddBox(new Vector3(0, -0.5f, 0), new Vector3(60, 1, 60), layer: 2);
        // The fixed seed gives both scenes the same yard, so their figures can be compared from
        // run to run.
        var random = new Random(4);
        for (var i = 0; i < Walls; i++)
        {
            var size = new Vector3(random.Next(1, 5), 2, random.Next(1, 5)) * 0.5f;
            var wall = AddBox(new Vector3(random.Next(-28, 28), 1, random.Next(-28, 28)), size, layer: 3);
            wall.Angles = new Vector3(0, random.Next(360), 0);
        }
        // Comes last, since the builder is given only bounds and layer masks, and must find the
        // boxes in the world: the ground by layer 2, the walls by layer 3.
        new SceneObject("Ground").Add<NavGround>().Mesh =
            NavMeshBuilder.Build(new Bounds(new Vector3(-30, -1, -30), new Vector3(30, 5, 30)), 1u << 2, 1u << 3);
    }

    private static SceneObject AddBox(Vector3 at, Vector3 size, int layer)
    {
        var box = new SceneObject("Wall") { Position = at, Layer = layer };
        box.Add<BoxCollider>().Size = size;
        return box;
    }

    private static SceneObject AddBody(int index)
    {
        // Body 9, for example, stands in the second column and row, at x = z = 1 * 7 - 25 = -18.
        // The capsule's centre is half its height above the object, so the object's position is at
        // its feet.
        var body = new SceneObject("Body") { Position = new Vector3(index % 8 * 7 - 25, 0.05f, index / 8 * 7 - 25), Layer = 1 };
        var capsule = body.Add<CapsuleController>();
        (capsule.Radius, capsule.Height, capsule.Centre) = (0.4f, 1.8f, new Vector3(0, 0.9f, 0));
        return body;
    }

    private static void AddDancer()
    {
        var body = new SceneObject("Dancer");
        var clip = new MotionClip { Length = 1, Loops = true };
        var path = "";
        var bone = body;
        for (var i = 0; i < Bones; i++)
        {
            bone = new SceneObject("Bone", bone);
            // The path grows with the chain, "Bone", then "Bone/Bone", because each bone is the
            // child of the one before. It must match the names given to the objects.
            path += path.Length == 0 ? "Bone" : "/Bone";
            clip.Tracks.Add(MakeTrack(path, MotionChannel.Rotation, static angle => Space.FromAngles(0, angle, 0)));
            if (i == 0) clip.Tracks.Add(MakeTrack(path, MotionChannel.Position, static angle => new Quaternion(angle, 0, 0, 0)));
        }
        AnimationState[] states = [new() { Name = "Dance", Clip = clip }, new() { Name = "Bow", Clip = clip }];
        // The condition is never true, but is tested in every frame.
        var isTired = new AnimationCondition { Parameter = "Tired", Comparison = Comparison.Greater };
        var bow = new AnimationTransition { To = "Bow", Conditions = [isTired] };
        var layer = new AnimationLayer { States = [.. states], Transitions = [bow] };
        body.Add<Animator>().Graph = new AnimationGraph { Parameters = [new() { Name = "Tired" }], Layers = [layer] };
    }

    /// <summary>
    /// Fills 31 keys from 0 to 1 second, the length of the clip. The value advances by 3 a key: key
    /// 15, at 0.5 seconds, gets 45, and the last one 90.
    /// </summary>
    private static MotionTrack MakeTrack(string path, MotionChannel channel, Func<float, Quaternion> at)
    {
        var track = new MotionTrack { Path = path, Channel = channel, Times = new float[31], Values = new Vector4[31] };
        for (var i = 0; i < track.Times.Length; i++)
        {
            var value = at(i * 3);
            (track.Times[i], track.Values[i]) = (i / 30f, new Vector4(value.X, value.Y, value.Z, value.W));
        }
        return track;
    }

    private sealed class Stepper : Component
    {
        private int count;

        protected override void OnStep() => count++;
    }

    private sealed class ContactListener : Component
    {
        /// <summary>
        /// Empty, so that only the engine's work on the contacts is measured.
        /// </summary>
        protected override void OnContactEnter(Collider other) { }
    }

    /// <summary>Walks straight on, and turns at obstacles.</summary>
    private sealed class CapsuleWalker : Component
    {
        private CapsuleController capsule = null!;
        /// <summary>
        /// In radians. It starts from the object's id, so that the walkers set out in different
        /// directions.
        /// </summary>
        private float angle;

        protected override void OnCreate() => (capsule, angle) = (Get<CapsuleController>()!, Object.Id);

        protected override void OnStep()
        {
            // The move also goes down a little, to keep the capsule on the ground. After touching
            // something at its side it turns by 0.7, about 40 degrees, which takes effect in the
            // next step.
            var (sin, cos) = MathF.SinCos(angle);
            if ((capsule.Move(new Vector3(sin * 0.08f, -0.1f, cos * 0.08f)) & CollisionSides.Sides) != 0) angle += 0.7f;
        }
    }

    private sealed class PathWalker : Component
    {
        private NavAgent agent = null!;
        private int goal;

        protected override void OnCreate()
        {
            agent = Object.Add<NavAgent>();
            (agent.Speed, agent.Acceleration, agent.TurnSpeed, goal) = (5, 999, 999, Object.Id);
        }

        protected override void OnStep()
        {
            if (agent.HasPath) return;
            // A repeatable series of scattered goals from 0 to 2502, split into x and z. Goal 1 is
            // followed by 7919 % 2503 = 410, which lies at x = 10 - 25 = -15 and z = 8 - 25 = -17.
            goal = goal * 7919 % 2503;
            agent.GoTo(new Vector3(goal % 50 - 25, 0, goal / 50 - 25));
        }
    }
}
