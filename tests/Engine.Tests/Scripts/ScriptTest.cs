/*
 * Gives each script test a Lua state with the generated bindings of the engine and of the tests,
 * and short ways to run code in it.
 */
using System.Text;
using Engine.Generated;

namespace Engine.Tests;

/// <summary>Has a script state of its own, with the scripts that a test gives it.</summary>
public abstract class ScriptTest : WorldTest
{
    protected ScriptTest()
    {
        // Scripts is searched when a module is asked for, so a test can add scripts after
        // construction. An unknown name gives null.
        State = new LuaState(name => Scripts.TryGetValue(name, out var code) ? Encoding.UTF8.GetBytes(code) : null);
        State.Use(EngineScripts.All);
        State.Use(EngineTestsScripts.All);
    }

    protected Dictionary<string, string> Scripts { get; } = [];

    protected LuaState State { get; }

    public override void Dispose()
    {
        // Some tests dispose of State themselves, so this may be the second call.
        State.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected object?[] Run(string code) => State.Run(Encoding.UTF8.GetBytes(code), "test");

    /// <summary>
    /// Further results are dropped, and no result looks the same as nil: both give null.
    /// </summary>
    protected object? Value(string expression) => Run("return " + expression) is [var first, ..] ? first : null;
}
