/*
 * Gets through its stages over several frames: find the animator, start the animation on the story
 * layer, then wait for its end. A vanished actor or a missing layer ends the step.
 */
namespace DAruviva;

/// <summary>Plays an animation of one actor, once.</summary>
public sealed class NExcuteAnim : NodeExcuteBase
{
    private MCNode? actor;
    private Animator? animator;
    private int layer = -1;

    public override void Excuting(float deltaTime)
    {
        if (actor?.root.IfExists() is not { } root)
        {
            ExcuteEnd();
        }
        else if (!animator.Exists())
        {
            // The model may still be loading.
            (animator, layer) = (root.GetBelow<Animator>(hiddenToo: true), -1);
        }
        else if (layer < 0)
        {
            layer = animator.FindLayer(MovieExcute.StoryLayer);
            if (layer >= 0) animator.Play(node.value, layer);
            else ExcuteEnd();
        }
        else if (animator.CurrentState(layer).HasEnded)
        {
            ExcuteEnd();
        }
    }

    protected override void Begin()
    {
        actor = node.GetParent().Find(static parent => parent.mcType is NodeType.Character or NodeType.Template);
        if (actor is null) ExcuteEnd();
    }
}
