using System.Runtime.CompilerServices;

namespace UIExtend;

/// <summary>
/// A script's function that listens to an event. It is no longer called once it is unbound or its scripts have ended.
/// </summary>
internal sealed class ScriptListener(LuaFunction? function)
{
    /// <summary>Null once the function is unbound.</summary>
    public LuaFunction? Function { get; private set; } = function;

    public void Call()
    {
        if (Function is { IsPresent: true } f) f.Call();
    }

    public void Call<T>(T argument)
    {
        if (Function is { IsPresent: true } f) f.Call(argument);
    }

    public void Call<T1, T2>(T1 first, T2 second)
    {
        if (Function is { IsPresent: true } f) f.Call(first, second);
    }

    public void Call<T1, T2, T3>(T1 first, T2 second, T3 third)
    {
        if (Function is { IsPresent: true } f) f.Call(first, second, third);
    }

    public void Call<T1, T2, T3, T4>(T1 first, T2 second, T3 third, T4 fourth)
    {
        if (Function is { IsPresent: true } f) f.Call(first, second, third, fourth);
    }

    /// <summary>
    /// The action that scripts keep to unbind the function. Each call unbinds again. What it does is held by the control alone:
    /// otherwise a panel that keeps the action, and that the function refers to, would never be freed.
    /// </summary>
    public Action UndoneBy(Destroyable control, Action unbind)
    {
        unbind += () => Function = null;
        return Undo(new ConditionalWeakTable<Destroyable, Action> { { control, unbind } });
    }

    private static Action Undo(ConditionalWeakTable<Destroyable, Action> bound) => () =>
    {
        foreach (var (_, unbind) in bound) unbind();
    };
}
