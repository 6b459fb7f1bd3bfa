namespace MORV.EntityExt;

/// <summary>The memory of an AI between two runs.</summary>
[ForScripts]
public sealed class BTBlackBoard
{
    /// <summary>The place where the entity stood when the fight began.</summary>
    public Vector3 BeforeBattlePos;

    public EntityInfo? CurrTarget;

    /// <summary>The last skill that was found ready for use.</summary>
    public ConfSkillLevel? _FirstNonCdSkill;

    public List<EntityTargetData> SearchTargets = [];

    public EntityInfo? SearchMainTarget;

    /// <summary>The skill that the entity would use if it had a target.</summary>
    public int ExpectSkillId;

    /// <summary>Whether the entity's armor broke.</summary>
    public bool BeBrokeArmor;

    public void Reset()
    {
        BeforeBattlePos = default;
        (CurrTarget, SearchMainTarget, _FirstNonCdSkill) = (null, null, null);
        SearchTargets.Clear();
        ExpectSkillId = 0;
        BeBrokeArmor = false;
    }
}
