/// <summary>An effect that is on only while both the player's settings and the scene enable it.</summary>
/// <param name="changed">Called when one of the two changes.</param>
/// <param name="enable">The setting's value until the player's settings are known.</param>
internal sealed class RenderSwitch(Action changed, bool enable = false)
{
    /// <summary>The player's setting.</summary>
    public bool Enable
    {
        get;
        set => Change(ref field, value);
    } = enable;

    /// <summary>The scene's setting.</summary>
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
