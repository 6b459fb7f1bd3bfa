namespace DAruviva;

/// <summary>Keeps the camera pointed at an actor; with -1 seconds until its branch ends.</summary>
public sealed class NExcuteCamLookAt : NExcuteTimed
{
    private MCNode? target;

    public override void ExcutingLateUpdate(float deltaTime)
    {
        if (target?.root.IfExists() is { } seen) camera.IfExists()?.Object.LookAt(seen.Position);
    }

    protected override void Begin()
    {
        target = node.GetParent().Find(static parent => parent.mcType != NodeType.Camera && parent.root.Exists());
        if (target is null) ExcuteEnd();
        base.Begin();
        if (Seconds == -1) Seconds = float.PositiveInfinity;
    }
}
