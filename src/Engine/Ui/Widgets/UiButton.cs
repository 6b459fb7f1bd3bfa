namespace Engine;

[ForScripts]
public sealed class UiButton : UiControl, IPointerClick, ISubmit
{
    /// <summary>Called in order; set it to null to drop all listeners.</summary>
    public Action? Clicked { get; set; }

    /// <summary>What a click does, when the button can be used.</summary>
    public void Click()
    {
        if (IsUsable) Listeners.Call(Clicked);
    }

    public void OnPointerClick(PointerEvent e) => Click();

    public void OnSubmit(UiEvent e) => Click();
}
