/// <summary>The point that the camera follows: the main target, or a point between it and a second target.</summary>
public sealed class CameraMonoFollow : Component
{
    private const float goldencut = 0.618f;
    private const float moveDamping = 10;

    public SceneObject? mainTrans { get; set; }

    public SceneObject? subTrans { get; set; }

    public Vector3 curOffset { get; private set; }

    protected override void OnLateStep()
    {
        if (mainTrans.IfExists() is not { } main) return;
        var target = subTrans.IfExists() ?? main;
        var offset = (main.Position - target.Position) * new Vector3(goldencut, 0, goldencut);
        curOffset = Vector3.Lerp(curOffset, offset, Math.Min(moveDamping * Clock.FrameTime, 1));
        Object.Position = target.Position + curOffset;
    }
}
