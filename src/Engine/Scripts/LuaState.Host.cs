using System.Runtime.CompilerServices;
using static Engine.LuaApi;

namespace Engine;

/// <summary>What the script side asks of the host itself.</summary>
public sealed unsafe partial class LuaState
{
    /// <summary>Objects whose class has no mark can be held and handed on; callbacks can be called.</summary>
    private static readonly ScriptLibrary BuiltIn = new(
        [
            new ScriptClass("CoreObject", typeof(object), static () => []),
            new ScriptClass("CoreCallback", typeof(Delegate), static () =>
                [new ScriptMember(ScriptMemberKind.Method, "__call", (nint)(delegate*<nint, int>)&CallCallback)]),
        ],
        [new ScriptCallback(typeof(Action), static f => new Action(f.Call), static (_, callback) => { ((Action)callback)(); return 0; })]);

    private static void PushHostFunctions(nint L)
    {
        lua_createtable(L, 0, 8);
        Add("read", &ReadScript);
        Add("know", &KnowClass);
        Add("log", &WriteLog);
        Add("report", &ReportError);
        Add("text", &DescribeObject);
        Add("to_text", &ConvertToText);
        Add("fail", &FastCall.Raise);
        Add("need_room", &NeedRoom);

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

    private static int KnowClass(nint L)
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

    /// <summary>For members of the fast road, which take the same values for a text as the others.</summary>
    private static int ConvertToText(nint L)
    {
        LuaStack.Push(L, LuaStack.ReadText(L, 1));
        return 1;
    }

    /// <summary>Raises an error before the native stack ends, which would end the process.</summary>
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
