using System.Globalization;

namespace DAruviva;

/// <summary>
/// One run of a step. It acts on the actors among its node's parents, on the story's camera or on its view, and calls back once
/// when it ends.
/// </summary>
public abstract class NodeExcuteBase
{
    /// <summary>The speed that means "at once".</summary>
    protected const float AtOnce = -1;

    /// <summary>From this similarity on, two directions or rotations count as the same.</summary>
    protected const float Same = 0.9999f;

    private Action<NodeExcuteBase>? onExcuteEnd;

    public MCNode node { get; internal set; } = null!;

    /// <summary>Null if the story has no view.</summary>
    protected MCView? mcDialog { get; private set; }

    protected Camera? camera { get; private set; }

    protected bool IsOver { get; private set; }

    public void ExcuteBegin(MCView? view, Camera? mainCamera, Action<NodeExcuteBase> callback)
    {
        (mcDialog, camera, onExcuteEnd) = (view, mainCamera, callback);
        Begin();
    }

    public virtual void Excuting(float deltaTime) { }

    public virtual void ExcutingLateUpdate(float deltaTime) { }

    public void ExcuteEnd()
    {
        if (IsOver) return;
        Leave();
        onExcuteEnd?.Invoke(this);
    }

    /// <summary>Ends the step without the callback, since the story has ended.</summary>
    internal void Leave()
    {
        if (IsOver) return;
        IsOver = true;
        Restore();
    }

    protected virtual void Begin() { }

    /// <summary>Restores what the step changed only for its duration. Called however the step ends.</summary>
    protected virtual void Restore() { }

    /// <summary>A text that is no number counts as 0 and ends the step.</summary>
    protected float ReadOrEnd(string text)
    {
        if (TryRead(text, out float number)) return number;
        ExcuteEnd();
        return 0;
    }

    protected static bool TryRead(string text, out float number) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number) && float.IsFinite(number);

    protected static bool TryRead(string text, out int number) =>
        int.TryParse(text, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out number);

    /// <summary>Whether the node is an actor or a camera, not a step.</summary>
    protected static bool IsCharactor(MCNode node) => node.root.Exists()
        && node.mcType is NodeType.Camera or NodeType.Character or NodeType.Template or NodeType.Empty;

    /// <summary>Turns an actor towards a direction by a fraction of the angle; characters stay upright.</summary>
    protected static void TurnAlong(MCNode actor, Vector3 direction, float share)
    {
        if (actor.mcType == NodeType.Character) direction.Y = 0;
        if (actor.root.IfExists() is not { } root || direction.Normalized() == Vector3.Zero) return;
        root.Rotation = Quaternion.Slerp(root.Rotation, Space.LookRotation(direction), Math.Clamp(share, 0, 1));
    }
}
