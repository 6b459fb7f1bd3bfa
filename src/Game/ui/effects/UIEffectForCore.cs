/// <summary>An effect on the interface, loaded for an owner in the core, who must release it.</summary>
public sealed class UIEffectForCore
{
    private readonly string m_name;
    private Action<SceneObject>? m_callback;
    private LoadState m_state = LoadState.Loading;
    private SceneObject? m_template;

    /// <param name="depth">The sorting order, on the same scale as the interface's layers.</param>
    /// <param name="callback">Called with the effect when it has loaded.</param>
    public UIEffectForCore(string name, int depth, SceneObject parent, Vector3 localPosition, Action<SceneObject>? callback)
    {
        (m_name, m_callback) = (name, callback);
        AddUIEffect(name, depth, parent, localPosition, LoadedUITemplate);
    }

    /// <summary>Does nothing for an empty name.</summary>
    public static void AddUIEffect(
        string name, int depth, SceneObject parent, Vector3 localPosition, Action<SceneObject> completion)
    {
        if (string.IsNullOrEmpty(name)) return;
        var (resources, asset) = (ResourceManager.Instance, AssetNameOf(name));
        // A wrong name in a table must not stop the panel that shows the effect.
        if (resources.IsKnown(AssetType.UIPrefab, asset)) resources.LoadAsset<Template>(AssetType.UIPrefab, asset, Show);
        else Show(null);

        void Show(Template? template)
        {
            if (template is null)
            {
                GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "UI特效的路径：{0}", name);
                return;
            }
            var effect = UtilsForUI.AddChild(parent, template.Copy())!;
            effect.Add<UIDepth>().order = depth;
            effect.LocalPosition = localPosition;
            effect.Active = false;
            effect.Active = true;
            completion(effect);
        }
    }

    public static void RemoveUIEffect(string name)
    {
        if (name.Length > 0) ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, AssetNameOf(name));
    }

    public void DestroyTemplate()
    {
        if (m_state == LoadState.Loaded) m_template.IfExists()?.Destroy();
    }

    /// <summary>Releases the effect's template; the created object stays with its parent.</summary>
    public void UnloadUIEffect()
    {
        if (m_state == LoadState.Loaded) RemoveUIEffect(m_name);
        (m_callback, m_state) = (null, LoadState.Unload);
    }

    private static string AssetNameOf(string name) =>
        ResourceManager.Instance.GetAssetName(AssetType.UIPrefab, $"Prefab/Effect/{name}");

    private void LoadedUITemplate(SceneObject effect)
    {
        if (m_state == LoadState.Unload)
        {
            effect.Destroy();
            RemoveUIEffect(m_name);
        }
        if (m_state != LoadState.Loading) return;
        (m_template, m_state) = (effect, LoadState.Loaded);
        m_callback?.Invoke(effect);
    }
}
