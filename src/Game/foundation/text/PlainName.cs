using System.Buffers;

namespace GameBase.UtilsExt;

/// <summary>What players call themselves and their guilds is no markup: it stays on one line, and its tags do nothing.</summary>
[ForScripts]
public static class PlainName
{
    /// <summary>No name that a player may choose is as long.</summary>
    private const int Longest = 40;

    private static readonly SearchValues<char> Special =
        SearchValues.Create([.. Enumerable.Range(0, ' ').Select(static c => (char)c), '<']);

    /// <summary>The name as plates can show it; most come back as they are.</summary>
    public static string Of(string? name)
    {
        if (name is null) return "";
        if (name.Length > Longest) name = name[..Longest];
        return !name.AsSpan().ContainsAny(Special) ? name
            : string.Create(name.Length, name, static (plain, name) =>
            {
                for (var i = 0; i < plain.Length; i++)
                    plain[i] = name[i] switch { '<' => '＜', < ' ' => ' ', var letter => letter };
            });
    }
}
