namespace com.game.uiBase;

/// <summary>Shortens a text that is too long for its element, and ends it with another text.</summary>
[ForScripts]
public sealed partial class ReplaceOverlengthWithText : Component
{
    [Stored] public string replaceStr = "...";
    [Stored] public UiText? textCom;

    private string orgText = "";
    private string? shownText;

    /// <summary>The element's width for which the text was shortened.</summary>
    private float fittedWidth;

    public void SetText(string text)
    {
        (orgText, fittedWidth) = (text, textCom!.Rect.Width);
        textCom.Text = shownText = Shorten(text);
    }

    protected override void OnCreate() => textCom ??= Object.GetOrAdd<UiText>();

    /// <summary>The rows of lists and layout groups only get their width when they have been filled.</summary>
    protected override void OnStep()
    {
        // Other code may have written another text.
        if (!textCom.Exists() || textCom.Rect.Width == fittedWidth || textCom.Text != shownText) return;
        // A layout may leave a shortened text only the room that it needs.
        if (textCom.Rect.Width < fittedWidth && Shorten(shownText) == shownText) fittedWidth = textCom.Rect.Width;
        else SetText(orgText);
    }

    private string Shorten(string text)
    {
        var (settings, width) = (textCom!.Settings, 0);
        var (last, end) = (0, 0);
        foreach (var character in text.EnumerateRunes())
        {
            width += settings.Font.Advance(character.Value, settings.Size, settings.Style);
            // The last character that fits makes room for the other text.
            if (width > settings.Room.X) return text[..last] + replaceStr;
            (last, end) = (end, end + character.Utf16SequenceLength);
        }
        return text;
    }
}
