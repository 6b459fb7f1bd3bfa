namespace Engine;

/// <summary>A script called a member with something that it does not take.</summary>
/// <param name="place">Where on the script's stack the wrong argument lies, if it is one.</param>
public sealed class ScriptArgumentException(string message, int place = 0) : Exception(message)
{
    public int Place { get; } = place;

    /// <summary>The mistake as the script's author sees it.</summary>
    /// <param name="first">The place of the first argument that the script's author counts; 0 when a value is set.</param>
    public string Describe(string member, int first) =>
        Place >= first && first > 0 ? $"bad argument #{Place - first + 1} to {member}: {Message}" : $"{member}: {Message}";

    /// <summary>The same for something that was no argument.</summary>
    public ScriptArgumentException Of(string what, int at = 0) => new($"{what}: {Message}", at);
}
