using com.game.uiBase;
using GameLoad;

namespace Tours.Scenes;

/// <summary>The interface's templates one at a time, filled as the game fills them, under the real root canvas.</summary>
internal static class PanelScene
{
    private static readonly Dictionary<string, Action<SceneObject>> Panels = new()
    {
        ["Other/AlertBox"] = static box => Write(box, "Msg", "网络异常，与伺服器断开连接！"),
        ["ModulePanel/LoadingPanel"] = static panel =>
        {
            // As the panel's own code sizes and fills it.
            var back = panel.Find("Center/Bg")!.Rect!;
            back.Size = new Vector2(Screen.Width, Screen.Width / 1.779f);
            var bar = back.Object.Find("ProgressBar")!;
            bar.Get<UiImage>()!.FillAmount = 0.62f;
            bar.Find("ProgressLight")!.Rect!.AnchoredPosition = new Vector2(bar.Rect!.Width * 0.62f, 0);
            Write(panel, "Center/TxtTip", "翻滚可以躲开石狮子的扑击。");
        },
    };

    /// <summary>A scene for each panel, by the template's own name.</summary>
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
        Panels.Select(static panel => KeyValuePair.Create(Path.GetFileName(panel.Key), () => Build(panel.Key, panel.Value)));

    /// <summary>The real root canvas over a piece of ground.</summary>
    public static void OpenRoot()
    {
        SampleGame.Open();
        TestScenes.AddGround();
        TestScenes.AddCamera(Vector3.Zero).LayerMask = ~(1u << Layers.Find("UI"));
        ViewTree.Init(Copy("ModulePanel/UIRootCanvas"));
    }

    private static void Build(string panel, Action<SceneObject> fill)
    {
        OpenRoot();
        fill(UtilsForUI.AddPanel(ViewTree.FirstUICanvas, Copy(panel)));
    }

    /// <summary>A copy of a template below "Prefab/UI".</summary>
    public static SceneObject Copy(string panel)
    {
        SceneObject? copy = null;
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, "Prefab/UI/" + panel, template => copy = template!.Copy());
        return copy!;
    }

    private static void Write(SceneObject panel, string path, string text) => panel.Find(path)!.Get<UiText>()!.Text = text;
}
