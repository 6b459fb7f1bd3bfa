namespace MORV.EntityExt;

/// <summary>What a mind remembers from one thought to the next.</summary>
[ForScripts]
public sealed class BTBlackBoard
{
    /// <summary>Where it left its peace.</summary>
    public Vector3 BeforeBattlePos;

    [NotForScripts]
    public EntityInfo? CurrTarget;

    /// <summary>The skill that it found ready.</summary>
    [NotForScripts]
    public ConfSkillLevel? _FirstNonCdSkill;

    [NotForScripts]
    public List<EntityTargetData> SearchTargets = [];

    [NotForScripts]
    public EntityInfo? SearchMainTarget;

    /// <summary>The skill that the entity would use if it had a target.</summary>
    public int ExpectSkillId;

    /// <summary>Its armor broke.</summary>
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
