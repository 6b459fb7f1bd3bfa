namespace DAruviva;

/// <summary>Starts a sound. A value that is no number never ends the step, so the player must skip the story.</summary>
public sealed class NExcuteSound(Action<int> play) : NodeExcuteBase
{
    protected override void Begin()
    {
        if (!TryRead(node.value, out int sound)) return;
        play(sound);
        ExcuteEnd();
    }
}
