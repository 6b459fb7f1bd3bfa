/*
 * Offers scenes of the fight panels in several states. Each builder opens the arena first, since
 * Arena.Open removes the fight's panels at its end, and then loads the panels it wants.
 * BuildFullFight wounds a crowd and gives it buffs, BuildSkillButtons sets up one button per
 * state, and BuildTeams serves three scenes by the number of ids and keeps sending changing
 * values.
 */
namespace Tours.Scenes;

/// <summary>The panels of a fight, with fighters to show.</summary>
internal static class FightPanelScenes
{
    /// <summary>
    /// PetOf writes Pet to ai_type and PetKind to hero_type.
    /// </summary>
    private const int Pet = 2, PetKind = 1;

    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
    [
        new("fight-panel", BuildFullFight), new("skill-buttons", BuildSkillButtons),
        new("fight-teams", static () => BuildTeams(static () => { }, Arena.HeroId, 2, 3, 4, 5, 6)),
        new("fight-raid", static () => BuildTeams(FightStatusForGVE.Instance.Load, Arena.HeroId, 2, 3)),
        new("fight-duel", static () => BuildTeams(FightStatusForPVP.Instance.Load, Arena.HeroId, 4)),
    ];

    /// <summary>The panel with as many players, pets and enemies as it can show, all wounded.</summary>
    private static void BuildFullFight()
    {
        // RecordOf lists HP as the first property, and the loop below relies on that when it
        // raises the health.
        p_player[] players =
        [
            Arena.RecordOf(Arena.HeroId, "沈青锋"), PetOf(Arena.HeroId, 11), PetOf(Arena.HeroId, 12),
            Arena.RecordOf(2, "柳如烟"), PetOf(2, 13), Arena.RecordOf(3, "钓鱼郎"),
            Arena.RecordOf(4, "牧云生", 1), Arena.RecordOf(5, "云游客三", 1), PetOf(5, 14), Arena.RecordOf(6, "听雨楼主", 1),
        ];
        // The players fight at once, and must all live until the picture.
        foreach (var player in players) player.props_1![0].value = 1000000;
        Arena.Open(players: players);
        FightUIManager.Load(FightType.SINGLE_NORMAL, false);
        var lion = Arena.AddMonster(Arena.Lion, new Vector3(0, 0, 4));
        Arena.AwaitBirth(lion);
        // The lion's entrance comes first.
        for (var i = 0; i < 480; i++) World.StepUnseen();
        // The query is lazy: entities are looked up when the loop below runs, after the lion's
        // entrance, and each must exist by then.
        var fighters = players.Select(static player => EntityManager.Instance.GetUpdateEntity(player.role_id)!);
        foreach (var entity in fighters.Append(lion))
        {
            entity.SetCurrHpValue(entity.MaxHp * 2 / 3);
            foreach (var buff in (int[])[1003001, 1007001, 1024001, 1024001]) Arena.GiveBuff(entity, buff);
        }
        FightStatusForPVE.Instance.SetWord(Arena.HeroId, "石狮子醒了，小心！", 60);
        FightStatusForPVE.Instance.SetWord(2, "我来牵制", 60);
    }

