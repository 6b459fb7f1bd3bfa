/*
 * Holds script texts that RunScript runs in the main script state. Running a text only yields a
 * function, which is then called with the command's argument, so the argument never has to be
 * written into the code.
 */
using System.Text;

/// <summary>Commands for the scripts: each text returns a function with one argument.</summary>
public sealed partial class TestClientExeCmd
{
    /// <summary>
    /// Script lists start at 1, so pieces[1] is the command's name: "addchatmsg,5,2,77" sends 5
    /// messages on channel 2 to receiver 77. The count is checked after sending, so an amount of 0
    /// still sends one.
    /// </summary>
    private const string ChatMessages = """
        LuaGC()
        return function(line)
          local pieces = UtilsForUI.StringSplit2(line, ',')
          local amount = tonumber(pieces[2]) or 1
          local channel = tonumber(pieces[3]) or 1
          local receiver = pieces[4] or '0'
          local sender = DataCenter.HeroData:GetRoleId()
          local attachments = {
            { id = 1, atta_type = 9, atta_content = '109460' },
            { id = 2, atta_type = 9, atta_content = '108311' },
            { id = 3, atta_type = 9, atta_content = '107211' },
          }
          local sent = 0
          local timer = TimerForLua()
          timer:BeginTimer(0, 2, function()
            sent = sent + 1
            local text = '获得了[goods_type][goods_type][goods_type](' .. sent .. ')'
            DataCenter.ChatData:SendMessage(channel, text, 1, sender, receiver, '聊天测试', attachments)
            if sent >= amount then timer:StopTimer() end
          end, nil)
        end
        """;

    /// <summary>
    /// Only the number 1 switches it on; other values switch it off.
    /// </summary>
    private const string TowerAuto = """
        LuaGC()
        return function(state) DataCenter.ShiLianTowerData.autoslt = state == 1 end
        """;

    private const string DeleteMail = """
        LuaGC()
        return function(line) DataCenter.MailData:ReqDeleteMail(tonumber(line:match(',(.*)'))) end
        """;

    private const string ShowRankReward = """
        LuaGC()
        return function()
          GameDispatcher:DispatchEvent(WINDOW_EVENT_SHOW_WINDOW, { ModuleId = ModulePanelID.PINGDINGANBANG_REWARD_PANEL })
        end
        """;

    private static void RunScript(string code, object argument)
    {
        // Without a main state the result is null, the pattern below fails, and the command does
        // nothing.
        var answers = LuaScrManager.Instance.GetMainState()?.Run(Encoding.UTF8.GetBytes(code), nameof(TestClientExeCmd));
        if (answers is [Engine.LuaFunction function, ..]) function.Call(argument);
    }
}
