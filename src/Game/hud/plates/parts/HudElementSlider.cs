using Assets.Scripts.Tools;

namespace UIHud;

/// <summary>The progress of an entity's action. The bar comes from a template that the caller chooses.</summary>
public sealed class HudElementSlider : HudElementBase
{
    private const string UsualPath = "Prefab/UI/Other/NpcProgress";

    private string m_loadedPath = "";

    public void AddSlider(float value, string text, string path)
    {
        if (string.IsNullOrEmpty(path)) path = UsualPath;
        // A wrong path would be released with the part, and that error would keep the entity from being removed.
        if (!ResourceManager.Instance.IsKnown(AssetType.UIPrefab, path)) return;
        if (path != m_loadedPath)
        {
            Forget();
            m_loadedPath = path;
        }
        if (m_elementGo.ChildCount > 0)
        {
            Show(value, text);
            return;
        }
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, path, template =>
        {
            if (template is null || m_loadedPath != path) return;
            // Centred, so that it stays in the middle when the part gets its size.
            UtilsForUI.AddChild(m_elementGo, template.Copy())!.Rect!.AnchoredPosition = Vector2.Zero;
            Show(value, text);
        });
    }

    protected override void Forget()
    {
        foreach (var child in m_elementGo.Children.ToArray()) child.DestroyNow();
        if (m_loadedPath.Length > 0) ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, m_loadedPath);
        m_loadedPath = "";
    }

    private void Show(float value, string text)
    {
        var bar = m_elementGo.Child(0);
        var progress = bar.GetOrAdd<Progress>();
        progress.SetSliderValue(value);
        progress.SetText(text);
        m_elementRect.Size = m_wh = bar.Rect!.Size;
    }
}
