namespace DAruviva;

/// <summary>Shakes the camera about the place where it stands.</summary>
public sealed class NExcuteCamShake : NExcuteTimed
{
    private SceneObject? shaken;
    private Vector3 pivot;
    private float amount;

    public override void Excuting(float deltaTime)
    {
        base.Excuting(deltaTime);
        if (!IsOver) shaken.IfExists()?.LocalPosition = pivot + RandomSource.InsideUnitSphere * amount;
    }

    protected override void Begin()
    {
        shaken = (camera.IfExists() ?? MovieExcute.AnyCamera)?.Object;
        pivot = shaken?.LocalPosition ?? default;
        base.Begin();
        amount = ReadOrEnd(node.value2);
    }

    protected override void Restore() => shaken.IfExists()?.LocalPosition = pivot;
}
