namespace MORV.EntityExt;

public static class EntityCommonHelper
{
    private const int LevelUpEffect = 20003;
    private const float LevelUpSeconds = 6;

    /// <summary>Starts the effect and sound for an entity that reached a new level.</summary>
    public static Effect? CreateLevelUpEffect(EntityBase? entity, Vector3 scale)
    {
        if (entity is null) return null;
        AudioManager.Instance.PlayLvlUpSound();
        return entity.StartEffect(LevelUpEffect, LevelUpSeconds, 3, isFollow: true, scale * entity.localScale);
    }
}
