/*
 * Puts the border between Lua and C# under load and checks that memory, object counts and
 * references return to where they were. CreateAndDrop makes objects in bulk and ends with
 * CollectAll, which lets both garbage collectors take turns; the counts mean something only after
 * that. Other tests cover endless recursion, a nearly full Lua stack, calls often enough to be
 * compiled, and errors raised in a different way.
 */
using System.Numerics;

namespace Engine.Tests;

/// <summary>Many calls between scripts and core: no memory may pile up, and the scripts' compiler must stay on.</summary>
public sealed class ScriptLoadTests : ScriptTest
{
    [Fact]
    public void Dropped_objects_and_functions_leave_nothing_behind()
    {
        Counter.Made.Clear();
        // Tables keep the size that they had with the most objects.
        CreateAndDrop(100_000);
        // Taken after a first full round, so the second round is compared with tables that have
        // already grown.
        var (memory, objects) = (State.Memory, State.ObjectCount);
        CreateAndDrop(100_000);
        // The margins are tiny next to 100,000 rounds: a leak of one object per 1,000 rounds would
        // add 100 and fail.
        Assert.InRange(State.ObjectCount, 0, objects + 10);
        Assert.InRange(State.Memory, 0, memory + 50_000);
        Assert.InRange(State.ReferenceCount, 0, 10);
        // LuaJIT returns the state of its compiler first and the flags after it; Value keeps the
        // first result.
        Assert.Equal(true, Value("jit.status()"));
    }

