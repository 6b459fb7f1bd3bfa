namespace Engine;

/// <summary>A random value between two bounds, drawn anew at each use.</summary>
public readonly record struct Spread(float Low, float High)
{
    public float Next() => Low == High ? Low : RandomSource.Range(Low, High);

    public static implicit operator Spread(float value) => new(value, value);

    public static Spread operator *(Spread spread, float factor) => new(spread.Low * factor, spread.High * factor);
}
