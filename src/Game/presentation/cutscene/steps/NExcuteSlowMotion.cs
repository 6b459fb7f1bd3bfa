namespace DAruviva;

/// <summary>Changes the time scale.</summary>
public sealed class NExcuteSlowMotion : NExcuteTimed
{
    private float scale;

    public override void Excuting(float deltaTime)
    {
        base.Excuting(deltaTime);
        if (!IsOver) Clock.TimeScale = scale;
    }

    protected override void Begin()
    {
        base.Begin();
        scale = ReadOrEnd(node.value2);
    }

    /// <summary>Other running steps set their own time scale again in the next frame.</summary>
    protected override void Restore() => Clock.TimeScale = CTimerManager.GetInstance()?.OwnTimeScale ?? 1;
}
