namespace GameBase.SingletonExt;

/// <summary>
/// Brings the game back to where its process began, so that another one can begin: no manager, no table and no flag of the last one
/// is left. Whoever keeps something for the whole process joins once, where that stands.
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

    /// <summary>The world ends first: whoever leaves it may still ask for the others.</summary>
    public static void All()
    {
        World.Reset();
        CoreDispatcher.RemoveEventListeners();
        Layers.Reset();
        forget?.Invoke();
    }
}
