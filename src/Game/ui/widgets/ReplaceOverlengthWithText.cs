namespace com.game.uiBase;

/// <summary>Shortens a text that is too long for its element, and ends it with another text.</summary>
[ForScripts]
public sealed partial class ReplaceOverlengthWithText : Component
{
    [Stored] public string replaceStr = "...";
    [Stored] public UiText? textCom;

    private string? orgText;

    /// <summary>The element's width for which the text was shortened.</summary>
    private float fittedWidth;

    public void SetText(string text)
    {
        (orgText, fittedWidth) = (text, textCom!.Rect.Width);
        var (settings, width) = (textCom.Settings, 0);
        var (last, end) = (0, 0);
        foreach (var character in text.EnumerateRunes())
        {
            width += settings.Font.Advance(character.Value, settings.Size, settings.Style);
            if (width > settings.Room.X)
            {
                // The last character that fits makes room for the other text.
                textCom.Text = text[..last] + replaceStr;
                return;
            }
            (last, end) = (end, end + character.Utf16SequenceLength);
        }
        textCom.Text = text;
    }

    protected override void OnCreate() => textCom ??= Object.GetOrAdd<UiText>();

    /// <summary>The rows of lists and layout groups only get their width when they have been filled.</summary>
    protected override void OnStep()
    {
        if (orgText is not null && textCom.Exists() && textCom.Rect.Width != fittedWidth) SetText(orgText);
    }
}
