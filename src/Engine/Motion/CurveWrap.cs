namespace Engine;

/// <summary>The values of a curve before its first key and after its last one.</summary>
public enum CurveWrap
{
    Clamp,
    Loop,
    PingPong,
}
