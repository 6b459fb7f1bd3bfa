namespace Engine;

/// <summary>Screen or graphics card refuse a window; the message says why.</summary>
public sealed class NoWindowException(string message) : Exception(message);
