/*
 * Checks Singleton, which makes its instance when first asked, and SingletonComponent, whose
 * instance is a component added to a scene object. Each nested class serves a single test, because
 * instances and counters are static and would carry over to another test that expects a fresh
 * start.
 */
namespace Game.Tests.Foundation;

public sealed class SingletonTests : GameTest
{
    [Fact]
    public void Threads_that_ask_at_the_same_time_share_one_instance()
    {
        Assert.False(Slow.Exists);
        // The barrier lets the eight threads go together, so they ask while there is no instance
        // yet.
        using var gate = new Barrier(8);
        var asked = new Slow[8];
        var threads = Enumerable.Range(0, 8).Select(i => new Thread(() =>
        {
            gate.SignalAndWait();
            asked[i] = Slow.Instance;
        })).ToArray();
        foreach (var thread in threads) thread.Start();
        foreach (var thread in threads) thread.Join();
        Assert.All(asked, one => Assert.Same(Slow.Instance, one));
        Assert.Equal(1, Slow.Made);
        Assert.True(Slow.Exists);
    }

    [Fact]
    public void A_failing_constructor_reaches_the_caller_and_is_tried_again()
    {
        // Assert.Throws wants this exact type, so an exception wrapped by reflection or by a type
        // initializer would fail. The failure must not be stored either, or the next request could
        // not succeed.
        Assert.Throws<InvalidOperationException>(() => Failing.Instance);
        Assert.False(Failing.Exists);
        Failing.Works = true;
        Assert.NotNull(Failing.Instance);
    }

    [Fact]
    public void The_world_has_one_component_of_a_kind()
    {
        Assert.Null(Lone.GetInstance());
        var first = new SceneObject("first").Add<Lone>();
        var error = Assert.Throws<InvalidOperationException>(() => new SceneObject("second").Add<Lone>());
        Assert.Equal($"Cannot have two instances of a SingletonComponent : {typeof(Lone).FullName}.", error.Message);
        Assert.Same(first, Lone.Instance);

        // Destroying the object frees the place for another component.
        first.Object.Destroy();
        Assert.False(Lone.Exists);
        var next = new SceneObject("next").Add<Lone>();
        // A frame passes first, so that any late cleanup of the destroyed component would show if
        // it cleared the new instance.
        StepFrames(1);
        Assert.Same(next, Lone.Instance);
    }

    private sealed class Slow : Singleton<Slow>
    {
        public static int Made;

        public Slow()
        {
            // The pause keeps the constructor busy while the other threads arrive. The counter is
            // interlocked so that it stays right even if two constructors ran at once.
            Thread.Sleep(20);
            Interlocked.Increment(ref Made);
        }
    }

    private sealed class Failing : Singleton<Failing>
    {
        public static bool Works;

        public Failing()
        {
            if (!Works) throw new InvalidOperationException();
        }
    }

    private sealed class Lone : SingletonComponent<Lone>;
}
