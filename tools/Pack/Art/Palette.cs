using Engine;

namespace Pack.Art;

/// <summary>The colours of the whole game. Nothing is pure black or pure white.</summary>
internal static class Palette
{
    public static readonly Color Stone = Color.Parse("#6F7B86");
    public static readonly Color PaleStone = Color.Parse("#9AA4AA");
    public static readonly Color DarkStone = Color.Parse("#4E5963");
    public static readonly Color Moss = Color.Parse("#6E8F5A");
    public static readonly Color Leaf = Color.Parse("#86A85C");
    public static readonly Color Bamboo = Color.Parse("#8FAE62");
    public static readonly Color Wood = Color.Parse("#8A5A3C");
    public static readonly Color DarkWood = Color.Parse("#5E3F2E");
    public static readonly Color Lantern = Color.Parse("#D9512C");
    /// <summary>The paper of lanterns: surfaces of exactly this colour glow in pictures and on maps.</summary>
    public static readonly Color LanternPaper = Lantern.Shaded(1.15f);
    public static readonly Color Water = Color.Parse("#4D8FA6");
    public static readonly Color Skin = Color.Parse("#E8B894");
    public static readonly Color Gold = Color.Parse("#D9B66A");
    public static readonly Color Plaster = Color.Parse("#D8D2C4");
    public static readonly Color Tile = Color.Parse("#46545F");
    public static readonly Color Hair = Color.Parse("#2C2A33");
    public static readonly Color Cloth = Color.Parse("#3F6F8C");
    public static readonly Color Jade = Color.Parse("#3FA384");

    /// <summary>The colour, a little lighter or darker, so that neighbouring facets differ.</summary>
    public static Color Shaded(this Color color, float by) => new(color.R * by, color.G * by, color.B * by, color.A);
}
