namespace com.game.uiBase;

/// <summary>Asks the player a question. The box closes before the answer's callback is called.</summary>
public static class Alert
{
    public delegate void OnOK(object? param);

    public delegate void OnCancel(object? param);

    private const string TemplatePath = "Prefab/UI/Other/AlertBox";

    /// <summary>The template's asset name. Every open box holds a reference to the template.</summary>
    internal static string TemplateName => ResourceManager.Instance.GetAssetName(AssetType.UIPrefab, TemplatePath);

    /// <summary>Shows a box. Missing captions become "确定" and "取消". Without a parent it lies on the layer of alerts.</summary>
    public static AlertController Show(
        string message, OnOK? okFun, OnCancel? cancelFun, object? okParam = null, object? cancleParam = null,
        string? okStr = null, string? cancelStr = null, bool isSingle = false, SceneObject? parentGO = null)
    {
        ResourceManager.Instance.LoadAsset(AssetType.UIPrefab, TemplateName, null);
        var template = ResourceManager.Instance.GetLoadedAsset<Template>(AssetType.UIPrefab, TemplateName)!;
        var box = UtilsForUI.AddChild(parentGO ?? ViewTree.AlertUICanvas, template.Copy());
        // Activated again, so that its opening effects restart now that it is in its place.
        box.Active = false;
        box.Active = true;
        var controller = box.Add<AlertController>();
        controller.SetData(
            message, okFun, cancelFun, isSingle, Caption(okStr, "确定"), Caption(cancelStr, "取消"), okParam, cancleParam);
        return controller;
    }

    public static AlertController ShowSingleBtn(string message, OnOK? okFun, string? okStr = null, object? okParam = null) =>
        Show(message, okFun, null, okParam, okStr: okStr, isSingle: true);

    /// <summary>Shows a box above loading screens and other alerts.</summary>
    public static AlertController ShowSysAlertSingle(string message, OnOK? okFun, string? okStr = null) =>
        Show(message, okFun, null, okStr: okStr, isSingle: true, parentGO: ViewTree.SysAlertCanvas);

    private static string Caption(string? wanted, string usual) => string.IsNullOrEmpty(wanted) ? usual : wanted;
}
