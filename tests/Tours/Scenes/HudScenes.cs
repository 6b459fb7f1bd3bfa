/*
 * Stages what the game draws over and around fighters and townspeople: name plates, buff icons,
 * damage numbers and guiding arrows. Scenes maps each name to a builder, and the two arrow scenes
 * share BuildGuides with a different set-up action. The builders follow one pattern: open the
 * arena or town, add the entities, wait for their birth, trigger the display, and step the world
 * unseen so that it has developed before the first picture. Displays that must keep coming are
 * repeated through Arena.After.
 */
namespace Tours.Scenes;

/// <summary>Plates over heads, damage numbers, buff icons and arrows.</summary>
internal static class HudScenes
{
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
    [
        new("plates", BuildPlates), new("numbers", BuildNumbers), new("buff-icons", BuildBuffIcons),
        new("way-on", static () => BuildGuides(static hero =>
            AreaCubeData.currentMonsterArea = new AreaCubeData { position = hero.position + new Vector3(9, 0, 9) })),
        new("arrows", static () => BuildGuides(static _ =>
        {
            foreach (var place in (Vector3[])[new(-16, 0, 3), new(16, 0, 4), new(-2, 0, -12)])
                Arena.AwaitBirth(Arena.AddMonster(Arena.Sprout, place));
        })),
    ];

    /// <summary>Townspeople with everything that can hang over heads outside fights.</summary>
    private static void BuildPlates()
    {
        Arena.OpenTown(new Vector3(0, 0, 7.5f), 14, 45);
        // The hero reports its position through this component, though there is no server.
        new SceneObject("Connection").Add<NetAppLayer>();
        var style = Arena.Plain();
        var player = Arena.AddToTown(new EntityData
        {
            gid = Arena.HeroId,
            entityType = EntityType.Role,
            charId = 10001,
            career = 10001,
            attrId = 10001,
            name = "沈青锋",
            level = 20,
            vip = 9,
            team_id = 5,
            team_job = 1,
            gangId = 7,
            gangName = "听雨阁",
            titles = [101],
            modelId = style.model_id,
            bodySkinId = style.body_skin,
            bodyMatId = style.body_mat,
            weaponSkinId = style.weapon_skin,
            weaponMatId = style.weapon_mat,
            bornPos = new Vector3(1, 0, 8),
            bornFace = 180,
            bodySize = new Vector3(0.6f, 1.8f, 0.6f),
            boxSize = new Vector3(0.8f, 1.8f, 0.8f),
            lifeTime = -1,
        });
        var scene = ScenesManager.Instance.currentScene!;
        // Steps the world until the townsperson with this config id exists, is born and shows its
        // model, and only then returns it. The id must belong to someone in this town, as the loop
        // has no other way out.
        EntityBase Person(int id)
        {
            while (scene.GetLocalEntityByConfigId(id) is not { isBorn: true, AvatarCtrl.IsModelShow: true }) World.StepUnseen();
            return scene.GetLocalEntityByConfigId(id)!;
        }
        const int Mayor = 1, TeaWoman = 2, Smith = 3;
        Arena.AwaitBirth(player);
        // Called just for the wait, so that the mayor is there when the task event below is
        // dispatched.
        Person(Mayor);
        CoreDispatcher.Dispatch<object>(CoreEvent.NPC_TASK_STATE, new NpcTaskParam { npcId = Mayor, taskState = 2 });
        Person(TeaWoman).ShowSlider(0.6f, "煮茶", "");
        Person(TeaWoman).SetCountTime(95, "mm:ss");
        Person(TeaWoman).AddTreasureZoneEffect("t_ui_baoxiang", 3);
        Person(Smith).Say("剑要趁热打。", 0, 3);
        Person(Smith).AddNameStateImage("icon_skill");
        for (var i = 0; i < 60; i++) World.StepUnseen();
    }

