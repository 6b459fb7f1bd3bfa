/// <summary>Commands without arguments in their line: they take their numbers from the three parameters.</summary>
public sealed partial class TestClientExeCmd
{
    private const int ConvertedEquips = 6;
    private const int Won = 1;

    /// <summary>
    /// Run looks here first and compares the whole line, so a key may contain a space, as "fight
    /// result" does, but "fight,1" does not match "fight". Where an action reads a parameter
    /// through Number, an empty or non-numeric field throws: its message isn't sent, and the
    /// remaining lines are not run.
    /// </summary>
    private static readonly Dictionary<string, Action<TestClientExeCmd>> Commands = new()
    {
        ["I_Test"] = static _ => { },
        ["Drop"] = static _ => SendTos(new m_stage_fight_result_tos
        {
            stage_id = 1001,
            star = 3,
            drop_id_list = ScenesManager.Instance.currentScene?.dropLogic.DropMonsters ?? [],
        }),
        ["ChangeMap"] = static c => SendTos(new m_map_change_map_tos { change_id = Number(c.Param1) }),
        ["scene"] = static c => Scenes.LoadInBackground(c.Param1),
        ["fight result"] = static c => SendTos(new m_stage_fight_result_tos
        {
            stage_id = Number(c.Param1),
            star = Number(c.Param2),
            drop_id_list = Array.ConvertAll(c.Param3.Split(','), Number),
        }),
        ["fight"] = static c => SendTos(new m_fight_enter_tos { type = Number(c.Param1), copy_id = Number(c.Param2) }),
        ["fightResult"] = static c => SendTos(new m_fight_result_tos { victory_camp = Number(c.Param1) }),
        ["fightmake"] = static c => SendTos(new m_fight_enter_tos { type = 1, copy_id = Number(c.Param1) }),
        ["storyfight"] = static c => StoryFightManager.Instance.StartFight(Number(c.Param1)),
        ["sfover"] = static _ =>
        {
            // Ends the fight on the client with the result Won, without building a server message
            // here. In another kind of scene, or with no current scene, the pattern fails and
            // nothing happens.
            if (ScenesManager.Instance.currentScene is SceneFight fight)
                FightResultManager.Instance.FightFinish(Won, fight, fight.GetLoadingData());
        },
        ["zz_1"] = static _ => SendToGameMaster(
            "item,100000,1", "item,110,1000", "item,3,10000", "item,6,1000000", "item,90321,1", "recharge,1", "level,30",
            "item,109,20", "item,122,20", "jump_transfer,101,2202"),
        ["zz_2_1"] = static _ => SendToGameMaster("jump_transfer,1,9"),
        ["zz_2_2"] = static _ => SendToGameMaster("jump_transfer,2,9"),
        ["zz_2_3"] = static _ => SendToGameMaster("jump_transfer,3,9"),
        ["zz_3_1"] = static _ => SendToGameMaster("jump_transfer,1,1216"),
        ["zz_3_2"] = static _ => SendToGameMaster("jump_transfer,2,1216"),
        ["zz_3_3"] = static _ => SendToGameMaster("jump_transfer,3,1216"),
        ["npcFashion"] = static c => NpcFashion(c.Param1, Number(c.Param2), Number(c.Param3)),
        ["npcFashion1"] = static _ => NpcFashion("换装试验", 63208, 30002),
        ["test_short"] = static _ => SendTos(new m_cultivate_land_test_hehe_tos { type = 1031 }),
        ["play_audio"] = static c => AudioManager.Instance.PlayVoice(Number(c.Param1)),
        ["fight_sound_useskill"] = static c =>
        {
            // Parsed before the hero is looked up, so a bad number throws even when there is no
            // hero. The same id fills all three sound fields, so the choice between them makes no
            // difference to what is heard.
            var id = Number(c.Param1);
            if (ScenesManager.Instance.entityRole is { } hero)
                FightSoundManager.Instance.UseSkill(
                    hero, new SkillEventSound { soundId = id, friendSoundId = id, enemySoundId = id });
        },
        ["fight_speed"] = static _ => FightSpeedDebugController.IsOn = !FightSpeedDebugController.IsOn,
        ["agentid"] = static c => SDK.Instance.agentId = Number(c.Param1),
        ["convert"] = static c => SendTos(
            new m_hero_transfer_tos { target_id = Number(c.Param1), equip_sels = ReadEquips(c.Param2) }),
    };

    /// <summary>Reads six pairs, numbered from 1; missing numbers are 0.</summary>
    private static p_kvi[] ReadEquips(string numbers)
    {
        // Splitting an empty text would give one empty piece, which Number rejects with an
        // exception; the check turns it into no numbers instead.
        var given = numbers.Length == 0 ? [] : Array.ConvertAll(numbers.Split(','), Number);
        // Always returns six pairs: "5,7" gives 1=5, 2=7 and 0 for keys 3 to 6. A seventh number
        // is parsed, and so must be valid, but is then dropped.
        return [.. Enumerable.Range(1, ConvertedEquips)
            .Select(key => new p_kvi { key = key, value = given.ElementAtOrDefault(key - 1) })];
    }

    /// <summary>Gives an entity the look of a row of "Char".</summary>
    private static void NpcFashion(string name, int entityId, int charId)
    {
        // The row is found by charId, not by the entity: "npcFashion1" reads row 30002 and applies
        // it to entity 63208. Without such a row nothing is changed. Of the row's body materials
        // only the first is used, or 0 if the list is null or empty.
        if (ScenesManager.GetConfigChar(charId) is not { } looks) return;
        var style = new p_fashion_style
        {
            model_id = looks.ModelId,
            body_skin = looks.BodySkinId,
            body_mat = looks.BodyMatId is [var material, ..] ? material : 0,
            weapon_skin = looks.WeaponSkinId,
            weapon_mat = looks.WeaponMatId,
            weapon_id = looks.WeaponId,
        };
        // The call takes a list, so the single change is wrapped in an array of one.
        SceneLocalEntityManager.Instance.SetNpcFashionData(
            [new p_npc_fashion { name = name, entity_id = entityId, fashion_style = style }]);
    }
}
