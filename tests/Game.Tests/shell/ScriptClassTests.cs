/*
 * Uses the classes of the core from Lua, as the game's scripts do, and compares the results with
 * expected values. Each test calls Start with a script, which may be empty, and then evaluates
 * expressions in it through Value. The expressions in Calls rely on the helper functions in Main,
 * so the two have to be changed together. Other tests cover what scripts must not do: change a
 * copied value in place or use members that are closed to them.
 */
using Engine.Generated;

namespace Game.Tests;

/// <summary>The classes of the core that are open to scripts, used from scripts.</summary>
public sealed class ScriptClassTests : ScriptHostTest
{
    /// <summary>
    /// Each row holds a Lua expression and its expected value. Some show rules that are easy to
    /// miss: ReadInt32 takes the highest byte first, so 0, 0, 1, 2 is 1 * 256 + 2 = 258;
    /// GetValueInList counts from 0, so index 1 of {'a', 'b'} is 'b'; AccumulateValue changes the
    /// caller's own Lua table, where the element at index 1 is shares[2] and becomes 2.5.
    /// IsNowInWeekday gets all seven days, so that the row holds on any day.
    /// </summary>
    public static TheoryData<string, object?> Calls => new()
    {
        { "CoreEvent.C2L_START_GUIDE_BY_CMD .. CoreEvent.FIGHT_MAIN_UI_TIME_STRING", "C2L_START_GUIDE_BY_CMD FIGHT_MAIN_TIME_STRING" },
        { "TimeUtil.GetFormatTimeStr(3599, 'mm:ss')", "59:59" },
        { "TimeUtil.GetDayOfWeek(DateTime(2026, 1, 1))", 4 },
        { "TimeUtil.GetWeekTime(6, 12, 30, 0).Hour", 12 },
        { "TimeUtil.ConvertDateTimeInt(DateTime(2026, 1, 2)) - TimeUtil.ConvertDateTimeInt(DateTime(2026, 1, 1))", 86400 },
        { "TimeUtil.IsNowInWeekday {0, 1, 2, 3, 4, 5, 6}", true },
        { "ColorUtils.Instance:ColorToString(ColorUtils.GetInstance():GetQualityColor(1))", "#FFFFFFFF" },
        { "UtilsExtends.DistanceOnXZ(Vector3(0, 9, 0), Vector3(3, 0, 4))", 5 },
        { "UtilsExtends.DirOnXZ(Vector3(1, 0, 1), Vector3(1, 5, 1), Vector3(0, 7, 0)).y", 7 },
        { "UtilsExtends.NumberCoverter(10000)", "1.0万" },
        { "tostring(select(2, UtilsExtends.IsPosAvailable(Vector3(1, 2, 3))))", "(1, 2, 3)" },
        { "table.concat(Util.ArrayResize({1, 2}, 0, 'c'))", "12c" },
        { "Util.ReadInt32(MemoryStream('\\0\\0\\1\\2'))", 258 },
        { "UDebug.SafeFormat('{0}{1:f1}', 'a', 1.25)", "a1.3" },
        { "(function() local shares = {1, 2} UtilsExtends.AccumulateValue(shares, 1, 0.5) return shares[2] end)()", 2.5 },
        { "FileTools.GetFileExtension('Icon.PNG')", "png" },
        { "written('小狐', Encoding.Unicode)", "小狐" },
        { "cookie('volume', 7)", 7 },
        { "countCalls('TEAM_ADD_MEMBER')", "1 false" },
        { "events('LEVEL', 3, nil, 'x')", "LEVEL 3 nil x" },
        { "chosen(8016)", "8016 0" },
        { "CrossServerManager.GetInstance()", null },
        { "marked('门')", "1门" },
        { "GetValueForLua.GetValueInList({'a', 'b'}, 1)", "b" },
        { "MovieManager() ~= MovieManager.Instance", true },
        { "ScenesManager.WrapGroupToEntityData(1, 1)", null },
        { "(function() ScenesManager.autoDoTask = true return ScenesManager.Instance.autoDoTask end)()", true },
        { "(function() local row = ConfigSerDataChar() row.BodySize = {1, 2} row.key = '7' return row:CopyData().BodySize[2] end)()", 2 },
        { "(function() local row = ConfigSerDataSceneEntity() row.scale = 2 row.Name = '门' return row.Name .. row.scale end)()", "门2" },
        { "(function() local style = p_fashion_style() style.back_mat = 12 return style.back_mat end)()", 12 },
    };

