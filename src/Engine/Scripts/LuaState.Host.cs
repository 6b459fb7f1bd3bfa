using System.Runtime.CompilerServices;
using static Engine.LuaApi;

namespace Engine;

/// <summary>Functions of the host for the script side.</summary>
public sealed unsafe partial class LuaState
{
    /// <summary>Objects of unmarked classes can be stored and passed on; callbacks can be called.</summary>
    private static readonly ScriptLibrary BuiltIn = new(
        [
            new ScriptClass("CoreObject", typeof(object), static () => []),
            new ScriptClass("CoreCallback", typeof(Delegate), static () =>
                [new ScriptMember(ScriptMemberKind.Method, "__call", (nint)(delegate*<nint, int>)&CallCallback)]),
            new ScriptClass("CoreArray", typeof(Array), static () =>
            [
                new ScriptMember(ScriptMemberKind.Method, "__index", (nint)(delegate*<nint, int>)&LuaStack.GetItem),
                new ScriptMember(ScriptMemberKind.Method, "__newindex", (nint)(delegate*<nint, int>)&LuaStack.SetItem),
                new ScriptMember(ScriptMemberKind.Method, "__len", (nint)(delegate*<nint, int>)&LuaStack.CountItems),
            ]),
        ],
        [new ScriptCallback(typeof(Action), static f => new Action(f.Call),
            static (_, callback) => { ((Action)callback)(); return 0; })]);

    private static void PushHostFunctions(nint L)
    {
        lua_createtable(L, 0, 8);
        Add("read", &ReadScript);
        Add("know", &DescribeClass);
        Add("log", &WriteLog);
        Add("report", &ReportError);
        Add("text", &DescribeObject);
        Add("convert", &Convert);
        Add("fail", &FastCall.Raise);
        Add("need_room", &NeedRoom);
        Add("items", &LuaStack.CopyItems);

        void Add(string name, delegate*<nint, int> code)
        {
            LuaStack.Push(L, name);
            PushMember(L, (nint)code);
            lua_rawset(L, -3);
        }
    }

    private static int ReadScript(nint L)
    {
        if (Live.readScript(LuaStack.ReadText(L, 1)!) is not { } code) return 0;
        LuaStack.Push(L, code.AsSpan());
        return 1;
    }

    private static int DescribeClass(nint L)
    {
        LuaStack.Push(L, Live.classes.Know(L, LuaStack.ReadText(L, 1)!));
        return 1;
    }

    private static int WriteLog(nint L)
    {
        if (IsPrinting) EngineLog.Info(LuaStack.ReadText(L, 1)!);
        return 0;
    }

    private static int ReportError(nint L)
    {
        EngineLog.Error(LuaStack.ReadText(L, 1)!);
        return 0;
    }

    /// <summary>
    /// Converts arguments for fast members, which accept the same values for texts and numbers as other members. Takes the value,
    /// the expected type, the member's name and the argument's number; returns the value or an error.
    /// </summary>
    private static int Convert(nint L)
    {
        try
        {
            if (LuaStack.ReadText(L, 2) == "text") LuaStack.Push(L, LuaStack.ReadText(L, 1));
            else LuaStack.Push(L, LuaStack.Read<double>(L, 1));
            return 1;
        }
        catch (ScriptArgumentException wrong)
        {
            var number = LuaStack.Read<int>(L, 4);
            lua_pushnil(L);
            var error = new ScriptArgumentException(wrong.Message, number);
            LuaStack.Push(L, error.Describe(LuaStack.ReadText(L, 3)!, Math.Min(number, 1)));
            return 2;
        }
    }

    /// <summary>Raises an error before the native stack overflows, which would end the process.</summary>
    private static int NeedRoom(nint L) => RuntimeHelpers.TryEnsureSufficientExecutionStack() ? 0
        : throw new ScriptArgumentException("stack overflow");

    private static int DescribeObject(nint L)
    {
        LuaStack.Push(L, LuaStack.ReadObject(L, 1)?.ToString());
        return 1;
    }

    private static int CallCallback(nint L)
    {
        var callback = LuaStack.Self<Delegate>(L);
        return Live.FindCallback(callback.GetType()).Call(L, callback);
    }
}
