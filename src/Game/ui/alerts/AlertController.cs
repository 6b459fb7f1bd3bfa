/*
 * Runs one alert box from its creation to its answer. `Alert.Show` adds this component to a copy
 * of the template and then calls `SetData`, which relies on the parts that `OnCreate` has found. A
 * click on either button closes the box through `DestroySelf` and then calls the stored callback,
 * if there is one.
 */
namespace com.game.uiBase;

/// <summary>One open alert box.</summary>
public sealed class AlertController : Component
{
    private UiButton _okBtn = null!;
    private UiButton _cancleBtn = null!;
    private UiText _lblMsg = null!;
    private UiText _lblOk = null!;
    private UiText _lblCancle = null!;
    private Alert.OnOK? _mOkAction;
    private Alert.OnCancel? _mCancleAction;
    private object? _okParam;
    private object? _cancleParam;

    public void SetData(
        string msg, Alert.OnOK? okAction, Alert.OnCancel? cancleAction, bool isSingle, string okStr, string cancleStr,
        object? okParam, object? cancleParam)
    {
        (_lblMsg.Text, _lblOk.Text) = (msg, okStr);
        (_mOkAction, _okParam) = (okAction, okParam);
        // A box with a single button keeps no cancel callback or parameter, so those arguments are
        // ignored.
        if (isSingle)
        {
            _cancleBtn.Object.Active = false;
            return;
        }
        _lblCancle.Text = cancleStr;
        (_mCancleAction, _cancleParam) = (cancleAction, cancleParam);
    }

    public void OnClickOnBtn()
    {
        DestroySelf();
        _mOkAction?.Invoke(_okParam);
    }

    public void OnClickCancleBtn()
    {
        DestroySelf();
        _mCancleAction?.Invoke(_cancleParam);
    }

    public void DestroySelf()
    {
        // A second call ends here, so the reference to the template that `Alert.Show` took for
        // this box is given back only once.
        if (Object.IsDestroyed) return;
        Object.Destroy();
        ResourceManager.Instance.UnloadAsset(AssetType.UIPrefab, Alert.TemplateName);
    }

    protected override void OnCreate()
    {
        // The paths must match the template's hierarchy, because `Part` doesn't handle a missing
        // object.
        _okBtn = Part<UiButton>("BtnGrid/Btn_Ok");
        _cancleBtn = Part<UiButton>("BtnGrid/Btn_Cancle");
        _lblMsg = Part<UiText>("Msg");
        _lblOk = Part<UiText>("BtnGrid/Btn_Ok/Text");
        _lblCancle = Part<UiText>("BtnGrid/Btn_Cancle/Text");
        _okBtn.Clicked += OnClickOnBtn;
        _cancleBtn.Clicked += OnClickCancleBtn;
    }

    private T Part<T>(string path) where T : Component => Object.Find(path)!.Get<T>()!;
}
