using System.Numerics;

namespace Engine;

/// <summary>How a text is laid out.</summary>
public record struct TextSettings()
{
    public Font Font { get; set; } = Font.Standard;

    public int Size { get; set; } = 24;

    public FontStyle Style { get; set; }

    public Color Color { get; set; } = Color.White;

    /// <summary>Whether colour, size, bold, slant and picture tags are obeyed and hidden.</summary>
    public bool ReadsTags { get; set; }

    /// <summary>From line to line, as a share of the font's own distance.</summary>
    public float LineSpacing { get; set; } = 1;

    public Alignment Alignment { get; set; }

    /// <summary>Breaks lines at the room's width.</summary>
    public bool Wraps { get; set; }

    /// <summary>Leaves out the lines that the room has no height for.</summary>
    public bool CutsOff { get; set; }

    /// <summary>Takes the largest size between these two that fits into the room; 0 for the one given.</summary>
    public int SmallestFit { get; set; }

    public int LargestFit { get; set; }

    public Vector2 Room { get; set; }
}
