using System.Numerics;
using System.Text;
using Engine;
using Engine.Generated;

namespace Game.Tests.Ui;

/// <summary>A canvas over the whole screen with its camera and a finger, and scripts that write what they hear.</summary>
public abstract class PanelTest : GameTest
{
    private readonly LuaState scripts = new(static _ => null);
    private readonly SceneObject canvas;

    protected PanelTest()
    {
        var camera = new SceneObject("camera") { LocalPosition = new Vector3(0, 0, -1000) }.Add<Camera>();
        (camera.IsOrthographic, camera.Near, camera.Far) = (true, 1, 3000);
        canvas = new SceneObject("canvas");
        canvas.Add<Canvas>().Camera = camera;
        canvas.Add<UiRaycaster>();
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

    /// <summary>An image of 100 by 100 units in the lower left corner, known to the scripts by its name.</summary>
    protected SceneObject AddImage(string name)
    {
        var rect = new SceneObject(name, canvas).Add<UiRect>();
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Vector2.Zero, Vector2.Zero, Vector2.Zero);
        rect.SizeOffset = new Vector2(100);
        rect.Object.Add<UiImage>();
        Tell(name, rect.Object);
        return rect.Object;
    }

    protected static void Tap()
    {
        Input.TouchAt(new Vector2(50));
        StepFrames(1);
        Input.Lift();
        StepFrames(1);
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
