namespace Engine;

/// <summary>No window could be opened; the message has the reason.</summary>
public sealed class NoWindowException(string message) : Exception(message);
