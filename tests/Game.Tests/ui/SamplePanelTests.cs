using com.game.uiBase;
using Engine;
using GameLoad;

namespace Game.Tests.Ui;

/// <summary>What the sample game's panels stand on.</summary>
public sealed class SamplePanelTests : ScriptHostTest
{
    private const string Key = "prefab/ui/modulepanel/bagpanel.bdlpack";

    private static int HeldTemplates => ResourceManager.Instance.GetAssetReferencedCount(AssetType.UIPrefab, "Prefab/UI/ModulePanel/BagPanel");

    [Fact]
    public void A_panel_that_fails_to_open_leaves_nothing_and_opens_later()
    {
        ViewTree.UIRootCanvas = new SceneObject("UIRootCanvas").Add<Canvas>().Object;
        var stored = new SceneObject("BagPanel");
        stored.Add<UiRect>();
        new SceneObject("BtnClose", stored).Add<UiButton>();
        var template = new Template(stored) { Name = "BagPanel" };
        stored.DestroyNow();
        Start("""
            local Panel = require 'base.Panel'
            Panels = require 'base.Panels'
            local Bag = Panel.class 'BagPanel'
            function Bag:opened() self:onClick('BtnClose', self[action]) end
            Panels.register(1, Bag)
            """, Script("Panel"), Script("Panels"), Script("Events"));
        Package.Add(Key, template).Damage(Key);
        AssertFails("no template BagPanel");
        Package.Add(Key, template);
        AssertFails("nothing to do for BtnClose");

        Value("rawset(_G, 'action', 'close')");
        Value("Panels.show(1)");
        Assert.Equal(1, HeldTemplates);
        World.Find("BagPanel/BtnClose")!.Get<UiButton>()!.Click();
        AssertClosed();
    }

    private static void AssertFails(string problem)
    {
        Assert.Contains(problem, (string)Value("select(2, pcall(Panels.show, 1))")!);
        AssertClosed();
    }

    private static void AssertClosed()
    {
        StepFrames(1);
        Assert.Equal((null, true, null), (World.Find("BagPanel"), HeldTemplates <= 0, Value("Panels.find(1)")));
    }

    private static (string, string) Script(string name)
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(at!.FullName, "content", "scripts"))) at = at.Parent;
        return (name + ".lua", File.ReadAllText(Path.Combine(at.FullName, "content/scripts/base", name + ".lua")));
    }
}
