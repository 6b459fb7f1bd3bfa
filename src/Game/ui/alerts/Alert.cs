namespace com.game.uiBase;

/// <summary>Asks the player something. The box closes itself with its answer, before the answer is told.</summary>
public static class Alert
{
    public delegate void OnOK(object? param);

    public delegate void OnCancel(object? param);

    private const string TemplatePath = "Prefab/UI/Other/AlertBox";

    /// <summary>Every open box holds the template once.</summary>
    internal static string TemplateName => ResourceManager.Instance.GetAssetName(AssetType.UIPrefab, TemplatePath);

    /// <summary>Without captions the buttons say yes and no in the usual words; without a parent the box lies on the alerts' layer.</summary>
    public static AlertController Show(
        string message, OnOK? okFun, OnCancel? cancelFun, object? okParam = null, object? cancleParam = null,
        string? okStr = null, string? cancelStr = null, bool isSingle = false, SceneObject? parentGO = null)
    {
        ResourceManager.Instance.LoadAsset(AssetType.UIPrefab, TemplateName, null);
        var template = ResourceManager.Instance.GetLoadedAsset<Template>(AssetType.UIPrefab, TemplateName)!;
        var box = UtilsForUI.AddChild(parentGO ?? ViewTree.AlertUICanvas, template.Copy());
        // What plays when it is shown began before the box was in its place.
        box.Active = false;
        box.Active = true;
        var controller = box.Add<AlertController>();
        controller.SetData(message, okFun, cancelFun, isSingle, Caption(okStr, "确定"), Caption(cancelStr, "取消"), okParam, cancleParam);
        return controller;
    }

    public static AlertController ShowSingleBtn(string message, OnOK? okFun, string? okStr = null, object? okParam = null) =>
        Show(message, okFun, null, okParam, okStr: okStr, isSingle: true);

    /// <summary>Above loading screens and all other alerts.</summary>
    public static AlertController ShowSysAlertSingle(string message, OnOK? okFun, string? okStr = null) =>
        Show(message, okFun, null, okStr: okStr, isSingle: true, parentGO: ViewTree.SysAlertCanvas);

    private static string Caption(string? wanted, string usual) => string.IsNullOrEmpty(wanted) ? usual : wanted;
}
