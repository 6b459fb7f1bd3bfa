/*
 * Sorts the fighters into friends, enemies and pets by owner, and keeps six heads in step with
 * these lists. On loading, InitRoleInfo builds the heads, TakeTeams fills the lists and
 * UpdatePlayerListInfo draws them; joins and exits change the lists and draw again. Heads follow
 * list positions, so a fighter who leaves moves the later ones of that team up. Updates of bars
 * and pets look a head up by its Gid instead, which is why drawing sets Gid first.
 */
using UIExtend;

/// <summary>The fighters of both sides and their heads.</summary>
public sealed partial class FightStatusForPVE
{
    private const int Friends = 2, Enemies = 3;
    private const int FirstFriend = 1, FirstEnemy = 3;

    /// <summary>The other players on the hero's side and on the enemy's, in the order of arrival.</summary>
    private readonly List<p_player> friendTeam = [];
    private readonly List<p_player> enemyTeam = [];

    /// <summary>Pets by their owner's id.</summary>
    private readonly Dictionary<long, List<p_player>> petDataDic = [];

    /// <summary>Heads for the hero, two friends and three enemies.</summary>
    private AvatarHead[] headList = [];
    private SceneObject? enemyTf;
    private ArmorPips? _roleArmor;
    private int roleCamp;

    /// <summary>
    /// Does nothing if the entity doesn't exist or isn't an EntityRobot.
    /// </summary>
    public void SetEntityAwait(long role_id, bool isAwait, bool needMove) =>
        (EntityManager.Instance.GetUpdateEntity(role_id) as EntityRobot)?.SetAwait(isAwait, needMove);

    private void InitRoleInfo(SceneObject panel)
    {
        var role = panel.Find("Role")!;
        enemyTf = panel.Find("Enemy")!;
        if (FightUIManager.FightUIType == FightType.FIGHT_TYPE_BATTLEROYALE_BOSS)
            enemyTf.Rect!.AnchoredPosition += new Vector2(0, -105);
        // Names count from 1 and headList from 0: Avatar_1 to Avatar_3 lie under "Role" and become
        // heads 0 to 2, while Avatar_4 to Avatar_6 lie under "Enemy" and become heads 3 to 5.
        headList = [.. Enumerable.Range(1, 6)
            .Select(number => new AvatarHead((number <= FirstEnemy ? role : enemyTf).Find($"Avatar_{number}")!))];
        UIEventHandlerBase.AddSingleListener(headList[0].roleIco.Object, UIEventType.ON_POINTER_CLICK, OnClickRoleIco);
        _roleArmor = new ArmorPips(role.Find("StatusBar/Armor/num")!);
        if (roleEntity is not null) _roleArmor.Show(roleEntity);
    }

    private p_player?[] TakeTeams()
    {
        friendTeam.Clear();
        enemyTeam.Clear();
        petDataDic.Clear();
        var players = (ScenesManager.Instance.currentScene as SceneFight)?.Players ?? [];
        // Must be known before AddPlayer compares camps with it; it is 0 if the hero isn't in the
        // list.
        roleCamp = Array.Find(players, static player => player?.role_id == Global.Instance.roleId)?.camp ?? 0;
        foreach (var player in players) AddPlayer(player);
        return players;
    }

    private void ReportTeams(p_player?[] players)
    {
        // Filters the whole array and not friendTeam, since AddPlayer keeps the hero out of that
        // list. A team without names is not reported.
        ReportNames(CoreEvent.FIGHT_FRIEND_TEAM, player => player.camp == roleCamp);
        ReportNames(CoreEvent.FIGHT_ENEMY_TEAM, player => player.camp != roleCamp);

        void ReportNames(string team, Func<p_player, bool> isIn)
        {
            string[] names = [.. players.Where(player => FightHelper.IsPlayerOrRole(player) && isIn(player))
                .Select(static player => PlainName.Of(player!.role_name))];
            if (names.Length > 0) CoreDispatcher.DispatchToLua(team, names);
        }
    }

    private void AddPlayer(p_player? player)
    {
        if (player is null || player.role_id == Global.Instance.roleId) return;
        // The test for pets comes before the camp, so a pet goes to its owner's list and never
        // takes a head. The teams have no limit here: a third friend stays in the list without a
        // head and moves up when an earlier one leaves.
        var team = FightHelper.IsPet(player) ? PetsOf(player.owner_id) : player.camp == roleCamp ? friendTeam : enemyTeam;
        if (!team.Exists(other => other.role_id == player.role_id)) team.Add(player);
    }

    /// <summary>
    /// Stores a new list at once, so that the pet which AddPlayer puts into it is kept.
    /// </summary>
    private List<p_player> PetsOf(long owner) =>
        petDataDic.TryGetValue(owner, out var pets) ? pets : petDataDic[owner] = [];

    private void UpdatePlayerListInfo()
    {
        ShowSides();
        ShowRole();
        for (var i = 0; i < Friends; i++) ShowPlayer(headList[FirstFriend + i], friendTeam.ElementAtOrDefault(i));
        for (var i = 0; i < Enemies; i++) ShowPlayer(headList[FirstEnemy + i], enemyTeam.ElementAtOrDefault(i));
    }

