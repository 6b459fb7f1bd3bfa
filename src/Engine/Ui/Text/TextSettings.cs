using System.Numerics;

namespace Engine;

/// <summary>How a text is laid out.</summary>
public record struct TextSettings()
{
    public Font Font { get; set; } = Font.Standard;

    public int Size { get; set; } = 24;

    public FontStyle Style { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Whether tags for colour, size, bold, italics and pictures are applied and hidden.</summary>
    public bool ReadsTags { get; set; }

    /// <summary>The distance between lines, as a fraction of the font's own.</summary>
    public float LineSpacing { get; set; } = 1;

    public Alignment Alignment { get; set; }

    /// <summary>Whether lines are broken at the room's width.</summary>
    public bool Wraps { get; set; }

    /// <summary>Whether lines are left out for which the room is too low.</summary>
    public bool CutsOff { get; set; }

    /// <summary>The range for the largest size with which the text fits into the room; 0 to use `Size`.</summary>
    public int SmallestFit { get; set; }

    public int LargestFit { get; set; }

    public Vector2 Room { get; set; }
}
