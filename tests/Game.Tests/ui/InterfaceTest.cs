/*
 * Gives each test a fresh copy of the interface root. The template is read from its text file
 * once, on first use, and shared by the tests of the process; the constructor hands a copy of it
 * to ViewTree. The helpers build images and an alert box and tell which element a touch would hit.
 */
using Engine.Generated;
using Pack.Bundles;
using Pack.Templates;

namespace Game.Tests;

/// <summary>Starts with the interface root of the sample game, without its pictures and fonts.</summary>
public abstract class InterfaceTest : GameTest
{
    protected static readonly Vector2 Middle = Screen.Size / 2;

    /// <summary>
    /// Component kinds and layers are set up before the template is read. Lazy keeps an exception
    /// of this function, so one failure here fails each later test in the same way.
    /// </summary>
    private static readonly Lazy<Template> Root = new(static () =>
    {
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        GameLayer.Configure();
        var file = Path.Combine(PackageFolder.Content, "templates", "Prefab", "UI", "ModulePanel", "UIRootCanvas.json");
        var template = TemplateText.Read(
            file, TemplateParts.Read(ContentFiles.PartsFile(PackageFolder.Content)), new OtherBundles());
        // Sprites and fonts lie in other bundles.
        foreach (var image in template.Root.GetAllBelow<UiImage>(hiddenToo: true)) image.Sprite = null;
        foreach (var text in template.Root.GetAllBelow<UiText>(hiddenToo: true)) text.Font = null;
        return template;
    });

    protected InterfaceTest() => ViewTree.Init(Root.Value.Copy());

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
        // The template outlives the objects it was made from; left in the world, they would be
        // found next to its copies.
        box.DestroyNow();
        return template;
    }

    /// <summary>The name of the element that a touch in the middle of the screen hits.</summary>
    protected static string? TouchedName()
    {
        StepFrames(1);
        return UiEvents.FindAt(Middle)?.Name;
    }
}