    [Fact]
    public void Steady_calls_leave_no_garbage_in_the_core()
    {
        // Add raises Changed, so with this listener each frame calls from Lua into C# and back
        // into Lua.
        Run("c = Counter(1) c:AddChanged(function() end) c.Ended = function() end");
        var frame = (LuaFunction)Value("""
            function()
              c:Add(1) c.Ended() c.Mood = c.Mood c.Place = c.Place + Vector3(1, 0, 0) c.Id = c.Id c.Name = 'Gate' c.Speed = c.Speed + 1
            end
            """)!;
        // A first thousand calls get one-time allocations out of the way before anything is
        // measured.
        for (var i = 0; i < 1000; i++) frame.Call();
        // Counts this thread only. A single object per frame would cost at least 24,000 bytes in
        // 1,000 frames on a 64-bit runtime, well over the limit below.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 1000; i++) frame.Call();
        // The runtime itself may leave a little while it compiles.
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000);
    }

    [Fact]
    public void A_destroyed_button_is_freed_although_its_callback_refers_to_it()
    {
        // The button holds the callback and the callback holds the button, a cycle that crosses
        // both heaps, so neither collector can break it by itself. The global first keeps one
        // object reachable for the checks at the end.
        Run("""
            first = SceneObject('First')
            for i = 1, 500 do
              local object = i == 1 and first or SceneObject('Button')
              local button = Counter.AddButton(object)
              button.Clicked = function() return object, button end
              object:Destroy()
            end
            """);
        var objects = State.ObjectCount;
        for (var i = 0; i < 30; i++)
        {
            World.StepUnseen();
            State.Collect();
        }
        CollectAll();
        // The loop makes 500 objects and 500 buttons. At least 990 must be gone, which leaves room
        // for first and whatever it still holds.
        Assert.InRange(State.ObjectCount, 1, objects - 990);
        Assert.Equal(true, Value("first.IsDestroyed"));
        foreach (var use in (string[])["first.Name", "first:Find('Label')"])
            Assert.Contains("this SceneObject was destroyed", Assert.Throws<LuaException>(() => Value(use)).Message);
    }

    /// <summary>
    /// The cases nest through a C# callback, plain Lua calls, a callback inside coroutines, gsub,
    /// and coroutines alone. The "1 +" matters: without it the call would be a tail call, which
    /// needs no stack and would run forever.
    /// </summary>
    [Theory]
    [InlineData("function recurse() c.Ended() end c.Ended = recurse")]
    [InlineData("function recurse() return 1 + recurse() end")]
    [InlineData("function recurse() local co = coroutine.wrap(function() c.Ended() end) co() end c.Ended = recurse")]
    [InlineData("function recurse() return (('x'):gsub('x', recurse)) end")]
    [InlineData("function recurse() return coroutine.wrap(recurse)() end")]
    public void Endless_calls_end_in_an_error(string recurse)
    {
        Run("c = Counter(1) " + recurse);
        // Repeated because the state must recover from an overflow; reading Value afterwards shows
        // that it still works.
        for (var i = 0; i < 3; i++) Assert.Contains("overflow", Assert.Throws<LuaException>(() => Run("recurse()")).Message);
        Assert.Equal(1, Value("c.Value"));
    }

    /// <summary>
    /// fill records in most how deep Lua can call before the stack overflows. recurse then goes to
    /// within 20 calls of that depth and makes tables there, which drives the collector while
    /// little stack is left and dropped StringBuilder objects are waiting. The two settings make
    /// collection slow but almost continuous. The pcall is needed as some of these depths may still
    /// overflow.
    /// </summary>
    [Fact]
    public void Objects_can_be_collected_while_the_stack_of_a_script_is_almost_full() => Assert.Equal(true, Value("""
        (function()
          collectgarbage('setstepmul', 10)
          collectgarbage('setpause', 50)
          local most
          local function fill(n) most = n return 1 + fill(n + 1) end
          pcall(fill, 1)
          local function recurse(n)
            if n > 0 then return 1 + recurse(n - 1) end
            for i = 1, 100 do local waste = {i} end
            return 0
          end
          for i = 1, 100 do
            for _ = 1, 300 do StringBuilder('x') end
            pcall(recurse, most - i % 20)
          end
          return true
        end)()
        """));

    [Fact]
    public void Functions_that_the_core_calls_often_are_compiled_safely()
    {
        var function = (LuaFunction)Value("function(value) return tostring(value) end")!;
        // A thousand calls make the function hot enough for LuaJIT to compile it, and each result
        // is checked, before and after that happens.
        for (var i = 0; i < 1000; i++) Assert.Equal("(1, 2, 3)", function.AskFor<string>(new Vector3(1, 2, 3)));
        Assert.Equal(true, Value("jit.status()"));
    }

    [Fact]
    public void Script_objects_that_wait_for_collection_are_not_mistaken_for_new_ones()
    {
        // An object is replaced while its script object still waits for the garbage collector.
        Run("kept = Counter(1) kept.Anything = Counter(2)");
        // Every fifth pass replaces the inner counter, so its old script object is garbage at an
        // unknown stage of collection. On a mix-up the function returns the number of the pass
        // instead of true, which then shows in the failure.
        Assert.Equal(true, Value("""
            (function()
              for i = 1, 200000 do
                local inner = kept.Anything
                if inner.Value ~= 2 or inner == kept then return i end
                if i % 5 == 0 then kept.Anything = Counter(2) end
              end
              return true
            end)()
            """));
        // The loop has put about 40,000 counters into the static list, which would otherwise
        // outlive this test.
        Counter.Made.Clear();
    }

    [Fact]
    public void Script_code_raises_the_errors_on_processors_without_machine_code_for_that()
    {
        // The state from the base class was set up with the switch off, so it ends first and the
        // test makes its own.
        State.Dispose();
        ScriptEntrance.RaisesInScript = true;
        try
        {
            using var state = new LuaState(static _ => null);
            state.Use(Generated.EngineTestsScripts.All);
            Assert.Equal([6, "nil"], state.Run("return Counter(1):Add(5).Value, tostring(Counter(1).Name)"u8, "test"));
            for (var i = 0; i < 100; i++)
            {
                var error = Assert.Throws<LuaException>(() => state.Run("\n\nCounter(1):Add('much')"u8, "test"));
                Assert.StartsWith("test:3: bad argument", error.Message);
                state.CollectAll();
            }
        }
        finally
        {
            // The switch is static, so it must be reset even after a failure, or later tests would
            // run with it.
            ScriptEntrance.RaisesInScript = false;
        }
    }

    private void CreateAndDrop(int count)
    {
        // With two dollar signs only {{count}} is filled in, and {i} stays a Lua table. Each
        // counter holds a Lua function and a Lua table, so references cross the border both ways.
        // Forget keeps Made from growing past 1,000 counters from this loop.
        Run($$"""
            for i = 1, {{count}} do
              local c = Counter(i)
              c.Ended = function() return i end
              c.Anything = {i}
              if i % 1000 == 0 then Counter.Forget() end
            end
            """);
        Counter.Made.Clear();
        CollectAll();
    }

    private void CollectAll()
    {
        // Each collector can free only what the other has let go, so a chain across the border
        // takes several turns. Waiting for the finalizers comes before State.Collect, so that what
        // they release can be picked up in the same turn.
        for (var i = 0; i < 3; i++)
        {
            State.CollectAll();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            State.Collect();
        }
    }
}
