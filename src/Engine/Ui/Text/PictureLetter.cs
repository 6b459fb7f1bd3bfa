/*
 * Pairs a character code with its sprite; Font leaves out entries without an existing picture.
 */
namespace Engine;

/// <summary>A character and its picture.</summary>
[Stored]
public sealed partial class PictureLetter
{
    public PictureLetter() { }

    public PictureLetter(int character, Sprite picture) => (Character, Picture) = (character, picture);

    [Stored] public int Character { get; set; }

    [Stored] public Sprite? Picture { get; set; }
}
