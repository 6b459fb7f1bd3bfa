namespace com.game.uiBase;

/// <summary>Ends a text with something else where it is too long for its element.</summary>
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

    /// <summary>How many characters there is room for.</summary>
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
