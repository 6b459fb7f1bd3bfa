namespace Engine;

/// <summary>
/// A script's function in the core's hands. The same function is always the same object, so that what was added can be removed.
/// An error inside the function reaches the caller as a <see cref="LuaException"/> with the script's traceback.
/// </summary>
public sealed class LuaFunction
{
    /// <summary>False once the scripts it belongs to have ended: such a function is not called any more.</summary>
    public bool IsPresent => false;

    public void Call() => throw new NotImplementedException();

    public void Call<T1>(T1 first) => throw new NotImplementedException();

    public void Call<T1, T2>(T1 first, T2 second) => throw new NotImplementedException();

    public void Call<T1, T2, T3>(T1 first, T2 second, T3 third) => throw new NotImplementedException();

    public void Call<T1, T2, T3, T4>(T1 first, T2 second, T3 third, T4 fourth) => throw new NotImplementedException();

    /// <summary>Calls with any arguments and gives all results, none as an empty list.</summary>
    public object?[] Ask(params object?[] arguments) => throw new NotImplementedException();
}
