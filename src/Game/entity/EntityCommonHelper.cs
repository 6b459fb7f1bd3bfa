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
        return StartLevelUpEffect(entity, scale);
    }

    /// <summary>The same without the sound, which scripts play for the own hero.</summary>
    internal static Effect StartLevelUpEffect(EntityBase entity, Vector3 scale) =>
        entity.StartEffect(LevelUpEffect, LevelUpSeconds, 3, isFollow: true, scale * entity.localScale);
}
