using Engine;
using GameBase.UtilsExt;
using GameData;
using MORV.EntityExt;
using MORV.EntityExt.Buffers;
using MORV.SceneExt;
using Pack.Bundles;
using Pack.Tables;

namespace Pack.Texts;

/// <summary>Finds faults of fights and skills that show only when several texts and tables are compared.</summary>
internal static class FightFaults
{
    /// <summary>The only text from which the client reads what happens in skills.</summary>
    private const string SkillText = "SkillInfoConfig";

    public static IEnumerable<string> Find(string content)
    {
        Dictionary<string, JsonNode> texts;
        try
        {
            texts = ContentFiles.Texts(content).SelectMany(static recipe => recipe.Make(new OtherBundles())).Cast<BytesAsset>()
                .DistinctBy(static text => text.Name)
                .ToDictionary(static text => text.Name, static text => new JsonNode(Json.Deserialize(text.Text)));
        }
        catch (InvalidDataException)
        {
            // Packing the texts reports it.
            return [];
        }
        var skills = texts.GetValueOrDefault(SkillText, JsonNode.null_node);
        var told = skills.toList().Select(static skill => skill["id"].toInt()).ToHashSet();
        return OfFiles(content).Concat(OfAreas(content, texts)).Concat(OfViews(texts)).Concat(OfMonsters(content, told))
            .Concat(OfStrengths(content)).Concat(OfHeroes(content, told)).Concat(OfPets(content))
            .Concat(OfSkills(content, skills)).Concat(OfBuffs(content)).Concat(OfBuffLevels(content))
            .Concat(OfTrees(content, texts)).Distinct();
    }

    private static IEnumerable<string> OfFiles(string content) =>
        ContentFiles.FilesIn(Path.Combine(content, "config", SkillText)).Select(Path.GetFileName).Except([SkillText + ".json"])
            .Select(static name => $"{name}: the client reads skills only from {SkillText}.json: move them there.");

    /// <summary>Maps without areas, and places of monsters and fighters that the fight's map lacks.</summary>
    private static IEnumerable<string> OfAreas(string content, Dictionary<string, JsonNode> texts)
    {
        var groups = RowsById<ConfigSerDataMonsterGroup>(content, "MonsterGroup", static row => row.ID);
        var scenes = RowsById<ConfigSerDataScene>(content, "Scene", static row => row.ID);
        foreach (var fight in Rows<ConfigSerDataFightMake>(content, "FightMake"))
        {
            var (chapter, map) = ("ChapterConfs_" + fight.FightModel, scenes.GetValueOrDefault(fight.SceneID)?.SceneName ?? "");
            var areaFile = map.Replace("Scene", "AreaConfs_");
            // Packing the tables reports missing rows and courses.
            if (map.Length == 0 || !texts.TryGetValue(chapter, out var course)) continue;
            if (!texts.TryGetValue(areaFile, out var places))
            {
                yield return $"FightMake.txt, row {fight.ID}: "
                    + $"the map {map} needs a file {areaFile}.json with the places of its monsters.";
                continue;
            }
            var movePlaces = places["movePosList"].toList().Count;
            foreach (var place in PlacesIn(course))
                if (!int.TryParse(place, out var number) || number < 1 || number > movePlaces)
                    yield return $"{chapter}.json, positionList: the fight {fight.ID} has no place \"{place}\": "
                        + $"movePosList of {areaFile}.json has {movePlaces}.";
            var count = places["areaPosList"].toList().Count;
            foreach (var trigger in TriggersIn(course))
            {
                var named = trigger["configIdArray"].toList().Select(id => groups.GetValueOrDefault(id.toInt()))
                    .OfType<ConfigSerDataMonsterGroup>()
                    .Select(static group => (Place: $"MonsterGroup.txt, row {group.ID}, column Area", group.Area));
                var own = trigger["areaArray"].toList()
                    .Select(list => (Place: $"{chapter}.json, areaArray", Area: ListText.Ints(list.toString())));
                foreach (var (place, area) in named.Concat(own))
                    if (area is [CustomDataMonsterGroup.ListedAreas, .. var numbers] && numbers.Any(number => number > count))
                        yield return $"{place}: the fight {fight.ID} has no area {numbers.Max()}: {areaFile}.json has {count}.";
            }
        }
    }

