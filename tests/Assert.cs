using System.Collections;

/// <summary>
/// The library's checks. But what should be empty is shown in full: the library cuts texts off after 50 characters, and so would
/// leave only the time of a logged error.
/// </summary>
internal class Assert : Xunit.Assert
{
    public static new void Empty(IEnumerable collection)
    {
        object?[] found = [.. collection];
        True(found.Length == 0, "This should be empty:\n" + string.Join('\n', found));
    }
}
