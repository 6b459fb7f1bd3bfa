using System.Reflection;
using System.Runtime.ExceptionServices;

namespace GameBase.SingletonExt;

/// <summary>A manager with a single instance in the process, created at the first use on any thread.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static readonly Lock _lock = new();

    private static readonly bool resets = GameReset.Join(static () => instance = null);

    // Volatile, so that a thread that skips the lock sees a complete object.
    private static volatile T? instance;

    protected Singleton() { }

    /// <summary>Whether the instance exists; asking doesn't create it.</summary>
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
                // Throws the constructor's own exception, as for any other constructor.
                ExceptionDispatchInfo.Throw(cause);
                throw;
            }
        }
    }
}
