using GameBase.UtilsExt;
using GameData;
using MORV.EntityExt;
using MORV.EntityExt.Buffers;

namespace Pack.Texts;

/// <summary>Skills and their buffs.</summary>
internal static partial class FightFaults
{
    private static IEnumerable<string> OfSkillFiles(FightContent content) => content.SkillFiles.Except(["SkillInfoConfig.json"])
        .Select(static name => $"{name}: the client reads skills only from SkillInfoConfig.json: move them there.");

    /// <summary>
    /// Effects and sounds that "SkillInfo" doesn't name, so that no fight loads them in time, and hits and buffs without
    /// their section in a level of the skill.
    /// </summary>
    private static IEnumerable<string> OfSkills(FightContent content)
    {
        foreach (var level in content.Rows<ConfigSerDataSkill>())
        {
            var preload = content.Find<ConfigSerDataSkillInfo>(level.ID);
            foreach (var part in content.Skills[level.ID].SelectMany(skill => PartsAt(level.Level, skill["combos"])))
            {
                foreach (var effect in NumbersIn(part, "effectId", "hitEffectId").Except(preload?.EffectIds ?? []))
                    yield return $"SkillInfo.txt, row {level.ID}, column EffectIds: the skill shows the effect {effect}: add it.";
                foreach (var sound in NumbersIn(part, "soundId", "friendSoundId", "enemySoundId", "hitSoundId")
                    .Except(preload?.SoundIds ?? []))
                    yield return $"SkillInfo.txt, row {level.ID}, column SoundIds: the skill plays the sound {sound}: add it.";
                foreach (var section in part["ConfigIds"].toList().Select(static section => section.toInt() + "#"))
                    if (!level.DamageArgs.Concat(level.BuffAdd).Any(cell => cell.StartsWith(section, StringComparison.Ordinal)))
                        yield return $"Skill.txt, row {level.key}: neither DamageArgs nor BuffAdd has the section {section}, "
                            + "which SkillInfoConfig.json uses.";
                if (BuffSectionOf(part) is { } given
                    && !level.BuffAdd.Any(cell => cell.StartsWith(given, StringComparison.Ordinal)))
                    yield return $"Skill.txt, row {level.key}: BuffAdd has no section {given}, which SkillInfoConfig.json uses.";
                if (part["event"].toInt() == (int)SKILL_EVENT_TYPE.Summon && level.SummonMonster.Length == 0)
                    yield return $"Skill.txt, row {level.key}, column SummonMonster: the skill calls monsters: say which.";
            }
        }
    }

    /// <summary>Buffs of an unknown kind, and those with which a hit would fail, since `GroupValue` finds no rule for them.</summary>
    private static IEnumerable<string> OfBuffs(FightContent content)
    {
        foreach (var buff in content.Rows<ConfigSerDataSkillBuffBase>().Where(static buff => buff.ID != 0))
        {
            if (ClassList<BuffBase>.Find(buff.State) is null)
                yield return $"SkillBuffBase.txt, row {buff.ID}, column State: "
                    + $"no class has the mark [BuffKind] for {(BuffTypeEnum)buff.State}.";
            if (buff is not ({ Overlap: [1, _, ..] or [2, ..] }
                or { Overlap: [], Replace: [1 or 2 or 3 or 6, ..] or [4 or 5, _, ..] }))
                yield return $"SkillBuffBase.txt, row {buff.ID}: Overlap or Replace must say what happens if the target has "
                    + "such a buff already.";
        }
    }

    /// <summary>Levels of buffs that lack arguments, or list attributes in vain.</summary>
    private static IEnumerable<string> OfBuffLevels(FightContent content)
    {
        foreach (var level in content.Rows<ConfigSerDataSkillBuff>())
        {
            // Packing the tables reports levels without a buff.
            if (content.Find<ConfigSerDataSkillBuffBase>(BuffHelper.ToBaseId(level.ID)) is not { } buff) continue;
            var (kind, least) = ((BuffTypeEnum)buff.State, ClassList<BuffBase>.Find(buff.State)?.Make().CountNeededArgs() ?? 0);
            var fault = level.Args.Length < least ? $"{kind} needs {least} numbers, not {level.Args.Length}"
                : kind == BuffTypeEnum.CommonValue ? FindFault(level.Args) : null;
            if (fault is not null) yield return $"SkillBuff.txt, row {level.ID}, column Args: {fault}.";
        }

        string? FindFault(ReadOnlySpan<int> list)
        {
            while (list is [var id, ..])
            {
                var attribute = content.Find<ConfigSerDataAttributeTmp>(id);
                if (attribute is null) return $"the table AttributeTmp has no row {id}";
                var size = attribute.StructType == 1 ? 3 : 4;
                if (list.Length < size) return $"{size - 1} numbers must follow the attribute {id}";
                list = list[size..];
            }
            return null;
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

    /// <summary>A part of a skill and all parts in it, without events that don't happen at this level of the skill.</summary>
    private static IEnumerable<JsonNode> PartsAt(int level, JsonNode part) =>
        !new SkillLogicCombo { level = part["level"].toInt() }.CanExecute(level) ? []
        : part.toList().Concat(part.toDict().Values).SelectMany(inner => PartsAt(level, inner)).Prepend(part);

    private static IEnumerable<int> NumbersIn(JsonNode part, params string[] fields) =>
        fields.Select(field => part[field].toInt()).Where(static number => number > 0);
}
