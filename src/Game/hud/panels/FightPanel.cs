/// <summary>A panel made from a template. If it is released before the template has loaded, it never appears.</summary>
internal sealed class FightPanel(string url)
{
    private int m_request;
    private bool m_holdsTemplate;

    public SceneObject? sceneObject { get; private set; }

    private string AssetName => ResourceManager.Instance.GetAssetName(AssetType.UIPrefab, url);

    /// <param name="findParent">Called when the template has loaded; if it returns null, there is no panel.</param>
    public void Load(Func<SceneObject?> findParent, Action<SceneObject> completed)
    {
        var request = ++m_request;
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, AssetName, template =>
        {
            if (template is null) return;
            if (request != m_request || findParent().IfExists() is not { } parent)
            {
                Unload();
                return;
            }
            m_holdsTemplate = true;
            sceneObject = UtilsForUI.AddPanel(parent, template.Copy());
            completed(sceneObject);
        });
    }

    public void Destroy()
    {
        m_request++;
        if (sceneObject.Exists())
        {
            // Hidden at once, so that none of its components starts in this frame.
            sceneObject.Active = false;
            sceneObject.Destroy();
        }
        sceneObject = null;
        if (!m_holdsTemplate) return;
        m_holdsTemplate = false;
        Unload();
    }

    private void Unload() => ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, AssetName);
}
