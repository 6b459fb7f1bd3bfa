namespace DAruviva;

/// <summary>Fades the picture to white. Fades at the same time share one white, which disappears with the last of them.</summary>
public sealed class NExcuteFade : NodeExcuteBase
{
    private static readonly bool resets = GameReset.Join(static () => running = 0);
    private static int running;

    private float left;

    public override void Excuting(float deltaTime)
    {
        left -= deltaTime;
        if (left <= 0) ExcuteEnd();
    }

    protected override void Begin()
    {
        running++;
        left = ReadOrEnd(node.value);
        if (left <= 0) ExcuteEnd();
        else if (running == 1) CameraFade.StartAlphaFade(Color.White, isFadeIn: false, left);
    }

    protected override void Restore()
    {
        if (--running == 0) CameraFade.Die();
    }
}
