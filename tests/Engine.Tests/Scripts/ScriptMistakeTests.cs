/*
 * Makes scripts and C# code misuse the script state and checks that each mistake ends in an
 * exception or a log entry, with the state still usable where it should be. Many tests create a
 * counter in Lua, fetch it as Counter.Made[^1] and plant a C# callback or object in it, which the
 * script then uses. That works only while no other counter is created in between.
 */
namespace Engine.Tests;

/// <summary>Mistakes of scripts and of the core that would end the process if they weren't caught.</summary>
public sealed class ScriptMistakeTests : ScriptTest
{
    /// <summary>
    /// One finalizer belongs to a userdata, the other to an ffi object. Both run inside the
    /// collector, where no script call is waiting that could receive the error.
    /// </summary>
    [Theory]
    [InlineData("getmetatable(newproxy(true)).__gc = function() Counter(1):Break() end")]
    [InlineData("require('ffi').gc(require('ffi').new('int[1]'), function() Counter(1):Break() end)")]
    public void A_finalizers_error_is_logged(string code)
    {
        Run(code);
        State.CollectAll();
        // Single also fails when the error was logged twice.
        Assert.Contains("the spring broke", Assert.Single(LoggedErrors));
    }

    [Fact]
    public void A_traceback_begins_with_the_function_that_failed()
    {
        const string code = "local function fail()\n  local x = nil\n  x.y = 1\nend\n";
        var called = Assert.Throws<LuaException>(() => Run(code + "fail()\nprint()")).Message;
        Assert.Matches("^test:3: .*\nstack traceback:\n\ttest:3: in function 'fail'\n\ttest:5: in main chunk", called);
        // Here C# calls the function after its script has ended, so the traceback has no main
        // chunk to show.
        var listener = (LuaFunction)Run(code + "return fail")[0]!;
        Assert.Contains("\n\ttest:3: in function", Assert.Throws<LuaException>(listener.Call).Message);
    }

    [Fact]
    public void A_syntax_error_is_found_without_running_the_script()
    {
        // Running this would fail, as nowhere is nil, so the lack of an exception shows that the
        // code is only parsed.
        LuaState.Check("print(nowhere.x)"u8, "Fine.lua");
        var fault = Assert.Throws<LuaException>(() => LuaState.Check("print('a')\nif x the"u8, "Bad.lua"));
        Assert.Equal("Bad.lua:2: 'then' expected near 'the'", fault.Message);
    }

    [Fact]
    public void A_destroyed_object_is_not_mistaken_for_the_next_one()
    {
        // The counter keeps the dead object while Lua lets go of its script object. The ten new
        // objects could then take over a place that the dead one had, and c.Anything would lead to
        // one of them.
        var dead = new SceneObject("Dead");
        Run("c = Counter(1)");
        Counter.Made[^1].Anything = dead;
        Run("held = c.Anything");
        dead.Destroy();
        for (var i = 0; i < 30; i++) State.Collect();
        Run("held = nil");
        State.CollectAll();
        Run("others = {} for i = 1, 10 do others[i] = SceneObject('Other') end");
        Assert.Equal("Dead", Value("c.Anything.Name"));
    }

    [Fact]
    public void A_destroyed_object_stays_the_same_script_object()
    {
        // Its earlier script object may still wait for the garbage collector when the core drops the object.
        Run("c = Counter(1)");
        // Lets the script run the core's Collect in the middle of its loop, right after destroying
        // the object.
        Counter.Made[^1].Ended = State.Collect;
        // Counts the passes in which one C# object shows up as two different script objects. The
        // StringBuilder calls make garbage that moves the collector on, so that passes meet it at
        // different stages.
        Assert.Equal(0, Value("""
            (function()
              local lost = 0
              for i = 1, 20000 do
                c.Anything = SceneObject('Gate')
                for _ = 1, 20 do StringBuilder 'other' end
                local gate = c.Anything
                gate:Destroy()
                c.Ended()
                if c.Anything ~= gate then lost = lost + 1 end
              end
              return lost
            end)()
            """));
    }

    [Fact]
    public void Values_that_the_core_cannot_hold_leave_nothing_on_the_stack()
    {
        // The table is made once, outside the loop; reading its coroutine fails on each pass.
        var table = (LuaTable)Value("{coroutine.create(print)}")!;
        // If each failure left one value behind, this many would exceed the stack limit of LuaJIT,
        // so the last check would not get its result.
        for (var i = 0; i < 70_000; i++)
        {
            Assert.Throws<ScriptArgumentException>(() => table[1]);
            Assert.Throws<ScriptArgumentException>(() => Value("coroutine.create(print)"));
        }
        Assert.Equal(1, Value("1"));
    }

    [Fact]
    public void More_arguments_than_fit_are_refused()
    {
        var count = (LuaFunction)Value("function(...) return select('#', ...) end")!;
        // The nulls count as arguments, because select('#') counts nils too.
        Assert.Equal([7000], count.Ask(new object?[7000]));
        Assert.Throws<ScriptArgumentException>(() => count.Ask(new object?[100_000]));

        var recurse = (LuaFunction)Value("function(...) c.Ended() end")!;
        Run("c = Counter(1)");
        // Each level passes 7000 arguments, which fit alone, but the levels pile up on the stack
        // until one no longer fits. That error comes from inside the script, so it arrives as a
        // LuaException.
        Counter.Made[^1].Ended = () => recurse.Ask(new object?[7000]);
        Assert.Contains("too many", Assert.Throws<LuaException>(() => recurse.Ask()).Message);
    }

    [Fact]
    public void A_disposed_script_state_refuses_every_call()
    {
        Run("c = Counter(1) c.Ended = function() end");
        // The callback and the table are fetched while the state lives, since they outlast it and
        // must refuse by themselves.
        var callback = Counter.Made[^1].Ended!;
        var table = (LuaTable)Value("{1}")!;
        State.Dispose();
        // Created after the old state has ended, so a stale call that slipped through could land
        // in this one; the last check shows that it still works.
        using var next = new LuaState(static _ => null);
        // ThrowsAny also accepts derived types such as ObjectDisposedException.
        foreach (var call in (Action[])[callback, () => _ = table[1], State.Collect, State.CollectAll, () => Run("return 1")])
            Assert.ThrowsAny<InvalidOperationException>(call);
        Assert.Equal([1], next.Run("return 1"u8, "test"));
    }

    [Fact]
    public void A_script_state_cannot_be_disposed_during_a_call_from_its_scripts()
    {
        Run("c = Counter(1)");
        // The script calls this while it runs, so disposing would take the state away from under
        // it. The read at the end shows that the state survived the refusal.
        Counter.Made[^1].Ended = State.Dispose;
        Assert.Contains("cannot end", Assert.Throws<LuaException>(() => Run("c.Ended()")).Message);
        Assert.Equal(1, Value("c.Value"));
    }

    [Fact]
    public void Calls_from_other_threads_are_refused()
    {
        Run("c = Counter(1) c.Ended = function() end");
        var refused = false;
        // The exception is caught inside the thread, because an unhandled one would end the
        // process. Join makes sure that the flag is set before it is read.
        var thread = new Thread(() =>
        {
            try
            {
                Counter.Made[^1].Ended!();
            }
            catch (InvalidOperationException)
            {
                refused = true;
            }
        });
        thread.Start();
        thread.Join();
        Assert.True(refused);
    }
}
