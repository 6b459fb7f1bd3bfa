/// <summary>Helpers for the scripts: templates and assets by name, texts, entities, and leaving the game.</summary>
[ForScripts]
public static class LuaExtendLib
{
    private const int RestartDelay = 1000;

    /// <summary>Passes a panel's template to the function before the call returns; the script makes the copy.</summary>
    public static void DownLoadPanel(string panelName, LuaFunction luaFunc) =>
        DownLoadResourcesForLua(StringUtils.CombineString(ResURL.DIR_UI_PREFAB, "/ModulePanel/", panelName), luaFunc);

    public static void DownLoadResourcesForLua(string? rawName, LuaFunction luaFunc)
    {
        if (string.IsNullOrEmpty(rawName)) return;
        var resources = ResourceManager.Instance;
        resources.LoadAsset<Template>(AssetType.UIPrefab, resources.GetAssetName(AssetType.UIPrefab, rawName), template =>
        {
            if (template is not null) luaFunc.Call(template);
        });
    }

    /// <summary>A template that is already loaded.</summary>
    public static Template? DownLoadUnitForLua(string? assetName) => string.IsNullOrEmpty(assetName) ? null
        : ResourceManager.Instance.GetLoadedAsset<Template>(AssetType.UIPrefab, assetName);

    public static void UnloadAsset(string assetName) => ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, assetName);

    /// <summary>Replaces {0}, {1} and so on by the table's values.</summary>
    public static string StringFormat(string format, LuaTable? values) =>
        values is null ? format : string.Format(NumberText.Provider, format, values.ToArray());

    public static EntityBase? GetEntity(long gid) => EntityManager.Instance.GetUpdateEntity(gid);

    /// <summary>Asks the player before leaving the game; with a channel, the channel decides.</summary>
    public static void ExitApp()
    {
        if (GameDefine.IsSdk) SDKHandler.Instance.ExitSDK("exitCallback");
        else ExitQuestion.Ask(GameWindow.AskToClose);
    }

    public static void ExitAppByKick() => GameWindow.AskToClose();

    public static void RestartApp() => NativeFunctionTool.Instance.Restart(RestartDelay);
}
