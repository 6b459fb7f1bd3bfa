namespace UIExtend;

/// <summary>A script's function bound to something: silent once it was unbound or its scripts have ended.</summary>
internal sealed class ScriptListener(LuaFunction? function)
{
    /// <summary>Null once it was unbound.</summary>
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

    /// <summary>The undo action that scripts keep. Run twice, it unbinds twice.</summary>
    public Action UndoneBy(Action unbind) => () =>
    {
        unbind();
        Function = null;
    };
}
