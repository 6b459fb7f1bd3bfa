/// <summary>On the image that shows a panel's figure: tells the scripts when it becomes visible.</summary>
public sealed class UIModelImage : Component
{
    protected override void OnEnable() => CoreDispatcher.DispatchToLua(CoreEvent.ENABLE_UI_MODEL_RAWIMAGE);

    protected override void OnDisable() => CoreDispatcher.DispatchToLua(CoreEvent.DISABLE_UI_MODEL_RAWIMAGE);
}
