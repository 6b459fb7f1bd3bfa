using System.Text.Json;
using Client;

namespace SampleServer;

/// <summary>From the login to the first step into the town. Every account has one role.</summary>
internal sealed class Entrance(DesignTables tables, Maps maps)
{
    /// <summary>Texts of the client that say why there is no new role.</summary>
    private const int HasRole = 1407, NoHero = 1408;

    private const long FirstRoleId = 10001;

    /// <summary>The client's field takes no more letters. All names on a map share one message of limited length.</summary>
    private const int LongestName = 7;

    private static readonly JsonSerializerOptions FileForm = new() { IncludeFields = true, IgnoreReadOnlyProperties = true };

    private readonly Dictionary<string, Character> characters = [];
    private readonly long openTime = DateTimeOffset.UtcNow.ToUnixTimeSeconds();

    /// <summary>On, a new account gets a hero at once instead of picking one.</summary>
    public bool GivesHeroes { get; set; } = true;

    public void AddRules(RuleBook book)
    {
        book.On<m_client_login_tos>(LogIn);
        book.On<m_client_create_role_tos>(CreateRole);
        book.On<m_client_select_tos>((player, _) =>
        {
            var character = CharacterOf(player);
            player.Send(new m_client_select_toc { succ = character is not null });
            if (character is not null) Enter(player, character);
        });
        book.On<m_client_center_login_tos>((player, _) => player.Send(new m_client_center_login_toc()));
        book.On<m_client_logout_tos>((player, _) =>
        {
            LeaveGame(player);
            player.Send(new m_client_logout_toc());
        });
    }

    /// <summary>All accounts with their characters, as a text for the next server.</summary>
    public string Save() => JsonSerializer.Serialize(characters, FileForm);

    public void Load(string text)
    {
        foreach (var (account, character) in JsonSerializer.Deserialize<Dictionary<string, Character>>(text, FileForm) ?? [])
        {
            // Earlier servers gave heroes no rank.
            character.Clothes.transfer_type = Math.Max(character.Clothes.transfer_type, Wardrobe.FirstRank);
            characters[account] = character;
        }
    }

    private void LogIn(Player player, m_client_login_tos login)
    {
        // After a lost connection, a client may log in again with the account that is in the game.
        if (login.account != player.Account) LeaveGame(player);
        player.Account = login.account;
        var character = CharacterOf(player);
        player.Send(new m_client_login_toc
        {
            has_role = character is not null,
            roles = character is null ? [] : [character.Account],
            last_role = player.ReservedId = character?.Id ?? NextId(),
            time = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
        });
    }

    /// <summary>Without a role, whatever the client still sends shows the others nothing.</summary>
    private void LeaveGame(Player player)
    {
        maps.Leave(player);
        (player.Role, player.Fight) = (null, null);
    }

    private void CreateRole(Player player, m_client_create_role_tos wish)
    {
        var problem = CharacterOf(player) is not null ? HasRole : tables.Find("Hero", wish.job) is null ? NoHero : 0;
        player.Send(new m_client_create_role_toc
        {
            succ = problem == 0,
            reason = problem == 0 ? null : new p_msg { id = problem },
        });
        if (problem == 0) Enter(player, Create(player, wish.job, wish.rolename[..Math.Min(wish.rolename.Length, LongestName)]));
    }

    private void Enter(Player player, Character character)
    {
        // The table may have lost the pet's row since the last visit.
        if (tables.Find("Pet", character.Pet) is null) character.Pet = 0;
        player.Send(new m_client_enter_game_toc
        {
            role_id = character.Id,
            role_base = new p_role_base
            {
                role_id = character.Id,
                role_name = character.Name,
                account_name = player.Account,
                job = character.Hero,
            },
            role_attr = new p_role_attr { role_id = character.Id },
            hero = new p_hero
            {
                hero_type = character.Hero,
                level = character.Level,
                exp = character.Experience,
                fashion_style = character.Clothes,
            },
            server_open_time = openTime,
        });
        maps.Enter(player, character);
        player.Send(new m_common_data_toc
        {
            datas = [.. character.Notes.Select(static note => new p_kv_str { key = note.Key, value = note.Value })],
        });
    }

    private Character? CharacterOf(Player player) =>
        characters.GetValueOrDefault(player.Account) ?? (GivesHeroes ? Create(player, Character.FirstHero, "") : null);

    private Character Create(Player player, int hero, string name) =>
        characters[player.Account] = Character.Make(NextId(), name, hero);

    private long NextId() => FirstRoleId + characters.Count;
}
