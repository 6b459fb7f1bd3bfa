namespace com.game.uiBase;

/// <summary>Shortens a text that is too long for its element, and ends it with another text.</summary>
[ForScripts]
public sealed partial class ReplaceOverlengthWithText : Component
{
    [Stored] public string replaceStr = "...";
    [Stored] public UiText? textCom;

    public void SetText(string text)
    {
        var count = FittingCount(text);
        textCom!.Text = count == text.Length ? text : text[..Math.Max(count - 1, 0)] + replaceStr;
    }

    protected override void OnCreate() => textCom ??= Object.GetOrAdd<UiText>();

    /// <summary>The number of characters that fit.</summary>
    private int FittingCount(string text)
    {
        var (settings, width) = (textCom!.Settings, 0);
        for (var i = 0; i < text.Length; i++)
        {
            width += settings.Font.Advance(text[i], settings.Size, settings.Style);
            if (width > settings.Room.X) return i;
        }
        return text.Length;
    }
}
