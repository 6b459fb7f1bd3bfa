namespace Engine;

/// <summary>A colour at a position from 0 to 1.</summary>
public readonly record struct ColorKey(float At, Color Color);

/// <summary>Colours that blend into each other, along a path or a particle's life. White without keys.</summary>
[Stored]
public sealed partial class ColorRamp
{
    public ColorRamp() { }

    public ColorRamp(params ColorKey[] keys) => Keys = keys;

    /// <summary>An even blend from one colour to another.</summary>
    public ColorRamp(Color from, Color to) => Keys = [new ColorKey(0, from), new ColorKey(1, to)];

    /// <summary>Sorted by position.</summary>
    [Stored] public ColorKey[] Keys { get; set; } = [];

    public Color Evaluate(float share)
    {
        var keys = Keys;
        if (keys.Length == 0) return Color.White;
        if (!(share > keys[0].At)) return keys[0].Color;
        for (var i = 1; i < keys.Length; i++)
        {
            if (share > keys[i].At) continue;
            return Color.Lerp(keys[i - 1].Color, keys[i].Color, (share - keys[i - 1].At) / (keys[i].At - keys[i - 1].At));
        }
        return keys[^1].Color;
    }
}
