namespace DAruviva;

/// <summary>Runs for the real seconds in the node's value, at any time scale.</summary>
public abstract class NExcuteTimed : NodeExcuteBase
{
    private double start;

    protected float Seconds { get; set; }

    public override void Excuting(float deltaTime)
    {
        if (Clock.RealTime - start >= Seconds) ExcuteEnd();
    }

    protected override void Begin()
    {
        start = Clock.RealTime;
        Seconds = ReadOrEnd(node.value);
    }
}
