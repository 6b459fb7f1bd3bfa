namespace DAruviva;

/// <summary>Takes the real seconds that its value says, however fast the game runs.</summary>
public abstract class NExcuteTimed : NodeExcuteBase
{
    private float start;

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
