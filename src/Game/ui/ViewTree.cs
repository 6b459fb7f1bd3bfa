/*
 * Builds the interface's layers below one root and hands out their canvases and masks. `Init` must
 * run first, because it sets the root under which new canvases are placed and picks up the parts
 * that the template already holds, such as the canvas of the toasts. After that, reading a
 * property is enough: `Canvas` or `Mask` returns the cached object if it still exists and
 * otherwise creates it, stretches it over its parent and caches it. The state is static, so every
 * caller shares the same layers.
 */
namespace com.game.uiBase;

/// <summary>
/// The root of the interface with its layers. A layer's canvas is created when it is first requested. The layers' order alone
/// decides what is drawn on top and which element gets a touch.
/// </summary>
[ForScripts]
public class ViewTree
{
    /// <summary>The depth of the layers from `SecondUICanvas` on.</summary>
    private const int OffsetZ = -500;
    private const float MaskAlpha = 0.5f;

    /// <summary>
    /// This and the next four fields stay null until `Init` fills them from the root. They are not
    /// created on request like the canvases below.
    /// </summary>
    public static SceneObject? UIRootCanvas;
    public static Camera? UICamera;
    public static SceneObject? QuickTipsCanvas;
    public static SceneObject? QuickTipsMask;
    public static SceneObject? HudCanvas;

    /// <summary>
    /// Caches behind the properties. A cached object may have been destroyed in the meantime, so
    /// the properties check it through `IfExists` and do not merely compare it with null.
    /// </summary>
    private static SceneObject? _mainUICanvas;
    private static SceneObject? _firstUICanvas;
    private static SceneObject? _secondUICanvas;
    private static SceneObject? _thirdUICanvas;
    private static SceneObject? _alertUICanvas;
    private static SceneObject? _loadingUICanvas;
    private static SceneObject? _sysAlertCanvas;
    private static SceneObject? _guideUICanvas;
    private static SceneObject? _importantEntityUICanvas;
    private static SceneObject? _firstUIMask;
    private static SceneObject? _secondUIMask;
    private static SceneObject? _alertUIMask;
    private static SceneObject? _clickUIMask;
    private static SceneObject? _importantEntityUIMask;

    public static SceneObject MainUICanvas => Canvas(ref _mainUICanvas, "MainUICanvas", ViewLayers.MainBaseLayer, 0);

    public static SceneObject FirstUICanvas => Canvas(ref _firstUICanvas, "FirstUICanvas", ViewLayers.FirstBaseLayer, 0);

    public static SceneObject SecondUICanvas =>
        Canvas(ref _secondUICanvas, "SecondUICanvas", ViewLayers.SecondBaseLayer, OffsetZ);

    public static SceneObject ThirdUICanvas => Canvas(ref _thirdUICanvas, "ThirdUICanvas", ViewLayers.ThirdBaseLayer, OffsetZ);

    public static SceneObject AlertUICanvas => Canvas(ref _alertUICanvas, "AlertUICanvas", ViewLayers.AlertBaseLayer, OffsetZ);

    /// <summary>The canvas of the loading panels.</summary>
    public static SceneObject LoadingMaskCanvas =>
        Canvas(ref _loadingUICanvas, "LoadingUICanvas", ViewLayers.MaskLoadingBaseLayer, OffsetZ);

    public static SceneObject SysAlertCanvas =>
        Canvas(ref _sysAlertCanvas, "SysAlertCanvas", ViewLayers.SysAlertgBaseLayer, OffsetZ);

    public static SceneObject GuideUICanvas => Canvas(ref _guideUICanvas, "GuideUICanvas", ViewLayers.GuideBaseLayer, OffsetZ);

    public static SceneObject ImportantEntityUICanvas =>
        Canvas(ref _importantEntityUICanvas, "ImportantEntityUICanvas", ViewLayers.ImportantEntityBaseLayer, OffsetZ);

    /// <summary>
    /// The canvas is an argument and is therefore evaluated before `Mask` runs: reading a mask also
    /// creates its canvas if that is missing.
    /// </summary>
    public static SceneObject FirstUIMask => Mask(ref _firstUIMask, "FirstUIMask", FirstUICanvas, MaskAlpha);

    public static SceneObject SecondUIMask => Mask(ref _secondUIMask, "SecondUIMask", SecondUICanvas, MaskAlpha);

    public static SceneObject AlertUIMask => Mask(ref _alertUIMask, "AlertUIMask", AlertUICanvas, MaskAlpha);

    /// <summary>Blocks touches without darkening the screen.</summary>
    public static SceneObject ClickUIMask => Mask(ref _clickUIMask, "ClickMask", AlertUICanvas, 0);

