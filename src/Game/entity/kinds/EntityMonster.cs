namespace MORV.EntityExt;

/// <summary>A monster from the tables, from a summoner or from the server. After its appearance its AI starts.</summary>
public class EntityMonster : EntityBase
{
    private const int GuideScene = 20100105;
    private const int LandingEffect = 5;
    private const int LandingPoint = 3;
    private const int BornTalk = 100;

    private readonly BirthShow show = new();

    /// <summary>The percentage of HP after the last change.</summary>
    private int _LastHpPercent = 100;

    private long _guardEffect;

    /// <summary>The model may load again, but the appearance and the AI start only with the first one.</summary>
    private bool hasAppeared;
    private bool isAppearing;

    public override bool IsShadow => base.IsShadow && !hideShadow;

    public override bool CanDoAI() => !isAppearing && base.CanDoAI();

    public override SkillResult UseSkill(int skillId, int skillLv, long targetId, Vector3? targetPos, bool forceAuto)
    {
        var result = base.UseSkill(skillId, skillLv, targetId, targetPos, forceAuto);
        if (result == SkillResult.None && power is not (0 or EntityPowerMask.Boss)
            && ScenesManager.Instance.currentScene?.sceneId == GuideScene)
        {
            CoreDispatcher.DispatchToLua(CoreEvent.C2L_GUIDE_START_MEET_CREEP,
                CoreEvent.C2L_GUIDE_START_MEET_CREEP + ",use_attack");
        }
        return result;
    }

    protected override void InitDataByType(EntityData data)
    {
        (hasAppeared, isAppearing, _LastHpPercent) = (false, false, 100);
        Charactor = EntityManager.GetCharactor(data.attrId, attributeId, data.monster, data.addAttribute);
        if (data.masterRate > 0 && isSummon
            && EntityManager.Instance.GetUpdateEntity(data.masterGId)?.Charactor.mData is { } master)
        {
            Charactor.mData!.InheritAttr(master, data.masterRate);
        }
        PathCtrl!.InitPathCtrl(EntityPathFindMode.NavMesh, data.bodySize, MoveSpeedFloat);
        MoveCtrl!.InitMoveCtrl(EntityMoveMode.CharacterController, data.bodySize, MoveSpeedFloat);
        BuildModel(data.modelEffect);
        CoreDispatcher.Dispatch<EntityBase>(CoreEvent.ENTITY_BORN, this);
        SkillCtrl!.InitPassiveSkills();
        _LastHpPercent = GetHpPercent();
        SayBornWord();
        if (data.configId > 0 && ScenesManager.Instance.GetConfigCopy(data.configId) is { } row) AddModeEffect(row.MonsterID);
        SyncBuff(data.monster?.buffs);
        BuffCtrl!.ShowBuffIcon();
    }

    protected override void OnModelLoaded(Animator? animator)
    {
        AnimatorCtrl!.InitAnimator(animator);
        var data = entityData;
        // A monster with armor shows it, unless its row says otherwise.
        if (data.display is { Length: 5 } && Armor > 0) data.display = [.. data.display, 1];
        ShowPlate(data.name, "", 0);
        if (hasAppeared) return;
        hasAppeared = true;
        StartShowBorn();
    }

    protected override void OnUpdateByType(float deltaTime)
    {
        if (!isAppearing) return;
        if (show.Step(deltaTime, out var place))
        {
            position = place;
            return;
        }
        position = show.End;
        SetAnimatorMoveState(false);
        SetModeEffect(LandingPoint, LandingEffect, false);
        if (show.HasRested) Settle();
    }

    protected override void OnAfterSetHpValue()
    {
        base.OnAfterSetHpValue();
        var percent = GetHpPercent();
        SayHittedWord(percent);
        _LastHpPercent = percent;
    }

    protected override void OnDieByType()
    {
        // A dead monster doesn't walk to its place; one that is in the air still lands.
        if (isAppearing && show.Walks) Settle();
        if (power == EntityPowerMask.Boss) CoreDispatcher.Dispatch<EntityBase>(CoreEvent.ENTITY_DIE, this);
        CoreDispatcher.DispatchToLua(CoreEvent.ENTITY_MONSTER_DIE, this);
    }

    protected override void OnDisposeByType()
    {
        if (_guardEffect > 0) EffectManager.Instance.GetUpdateEffect(_guardEffect)?.isFinish = true;
        _guardEffect = 0;
        isAppearing = false;
        sceneObject.Get<ShowImportantEntity>()?.Destroy();
    }

    private void StartShowBorn()
    {
        HudCtrl!.Hide();
        SetStateGodBati(1, 0);
        if (IsDead || !show.Begin(entityData.bornParam, position, forward, MoveSpeedFloat))
        {
            EndShowBorn();
            return;
        }
        isAppearing = true;
        SetAnimatorMoveState(show.Walks);
        if (show.Guard is { } guard) StartGuard(guard.EffectId, guard.Scale * localScale);
    }

    /// <summary>Placed on the ground, since the monster may be in the air when the effect has loaded.</summary>
    private void StartGuard(int effectId, Vector3 scale)
    {
        var effect = EffectManager.Instance.CreateEffect();
        effect.OnStart(new EffectStartData
        {
            effectId = effectId,
            playTime = float.MaxValue,
            initPoint = show.End,
            initDir = forward,
            isScale = true,
            localScale = scale,
        });
        _guardEffect = effect.gid;
    }

    private void Settle()
    {
        EndShowBorn();
        SetModeEffect(LandingPoint, 0, false);
    }

    /// <summary>Ends the monster's invincibility and starts its AI.</summary>
    private void EndShowBorn()
    {
        SetStateGodBati(-1, 0);
        isAppearing = false;
        AICtrl!.loadDataByID(entityData.aiId);
        if (IsDead)
        {
            // The AI was loaded all the same, in case the monster is revived.
            AICtrl.RefreshMarks();
            return;
        }
        HudCtrl!.InitSayInfo(entityData.sayInBattle);
        HudCtrl.Show();
        if (entityData.entityStage <= 0 || ScenesManager.Instance.GetConfigEntityStage(entityData.entityStage) is not { } stage)
            return;
        var showcase = sceneObject.GetOrAdd<ShowImportantEntity>();
        showcase.SetMonsterUIModelData(entityData.modelId, entityData.bodySkinId, entityData.bodyMatId);
        showcase.StartFrame(stage);
    }

    private void SayBornWord() => SayLine(Array.IndexOf(entityData.talksHp ?? [], BornTalk));

    /// <summary>If several thresholds are passed at once, only the line of the last one in the list is said.</summary>
    private void SayHittedWord(int hpPercent)
    {
        var thresholds = entityData.talksHp ?? [];
        for (var i = thresholds.Length - 1; i >= 0; i--)
        {
            if (thresholds[i] < hpPercent || thresholds[i] >= _LastHpPercent) continue;
            SayLine(i);
            return;
        }
    }

    private void SayLine(int index)
    {
        if (entityData.talks is { } lines && (uint)index < (uint)lines.Length) Say(lines[index]);
    }
}
