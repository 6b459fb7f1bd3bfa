/*
 * Pairs the text and the optional sprite for a drop-down's caption; the rows of its list take the
 * text alone.
 */
namespace Engine;

/// <summary>An option of a drop-down.</summary>
[Stored]
[ForScripts]
public sealed partial class DropDownOption
{
    public DropDownOption() { }

    public DropDownOption(string text, Sprite? sprite = null) => (Text, Sprite) = (text, sprite);

    [Stored] public string Text { get; set; } = "";

    [Stored] public Sprite? Sprite { get; set; }
}
