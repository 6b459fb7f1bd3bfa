/// <summary>The sounds of fights: steps, blows, cries. It decides whom one hears.</summary>
public sealed class FightSoundManager : SingletonComponent<FightSoundManager>
{
    // Gap: fights are heard.

    public static bool Initialized { get; private set; }

    public static void Initialize() => Initialized = true;

    public static void LoadMixer() { }

    /// <summary>The scene is left.</summary>
    public void DisposeSounds() { }

    public void Rebirth(EntityBase entity) { }

    /// <param name="soundId">One of them by the entity's kind.</param>
    public void BornDie(EntityBase entity, int[]? soundId) { }

    /// <param name="soundId">The one of the event that asks; 0 for none.</param>
    public void UseSkill(EntityBase entity, SkillEventSound sound) { }

    public void LocalProcess(ComputeContext context, DamageResult damage) { }
}
