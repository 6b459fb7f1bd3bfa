namespace MORV.EntityExt.Buffers;

/// <summary>
/// Replaces skills by others. If several buffs replace the same skill, the newest one that is still enabled counts.
/// </summary>
[BuffKind(BuffTypeEnum.SkillChange)]
public sealed class SkillChangeBuff : BuffBase
{
    private const string InForce = nameof(SkillChangeBuff);

    private List<SkillChangeBuff> All => Ctrl.GetCustomDataDefault<List<SkillChangeBuff>>(InForce);

    protected override void OnActive()
    {
        All.Add(this);
        for (var i = 0; i + 1 < GetArgsLength(); i += 2)
        {
            // Only a skill that the entity has can be replaced; `GetSkill` also creates one that was never used.
            if (Entity.GetSkill(GetArgs(i), useMap: false) is not null) Entity.ChangeSkillMap(GetArgs(i), GetArgs(i + 1), 0);
        }
    }

    protected override void OnDeActive()
    {
        All.Remove(this);
        for (var i = 0; i + 1 < GetArgsLength(); i += 2)
        {
            var source = GetArgs(i);
            if (All.FindLast(other => other.SubstituteOf(source) != 0) is { } newest)
                Entity.ChangeSkillMap(source, newest.SubstituteOf(source), 0);
            else Entity.RemoveSkillMap(source);
        }
    }

    private int SubstituteOf(int skillId)
    {
        for (var i = 0; i + 1 < GetArgsLength(); i += 2)
            if (GetArgs(i) == skillId) return GetArgs(i + 1);
        return 0;
    }
}
