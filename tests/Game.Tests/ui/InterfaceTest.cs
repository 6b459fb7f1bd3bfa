using System.Numerics;
using com.game.uiBase;
using Engine;
using Engine.Generated;
using GameCore.LayerExt;
using Pack.Bundles;
using Pack.Templates;

namespace Game.Tests;

/// <summary>Begins with the interface's root as the sample game has it, without its pictures.</summary>
public abstract class InterfaceTest : GameTest
{
    protected static readonly Vector2 Middle = Screen.Size / 2;

    private static readonly Lazy<Template> Root = new(static () =>
    {
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        GameLayer.Configure();
        var file = Path.Combine(PackageFolder.Content, "templates", "Prefab", "UI", "ModulePanel", "UIRootCanvas.json");
        return TemplateText.Read(file, TemplateParts.Read(ContentFiles.PartsFile(PackageFolder.Content)), new OtherBundles());
    });

    protected InterfaceTest()
    {
        var root = Root.Value.Copy();
        // The pictures lie in other bundles.
        foreach (var image in root.GetAllBelow<UiImage>(hiddenToo: true)) image.Sprite = null;
        ViewTree.Init(root);
    }

    protected static UiImage AddImage(SceneObject parent, string name) => new SceneObject(name, parent).Add<UiImage>();

    protected static Template MakeAlertBox()
    {
        var box = new SceneObject("AlertBox");
        box.Add<UiRect>().Fill();
        AddImage(box, "mask").Rect.Fill();
        new SceneObject("Msg", box).Add<UiText>();
        var buttons = new SceneObject("BtnGrid", box);
        foreach (var name in (string[])["Btn_Ok", "Btn_Cancle"])
        {
            var button = AddImage(buttons, name).Object.Add<UiButton>();
            new SceneObject("Text", button.Object).Add<UiText>();
        }
        var template = new Template(box) { Name = "AlertBox" };
        box.DestroyNow();
        return template;
    }

    /// <summary>What a finger meets in the middle of the screen.</summary>
    protected static string? TouchedName()
    {
        StepFrames(1);
        return UiEvents.FindAt(Middle)?.Name;
    }
}
