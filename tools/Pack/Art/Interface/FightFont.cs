/*
 * Builds the bitmap font "fight" from table rows. The public Make returns a recipe, whose function
 * reads the rows and passes them to the private Make. That one paints a picture per row, packs
 * them into an atlas and ties the resulting sprites back to their character codes by name.
 */
using Engine;
using GameData;
using Pack.Art.Painting;
using Pack.Bundles;
using Pack.Tables;

namespace Pack.Art.Interface;

/// <summary>
/// The letters of the numbers that rise from hit entities. The table "IconArtfont" lists them: the name of a picture is the
/// letter of its colour, followed by the text that it shows.
/// </summary>
internal static class FightFont
{
    private const int Height = 64;

    private static readonly Dictionary<char, (Color Top, Color Bottom)> Colors = new()
    {
        ['w'] = (Ink.Text, Palette.PaleStone),
        ['r'] = (Color.Parse("#FFB59A"), Ink.Warning),
        ['y'] = (Color.Parse("#FFF0B0"), Color.Parse("#E8872E")),
        ['g'] = (Color.Parse("#DDF5B8"), Color.Parse("#4FA860")),
        ['p'] = (Color.Parse("#EBD3FF"), Color.Parse("#9566CC")),
        ['b'] = (Color.Parse("#DDF3FF"), Color.Parse("#4D92C6")),
    };

    public static BundleRecipe Make(string content)
    {
        var table = Path.Combine(content, "tables", "IconArtfont.txt");
        // The table is read when the recipe's function runs, not when the recipe is created.
        return new BundleRecipe("font/bitmapfont/fight", [table], _ =>
            Make(TablePacker.ReadRows<ConfigSerDataIconArtfont>(table)));
    }

    private static IEnumerable<Asset> Make(IEnumerable<ConfigSerDataIconArtfont> rows)
    {
        var atlas = new Atlas("fight font");
        var codes = new Dictionary<string, int>();
        foreach (var row in rows)
        {
            // At least two characters are needed, the colour letter and some text, since Paint
            // reads the first character of the rest. A bad row stops the build.
            if (row.Pic.Length < 2 || !Colors.TryGetValue(row.Pic[0], out var colors))
            {
                throw new InvalidDataException(
                    $"IconArtfont.txt, row {row.ID}: \"{row.Pic}\" does not begin with the letter of a colour.");
            }
            // Keyed by the picture's name because the sprites are matched by name below; a
            // repeated name would keep the last code.
            codes[row.Pic] = row.Code;
            atlas.Add(row.Pic, Paint(row.Pic[1..], colors.Top, colors.Bottom));
        }
        // The list is used twice, for the letters and for the result. ToList makes both use the
        // same sprite objects.
        var made = atlas.Make().ToList();
        var letters = made.OfType<Sprite>().Select(sprite => new PictureLetter(codes[sprite.Name], sprite));
        return [new Font(letters) { Name = "fight" }, .. made];
    }

    private static Picture Paint(string text, Color top, Color bottom)
    {
        // Words are smaller than digits, and a little apart from them.
        var isWord = text[0] > 'z';
        var (size, margin) = isWord ? (40f, 7f) : (62f, 1f);
        // Advances are measured at size 128 and scaled: a digit with an advance of 64 becomes 31
        // wide at size 62, plus 2 for the margins.
        var width = text.Sum(letter => Font.Standard.Advance(letter, 128)) * size / 128 + 2 * margin;
        var form = Letters.Write(text, width / 2, isWord ? 34 : 35, size).Grown(1.8f);
        return new Picture((int)MathF.Ceiling(width), Height).Fill(form.Grown(3), bottom.Lit(-0.72f))
            .Fill(form, Brush.Down(14, top, 54, bottom));
    }
}
