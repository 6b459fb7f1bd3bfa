namespace Engine;

[ForScripts]
public sealed class UiButton : UiControl, IPointerClick, ISubmit
{
    /// <summary>Called in order; set it to null to remove all listeners.</summary>
    public Action? Clicked { get; set; }

    /// <summary>Clicks the button if it can be used.</summary>
    public void Click()
    {
        if (IsUsable) Listeners.Call(Clicked);
    }

    public void OnPointerClick(PointerEvent e) => Click();

    public void OnSubmit(UiEvent e) => Click();
}
