using GameBase.UtilsExt;
using GameData;
using MORV.EntityExt;

namespace Pack.Texts;

/// <summary>Monsters, heroes and pets.</summary>
internal static partial class FightFaults
{
    /// <summary>
    /// Skills without a text, with which a monster would do nothing, bosses without a face for their bar, and lines that would
    /// never be said.
    /// </summary>
    private static IEnumerable<string> OfMonsters(FightContent content)
    {
        foreach (var monster in content.Rows<ConfigSerDataCopy>())
        {
            foreach (var id in monster.SkillList.Select(static text => ListText.Ints(text.Replace(',', ';')).FirstOrDefault()))
                if (content.Find<ConfigSerDataSkillBase>(id) is { } skill && LacksText(skill, content))
                    yield return $"Copy.txt, row {monster.ID}, column SkillList: "
                        + $"SkillInfoConfig.json does not say what happens in the skill {id}.";
            if (monster.Power == (int)EntityPowerMask.Boss && content.Find<ConfigSerDataChar>(monster.MonsterID) is { } figure
                && content.Find<ConfigSerDataIcon>($"Boss_{figure.ModelId}") is null)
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
    private static IEnumerable<string> OfStrengths(FightContent content)
    {
        foreach (var monster in content.Rows<ConfigSerDataCopy>())
            if (FindMissing([monster.Power], [monster.Level, monster.Level, 1]) is > 0 and var missing)
                yield return $"Copy.txt, row {monster.ID}, column Level: the table Monster has no row {missing}.";
        foreach (var group in content.Rows<ConfigSerDataMonsterGroup>())
        {
            foreach (var (column, cell) in new[] { ("Level", group.Level), ("Count", group.Count) })
                if (cell.Length % 3 != 0)
                    yield return $"MonsterGroup.txt, row {group.ID}, column {column}: say lowest, highest and weight.";
            var powers = group.Type != 0 ? [group.Type] : group.MonsterID.Where(static (_, i) => i % 2 == 0)
                .Select(id => content.Find<ConfigSerDataCopy>(id)?.Power).OfType<int>();
            if (FindMissing(powers, group.Level) is > 0 and var missing)
                yield return $"MonsterGroup.txt, row {group.ID}, column Level: the table Monster has no row {missing}.";
        }

        // Negative levels stand for the player's.
        int FindMissing(IEnumerable<int> powers, int[] levels) => levels.Chunk(3)
            .Where(static range => range.Length == 3 && range[0] >= 0 && range[1] >= range[0])
            .SelectMany(static range => Enumerable.Range(range[0], range[1] - range[0] + 1))
            .SelectMany(level => powers.Select(power => power * 1000 + level))
            .FirstOrDefault(id => content.Find<ConfigSerDataMonster>(id) is null);
    }

    /// <summary>A hero has all skills that name it, and a pet those of its row, at their first level.</summary>
    private static IEnumerable<string> OfOwnSkills(FightContent content)
    {
        var ofPets = content.Rows<ConfigSerDataPet>().SelectMany(static pet => pet.SkillList.Append(pet.CommonSkill)).ToHashSet();
        foreach (var skill in content.Rows<ConfigSerDataSkillBase>())
        {
            if (skill.SchoolType.Length == 0 && !ofPets.Contains(skill.ID)) continue;
            if (content.Find<ConfigSerDataSkill>($"{skill.ID},1") is null)
                yield return $"SkillBase.txt, row {skill.ID}: the skill needs its first level in Skill.txt.";
            if (LacksText(skill, content))
                yield return $"SkillBase.txt, row {skill.ID}: SkillInfoConfig.json does not say what happens in the skill.";
        }
    }

    /// <summary>Pets without a figure, with which no fight begins, and figures that would not follow their hero.</summary>
    private static IEnumerable<string> OfPets(FightContent content) => content.Rows<ConfigSerDataPet>()
        // Packing the tables reports missing rows.
        .Where(pet => pet.CharID <= 0
            || content.Find<ConfigSerDataChar>(pet.CharID) is { } figure && figure.Type != (int)EntityType.CityPet)
        .Select(static pet => $"Pet.txt, row {pet.ID}, column CharID: "
            + $"a pet needs a row of Char.txt with the Type {(int)EntityType.CityPet}.");

    /// <summary>Skills that a behaviour tree names and no table has: its fighter would never attack.</summary>
    private static IEnumerable<string> OfTrees(FightContent content)
    {
        return
            from tree in content.Texts
            where tree.Key.StartsWith("AIConfs_", StringComparison.Ordinal)
            from node in NodesIn(tree.Value)
            let kind = node["type"].toString()
            where kind.EndsWith("Attack", StringComparison.Ordinal)
            // The first value is a time.
            from skill in node["args"].toList().Skip(1).Select(static arg => arg.toInt())
            where content.Find<ConfigSerDataSkillBase>(skill) is null
            select $"{tree.Key}.json, {kind}: the table SkillBase has no row {skill}.";

        static IEnumerable<JsonNode> NodesIn(JsonNode node) => node["childs"].toList().SelectMany(NodesIn).Prepend(node);
    }

    private static bool LacksText(ConfigSerDataSkillBase skill, FightContent content) =>
        skill.SkillType != SkillTypeConst.Passivity && !content.Skills.Contains(skill.ID);
}
