namespace Engine;

/// <summary>Stands for a destroyed thing of which nothing is left but a script's hold on it.</summary>
internal sealed class Vanished : Destroyable
{
    public static readonly Vanished Instance = new() { IsDestroyed = true };
}
