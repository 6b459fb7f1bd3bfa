using System.Diagnostics.CodeAnalysis;
using Lui;

namespace com.game.uiBase;

/// <summary>Interface helpers for panels of the core and of the scripts.</summary>
[ForScripts]
public static partial class UtilsForUI
{
    private static SceneObject? m_Recycle;

    /// <summary>Moves the child to the parent's centre, with no rotation, scale 1 and the parent's layer.</summary>
    [return: NotNullIfNotNull(nameof(child))]
    public static SceneObject? AddChild(SceneObject? parent, SceneObject? child)
    {
        if (!parent.Exists() || child is null) return child;
        child.SetParent(parent, keepWorldPose: false);
        EngineUtils.Reset(child);
        EngineUtils.SetLayerRecursively(child, parent.Layer);
        return child;
    }

    /// <summary>Adds a panel to the parent and stretches it over the whole parent.</summary>
    [return: NotNullIfNotNull(nameof(panel))]
    public static SceneObject? AddPanel(SceneObject? parent, SceneObject? panel)
    {
        AddChild(parent, panel);
        panel?.Rect?.Fill();
        return panel;
    }

    /// <summary>Copies an object; the copy lies in the centre of the same parent.</summary>
    public static SceneObject? CopySceneObject(SceneObject? source) => AddChild(source?.Parent, source?.Copy(source.Parent));

    /// <summary>Moves an object below the scene's object "Recycle", if there is one.</summary>
    public static SceneObject? RecycleSceneObject(SceneObject? sceneObject)
    {
        m_Recycle = m_Recycle.IfExists() ?? World.Find("Recycle");
        return AddChild(m_Recycle, sceneObject);
    }

    public static SceneObject? GetChildObject(SceneObject? parent, string path) => parent?.Find(path);

    /// <summary>Finds an active object of the scene by name or path.</summary>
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

    /// <summary>The canvas of the layer that holds an object, given the object's path from the interface's root.</summary>
    public static Canvas? GetCanvas(string path) =>
        path.Split('/') is [_, var layer, ..] ? World.Find($"UIRootCanvas/{layer}")?.Get<Canvas>() : null;

    public static SceneObject? GetElementSceneObject(ElementList list, int index) => list.elementList![index] as SceneObject;

    [NotForScripts]
    public static T? GetElementComponent<T>(ElementList list, int index) where T : class =>
        GetElementSceneObject(list, index)?.Get<T>();

    /// <summary>Sets the font and sprites that rich texts use.</summary>
    public static void InitLRichText()
    {
        var resources = ResourceManager.Instance;
        var font = resources.GetAssetName(AssetType.FontSystem, "MainFont");
        // A package without a font of its own uses the system's font.
        var key = (font + ResURL.AB_EXTENSION).ToLowerInvariant();
        var isPacked = ResURL.IsResInApk(key) || ResURL.IsResInUpgradeFolder(key);
        LRichText.DefaultFont = null;
        if (isPacked) resources.LoadAsset<Font>(AssetType.FontSystem, font, static loaded => LRichText.DefaultFont = loaded);
        if (LRichText.DefaultFont is { } own) Font.Standard = own;
        LRichText.SetSpriteAction = SpriteManager.Instance.SetImage;
        LRichText.GetSpriteSizeFunc = SpriteManager.Instance.GetSpriteSize;
    }
}
