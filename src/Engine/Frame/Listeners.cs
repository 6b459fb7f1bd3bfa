namespace Engine;

/// <summary>Calls all listeners of an event. An exception in one is logged, and the others are still called.</summary>
internal static class Listeners
{
    public static void Call(Action? listeners)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }

    /// <param name="value">
    /// A reference to the control's own field: a listener may change the value, and the next ones must not get the old one.
    /// </param>
    public static void Call<T>(Action<T>? listeners, in T value)
    {
        foreach (var listener in Delegate.EnumerateInvocationList(listeners))
        {
            try
            {
                listener(value);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception);
            }
        }
    }
}
