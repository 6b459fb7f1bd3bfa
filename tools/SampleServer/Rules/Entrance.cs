using Client;

namespace SampleServer;

/// <summary>From the login to the first step into the town. Every account has one role.</summary>
internal sealed class Entrance(Town town)
{
    private const long FirstRoleId = 10001;
    private const int StartLevel = 20;

    /// <summary>The hero that a new account plays: a row of the client's table of heroes.</summary>
    private const int FirstHero = 10001;

    private readonly Dictionary<string, p_account_role> roles = [];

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
        var role = RoleOf(player);
        player.Send(new m_client_login_toc
        {
            has_role = true,
            roles = [role],
            last_role = role.role_id,
            time = DateTimeOffset.UtcNow.ToUnixTimeSeconds(),
        });
    }

    private void CreateRole(Player player, m_client_create_role_tos wish)
    {
        var role = RoleOf(player);
        if (wish.rolename.Length > 0) role.role_name = wish.rolename;
        role.hero_id = wish.job;
        role.fashion_style = wish.fashion_style ?? role.fashion_style;
        player.Send(new m_client_create_role_toc());
        Enter(player);
    }

    private void Enter(Player player)
    {
        var role = RoleOf(player);
        player.Send(new m_client_enter_game_toc
        {
            role_id = role.role_id,
            role_base = new p_role_base
            {
                role_id = role.role_id,
                role_name = role.role_name,
                account_name = player.Account,
                job = role.hero_id,
            },
            role_attr = new p_role_attr { role_id = role.role_id },
            hero = new p_hero { hero_type = role.hero_id, level = role.level, fashion_style = role.fashion_style },
        });
        town.Enter(player, role);
    }

    private p_account_role RoleOf(Player player)
    {
        if (roles.TryGetValue(player.Account, out var role)) return role;
        role = new p_account_role
        {
            role_id = FirstRoleId + roles.Count,
            role_name = "云游客" + (roles.Count + 1),
            hero_id = FirstHero,
            level = StartLevel,
            fashion_style = Wardrobe.Swordsman,
        };
        return roles[player.Account] = role;
    }
}