    private void ShowSides()
    {
        for (var i = 0; i < Friends; i++) headList[FirstFriend + i].SetActive(i < friendTeam.Count && !m_hideLeft);
        for (var i = 0; i < Enemies; i++) headList[FirstEnemy + i].SetActive(i < enemyTeam.Count);
        // The hidden left side takes the enemies with it, while the hero's head stays as it is.
        enemyTf!.Active = enemyTeam.Count > 0 && !m_hideLeft;
    }

    private void ShowRole()
    {
        if (roleEntity is null) return;
        var head = headList[0];
        head.Gid = roleEntity.gid;
        head.SetImage(ConfigHelper<ConfigSerDataHero>.Default[roleEntity.entityData.career]?.HeadIcon);
        (head.roleName.Text, head.roleLevel.Text) = (roleEntity.name ?? "", roleEntity.level.ToString());
        head.SetBars(roleEntity);
        ShowPets(roleEntity.gid);
    }

    private void ShowPlayer(AvatarHead head, p_player? player)
    {
        // Null frees an unused head, so that HeadOf no longer finds it for a fighter who left. A
        // changed Gid also makes the head forget its pets, so ShowPets has to come later.
        head.Gid = player?.role_id;
        if (player is null) return;
        head.SetImage(FightHelper.IsPlayerOrRole(player) ? ConfigHelper<ConfigSerDataHero>.Default[player.hero_type]?.HeadIcon
            : ScenesManager.Instance.GetConfigServant(player.hero_type)?.HeadIcon);
        (head.roleName.Text, head.roleLevel.Text) = (PlainName.Of(player.role_name), player.level.ToString());
        // Null before the entity is born: the bars are full and the buff list is null until events
        // bring the real values.
        var entity = EntityManager.Instance.GetUpdateEntity(player.role_id);
        head.SetBars(entity);
        head.Buffs.SetBuffIconList(entity?.GetBuffIconList());
        ShowPets(player.role_id);
    }

    /// <summary>Updates an entity's head. Players and robots in a player's place have one; monsters have none.</summary>
    private void UpdatePlayerInfo(EntityBase entity)
    {
        HeadOf(entity.gid)?.SetBars(entity);
        // The server sends armor together with HP, without an event of its own.
        _roleArmor?.OnArmorChange(entity.gid, entity.GetArmorRate());
    }

    private AvatarHead? HeadOf(long gid)
    {
        // An unused head has a null Gid, which equals no id. Before loading and after Destroy the
        // array is empty and the result is null.
        foreach (var head in headList)
            if (head.Gid == gid) return head;
        return null;
    }

    private void ShowPets(long owner)
    {
        // In a trial fight there is no role yet, and so no pets.
        if (Global.Instance.roleId > 0) HeadOf(owner)?.Pets.SetPetIconList(petDataDic.GetValueOrDefault(owner));
    }

    private void ShowOwnerOf(EntityBase entity)
    {
        if (FightHelper.IsPet(entity)) ShowPets(entity.entityData.ownerId);
    }

    /// <summary>The owner's first pet fights and the others wait, except in fights for all pets.</summary>
    private void ResetPetAwait(long owner)
    {
        var all = FightHelper.IsAllPetFight();
        // The owner must have an entry, or this throws; the callers make sure of it. With three
        // pets in an ordinary fight, the first gets isAwait false and the others true, all with
        // needMove true.
        var pets = petDataDic[owner];
        for (var i = 0; i < pets.Count; i++) SetEntityAwait(pets[i].role_id, !all && i > 0, !all);
    }

    private void OnJoinPlayer(p_player[] players)
    {
        // Adds all players before drawing, so that pets arriving with their owner are shown at
        // once.
        foreach (var player in players) AddPlayer(player);
        UpdatePlayerListInfo();
        // Distinct resets an owner once, even if several pets join together.
        foreach (var owner in players.Select(static player => player.owner_id).Distinct())
            if (petDataDic.ContainsKey(owner)) ResetPetAwait(owner);
    }

    private void OnExitPlayer(long gid)
    {
        petDataDic.Remove(gid);
        var friends = friendTeam.RemoveAll(player => player.role_id == gid);
        // Friends behind the one who left move to other heads, so this has to happen before the
        // heads are drawn again.
        if (friends > 0) HideFriendBubbles();
        // The enemies are searched in any case, as part of the sum. An id that was in neither team
        // causes no redraw.
        if (friends + enemyTeam.RemoveAll(player => player.role_id == gid) > 0) UpdatePlayerListInfo();
    }

    private void OnOfflinePlayer(long gid) => HeadOf(gid)?.SetOffline(true);

    private void OnClickRoleIco(SceneObject target, UiEvent? data)
    {
        if (Global.Instance.roleId > 0 && FightUIManager.FightUIType != FightType.FIGHT_TYPE_JUNIOR_SPECIAL)
            ViewTree.ShowView(ModulePanelID.MAIN_ROLE_PANEL);
    }
}
