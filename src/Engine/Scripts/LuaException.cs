namespace Engine;

/// <summary>An error that was raised by a script, with its traceback.</summary>
public sealed class LuaException(string message) : Exception(message);
