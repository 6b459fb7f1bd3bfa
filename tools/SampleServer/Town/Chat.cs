using Client;

namespace SampleServer;

/// <summary>Sends what a player says to the listeners of the channel.</summary>
internal sealed class Chat(DesignTables tables, Maps maps)
{
    public const int Whisper = 4;

    private const int World = 1, Place = 2, Team = 3;
    private const int LongestText = 120;

    /// <summary>The client's text for a message that is too long.</summary>
    private const int TooLong = 1406;

    public void AddRules(RuleBook book) => book.On<m_chat_send_chat_tos>(Say);

    private void Say(Player player, m_chat_send_chat_tos words)
    {
        if (player.Role is not { } role) return;
        // A face counts as one character, however long its code is.
        var counted = tables["ChatEmoji"].Aggregate(words.content, static (text, face) => text.Replace($"<{face["Name"]}>", "☺"));
        var isShort = counted.Length is > 0 and <= LongestText;
        player.Send(new m_chat_send_chat_toc
        {
            id = words.id,
            succ = isShort,
            reason = isShort ? null : new p_msg { id = TooLong },
        });
        if (!isShort) return;
        var heard = Words(role, words.channel, words.content);
        switch (words.channel)
        {
            case World: maps.SendToAllPlayers(heard); break;
            case Place: maps.SendAround(player, heard); break;
            case Team when role.team_id != 0: maps.SendToTeam(role.team_id, heard); break;
            case Whisper when maps.FindPlayer(words.to) is { } listener:
                listener.Send(heard);
                player.Send(heard);
                break;
            // Townsfolk are polite, but have little to tell.
            case Whisper when maps.Find(words.to) is { } person:
                player.Send(heard);
                player.Send(Words(person, Place, $"{role.role_name}，幸会。"));
                break;
        }
    }

    public static m_chat_receive_chat_toc Words(p_map_role speaker, int channel, string text) => new()
    {
        channel = channel,
        from = speaker.role_id,
        name = speaker.role_name,
        hero_type = speaker.hero_type,
        content = text,
    };
}
