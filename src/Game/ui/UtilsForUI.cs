using System.Diagnostics.CodeAnalysis;
using Lui;

namespace com.game.uiBase;

/// <summary>Small operations on the interface for the core's panels and the scripts'.</summary>
[ForScripts]
public static partial class UtilsForUI
{
    private static SceneObject? m_Recycle;

    /// <summary>Puts the child into the parent's middle, unturned, unscaled and on its layer.</summary>
    [return: NotNullIfNotNull(nameof(child))]
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? child)
    {
        if (parent is null || child is null) return child;
        child.SetParent(parent, keepWorldPose: false);
        EngineUtils.Reset(child);
        EngineUtils.SetLayerRecursively(child, parent.Layer);
        return child;
    }

    /// <summary>Puts a panel below the parent and stretches it over all of it.</summary>
    [return: NotNullIfNotNull(nameof(panel))]
    public static SceneObject? AddPanel(SceneObject? parent, SceneObject? panel)
    {
        AddChild(parent, panel);
        panel?.Rect?.Fill();
        return panel;
    }

    /// <summary>The copy lies in the middle of the original's parent.</summary>
    public static SceneObject? CopySceneObject(SceneObject? source) => AddChild(source?.Parent, source?.Copy(source.Parent));

    /// <summary>Puts an object away below the scene's "Recycle", if there is one.</summary>
    public static SceneObject? RecycleSceneObject(SceneObject? sceneObject)
    {
        m_Recycle = m_Recycle.IfExists() ?? World.Find("Recycle");
        return AddChild(m_Recycle, sceneObject);
    }

    public static SceneObject? GetChildObject(SceneObject? parent, string path) => parent?.Find(path);

    /// <summary>An active object of the scene by its name or path.</summary>
    public static SceneObject? GetChildObjectInRoot(string path) => World.Find(path);

    public static void RemoveAllChildren(SceneObject sceneObject)
    {
        try
        {
            foreach (var child in sceneObject.Children.ToArray()) child.Destroy();
        }
        catch (Exception exception)
        {
            GameLogManager.Instance.LogError(GameLogDefine.Default, $"{exception.Message}\n{exception.StackTrace}");
        }
    }

    /// <summary>The layer on which an object lies, by the object's path from the interface's root.</summary>
    public static Canvas? GetCanvas(string path) =>
        path.Split('/') is [_, var layer, ..] ? World.Find($"UIRootCanvas/{layer}")?.Get<Canvas>() : null;

    public static SceneObject? GetElementSceneObject(ElementList list, int index) => list.elementList![index] as SceneObject;

    [NotForScripts]
    public static T? GetElementComponent<T>(ElementList list, int index) where T : class =>
        GetElementSceneObject(list, index)?.Get<T>();

    /// <summary>Tells rich texts where their letters and pictures come from. All texts share the letters of the game's font from now on.</summary>
    public static void InitLRichText()
    {
        var resources = ResourceManager.Instance;
        var font = resources.GetAssetName(AssetType.FontSystem, "MainFont");
        // A package without a font of its own uses the system's.
        var key = (font + ResURL.AB_EXTENSION).ToLowerInvariant();
        var isPacked = ResURL.IsResInApk(key) || ResURL.IsResInUpgradeFolder(key);
        LRichText.DefaultFont = null;
        if (isPacked) resources.LoadAsset<Font>(AssetType.FontSystem, font, static loaded => LRichText.DefaultFont = loaded);
        if (LRichText.DefaultFont is { } own) Font.Standard = own;
        LRichText.SetSpriteAction = SpriteManager.Instance.SetImage;
        LRichText.GetSpriteSizeFunc = SpriteManager.Instance.GetSpriteSize;
    }
}
