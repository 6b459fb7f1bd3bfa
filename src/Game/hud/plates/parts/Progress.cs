namespace Assets.Scripts.Tools;

/// <summary>A bar over an entity, with a text for its action.</summary>
public sealed class Progress : Component
{
    private UiSlider? m_slider;
    private UiText? m_text;

    public void SetSliderValue(float value) => m_slider?.Value = value;

    public void SetText(string text) => m_text?.Text = text;

    protected override void OnCreate() =>
        (m_slider, m_text) = (Object.Find("Slider")?.Get<UiSlider>(), Object.Find("LblTips")?.Get<UiText>());
}
