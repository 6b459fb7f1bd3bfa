/// <summary>
/// Chooses the sounds of a fight: each fighter has a row in the table "EntitySound" with its own sounds and those of hits on it.
/// </summary>
public sealed partial class FightSoundManager : Singleton<FightSoundManager>, ITimer
{
    private static readonly bool resets = GameReset.Join(static () => (ConfEntitySound, mixer) = (null, null));

    /// <summary>Null until the table is read, which happens on a worker thread.</summary>
    private static volatile Dictionary<int, ConfigSerDataEntitySound>? ConfEntitySound;
    private static SoundGroups? mixer;

    private readonly HeroSound _BornDie = new("BornDie");
    private readonly HeroSound _Rebirth = new("Rebirth");

    public FightSoundManager() => CTimerManager.GetInstance()?.AddUpdateAction(this, OnUpdate);

    public static bool Initialized => ConfEntitySound is not null;

    /// <summary>Reads the table, if it isn't read yet. Its rows stay loaded, since preloads read them, too.</summary>
    public static void Initialize() =>
        ConfEntitySound ??= ConfigHelper<ConfigSerDataEntitySound>.ToDict(static row => row.ID, autoRelease: false);

    public static void LoadMixer() => mixer ??= BuiltIn.Load<SoundGroups>("AudioMixer/FightSoundMixer");

    public SoundGroup? GetMixerGroup(string? subPath) => subPath is null ? null : mixer?.Find(subPath);

    /// <summary>Null for entities without sounds, and always before the table is read.</summary>
    public ConfigSerDataEntitySound? GetSoundConf(int id) => ConfEntitySound?.GetValueOrDefault(id);

    /// <param name="soundCampId">The sounds for each camp.</param>
    public void BornDie(EntityBase entity, int[]? soundCampId)
    {
        if (ScenesManager.Instance.currentScene is SceneFight) _BornDie.PlayOneShot(ByCamp(soundCampId, entity.camp));
    }

    public void Rebirth(EntityBase entity)
    {
        if (ConfOf(entity) is { } row) _Rebirth.PlayOneShot(row.Rebirth, IsHero(entity) ? 1 : otherVolume);
    }

    /// <summary>Called when the scene is left.</summary>
    public void DisposeSounds()
    {
        SwitchArticulo(false);
        ReadOnlySpan<HeroSound> sounds =
            [_Articulo, _BornDie, _AttackDefend, _RoleSkill, _OtherSkill, _SkillFail, _Rebirth];
        foreach (var sound in sounds) sound.Dispose();
        DisposeRuns();
    }

    private static bool IsHero(EntityBase entity) => entity.entityType == EntityType.Role;

    private ConfigSerDataEntitySound? ConfOf(EntityBase entity) => GetSoundConf(entity.entityData.soundConfId);

    /// <summary>The sound for a camp; 0 for none.</summary>
    private static int ByCamp(int[]? soundIds, int camp)
    {
        var place = camp switch { EntityCampMask.Self => 0, EntityCampMask.Friend => 1, EntityCampMask.Enemy => 2, _ => -1 };
        return place >= 0 && place < soundIds?.Length ? soundIds[place] : 0;
    }

    private void OnUpdate()
    {
        UpdateArticulo();
        MuteRuns();
        attackSounds = 0;
    }
}
