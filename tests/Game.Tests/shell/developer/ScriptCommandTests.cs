/*
 * Runs commands that end in Lua calls. A small script replaces the game's tables and writes each
 * call it receives into the global "done", which the test compares after ten seconds of game time.
 */
namespace Game.Tests.Shell;

/// <summary>The commands that call the game's scripts, with a few lines in place of these.</summary>
public sealed class ScriptCommandTests : ScriptHostTest
{
    /// <summary>
    /// Each call adds its values and a semicolon to "done". ShiLianTowerData stays empty because
    /// __newindex records the assignment without storing it, so repeated writes are noted too.
    /// </summary>
    private const string Main = """
        done = ''
        local function note(...) done = done .. table.concat({ ... }, ' ') .. ';' end
        function LuaGC() end
        WINDOW_EVENT_SHOW_WINDOW = 'show'
        ModulePanelID = { PINGDINGANBANG_REWARD_PANEL = 10199 }
        GameDispatcher = { DispatchEvent = function(_, name, panel) note(name, panel.ModuleId) end }
        DataCenter = {
          HeroData = { GetRoleId = function() return '7' end },
          ChatData = { SendMessage = function(_, channel, text, _, sender, receiver, _, attachments)
            note(channel, text:match '%d+', sender, receiver, attachments[3].atta_type, attachments[3].atta_content)
          end },
          MailData = { ReqDeleteMail = function(_, mail) note(mail) end },
          ShiLianTowerData = setmetatable({}, { __newindex = function(_, key, value) note(key, tostring(value)) end }),
        }
        """;

    /// <summary>
    /// "addchatmsg,2,3,9" sends two messages on channel 3 from role 7 to receiver 9, numbered 1 and
    /// 2 in their text; without arguments it is one message on channel 1 to receiver 0.
    /// </summary>
    [Theory]
    [InlineData("addchatmsg,2,3,9", "3 1 7 9 9 107211;3 2 7 9 9 107211;")]
    [InlineData("addchatmsg", "1 1 7 0 9 107211;")]
    [InlineData("autoslt", "autoslt true;")]
    [InlineData("autoslt,0", "autoslt false;")]
    [InlineData("deletemail,12", "12;")]
    [InlineData("deletemail", "")]
    [InlineData("pd", "show 10199;")]
    public void Commands_call_the_scripts(string line, string done)
    {
        new SceneObject("Timers").Add<GlobalTimer>();
        var tool = new SceneObject("Commands").Add<TestClientExeCmd>();
        StepFrames(1);
        Start(Main);
        (tool.Cmd, tool.RunNow) = (line, true);
        // A hundred frames of 0.1 s leave room for messages sent at intervals, and for a surplus
        // one to show up.
        StepFrames(100, 0.1f);
        Assert.Equal(done, Value("done"));
        Assert.Empty(LoggedErrors);
    }
}
