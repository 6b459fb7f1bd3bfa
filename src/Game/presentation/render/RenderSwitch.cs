/// <summary>Something that shows only while the player's quality and the scene both ask for it.</summary>
/// <param name="changed">Called when one of the two was switched over.</param>
/// <param name="enable">What holds until the player's quality is known.</param>
internal sealed class RenderSwitch(Action changed, bool enable = false)
{
    /// <summary>The player's side.</summary>
    public bool Enable
    {
        get;
        set => Change(ref field, value);
    } = enable;

    /// <summary>The scene's side.</summary>
    public bool Open
    {
        get;
        set => Change(ref field, value);
    }

    public bool IsOn => Enable && Open;

    private void Change(ref bool side, bool value)
    {
        if (side == value) return;
        side = value;
        changed();
    }
}
