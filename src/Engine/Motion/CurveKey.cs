namespace Engine;

/// <summary>A point that a curve passes through, with its slopes before and after it.</summary>
public readonly record struct CurveKey(float Time, float Value, float InSlope = 0, float OutSlope = 0);
