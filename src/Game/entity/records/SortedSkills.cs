namespace MORV.EntityExt;

/// <summary>Skill levels by skill id: of all skills, of the active ones, and of the passive ones.</summary>
internal readonly record struct SortedSkills(Dictionary<int, int> All, Dictionary<int, int> ForUse,
    Dictionary<int, int> ByThemselves)
{
    /// <summary>False while the table of skills is still being read, or if it lacks one of the skills.</summary>
    public bool AreAllKnown => ForUse.Count + ByThemselves.Count == All.Count;

    public static SortedSkills Of(Dictionary<int, int> levels)
    {
        var sorted = new SortedSkills(levels, [], []);
        foreach (var (id, level) in levels)
        {
            if (SkillCfgMgr.Instance.GetSkillBaseCfg(id) is not { } skill) continue;
            (skill.SkillType == SkillTypeConst.Passivity ? sorted.ByThemselves : sorted.ForUse)[id] = level;
        }
        return sorted;
    }
}
