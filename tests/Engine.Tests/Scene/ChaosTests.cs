/*
 * Stresses the component life cycle with seeded random changes made from inside its own callbacks.
 * The test keeps the world populated and steps frames, while Unruly components call
 * ChangeSomething from callbacks, routines and tweens; that picks a victim and changes it, which
 * may run further callbacks before the first one returns. Unruly records which callbacks it
 * received, and after each frame the test compares those records with the engine's own view.
 * Static fields connect the two sides, so runs must not overlap.
 */
using Engine.Generated;

namespace Engine.Tests.Scene;

/// <summary>Components that change, copy and destroy each other at random, at any moment of the frame.</summary>
public sealed class ChaosTests : WorldTest
{
    /// <summary>
    /// OnCreate adds to this set. A component leaves only after the frame check that finds it gone,
    /// so its final state is still tested once.
    /// </summary>
    private static readonly HashSet<Unruly> Known = [];
    private static Random random = new(0);
    private static int depth;

    public ChaosTests()
    {
        ComponentKind.Register(EngineComponents.All);
        Layers.Reset();
        Known.Clear();
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void Every_component_is_created_enabled_disabled_and_destroyed_in_order(int seed)
    {
        (random, depth) = (new Random(seed), 0);
        for (var frame = 0; frame < 400; frame++)
        {
            if (World.Roots.Length < 10) Spawn(null);
            StepFrames(1);
            Assert.Empty(LoggedErrors);
            foreach (var one in Known)
            {
                Assert.Equal(one.Exists() && one.Enabled && one.Object.ActiveInScene, one.IsRunning);
                Assert.True(one.IsRunning == one.IsOn, "enabling and disabling must alternate");
                Assert.Equal(one.Exists(), one.Object.Components.Contains(one));
                // A component enabled in this frame or the one before may not have stepped yet: at
                // frame 10, one running since 8 must have stepped in 10, while one running since 9
                // is exempt.
                if (one.IsRunning && one.RunsSince < Clock.FrameCount - 1) Assert.Equal(Clock.FrameCount, one.LastStep);
            }
            Known.RemoveWhere(static one => !one.Exists());
        }
        // Makes ChangeSomething return at once, so callbacks that run during ClearScene cannot
        // spawn new objects.
        depth = int.MaxValue;
        World.ClearScene();
        Assert.All(Known, static one => Assert.True(one.IsEnded));
    }

    private static void Spawn(SceneObject? parent)
    {
        if (World.Roots.Length > 60) return;
        var at = new SceneObject("unruly", parent);
        at.Add<BoxCollider>().IsTrigger = true;
        // Adding an Unruly runs its OnCreate, which may destroy this very object, hence the check
        // before each round.
        for (var i = random.Next(1, 4); i > 0 && at.Exists(); i--) at.Add<Unruly>();
        if (at.Exists() && random.Next(3) == 0) Spawn(at);
    }

    private static void ChangeSomething()
    {
        // Lets one call in six through, nested at most four deep, since a change can set off
        // callbacks that lead back here.
        if (depth > 3 || random.Next(6) > 0 || World.Roots.IsEmpty) return;
        depth++;
        var all = World.Roots[random.Next(World.Roots.Length)].GetAllBelow<Unruly>(hiddenToo: true);
        if (all.Count > 0) Change(all[random.Next(all.Count)]);
        depth--;
    }

    private static void Change(Unruly victim)
    {
        var at = victim.Object;
        switch (random.Next(14))
        {
            case 0: victim.Destroy(); break;
            case 1: victim.DestroyNow(); break;
            case 2: at.Destroy(); break;
            case 3: at.DestroyNow(); break;
            case 4 or 5: victim.Enabled = !victim.Enabled; break;
            case 6 or 7: at.Active = !at.Active; break;
            case 8: at.Copy(random.Next(2) == 0 ? at : null); break;
            case 9: at.Add<Unruly>(); break;
            case 10: at.SetParent(null); break;
            case 11: victim.StartRoutine(victim.Wander()); break;
            case 12: at.TweenLocalX(1, 0.05f).Then(ChangeSomething); break;
            default:
                if (random.Next(20) == 0) World.ClearScene();
                else Spawn(at.Exists() ? at : null);
                break;
        }
    }

    private sealed class Unruly : Component
    {
        public bool IsOn { get; private set; }

        public bool IsEnded { get; private set; }

        public int LastStep { get; private set; }

        public int RunsSince { get; private set; }

        public IEnumerator<Wait> Wander()
        {
            while (true)
            {
                yield return Wait.NextFrame;
                ChangeSomething();
            }
        }

        protected override void OnCreate()
        {
            Assert.True(Known.Add(this));
            ChangeSomething();
        }

        protected override void OnEnable()
        {
            Assert.False(IsOn);
            (IsOn, RunsSince) = (true, Clock.FrameCount);
            // Comes after the flag is set, because the change may disable this same component, and
            // OnDisable asserts the flag.
            ChangeSomething();
        }

        protected override void OnDisable()
        {
            Assert.True(IsOn);
            IsOn = false;
            ChangeSomething();
        }

        protected override void OnStart() => ChangeSomething();

        protected override void OnStep()
        {
            LastStep = Clock.FrameCount;
            ChangeSomething();
        }

        protected override void OnLateStep() => ChangeSomething();

        protected override void OnContactEnter(Collider other) => ChangeSomething();

        protected override void OnContactExit(Collider other) => ChangeSomething();

        protected override void OnDestroy()
        {
            // OnDisable must have come first, and OnDestroy may come just once.
            Assert.False(IsOn || IsEnded);
            IsEnded = true;
            ChangeSomething();
        }
    }
}
