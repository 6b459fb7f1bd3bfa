namespace Engine;

/// <summary>Replaces a destroyed object that only scripts still refer to.</summary>
internal sealed class Vanished : Destroyable
{
    public static readonly Vanished Instance = new() { IsDestroyed = true };
}
