namespace GameBase.SingletonExt;

/// <summary>
/// Resets the game to the state at the process's start, without managers, tables and flags of the previous run, so that it can
/// start again. A class with static state joins once, next to that state.
/// </summary>
public static class GameReset
{
    private static readonly Lock joining = new();
    private static Action? resets;

    /// <summary>Always returns true, so that a static field's initializer can call it.</summary>
    public static bool Join(Action reset)
    {
        lock (joining) resets += reset;
        return true;
    }

    /// <summary>The world is reset first, since components may use singletons while they are destroyed.</summary>
    public static void All()
    {
        World.Reset();
        CoreDispatcher.RemoveEventListeners();
        Layers.Reset();
        resets?.Invoke();
    }
}
