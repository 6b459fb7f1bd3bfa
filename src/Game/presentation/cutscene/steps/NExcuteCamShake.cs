/*
 * Moves the camera to a random point around a pivot each frame until the time is up. The static
 * list of running shakes lets a later one take over the pivot of an earlier one instead of an
 * already displaced position.
 */
namespace DAruviva;

/// <summary>Shakes the camera around its position. Shakes at the same time share that position.</summary>
public sealed class NExcuteCamShake : NExcuteTimed
{
    private static readonly List<NExcuteCamShake> running = [];
    private static readonly bool resets = GameReset.Join(running.Clear);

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
        pivot = running.Find(other => other.shaken == shaken)?.pivot ?? shaken?.LocalPosition ?? default;
        // Added only after the search, which would otherwise find this step with its unset pivot,
        // and before the reads, which may end the step and so call Restore.
        running.Add(this);
        base.Begin();
        amount = ReadOrEnd(node.value2);
    }

    protected override void Restore()
    {
        running.Remove(this);
        shaken.IfExists()?.LocalPosition = pivot;
    }
}