    /// <summary>Everything that a button can show of its skill, side by side.</summary>
    private static void BuildSkillButtons()
    {
        Arena.Open();
        FightUIManager.Load(FightType.SINGLE_NORMAL, false);
        var hero = (EntityRole)Arena.AddHero(new Vector3(0, 0, -1), 0);
        var enemy = Arena.AddMonster(Arena.OldSprout, new Vector3(0, 0, 1));
        Arena.AwaitBirth(hero);
        Arena.AwaitBirth(enemy);
        // Shared by a button's row and by the UseSkill call at the end, which must name the same
        // skill.
        const int chain = 1001;
        (string Words, int Skill, int Limit, Action<ConfSkillLevel>? Change, Action<Skill>? Then)[] buttons =
        [
            ("可用", 1002, 0, null, null),
            ("冷却", 1003, 0, null, static skill => skill.ChangeCDTick(5.5f)),
            ("次数", 1104, 0, static level => level.CostArmor = 0, static skill => skill.ChangeUseCDTick(1, 3)),
            ("次数用尽", 1004, 0, static level => (level.UseMaxNum, level.UseNumCD) = (2, 9000),
                static skill => skill.ChangeUseCDTick(0, 4)),
            ("清算", 1102, 0, static level => TakeWounds(level, 2500), null),
            ("清算已满", 1105, 0, static level => TakeWounds(level, 100), null),
            ("疲劳", 1109, 0, static level => level.MaxTiredValue = 100, null),
            ("连招", chain, 0, null, null),
            ("未解锁", 1101, 30, null, null),
            ("法力不足", 1005, 0, static level => level.CostMP = 100000, null),
            ("没有目标", 1103, 0, static level => level.MaxAtkRange = -1, null),
        ];
        for (var i = 0; i < buttons.Length; i++)
        {
            var (words, id, limit, change, _) = buttons[i];
            // Change edits the row of level 1 before the button is made; Then acts later on the
            // hero's skill itself.
            change?.Invoke(SkillCfgMgr.Instance.GetSkillCfg(id, 1)!);
            var panel = PanelScene.Copy("ModulePanel/UIFight");
            var button = panel.Find("SkillButtons/btnSkill1")!;
            // The button must leave the copied panel before the panel is destroyed, or it would go
            // with it.
            button.SetParent(ViewTree.MainUICanvas);
            panel.Destroy();
            var rect = button.Rect!;
            rect.AnchorMin = rect.AnchorMax = new Vector2(0.5f);
            // Six buttons a row: button 0 lies at (-385, 100), button 6 starts the second row at
            // (-385, -60).
            rect.AnchoredPosition = new Vector2((i % 6 - 2.5f) * 130 - 60, 100 - i / 6 * 160);
            SkillButton.AddTo(button, id, 1, SkillButton.SkillPos.first, null, limit, 0);
            var label = new SceneObject("Words", button).Add<UiText>();
            (label.Text, label.FontSize, label.Alignment, label.Wraps) = (words, 20, Alignment.Centre, false);
            label.Rect.AnchoredPosition = new Vector2(0, -62);
        }
        Arena.After(0.5f, () =>
        {
            foreach (var (_, id, _, _, then) in buttons) then?.Invoke(hero.GetSkill(id, true)!);
            // One amount serves both buttons that use TakeWounds: the ratio of 100 sets a far
            // lower limit than 2500, so the same wounds fill one and not the other.
            hero.IncreaseClearing(hero.MaxHp / 8);
            // 60 of the 100 that the row of skill 1109 allows.
            hero.IncreaseTired(60);
            hero.UseSkill(chain, 1, 0, null, false);
        });

        static void TakeWounds(ConfSkillLevel level, int ratio)
        {
            // Clearing is a bit number. Setting it with an or keeps the other signs of the skill's
            // base row.
            SkillCfgMgr.Instance.GetSkillBaseCfg(level.ID)!.SpecMask |= 1 << SkillSign.Clearing;
            level.MaxClearValue = [ratio, 0];
        }
    }

    /// <summary>The health and armor of all players go down and up again, and some have temporary health.</summary>
    /// <param name="open">Opens a panel that `FightUIManager` does not open for this fight.</param>
    private static void BuildTeams(Action open, params long[] ids)
    {
        // A name is found by id - 1, so ids must run from 1 to 6. Those above 3 join camp 1.
        string[] names = ["沈青锋", "柳如烟", "钓鱼郎", "牧云生", "云游客三", "听雨楼主"];
        var players = Array.ConvertAll(ids, id => Arena.RecordOf(id, names[id - 1], id > 3 ? 1 : 0));
        players[0].camp_job = players[^1].camp_job = 1;
        Arena.Open(players: players);
        FightUIManager.Load(FightType.CLEAR_SPY, ids.Length > 3);
        // The raid and the duel, with three ids or fewer, drop this panel before open loads their
        // own.
        if (ids.Length <= 3) FightStatusForPVE.Instance.Destroy();
        open();
        // Three ids mean the raid, which alone gets the lion; the steps let its entrance pass.
        if (ids.Length == 3)
        {
            Arena.AwaitBirth(Arena.AddMonster(Arena.Lion, new Vector3(0, 0, 4)));
            for (var i = 0; i < 480; i++) World.StepUnseen();
        }
        Arena.After(0.2f, () =>
        {
            for (var i = 0; i < ids.Length; i++)
            {
                // Turns the sine into a rate from 0 to 1, shifted by i so that the players differ.
                // Armor gets the rest: health at 0.75 goes with armor at 0.25.
                var rate = 0.5f + 0.5f * MathF.Sin(Clock.SceneTime + i);
                CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_HP_ARMOR, ids[i], rate, 1 - rate);
                // Players at odd places get 0.4, the others 0.
                CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_EXTRA_HP, ids[i], i % 2 * 0.4f);
            }
        }, again: true);
    }

    private static p_player PetOf(long owner, long id)
    {
        // A pet joins its owner's camp by the same rule as in BuildTeams: owners above 3 are in
        // camp 1.
        var pet = Arena.RecordOf(id, "灯笼狐", owner > 3 ? 1 : 0);
        (pet.ai_type, pet.owner_id, pet.hero_type, pet.quality) = (Pet, owner, PetKind, 2);
        return pet;
    }
}
