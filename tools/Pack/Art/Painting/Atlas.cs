using System.Numerics;
using Engine;

namespace Pack.Art.Painting;

/// <summary>Packs many pictures into one texture, with a sprite for each.</summary>
internal sealed class Atlas(string name)
{
    private const int Width = 1024;
    private const int Gap = 2;

    private readonly List<(string Name, Picture Picture, Vector4 Border)> pictures = [];

    /// <param name="border">The width of the border that isn't stretched when a sliced image is.</param>
    public Atlas Add(string spriteName, Picture picture, float border = 0)
    {
        pictures.Add((spriteName, picture, new Vector4(border)));
        return this;
    }

    /// <summary>The texture first, then the sprites.</summary>
    public IEnumerable<Asset> Make()
    {
        var places = new Dictionary<string, (int X, int Y)>();
        var (x, y, shelf) = (Gap, Gap, 0);
        foreach (var (spriteName, picture, _) in pictures.OrderByDescending(static p => p.Picture.Height))
        {
            if (x + picture.Width + Gap > Width) (x, y, shelf) = (Gap, y + shelf + Gap, 0);
            places[spriteName] = (x, y);
            x += picture.Width + Gap;
            shelf = Math.Max(shelf, picture.Height);
        }
        var sheet = new Picture(Width, (y + shelf + Gap + 3) / 4 * 4);
        foreach (var (spriteName, picture, _) in pictures) PlaceWithRim(sheet, picture, places[spriteName]);
        var texture = sheet.ToTexture(name + " atlas");
        yield return texture;
        foreach (var (spriteName, picture, border) in pictures)
        {
            var (left, top) = places[spriteName];
            yield return new Sprite(texture, new Vector2(left, sheet.Height - top - picture.Height),
                new Vector2(picture.Width, picture.Height))
            {
                Name = spriteName,
                Border = border,
            };
        }
    }

    /// <summary>Repeats the outermost pixels once, so that full edges stay full when the sprite is stretched.</summary>
    private static void PlaceWithRim(Picture sheet, Picture picture, (int X, int Y) at)
    {
        for (var y = -1; y <= picture.Height; y++)
            for (var x = -1; x <= picture.Width; x++)
                sheet[at.X + x, at.Y + y] = picture[Math.Clamp(x, 0, picture.Width - 1), Math.Clamp(y, 0, picture.Height - 1)];
    }
}
