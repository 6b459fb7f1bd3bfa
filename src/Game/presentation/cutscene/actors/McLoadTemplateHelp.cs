namespace DAruviva;

/// <summary>An object of a story: a model that appears at its node's position when it has loaded.</summary>
public sealed class McLoadTemplateHelp
{
    /// <param name="path">The model's full path, such as "Prefab/Model/6003".</param>
    public McLoadTemplateHelp(MCNode node, string path, MovieExcute parent)
    {
        var root = parent.AddRoot(node);
        if (ResourceManager.Instance.IsKnown(AssetType.Model, path))
            ResourceManager.Instance.LoadAsset<Template>(AssetType.Model, path, Stand);
        else Stand(null);

        void Stand(Template? template)
        {
            if (template is null) GameLogManager.Instance.LogError(GameLogDefine.Default, $"Load prefab failed : {path}");
            else if (root.Exists()) EngineUtils.Reset(template.Copy(root));
        }
    }
}
