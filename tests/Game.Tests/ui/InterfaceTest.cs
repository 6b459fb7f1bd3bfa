using System.Numerics;
using com.game.uiBase;
using Engine;

namespace Game.Tests;

/// <summary>Begins with the interface's root, made of its bare parts.</summary>
public abstract class InterfaceTest : GameTest
{
    protected static readonly Vector2 Middle = Screen.Size / 2;

    protected InterfaceTest()
    {
        var root = new SceneObject("UIRootCanvas").Add<Canvas>();
        var camera = new SceneObject("UICamera", root.Object) { Position = new Vector3(0, 0, -1000) }.Add<Camera>();
        (camera.IsOrthographic, camera.Near, camera.Far) = (true, -1, 3000);
        root.Camera = camera;
        var tips = AddCanvas("QuickTipsCanvas");
        AddImage(tips, "Mask").Rect.Fill();
        tips.Find("Mask")!.Active = false;
        AddCanvas("UIHudCanvas");
        ViewTree.Init(root.Object);

        SceneObject AddCanvas(string name)
        {
            var canvas = new SceneObject(name, root.Object).Add<Canvas>();
            canvas.Object.Add<UiRaycaster>();
            canvas.Object.Rect!.Fill();
            return canvas.Object;
        }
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