    private static IEnumerable<string> OfViews(Dictionary<string, JsonNode> texts)
    {
        foreach (var (name, course) in texts.Where(static text => text.Key.StartsWith("ChapterConfs_", StringComparison.Ordinal)))
        {
            foreach (var trigger in TriggersIn(course))
            {
                if (trigger["triggerType"].toInt() != (int)ChapterTriggerType.Camera) continue;
                var values = ListText.Floats(trigger["cameraEffectArgument"].toString());
                if (CameraText.FindFault((CameraMode)trigger["cameraEffectType"].toInt(), values.Length) is { } fault)
                    yield return $"{name}.json, cameraEffectArgument: {fault}.";
            }
        }
    }

    /// <summary>The places that fighters must reach: otherwise the fight would never go on.</summary>
    private static IEnumerable<string> PlacesIn(JsonNode course) =>
        from node in course["nodes"].toList()
        from condition in node["necessityConditions"].toList().Concat(node["sufficiencyConditions"].toList())
        from state in condition["necessityDatas"].toList().Concat(condition["sufficiencyDatas"].toList())
        where state["changeType"].toInt() == (int)ChapterConditionEntityChangeType.Displacement
        select state["positionList"].toString();

    private static IEnumerable<JsonNode> TriggersIn(JsonNode course) => course["nodes"].toList().SelectMany(static node =>
        node["necessityTriggers"].toList().Concat(node["sufficiencyTriggers"].toList()));

    /// <summary>
    /// Skills without a text, with which a monster would do nothing, bosses without a face for their bar, and lines that would
    /// never be said.
    /// </summary>
    /// <param name="told">The ids of all skills that have a text.</param>
    private static IEnumerable<string> OfMonsters(string content, HashSet<int> told)
    {
        var kinds = RowsById<ConfigSerDataSkillBase>(content, "SkillBase", static row => row.ID);
        var figures = RowsById<ConfigSerDataChar>(content, "Char", static row => row.ID);
        var icons = Rows<ConfigSerDataIcon>(content, "Icon").Select(static row => row.key).ToHashSet();
        foreach (var monster in Rows<ConfigSerDataCopy>(content, "Copy"))
        {
            foreach (var skill in monster.SkillList.Select(static text => ListText.Ints(text.Replace(',', ';')).FirstOrDefault()))
                if (kinds.TryGetValue(skill, out var kind) && kind.SkillType != SkillTypeConst.Passivity && !told.Contains(skill))
                    yield return $"Copy.txt, row {monster.ID}, column SkillList: "
                        + $"{SkillText}.json does not say what happens in the skill {skill}.";
            if (monster.Power == (int)EntityPowerMask.Boss && figures.TryGetValue(monster.MonsterID, out var figure)
                && !icons.Contains($"Boss_{figure.ModelId}"))
                yield return $"Copy.txt, row {monster.ID}: "
                    + $"a boss needs a face for its bar: the icon Boss_{figure.ModelId}, named for its model.";
            if (monster.Talks.Length != monster.TalksHp.Length)
                yield return $"Copy.txt, row {monster.ID}, column Talks: each line needs its percentage of HP in TalksHp.";
            if (HudCtrl.ReadSayInfo(monster.SayInBattle).Contains(null))
                yield return $"Copy.txt, row {monster.ID}, column SayInBattle: "
                    + "say {1;times;pause;duration;HP;line} or {2;times;pause;duration;area;line}.";
        }
    }

    /// <summary>Monsters that would begin with 0 HP, since the table "Monster" has no row for their strength and level.</summary>
    private static IEnumerable<string> OfStrengths(string content)
    {
        var known = Rows<ConfigSerDataMonster>(content, "Monster").Select(static row => row.ID).ToHashSet();
        var monsters = RowsById<ConfigSerDataCopy>(content, "Copy", static row => row.ID);
        foreach (var monster in monsters.Values)
            if (FindMissing([monster.Power], [monster.Level, monster.Level, 1]) is > 0 and var missing)
                yield return $"Copy.txt, row {monster.ID}, column Level: the table Monster has no row {missing}.";
        foreach (var group in Rows<ConfigSerDataMonsterGroup>(content, "MonsterGroup"))
        {
            foreach (var (column, cell) in new[] { ("Level", group.Level), ("Count", group.Count) })
                if (cell.Length % 3 != 0)
                    yield return $"MonsterGroup.txt, row {group.ID}, column {column}: say lowest, highest and weight.";
            var powers = group.Type != 0 ? [group.Type] : group.MonsterID.Where(static (_, i) => i % 2 == 0)
                .Select(monsters.GetValueOrDefault).OfType<ConfigSerDataCopy>().Select(static monster => monster.Power);
            if (FindMissing(powers, group.Level) is > 0 and var missing)
                yield return $"MonsterGroup.txt, row {group.ID}, column Level: the table Monster has no row {missing}.";
        }

        // Negative levels stand for the player's.
        int FindMissing(IEnumerable<int> powers, int[] levels) => levels.Chunk(3)
            .Where(static range => range.Length == 3 && range[0] >= 0 && range[1] >= range[0])
            .SelectMany(static range => Enumerable.Range(range[0], range[1] - range[0] + 1))
            .SelectMany(level => powers.Select(power => power * 1000 + level)).FirstOrDefault(id => !known.Contains(id));
    }

