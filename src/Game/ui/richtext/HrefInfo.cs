namespace com.game.uiBase;

/// <summary>A link in a text: its corners in the mesh, and its position.</summary>
public sealed class HrefInfo
{
    public int startIndex { get; init; }

    public int endIndex { get; init; }

    /// <summary>The text that a click reports.</summary>
    public string name { get; init; } = "";

    /// <summary>One box for each line, in the text's own space.</summary>
    public List<(Vector2 Min, Vector2 Max)> boxes { get; } = [];
}
