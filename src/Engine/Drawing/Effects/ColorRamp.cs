namespace Engine;

/// <summary>A colour at a share of the way, 0 to 1.</summary>
public readonly record struct ColorKey(float At, Color Color);

/// <summary>Colours that run into each other along a way or a life. Without keys it is white.</summary>
[Stored]
public sealed partial class ColorRamp
{
    public ColorRamp() { }

    public ColorRamp(params ColorKey[] keys) => Keys = keys;

    /// <summary>From one colour to another, evenly.</summary>
    public ColorRamp(Color from, Color to) => Keys = [new ColorKey(0, from), new ColorKey(1, to)];

    /// <summary>In their order along the way.</summary>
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
