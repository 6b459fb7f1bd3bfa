namespace MORV.EntityExt;

/// <summary>Gives buffs. Whatever is attached is returned, else null.</summary>
public static class BufferProcesser
{
    // Gap: chances are rolled and buffs attached.

    /// <param name="duration">Milliseconds; 0 for the table's time.</param>
    public static BuffData? AddBuffer(EntityBase? atk, ConfSkillLevel? skill, EntityBase? def, int levelId, int duration) => null;

    /// <summary>A copy, whatever the chances.</summary>
    public static BuffData? AddBuffer(EntityBase? atk, EntityBase? def, BuffData? copyData) => null;

    public static BuffData? AddBufferToSelf(EntityBase self, int levelId, int count) => null;

    public static void InitializePassiveSkillBuff(EntityBase self, int skillId, int skillLv) { }

    public static void Upgrade(EntityBase? atk, EntityBase def, BuffData booster) { }
}
