namespace MORV.SceneExt;

/// <summary>A fight of a story: it starts after its introduction, and its heroes wear what the story sets.</summary>
public sealed class SceneStoryFight : SceneFight
{
    // Bits: which side turns to the other; 3 is both.
    private const int HeroLooks = 1;
    private const int EnemyLooks = 2;

    private ConfigSerDataStoryFight? _StoryFight;

    /// <summary>The gid of the enemy that the hero looks at; 0 once that enemy has left.</summary>
    private long _LookAtEntity;

    public override void OnInitialize(LoadingData loadingData)
    {
        _StoryFight = StoryFightManager.Instance.StoryFightConf;
        base.OnInitialize(loadingData);
        isPause = true;
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW, ModulePanelID.NEWBIE);
    }

    public override void OnUpdate(float deltaTime)
    {
        base.OnUpdate(deltaTime);
        if (isActive && EntityManager.Instance.EntityRole is { } hero) OnUpdateLook(hero);
    }

    public override void OnDestory()
    {
        if (!isActive) return;
        _StoryFight = null;
        _LookAtEntity = 0;
        StoryFightManager.Instance.StopFight(Players);
        base.OnDestory();
    }

    public override EntityData WrapEntityData(p_player player) =>
        StoryFightManager.Instance.WrapEntityData(base.WrapEntityData(player), player);

    protected override IFakeFight CreateFakeFight() => FakeFightFactory.Get();

    private void OnUpdateLook(EntityRole hero)
    {
        if (_StoryFight is not { FaceType: > 0 and <= (HeroLooks | EnemyLooks) and var face }) return;
        var entities = EntityManager.Instance;
        var enemy = entities.GetUpdateEntity(_LookAtEntity)
            ?? entities.GetUpdateEntity(-1, EntityCampMask.Enemy, EntityPowerMask.All, hero.gid, hero.camp).FirstOrDefault();
        if (enemy is null) return;
        _LookAtEntity = enemy.gid;
        if ((face & HeroLooks) != 0) LookAt(hero, enemy);
        if ((face & EnemyLooks) != 0) LookAt(enemy, hero);
    }

    private static void LookAt(EntityBase who, EntityBase whom) => who.forward = who.position.DirOnXZ(whom.position, who.forward);
}
