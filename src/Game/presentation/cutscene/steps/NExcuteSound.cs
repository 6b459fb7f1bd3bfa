namespace DAruviva;

/// <summary>Begins a sound. What is no number begins none, and the player has to skip the story.</summary>
public sealed class NExcuteSound(Action<int> play) : NodeExcuteBase
{
    protected override void Begin()
    {
        if (!TryRead(node.value, out int sound)) return;
        play(sound);
        ExcuteEnd();
    }
}
