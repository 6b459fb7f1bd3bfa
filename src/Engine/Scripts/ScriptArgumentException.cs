namespace Engine;

/// <summary>A script called a member with something that it does not take.</summary>
public sealed class ScriptArgumentException(string message) : Exception(message);
