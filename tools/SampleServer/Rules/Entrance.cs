using Client;

namespace SampleServer;

/// <summary>From the login to the first step into the town. Every account has one role.</summary>
internal sealed class Entrance(Town town)
{
    private const long FirstRoleId = 10001;

    private readonly Dictionary<string, Character> characters = [];

    public void AddRules(RuleBook book)
    {
        book.On<m_client_login_tos>(LogIn);
        book.On<m_client_create_role_tos>(CreateRole);
        book.On<m_client_select_tos>((player, _) =>
        {
            player.Send(new m_client_select_toc());
            Enter(player);
        });
        book.On<m_client_center_login_tos>((player, _) => player.Send(new m_client_center_login_toc()));
        book.On<m_client_logout_tos>((player, _) =>
        {
            town.Leave(player);
            player.Send(new m_client_logout_toc());
        });
    }

    private void LogIn(Player player, m_client_login_tos login)
    {
        player.Account = login.account;
        var character = CharacterOf(player);
        player.Send(new m_client_login_toc
        {
            has_role = true,
            roles = [character.Account],
            last_role = character.Id,
            time = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
        });
    }

    private void CreateRole(Player player, m_client_create_role_tos wish)
    {
        var character = CharacterOf(player);
        if (wish.rolename.Length > 0) character.Name = wish.rolename;
        character.Hero = wish.job;
        character.Clothes = wish.fashion_style ?? character.Clothes;
        player.Send(new m_client_create_role_toc());
        Enter(player);
    }

    private void Enter(Player player)
    {
        var character = CharacterOf(player);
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
            hero = new p_hero { hero_type = character.Hero, level = character.Level, fashion_style = character.Clothes },
        });
        town.Enter(player, character);
    }

    private Character CharacterOf(Player player)
    {
        if (characters.TryGetValue(player.Account, out var character)) return character;
        var number = characters.Count;
        return characters[player.Account] = new Character { Id = FirstRoleId + number, Name = "云游客" + (number + 1) };
    }
}
