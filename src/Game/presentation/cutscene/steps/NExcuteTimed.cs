namespace DAruviva;

/// <summary>Takes the real seconds that its value says, however fast the game runs.</summary>
public abstract class NExcuteTimed : NodeExcuteBase
{
    private float start;
    private float seconds;

    protected bool IsDue => seconds != AtOnce && Clock.RealTime - start >= seconds;

    public override void Excuting(float deltaTime)
    {
        if (IsDue) ExcuteEnd();
    }

    protected override void Begin()
    {
        start = Clock.RealTime;
        seconds = ReadOrEnd(node.value);
    }
}
