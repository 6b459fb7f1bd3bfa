using System.Reflection;
using System.Runtime.ExceptionServices;

namespace GameBase.SingletonExt;

/// <summary>A manager of which the process has one, made when it is first asked for, from whichever thread.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static readonly Lock _lock = new();

    private static readonly bool resets = GameReset.Join(static () => instance = null);

    // Volatile: a thread that skips the lock must see a finished object.
    private static volatile T? instance;

    protected Singleton() { }

    /// <summary>Whether it was made already; asking makes none.</summary>
    public static bool Exists => instance is not null;

    public static T Instance => instance ?? Create();

    private static T Create()
    {
        lock (_lock)
        {
            try
            {
                return instance ??= new T();
            }
            catch (TargetInvocationException exception) when (exception.InnerException is { } cause)
            {
                // The caller gets what the constructor threw, as from any other constructor.
                ExceptionDispatchInfo.Throw(cause);
                throw;
            }
        }
    }
}
