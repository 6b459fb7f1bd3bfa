namespace DAruviva;

/// <summary>Lets the picture turn white.</summary>
public sealed class NExcuteFade : NodeExcuteBase
{
    protected override void Begin()
    {
        var seconds = ReadOrEnd(node.value);
        if (!IsOver) CameraFade.StartAlphaFade(Color.White, isFadeIn: false, seconds, OnFadeFinish: ExcuteEnd);
    }

    protected override void Restore() => CameraFade.Die();
}
