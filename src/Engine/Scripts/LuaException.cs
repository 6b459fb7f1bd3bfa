namespace Engine;

/// <summary>An error that a script raised, with its traceback.</summary>
public sealed class LuaException(string message) : Exception(message);
