namespace Engine;

/// <summary>The present state of a layer. Full names start with the layer's, such as "Base Layer.Idle".</summary>
public readonly record struct AnimatorState(string FullName, int Hash, string Tag, float NormalizedTime, float Length)
{
    /// <summary>1 or more after the clip has ended or has started its next loop.</summary>
    public bool HasEnded => NormalizedTime >= 1;
}
