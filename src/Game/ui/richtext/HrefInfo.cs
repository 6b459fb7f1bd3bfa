namespace com.game.uiBase;

/// <summary>A link of a text: which corners of the mesh are its, and where they lie.</summary>
public sealed class HrefInfo
{
    public int startIndex { get; init; }

    public int endIndex { get; init; }

    /// <summary>What a click reports.</summary>
    public string name { get; init; } = "";

    /// <summary>One for each line, in the text's own space.</summary>
    public List<(Vector2 Min, Vector2 Max)> boxes { get; } = [];
}
