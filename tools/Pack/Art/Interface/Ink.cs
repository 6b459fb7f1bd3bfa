using Engine;

namespace Pack.Art.Interface;

/// <summary>The colours of panels, buttons and icons.</summary>
internal static class Ink
{
    public static readonly Color Panel = Color.Parse("#1B2230F0");
    public static readonly Color Deep = Color.Parse("#0E131D");
    public static readonly Color Text = Color.Parse("#F4EEDD");
    public static readonly Color Gold = Palette.Gold;
    public static readonly Color Jade = Palette.Jade;
    public static readonly Color Warning = Color.Parse("#C8553D");
    public static readonly Color Quiet = Color.Parse("#4E5963");

    /// <summary>By the element's number in the skill tables: none, poison, fire, ice, lightning.</summary>
    public static readonly Color[] Elements =
    [
        Color.Parse("#7FA9B8"), Color.Parse("#7DB04A"), Color.Parse("#E0662F"), Color.Parse("#5FA8DC"), Color.Parse("#9C86E0"),
    ];

    /// <summary>By quality, from common to rare.</summary>
    public static readonly Color[] Qualities =
    [
        Color.Parse("#8B9299"), Color.Parse("#6E9F5A"), Color.Parse("#4D8FC6"), Color.Parse("#9A6CC8"), Color.Parse("#DE9A3C"),
    ];

    public static Color Faded(this Color color, float alpha) => color with { A = color.A * alpha };

    public static Color Lit(this Color color, float by) =>
        Color.Lerp(color, by > 0 ? Text : Deep, Math.Abs(by)) with { A = color.A };
}