    /// <summary>A hero has all skills that name it, and a pet those of its row, at their first level.</summary>
    private static IEnumerable<string> OfHeroes(string content, HashSet<int> told)
    {
        var begun = Rows<ConfigSerDataSkill>(content, "Skill")
            .Where(static row => row.Level == 1).Select(static row => row.ID).ToHashSet();
        var ofPets = Rows<ConfigSerDataPet>(content, "Pet")
            .SelectMany(static pet => pet.SkillList.Append(pet.CommonSkill)).ToHashSet();
        foreach (var skill in Rows<ConfigSerDataSkillBase>(content, "SkillBase")
            .Where(row => row.SchoolType.Length > 0 || ofPets.Contains(row.ID)))
        {
            if (!begun.Contains(skill.ID))
                yield return $"SkillBase.txt, row {skill.ID}: the skill needs its first level in Skill.txt.";
            if (skill.SkillType != SkillTypeConst.Passivity && !told.Contains(skill.ID))
                yield return $"SkillBase.txt, row {skill.ID}: {SkillText}.json does not say what happens in the skill.";
        }
    }

    /// <summary>Pets without a figure, with which no fight begins, and figures that would not follow their hero.</summary>
    private static IEnumerable<string> OfPets(string content)
    {
        var figures = RowsById<ConfigSerDataChar>(content, "Char", static row => row.ID);
        // Packing the tables reports missing rows.
        return Rows<ConfigSerDataPet>(content, "Pet")
            .Where(pet => pet.CharID <= 0
                || figures.TryGetValue(pet.CharID, out var figure) && figure.Type != (int)EntityType.CityPet)
            .Select(static pet => $"Pet.txt, row {pet.ID}, column CharID: "
                + $"a pet needs a row of Char.txt with the Type {(int)EntityType.CityPet}.");
    }

    /// <summary>
    /// Effects and sounds that "SkillInfo" doesn't name, so that no fight loads them in time, and hits and buffs without
    /// their section in a level of the skill.
    /// </summary>
    private static IEnumerable<string> OfSkills(string content, JsonNode skills)
    {
        var preloads = RowsById<ConfigSerDataSkillInfo>(content, "SkillInfo", static row => row.ID);
        var levels = Rows<ConfigSerDataSkill>(content, "Skill").ToLookup(static row => row.ID);
        foreach (var skill in skills.toList())
        {
            var id = skill["id"].toInt();
            var preload = preloads.GetValueOrDefault(id);
            foreach (var level in levels[id])
            {
                foreach (var part in PartsAt(level.Level, skill["combos"]))
                {
                    foreach (var effect in NumbersIn(part, "effectId", "hitEffectId").Except(preload?.EffectIds ?? []))
                        yield return $"SkillInfo.txt, row {id}, column EffectIds: the skill shows the effect {effect}: add it.";
                    foreach (var sound in NumbersIn(part, "soundId", "friendSoundId", "enemySoundId", "hitSoundId")
                        .Except(preload?.SoundIds ?? []))
                        yield return $"SkillInfo.txt, row {id}, column SoundIds: the skill plays the sound {sound}: add it.";
                    foreach (var section in part["ConfigIds"].toList().Select(static section => section.toInt() + "#"))
                        if (!level.DamageArgs.Concat(level.BuffAdd).Any(cell => cell.StartsWith(section, StringComparison.Ordinal)))
                            yield return $"Skill.txt, row {level.key}: neither DamageArgs nor BuffAdd has the section {section}, "
                                + "which SkillInfoConfig.json uses.";
                    if (BuffSectionOf(part) is { } given
                        && !level.BuffAdd.Any(cell => cell.StartsWith(given, StringComparison.Ordinal)))
                        yield return $"Skill.txt, row {level.key}: BuffAdd has no section {given}, "
                            + "which SkillInfoConfig.json uses.";
                    if (part["event"].toInt() == (int)SKILL_EVENT_TYPE.Summon && level.SummonMonster.Length == 0)
                        yield return $"Skill.txt, row {level.key}, column SummonMonster: the skill calls monsters: say which.";
                }
            }
        }
    }

