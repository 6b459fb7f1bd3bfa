/// <summary>Receives the result of sharing through the platform.</summary>
public sealed partial class NativeFunctionToolCb : Component
{
    [TextOperation]
    public void shareCallBack(string result)
    {
        GameLogManager.Instance.Log(GameLogDefine.Default, "shareCallBack result:" + result);
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_SHARE_CB, result);
    }
}