    public static SceneObject ImportantEntityUIMask =>
        Mask(ref _importantEntityUIMask, "ImportantEntityUIMask", ImportantEntityUICanvas, 0);

    /// <summary>Sets the root, a copy of the template; the layers are added to it later.</summary>
    public static void Init(SceneObject root)
    {
        UIRootCanvas = root;
        // The camera's and the toasts' objects must exist in the root, as their results are used
        // at once. "UIHudCanvas" may be absent, which leaves `HudCanvas` null.
        UICamera = root.Find("UICamera")!.Get<Camera>();
        QuickTipsCanvas = root.Find("QuickTipsCanvas")!;
        QuickTipsMask = QuickTipsCanvas.Find("Mask");
        HudCanvas = root.Find("UIHudCanvas");
        // The template already has this canvas, so its order is set here and not in
        // `CreateCavans`. With 50 it lies above alerts (40) and below loading panels (60).
        var tips = QuickTipsCanvas.Get<Canvas>()!;
        tips.HasOwnOrder = true;
        tips.SortingOrder = (int)ViewLayers.QuickTipsBaseLayer;
    }

    /// <summary>Shows or hides the whole interface.</summary>
    public static void Show(bool isShow)
    {
        if (UIRootCanvas is not null) UIRootCanvas.Active = isShow;
    }

    /// <summary>
    /// Hiding goes through the property too, so a call with false creates a missing mask and then
    /// deactivates it. The next three methods work the same way.
    /// </summary>
    public static void ShowFirstUIMask(bool isShow) => FirstUIMask.Active = isShow;

    public static void ShowSecondUIMask(bool isShow) => SecondUIMask.Active = isShow;

    public static void ShowAlertUIMask(bool isShow) => AlertUIMask.Active = isShow;

    public static void SetClickMask(bool isShow) => ClickUIMask.Active = isShow;

    /// <summary>
    /// Unlike the other masks, this one comes from the template and is not created here, so `Init`
    /// must have found it.
    /// </summary>
    public static void ShowQuickTipsMask(bool isShow) => QuickTipsMask!.Active = isShow;

    /// <summary>Tells the scripts to open a panel.</summary>
    public static void ShowView(int panelId) => CoreDispatcher.DispatchToLua(CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW, panelId);

    /// <summary>Tells the scripts to close a panel.</summary>
    public static void CloseView(int panelId) => CoreDispatcher.DispatchToLua(CoreEvent.C2L_WINDOW_EVENT_CLOSE_WINDOW, panelId);

    public static void ClearImportantEntityUI()
    {
        // The mask is a child of the canvas, so it is destroyed first. With both fields null, the
        // next request builds a new canvas or mask.
        _importantEntityUIMask?.Destroy();
        _importantEntityUICanvas?.Destroy();
        _importantEntityUIMask = _importantEntityUICanvas = null;
    }

    private static SceneObject Canvas(ref SceneObject? canvas, string name, ViewLayers viewLayer, int posZ) =>
        canvas.IfExists() ?? (canvas = CreateCavans(name, viewLayer, posZ));

    private static SceneObject Mask(ref SceneObject? mask, string name, SceneObject parent, float alpha) =>
        mask.IfExists() ?? (mask = CreateMask(name, parent, alpha));

    private static SceneObject CreateCavans(string name, ViewLayers viewLayer, int posZ)
    {
        var canvas = CreateStretched(name, UIRootCanvas!);
        // Set only after `CreateStretched`, because adding the canvas to the root moves it to the
        // root's centre and would discard an earlier depth.
        canvas.LocalPosition = new Vector3(0, 0, posZ);
        var layer = canvas.Add<Canvas>();
        layer.HasOwnOrder = true;
        layer.SortingOrder = (int)viewLayer;
        canvas.Add<UiRaycaster>();
        return canvas;
    }

    /// <summary>
    /// A new mask takes the first place among its siblings. `AlertUIMask` and `ClickUIMask` share a
    /// canvas, so the one created later lies below the other.
    /// </summary>
    private static SceneObject CreateMask(string name, SceneObject parent, float alpha)
    {
        var mask = CreateStretched(name, parent);
        // The mask lies below every panel of its layer.
        mask.SiblingIndex = 0;
        // An alpha of 0.5 gives half-transparent black. With alpha 0 the image can't be seen but
        // still covers the layer.
        mask.Add<UiImage>().Color = new Color(0, 0, 0, alpha);
        return mask;
    }

    private static SceneObject CreateStretched(string name, SceneObject parent)
    {
        var made = new SceneObject(name);
        // The rect must be there before `AddPanel`, which skips the stretching for an object
        // without one.
        made.Add<UiRect>();
        return UtilsForUI.AddPanel(parent, made);
    }
}