    /// <summary>The section of `BuffAdd` with the buffs that a skill event adds or removes; null for all other events.</summary>
    private static string? BuffSectionOf(JsonNode part) => (SKILL_EVENT_TYPE)part["event"].toInt() switch
    {
        SKILL_EVENT_TYPE.Buff when part["actionType"].toInt() != (int)SkillBuffActionType.ClearMark =>
            part["buffConfId"].toInt() + "#",
        SKILL_EVENT_TYPE.SceneBuff => part["configId"].toInt() + "#",
        _ => null,
    };

    private static IEnumerable<string> OfBuffs(string content) => Rows<ConfigSerDataSkillBuffBase>(content, "SkillBuffBase")
        .Where(static buff => buff.ID != 0 && ClassList<BuffBase>.Find(buff.State) is null)
        .Select(static buff => $"SkillBuffBase.txt, row {buff.ID}, column State: "
            + $"no class has the mark [BuffKind] for {(BuffTypeEnum)buff.State}.");

    /// <summary>Levels of buffs that lack arguments, or list attributes in vain.</summary>
    private static IEnumerable<string> OfBuffLevels(string content)
    {
        var attributes = RowsById<ConfigSerDataAttributeTmp>(content, "AttributeTmp", static row => row.ID);
        var buffs = RowsById<ConfigSerDataSkillBuffBase>(content, "SkillBuffBase", static row => row.ID);
        foreach (var level in Rows<ConfigSerDataSkillBuff>(content, "SkillBuff"))
        {
            // Packing the tables reports levels without a buff.
            if (!buffs.TryGetValue(BuffHelper.ToBaseId(level.ID), out var buff)) continue;
            var (kind, least) = ((BuffTypeEnum)buff.State, ClassList<BuffBase>.Find(buff.State)?.Make().CountNeededArgs() ?? 0);
            var fault = level.Args.Length < least ? $"{kind} needs {least} numbers, not {level.Args.Length}"
                : kind == BuffTypeEnum.CommonValue ? FindFault(level.Args) : null;
            if (fault is not null) yield return $"SkillBuff.txt, row {level.ID}, column Args: {fault}.";
        }

        string? FindFault(ReadOnlySpan<int> list)
        {
            while (list is [var id, ..])
            {
                if (!attributes.TryGetValue(id, out var attribute)) return $"the table AttributeTmp has no row {id}";
                var size = attribute.StructType == 1 ? 3 : 4;
                if (list.Length < size) return $"{size - 1} numbers must follow the attribute {id}";
                list = list[size..];
            }
            return null;
        }
    }

    /// <summary>Skills that a behaviour tree names and no table has: its fighter would never attack.</summary>
    private static IEnumerable<string> OfTrees(string content, Dictionary<string, JsonNode> texts)
    {
        var known = Rows<ConfigSerDataSkillBase>(content, "SkillBase").Select(static row => row.ID).ToHashSet();
        foreach (var (name, tree) in texts.Where(static text => text.Key.StartsWith("AIConfs_", StringComparison.Ordinal)))
        {
            foreach (var node in NodesIn(tree))
            {
                var kind = node["type"].toString();
                if (!kind.EndsWith("Attack", StringComparison.Ordinal)) continue;
                // The first value is a time.
                foreach (var skill in node["args"].toList().Skip(1).Select(static arg => arg.toInt()))
                    if (!known.Contains(skill)) yield return $"{name}.json, {kind}: the table SkillBase has no row {skill}.";
            }
        }

        static IEnumerable<JsonNode> NodesIn(JsonNode node) => node["childs"].toList().SelectMany(NodesIn).Prepend(node);
    }

    /// <summary>A part of a skill and all parts in it, without events that don't happen at this level of the skill.</summary>
    private static IEnumerable<JsonNode> PartsAt(int level, JsonNode part) =>
        !new SkillLogicCombo { level = part["level"].toInt() }.CanExecute(level) ? []
        : part.toList().Concat(part.toDict().Values).SelectMany(inner => PartsAt(level, inner)).Prepend(part);

    private static IEnumerable<int> NumbersIn(JsonNode part, params string[] fields) =>
        fields.Select(field => part[field].toInt()).Where(static number => number > 0);

    /// <summary>All rows with an unreadable number have the number 0. Packing the tables reports them.</summary>
    private static Dictionary<int, T> RowsById<T>(string content, string table, Func<T, int> id) where T : ConfigBase =>
        Rows<T>(content, table).DistinctBy(id).ToDictionary(id);

    private static IEnumerable<T> Rows<T>(string content, string table) where T : ConfigBase =>
        TablePacker.ReadRows<T>(Path.Combine(content, "tables", table + ".txt"));
}