    /// <summary>
    /// The functions here turn several steps into one value that a row can compare.
    /// LuaEventDispatch makes texts of the first four arguments, because table.concat fails on nil.
    /// countCalls dispatches once before and once after removing the listener, so "1 false" proves
    /// that the removal worked. written and cookie delete what they stored, so that nothing stays
    /// behind. marked reads the last element with all.Count - 1, as that list counts from 0. chosen
    /// shows that Clear sets the port back to 0.
    /// </summary>
    private const string Main = """
        local last
        function LuaEventDispatch(...)
          last = {...}
          for i = 1, 4 do last[i] = tostring(last[i]) end
        end

        function events(...)
          CoreDispatcher.DispatchToLua(...)
          return table.concat(last, ' ')
        end

        function countCalls(name)
          local count = 0
          local function listener() count = count + 1 end
          CoreDispatcher.AddEventListener(name, listener)
          CoreDispatcher.Dispatch(name)
          CoreDispatcher.RemoveEventListener(name, listener)
          CoreDispatcher.Dispatch(name)
          return count .. ' ' .. tostring(CoreDispatcher.HasEventListener(name))
        end

        function written(text, encoding)
          local path = os.tmpname()
          FileTools.WriteText(path, text, encoding)
          local content = FileTools.FileToString(path, encoding)
          FileTools.DeleteFile(path)
          return content
        end

        function cookie(key, value)
          CookieUtil.SetIntCookie(key, value)
          value = CookieUtil.GetIntCookie(key)
          CookieUtil.DelCookie(key)
          return value
        end

        function marked(name)
          SceneObject(name).Tag = 'Marked'
          local all = World.FindAllWithTag 'Marked'
          return all.Count .. GetValueForLua.GetValueInList(all, all.Count - 1).Name
        end

        function chosen(port)
          local list = ServerListManager.Instance
          list.selectPort = port
          port = list.selectPort
          list:Clear()
          return port .. ' ' .. list.selectPort
        end
        """;

    [Theory]
    [MemberData(nameof(Calls))]
    public void Scripts_call_the_core(string expression, object? expected)
    {
        Start(Main);
        Assert.Equal(expected, Value(expression));
        // A call may return the right value and still log an error, so the log is checked as well.
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Writing_into_a_copied_value_is_an_error()
    {
        // Index 1 in Lua is index 0 in the core, as the next line shows.
        Start("GlobalData.Datas[1] = '灯鬼' gate = SceneObject '门'");
        Assert.Equal("灯鬼", GlobalData.Datas[0]);
        // LocalPosition hands out a copy, so a change of its x would be lost without a word. It
        // must raise an error instead, whose message shows the assignment of a whole vector.
        Assert.Contains("object.LocalPosition = Vector3(",
            Assert.Throws<LuaException>(() => Value("(function() gate.LocalPosition.x = 5 end)()")).Message);
        // The way that works: copy the vector, change the copy and assign it back.
        Assert.Equal(5, Value("(function() local place = Vector3(gate.LocalPosition) place.x = 5 "
            + "gate.LocalPosition = place return gate.LocalPosition.x end)()"));
    }

    [Fact]
    public void Every_class_can_be_named()
    {
        Start("");
        // Goes through the engine's classes and the game's, so a newly added class is covered
        // without a change here.
        foreach (var one in EngineScripts.All.Classes.Concat(GameScripts.All.Classes))
            Assert.Equal("class " + one.Name, Value($"tostring({one.Name})"));
    }

    /// <summary>
    /// Constructors, methods and properties can all be closed to scripts; each expression must
    /// raise a Lua error and not return nil.
    /// </summary>
    [Theory]
    [InlineData("LoginManager()")]
    [InlineData("TrackingAgent.DumpAll()")]
    [InlineData("Util.IsGeneralType(nil)")]
    [InlineData("ServerListManager.Instance:InitServerlistLoader(nil)")]
    [InlineData("ConfigSerDataChar().Kind")]
    public void Members_that_are_not_for_scripts_cannot_be_used(string expression)
    {
        Start("");
        Assert.Throws<LuaException>(() => Value(expression));
    }

    [Fact]
    public void A_buffer_gives_back_what_was_written()
    {
        // Values are read in the order in which they were written, as the bytes carry no types.
        // The long is passed as text because 9007199254740993 is 2^53 + 1, which a double cannot
        // hold. The string is read with its length of 6, three UTF-8 bytes for each of its two
        // characters. After the last byte IsEnd is still false, and one more ReadByte gives -1.
        Start("""
            local buffer = ByteBuffer()
            buffer:WriteByte(255)
            buffer:WriteShort(-2)
            buffer:WriteShort(65535)
            buffer:WriteInt(-70000)
            buffer:WriteFloat(0.5)
            buffer:WriteLong('9007199254740993')
            buffer:WriteString('小狐')
            buffer:WriteByteArray('\0\1')
            bytes = buffer:ToBytes()
            local read = ByteBuffer(bytes)
            result = table.concat({
              read:ReadByte(), read:ReadShort(), read:ReadUShort(), read:ReadInt(), read:ReadFloat(), read:ReadLong(),
              read:ReadString(6), #read:ReadByteArray(2), tostring(read.IsEnd), read:ReadByte(),
            }, ' ')
            """);
        Assert.Equal("255 -2 65535 -70000 0.5 9007199254740993 小狐 2 false -1", Value("result"));
        // The sum has no room for length prefixes: neither the string nor the byte array writes
        // one.
        Assert.Equal(1 + 2 + 2 + 4 + 4 + 8 + 6 + 2, Value("#bytes"));
        Assert.Contains("text expected, got nil", Assert.Throws<LuaException>(static () => Value("ByteBuffer(nil)")).Message);
    }
}
