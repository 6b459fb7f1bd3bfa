/*
 * Handles the lines that Run did not find as a whole in Commands: it splits them at the commas and
 * looks up the first piece here. The pieces still include the name, so the first argument is at
 * index 1 and a pattern such as [_, var id] means exactly one argument. The actions send messages
 * to the server, raise events for the scripts, set client flags, or hand a script text to
 * RunScript. A line whose name is found here is not passed on to the game master, even if its
 * arguments are rejected.
 */
using System.Globalization;
using System.Text;

/// <summary>
/// Commands whose line holds their arguments: the name comes first, separated by commas. A command without all its arguments does
/// nothing.
/// </summary>
public sealed partial class TestClientExeCmd
{
    private const int MostFashionRequests = 300;
    private const float FashionInterval = 0.2f;
    private const float NormalTalkTime = 999;
    private const float ShortTalkTime = 0.5f;

    /// <summary>
    /// The static lambdas can't capture the component, so Run passes it in; only "upfashion" uses
    /// it, for its field and its routine.
    /// </summary>
    private static readonly Dictionary<string, Action<TestClientExeCmd, string[]>> CmdActions = new()
    {
        ["guide"] = static (_, line) => ChangeGuide(line),
        ["guideupt"] = static (_, line) =>
        {
            if (line is [_, var guide, var node] && IsNumber(guide, out var gid) && IsNumber(node, out var nid))
                SendTos(new m_guide_update_tos { guide = new p_guide_state { gid = gid, nid = nid } });
        },
        ["guideclear"] = static (_, _) => CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_CLEAR),
        ["cit"] = static (_, line) =>
        {
            // The line was split at commas, so neither text can contain one: "cit,ab,abc" compares
            // "ab" with "abc".
            if (line is not [_, var oldText, var newText]) return;
            var change = new Chat.ChatInputText(oldText, newText);
            change.FindChange();
            EngineLog.Info($"-{change.delStr} +{change.addStr}");
        },
        ["showwd"] = static (_, line) =>
        {
            if (line is [_, var panel] && IsNumber(panel, out var id)) ViewTree.ShowView(id);
        },
        ["qdlog"] = static (_, _) => CoreDispatcher.DispatchToLua(CoreEvent.C2L_SAVE_LOG),
        ["qdlogopen"] = static (_, line) =>
        {
            // The number is only checked, then sent on as text: "qdlogopen,abc,1" gives the
            // scripts "abc,1".
            if (line is [_, var text, var number] && IsNumber(number, out int _))
                CoreDispatcher.DispatchToLua(CoreEvent.C2L_QD_LOG, $"{text},{number}");
        },
        ["additems"] = static (_, _) => AddItems(),
        ["addchatmsg"] = static (_, line) => RunScript(ChatMessages, string.Join(',', line)),
        ["clearchatmsg"] = static (_, line) =>
        {
            if (ReadOptional(line, 1) is { } number) CoreDispatcher.DispatchToLua(CoreEvent.C2L_TEST_CHAT_CLEAR_MSG, number);
        },
        ["autotask"] = static (_, line) =>
        {
            // The count of pieces decides, not their content: "autotask" alone switches on with a
            // talk time of 0.5, while one argument of any kind switches off with 999.
            if (line.Length > 2) return;
            ScenesManager.autoDoTask = line.Length == 1;
            ScenesManager.npcTalkTime = line.Length == 1 ? ShortTalkTime : NormalTalkTime;
        },
        ["autoslt"] = static (_, line) =>
            RunScript(TowerAuto, line is [_, var state] ? IsNumber(state, out var number) ? number : 0 : 1),
        ["puremode"] = static (_, line) =>
        {
            // "puremode" and "puremode,1" switch on, 0 and -1 switch off, and other numbers such
            // as 2 change nothing.
            if (ReadOptional(line, 1) is int mode and (1 or 0 or -1)) SetPureMode(mode == 1);
        },
        ["upfashion"] = static (command, line) => command.UpgradeFashion(line),
        ["slt"] = static (_, line) =>
        {
            if (line is [_, var text] && IsNumber(text, out var number))
                CoreDispatcher.DispatchToLua(CoreEvent.C2L_TEST_SHI_LIAN_TOWER, number);
        },
        ["testlog"] = static (_, _) => WriteLongLine(),
        ["deletemail"] = static (_, line) =>
        {
            // The whole line is handed over, because the script itself cuts off the name at the
            // first comma.
            if (line is [_, var mail] && IsNumber(mail, out int _)) RunScript(DeleteMail, string.Join(',', line));
        },
        ["pd"] = static (_, line) => RunScript(ShowRankReward, string.Join(',', line)),
        ["HorseLevel"] = static (_, line) =>
        {
            // Further arguments are ignored, but a level that is no number throws in Number, which
            // also ends the run of the lines after it.
            if (line is [_, var level, ..]) GameQualityManager.Instance.HorseLevel = Number(level);
        },
    };

    /// <summary>Setting it to false ends a running series of requests.</summary>
    private bool upfashion = true;

    /// <summary>
    /// The optional argument, or `missing` without one; null if there are more arguments, or if it is no number.
    /// </summary>
    private static int? ReadOptional(string[] line, int missing) => line switch
    {
        [_] => missing,
        [_, var text] when IsNumber(text, out var number) => number,
        _ => null,
    };

    private static void ChangeGuide(string[] line)
    {
        // "guide" alone stops here, since line[1] would not exist. "guide,-1" is a toggle, so
        // sending it twice restores the flag; other text goes to the scripts unchecked, behind the
        // event and a comma.
        if (line.Length < 2) return;
        switch (line[1])
        {
            case "0":
                CoreDispatcher.DispatchToLua(CoreEvent.C2L_STOP_GUIDE_BY_CMD);
                break;
            case "-1":
                ScenesManager.dontUseGuide = !ScenesManager.dontUseGuide;
                break;
            default:
                CoreDispatcher.DispatchToLua(CoreEvent.C2L_START_GUIDE_BY_CMD, $"{CoreEvent.C2L_START_GUIDE_BY_CMD},{line[1]}");
                break;
        }
    }

    private static void AddItems()
    {
        ReadOnlySpan<(int Count, int[] Items)> gifts =
        [
            (1000000, [3, 4, 5, 6, 8, 15, 52, 53, 54, 55]),
            (990, [110]),
            (99, [111, 112, 113, 141, 142]),
            (100, [90326]),
            (1, [100000, 102231, 102232, 102233]),
            (2, [90226]),
        ];
        // Sends a separate command for each item, 22 in all, the first being "item,3,1000000".
        foreach (var (count, items) in gifts)
            foreach (var item in items) SendToGameMaster(string.Create(CultureInfo.InvariantCulture, $"item,{item},{count}"));
    }

    private static void SetPureMode(bool isOn)
    {
        // Both flags change together, so switching pure mode off also clears a dontUseGuide that
        // "guide,-1" had set.
        ScenesManager.dontUseGuide = ScenesManager.pureMode = isOn;
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_PURE_MODE);
    }

    /// <summary>Tests whether the log accepts a line of any length.</summary>
    private static void WriteLongLine()
    {
        var text = new StringBuilder();
        // The numbers run from 00000 to 65534, each five digits and a comma, so the text has 65535
        // * 6 = 393210 characters; the second log line shows that length for comparison.
        for (var i = 0; i < ushort.MaxValue; i++) text.Append(CultureInfo.InvariantCulture, $"{i:00000},");
        EngineLog.Info(text.ToString());
        EngineLog.Info(text.Length.ToString(CultureInfo.InvariantCulture));
    }

    private void UpgradeFashion(string[] line)
    {
        // "upfashion,2" starts a series; "upfashion" alone or with a number outside 1 to 3 sets
        // the field to false and so stops one.
        upfashion = line.Length > 1 && IsNumber(line[1], out var id) && id is 1 or 2 or 3;
        if (upfashion) StartRoutine(SendFashionRequests(new m_fashion_upgrade_tos { fashion_id = Number(line[1]) }));
    }

    private IEnumerator<Wait> SendFashionRequests(m_fashion_upgrade_tos request)
    {
        // The field is read again before each request, so a stop takes effect after at most one
        // interval. Without a stop, 300 requests at 0.2 seconds take about a minute.
        for (var i = 0; i < MostFashionRequests && upfashion; i++)
        {
            SendTos(request);
            yield return Wait.Seconds(FashionInterval);
        }
    }
}
