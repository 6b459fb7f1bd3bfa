namespace Engine;

/// <summary>The look of a widget of the developer tools. Sizes of 0 depend on the text.</summary>
public sealed record ToolStyle
{
    public static readonly ToolStyle Standard = new();

    public int FontSize { get; init; } = 20;

    public Color Color { get; init; } = Color.Parse("#F4EEDD");

    public Color Background { get; init; } = Color.Parse("#2B3650E8");

    public bool IsBold { get; init; }

    /// <summary>Whether lines are broken at the available width.</summary>
    public bool Wraps { get; init; }

    public float Width { get; init; }

    public float LeastWidth { get; init; }

    public float Height { get; init; }

    /// <summary>Whether a widget in a column is as wide as its area.</summary>
    public bool FillsWidth { get; init; }
}
