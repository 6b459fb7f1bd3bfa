namespace Engine;

/// <summary>How a widget of the developer tools looks. Sizes of 0 follow the text.</summary>
public sealed record ToolStyle
{
    public static readonly ToolStyle Standard = new();

    public int FontSize { get; init; } = 20;

    public Color Color { get; init; } = Color.Parse("#F4EEDD");

    public Color Background { get; init; } = Color.Parse("#2B3650E8");

    public bool IsBold { get; init; }

    /// <summary>Breaks lines at the width that there is.</summary>
    public bool Wraps { get; init; }

    public float Width { get; init; }

    public float LeastWidth { get; init; }

    public float Height { get; init; }

    /// <summary>As wide as the room, in a column.</summary>
    public bool FillsWidth { get; init; }
}
