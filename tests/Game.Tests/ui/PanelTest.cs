using System.Text;
using Engine.Generated;

namespace Game.Tests.Ui;

/// <summary>Has scripts that write what they hear.</summary>
public abstract class PanelTest : InterfaceTest
{
    private readonly LuaState scripts = new(static _ => null);

    protected PanelTest()
    {
        scripts.Use(EngineScripts.All);
        scripts.Use(GameScripts.All);
        Run("""
            heard = {}
            function writer(name)
              return function(...)
                local words = { name }
                for i = 1, select('#', ...) do
                  local value = select(i, ...)
                  words[#words + 1] = type(value) == 'userdata' and getmetatable(value) or tostring(value)
                end
                heard[#heard + 1] = table.concat(words, ' ')
              end
            end
            function know(name, value) _G[name] = value end
            """);
    }

    public override void Dispose()
    {
        scripts.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    protected object?[] Run(string code) => scripts.Run(Encoding.UTF8.GetBytes(code), "test");

    /// <summary>What the scripts heard since the last question.</summary>
    protected string Heard() => (string)Run("local all = table.concat(heard, ', ') heard = {} return all")[0]!;

    /// <summary>Gives the scripts a global value.</summary>
    protected void Tell(string name, object value) => scripts.TryCall("know", [name, value], out _);

    /// <summary>An image in the middle of the screen, known to the scripts by its name.</summary>
    protected SceneObject AddTarget(string name)
    {
        var target = AddImage(ViewTree.FirstUICanvas, name).Object;
        Tell(name, target);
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
