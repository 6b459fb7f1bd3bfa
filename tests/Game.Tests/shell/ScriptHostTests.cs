/*
 * Checks the border between the game and its scripts: events going in, script files being loaded,
 * functions called by name and data requests answered by a script. The tests start the host with a
 * small entry script, act from the C# side, and then read script globals or the logged errors. In
 * most of them a script fault has to end up in the log while the caller carries on.
 */
namespace Game.Tests;

public sealed class ScriptHostTests : ScriptHostTest
{
    private const string Main = """
        events = {}
        function LuaEventDispatch(name, ...)
          if name == 'BREAK' then error 'handler fault' end
          events[#events + 1] = name .. ':' .. table.concat({...}, ',')
        end
        """;

    [Fact]
    public void Events_reach_the_scripts_once_the_entry_script_has_run()
    {
        // The callback must be set before `Start`, because it fires during it. `EARLY` is sent
        // before there is a handler and gets lost, so `FINISHED` is the first event in the list.
        Host.LoadLuaFinishCallBack = static () => CoreDispatcher.DispatchToLua("FINISHED");
        CoreDispatcher.DispatchToLua("EARLY");
        Start(Main);
        CoreDispatcher.DispatchToLua("LEVEL", 3, "two");
        Assert.Equal("FINISHED: LEVEL:3,two", Value("table.concat(events, ' ')"));
    }

    [Fact]
    public void A_faulty_handler_is_logged_and_the_game_goes_on()
    {
        Start(Main);
        new SceneObject("Sender").Add<Sender>();
        // The sender raises `BREAK` once a frame, so 1000 frames give 1000 logged errors. Fewer
        // would mean that the first fault had silenced the sender or the handler.
        StepFrames(1000);
        CoreDispatcher.DispatchToLua("NEXT");
        Assert.Equal(1000, LoggedErrors.Count(static e => e.Contains("handler fault") && e.Contains("stack traceback:")));
        Assert.Equal("NEXT:", Value("events[1]"));
    }

    [Fact]
    public void A_script_is_read_once_unless_it_was_cached()
    {
        // Two scripts share the name `Once.lua`. The duplicate is logged and the first one wins,
        // as `require` shows below.
        Start("runs = (runs or 0) + 1",
            ("Once.lua", "return 'once'"), ("Once.lua", "return 'again'"), ("Often.lua", "return 'often'"));
        Assert.Equal("Once.lua重名！", Assert.Single(LoggedErrors));
        Assert.Equal("once", Value("require 'panels.Once'"));
        // Another module path ends in the same file name, but the text has already been handed out
        // and is not found a second time.
        Assert.Throws<LuaException>(static () => Value("require 'other.Once'"));
        Assert.Throws<LuaException>(static () => Value("dofile 'Once'"));
        // Caching keeps the text, so both `dofile` calls find it, with or without the extension.
        Assert.NotNull(Host.CacheFile("Often.lua"));
        Assert.Equal("often", Value("dofile 'Often.lua' and dofile 'Often'"));
        // The entry script can be run again without caching: `runs` goes from 1 to 2.
        Assert.Equal(2, Value("(function() dofile 'GameApp' return runs end)()"));
        Assert.Null(Host.CacheFile("Never.lua"));
    }

    [Fact]
    public void Calls_without_a_function_are_refused()
    {
        // Called before `Start` on purpose, to get the error about the missing initialisation.
        Assert.Null(Host.CallFunction("LuaEventDispatch"));
        Start("function Answer(...) return select('#', ...) end function Silent() end");
        Assert.Null(Host.CallFunction(""));
        Assert.Null(Host.CallFunction("Missing", 1));
        Assert.Null(Host.CallFunction("Silent", 1));
        Host.CallFunc("error", "broken");
        // Null arguments count too, even the last one, hence 3.
        Assert.Equal([3], Host.CallFunction("Answer", null, 1, null));
        Assert.Equal(["Lua还未初始化!", "不能调用空的函数名!", "未找到Lua的方法：Missing"], LoggedErrors.Take(3));
        Assert.StartsWith("broken", LoggedErrors.Last());
    }

    [Theory]
    [InlineData("return 'x'", "x", 0, 1)]
    [InlineData("return '7'", "7", 7, 0)]
    [InlineData("return 7", "7", 7, 0)]
    [InlineData("", "", 0, 2)]
    [InlineData("error 'broken'", "", 0, 2)]
    [InlineData("return coroutine.create(print)", "", 0, 2)]
    public void Data_requests_never_break_the_caller(string answer, string text, int number, int errors)
    {
        // The script gives the same answer to both requests. `'x'` works as a name but not as a
        // number, so it logs one error; an answer that suits neither logs two and yields the empty
        // text and 0.
        Start($"function GetLuaData(kind, ...) {answer} end");
        Assert.Equal(text, LuaDataManager.Instance.GetItemName(1001));
        Assert.Equal(number, LuaDataManager.Instance.GetLookPhase(1, 2));
        Assert.Equal(errors, LoggedErrors.Count());
    }

    private sealed class Sender : Component
    {
        protected override void OnStep() => CoreDispatcher.DispatchToLua("BREAK");
    }
}
