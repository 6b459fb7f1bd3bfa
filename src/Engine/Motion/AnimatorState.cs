namespace Engine;

/// <summary>What a layer plays at the moment. Full names begin with the layer's, such as "Base Layer.Idle".</summary>
public readonly record struct AnimatorState(string FullName, int Hash, string Tag, float NormalizedTime, float Length)
{
    /// <summary>Above 1 the clip has come round or ended.</summary>
    public bool HasEnded => NormalizedTime >= 1;

    public bool IsNamed(string fullName) => FullName == fullName;
}
