namespace Engine;

/// <summary>A script has called a member with an invalid argument.</summary>
/// <param name="place">The stack index of the invalid argument; 0 if the error is about something else.</param>
public sealed class ScriptArgumentException(string message, int place = 0) : Exception(message)
{
    public int Place { get; } = place;

    /// <summary>The message for the script's author.</summary>
    /// <param name="first">The stack index of the argument that the author counts as the first; 0 if a value is set.</param>
    public string Describe(string member, int first) =>
        Place >= first && first > 0 ? $"bad argument #{Place - first + 1} to {member}: {Message}" : $"{member}: {Message}";

    /// <summary>The same error with a prefix, for something that isn't an argument.</summary>
    public ScriptArgumentException Of(string what, int at = 0) => new($"{what}: {Message}", at);
}
