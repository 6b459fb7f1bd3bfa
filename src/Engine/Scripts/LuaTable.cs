namespace Engine;

/// <summary>A script's table in the core's hands.</summary>
public sealed class LuaTable
{
    /// <summary>The length of its list part.</summary>
    public int Count => throw new NotImplementedException();

    /// <summary>An entry of the list part, counted from 1.</summary>
    public object? this[int index] => throw new NotImplementedException();

    public object? this[string key] => throw new NotImplementedException();

    /// <summary>The list part in order.</summary>
    public object?[] ToArray() => throw new NotImplementedException();
}
