namespace GameBase.SingletonExt;

/// <summary>
/// Brings the game back to where its process began, so that another one can begin: no manager, no table and no flag of the last one
/// is left. A class with static state joins once, beside that state.
/// </summary>
public static class GameReset
{
    private static readonly Lock joining = new();
    private static Action? forget;

    /// <summary>The answer is always true: it lets a field of the class that joins call this.</summary>
    public static bool Join(Action forgetIt)
    {
        lock (joining) forget += forgetIt;
        return true;
    }

    /// <summary>The world ends first: components that are destroyed may still use the singletons.</summary>
    public static void All()
    {
        World.Reset();
        CoreDispatcher.RemoveEventListeners();
        Layers.Reset();
        forget?.Invoke();
    }
}
