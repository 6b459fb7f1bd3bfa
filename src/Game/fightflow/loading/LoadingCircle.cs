/// <summary>A turning wheel that asks the player to wait. It hides its parent when the wait becomes too long.</summary>
public sealed class LoadingCircle : Component
{
    private const float RadiansPerSecond = -5;
    private const float LongestSeconds = 6;

    /// <summary>Seconds for which the parent has been shown.</summary>
    private float m_fLoadingTime;

    protected override void OnDisable() => m_fLoadingTime = 0;

    protected override void OnStep()
    {
        Object.LocalRotation *= Quaternion.CreateFromAxisAngle(Vector3.UnitZ, RadiansPerSecond * Clock.FrameTime);
        m_fLoadingTime += Clock.FrameTime;
        if (m_fLoadingTime >= LongestSeconds) Object.Parent?.Active = false;
    }
}