    /// <summary>Monsters with the icons of their buffs.</summary>
    private static void BuildBuffIcons()
    {
        Arena.Open();
        FightUIManager.Load(FightType.SINGLE_NORMAL, false);
        EntityBase[] fighters =
        [
            Arena.AddHero(new Vector3(0, 0, -1)),
            Arena.AddMonster(Arena.Sprout, new Vector3(-2, 0, 0)),
            Arena.AddMonster(Arena.OldSprout, new Vector3(2.5f, 0, 0)),
        ];
        foreach (var fighter in fighters) Arena.AwaitBirth(fighter);
        // A frozen monster keeps its pose, so the pose must be a natural one first.
        for (var i = 0; i < 60; i++) World.StepUnseen();
        // Repeated ids are meant to stack. The other monster gets 1022001 three times, one short
        // of the four at which the "buffs" scene shows the burn turning into something else.
        foreach (var buff in (int[])[1024001, 1024001, 1021001, 1007001]) Arena.GiveBuff(fighters[1], buff);
        foreach (var buff in (int[])[1002001, 1022001, 1022001, 1022001, 1006001]) Arena.GiveBuff(fighters[2], buff);
        // Multiplying comes first, so 300 becomes 200; 2 / 3 on its own would be 0 in whole
        // numbers.
        foreach (var fighter in fighters) fighter.SetCurrHpValue(fighter.MaxHp * 2 / 3);
        for (var i = 0; i < 30; i++) World.StepUnseen();
    }

    /// <summary>The arrows that lead a hero who sees no enemy.</summary>
    private static void BuildGuides(Action<EntityBase> lead)
    {
        // The action runs only after the hero's birth, since it may read the hero's position, and
        // before the first request for tips. Both scenes ask for both kinds of tips and differ
        // only in what the action has put in place.
        Arena.Open();
        var hero = Arena.AddHero(default);
        Arena.AwaitBirth(hero);
        lead(hero);
        Arena.After(0.15f, static () =>
        {
            UIHudManager.Instance.HudMonsterTips();
            UIHudManager.Instance.HudGoTips();
        }, again: true);
        for (var i = 0; i < 30; i++) World.StepUnseen();
    }

    /// <summary>Wounded fighters with damage numbers of every kind over them, again and again.</summary>
    private static void BuildNumbers()
    {
        Arena.Open();
        EntityBase[] fighters =
        [
            Arena.AddHero(new Vector3(0, 0, -1)), Arena.AddMonster(Arena.Sprout, new Vector3(-3, 0, 0.5f)),
            Arena.AddMonster(Arena.OldSprout, new Vector3(3, 0, 0.5f)), Arena.AddMonster(Arena.Lion, new Vector3(0, 0, 4)),
        ];
        foreach (var fighter in fighters) Arena.AwaitBirth(fighter);
        // The lion's entrance comes first.
        for (var i = 0; i < 480; i++) World.StepUnseen();
        foreach (var fighter in fighters) fighter.SetCurrHpValue(fighter.MaxHp * 2 / 3);
        (FIGHT_HUD_TYPE Type, int Value)[] hits =
        [
            (FIGHT_HUD_TYPE.NORMAL, 128), (FIGHT_HUD_TYPE.BAO_JI, 3650), (FIGHT_HUD_TYPE.JIA_XUE, 1250),
            (FIGHT_HUD_TYPE.ZHONG_DU, 47), (FIGHT_HUD_TYPE.XUAN_YUN, 0), (FIGHT_HUD_TYPE.BEI_JI, 982),
        ];
        // Lives on between the repeated calls below and counts the hits so far.
        var next = 0;
        Arena.After(0.15f, () =>
        {
            // One counter walks both lists, six hits and four fighters, so the pairs repeat after
            // 12 calls. Call 4 gives hit 4 to fighter 0, the hero, and call 5 gives hit 5 to
            // fighter 1. The counter may go up only in the second line, or type and target would
            // come from different counts.
            var (type, value) = hits[next % hits.Length];
            var target = fighters[next++ % fighters.Length];
            var player = target == fighters[0] ? PLAYER_TYPE.ROLE : PLAYER_TYPE.OTHER;
            // Nobody hits himself: the hero is struck by the first monster, and the monsters by
            // the hero.
            var attacker = fighters[0] == target ? fighters[1] : fighters[0];
            target.PopHpDam(value, type, player, attacker, null, HUD_UPDATE_CONFIG_CONTENT.NONE);
        }, again: true);
        for (var i = 0; i < 60; i++) World.StepUnseen();
    }
}
