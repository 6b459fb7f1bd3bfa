using System.Text;
using Engine.Generated;

namespace Game.Tests.Ui;

/// <summary>Runs scripts. Their function writer(name) makes a listener that records its calls.</summary>
public abstract class PanelTest : InterfaceTest
{
    private readonly LuaState scripts = new(static _ => null);

    protected PanelTest()
    {
        scripts.Use(EngineScripts.All);
        scripts.Use(GameScripts.All);
        Run("""
            calls = {}
            function writer(name)
              return function(...)
                local words = { name }
                for i = 1, select('#', ...) do
                  local value = select(i, ...)
                  words[#words + 1] = type(value) == 'userdata' and getmetatable(value) or tostring(value)
                end
                calls[#calls + 1] = table.concat(words, ' ')
              end
            end
            function setGlobal(name, value) _G[name] = value end
            """);
    }

    public override void Dispose()
    {
        scripts.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected object?[] Run(string code) => scripts.Run(Encoding.UTF8.GetBytes(code), "test");

    /// <summary>The calls that the listeners have recorded since the last time.</summary>
    protected string TakeCalls() => (string)Run("local all = table.concat(calls, ', ') calls = {} return all")[0]!;

    /// <summary>Sets a global variable of the scripts.</summary>
    protected void SetGlobal(string name, object value) => scripts.TryCall("setGlobal", [name, value], out _);

    /// <summary>An image in the middle of the screen; scripts have it as the global variable of its name.</summary>
    protected SceneObject AddTarget(string name)
    {
        var target = AddImage(ViewTree.FirstUICanvas, name).Object;
        SetGlobal(name, target);
        return target;
    }

    protected static void Tap()
    {
        Input.Tap(Middle);
        StepFrames(2);
    }

    /// <summary>How many functions and tables of the scripts the core still holds once all garbage is gone.</summary>
    protected int CountHeldByCore()
    {
        for (var i = 0; i < 4; i++)
        {
            scripts.CollectAll();
            GC.Collect();
            GC.WaitForPendingFinalizers();
            scripts.Collect();
        }
        return scripts.ReferenceCount;
    }
}
