namespace MORV.EntityExt;

/// <summary>What the player sees of the entity: model, effects, name plate, numbers and animations.</summary>
public partial class EntityBase
{
    private const float SaySeconds = 3;
    private const int StopFlashes = -1;
    private const int KeepFlashes = -2;

    private Dictionary<int, FightHudGroup>? m_popHpDamDic;
    private TimerForLua? sayTimer;
    private TimerForLua.CALL_BACK? stopSaying;

    /// <summary>
    /// The line in the bubble, also before there is a plate for it, and its source: the end of an earlier line must not hide a
    /// later one.
    /// </summary>
    private (object Source, string Text)? speech;

    /// <summary>The avatar checks these before it shows the model and its effects.</summary>
    public virtual bool IsModelVisible => ScenesManager.Instance.IsEntityVisible(gid, entityType);

    public virtual bool IsModelShow => true;

    public virtual bool IsFashionEffectShow => true;

    public virtual bool IsStatusEffectShow => true;

    public virtual bool IsShadow => _EntityData.isShadow == 1;

    public int displayHud => _EntityData.display is [_, var mode, ..] ? mode : Constants.DisplayHud_Hide;

    public bool hideHitEffect => _EntityData.display is [_, _, _, 0, ..];

    public bool hideShadow => _EntityData.display is [_, _, _, _, 0, ..];

    public bool hideRunDust => _EntityData.display is [_, _, _, _, _, 0, ..];

    public bool IsHitRecovery => AnimatorCtrl is { IsRecovery: true };

    public bool IsStiff => AnimatorCtrl is { IsStiff: true };

    public bool IsIdle => AnimatorCtrl?.IsIdle() ?? false;

    public bool IsAnimatorInitialized => AnimatorCtrl?.IsInitialized() ?? false;

    /// <summary>Changes the whole model with all its parts. For parts of the present model use the methods below.</summary>
    public void SetModel(int modelId, int bodySkinId, int bodyMatId, int weaponSkinId, int weaponMatId,
        int headSkinId, int headMatId, int backSkinId, int backMatId, int[]? modelEffect)
    {
        if (AvatarCtrl is null || modelId == _EntityData.modelId) return;
        var data = _EntityData;
        (data.modelId, data.modelEffect) = (modelId, modelEffect);
        (data.bodySkinId, data.bodyMatId, data.weaponSkinId, data.weaponMatId) =
            (bodySkinId, bodyMatId, weaponSkinId, weaponMatId);
        (data.headdressSkinId, data.headdressMatId, data.backdressSkinId, data.backdressMatId) =
            (headSkinId, headMatId, backSkinId, backMatId);
        BuildModel(modelEffect);
    }

    public void SetBody(int skinId, int matId) => AvatarCtrl?.SetBody(skinId, matId);

    public void SetWeapon(int skinId, int matId) => AvatarCtrl?.SetWeapon(skinId, matId);

    public void SetHeaddress(int skinId, int matId) => AvatarCtrl?.SetHeaddress(skinId, matId);

    public void SetBackdress(int skinId, int matId) => AvatarCtrl?.SetBackdress(skinId, matId);

    public void SetFashionEffect(int[]? effects) => AvatarCtrl?.SetFashionFX(effects);

    public virtual void SetFashionEffectShow(bool isShow)
    {
        if (isShow) AvatarCtrl?.PlayFashionFX();
        else AvatarCtrl?.StopFashionFX();
    }

    public virtual void EnableFashionEffect(bool value) => AvatarCtrl?.SetFashionFX(value ? _EntityData.modelEffect : null);

    /// <summary>Sets the effect at a point of the model; 0 removes it.</summary>
    public void SetModeEffect(int i, int EffectId, bool replay) => AvatarCtrl?.SetStatusFX(i, EffectId, replay);

    /// <summary>Adds the effects that a row of "Char" lists.</summary>
    public void AddModeEffect(int charId)
    {
        if (charId <= 0 || ScenesManager.GetConfigChar(charId)?.Effect is not { } pairs) return;
        for (var i = 0; i + 1 < pairs.Length; i += 2) AvatarCtrl?.SetStatusFX(pairs[i], pairs[i + 1], replay: false);
    }

    public virtual void SetModelVisible()
    {
        AvatarCtrl?.ShowModel();
        SetShadowVisible();
        SetVisibleRunDust(isPathing || isMoving);
        UpdateHudInfo();
    }

    public void SetMatFlash(int mainType, int type, float duration, bool autoRecover)
    {
        if (type == StopFlashes) AvatarCtrl?.StopMatFlash();
        else if (type != KeepFlashes) AvatarCtrl?.SetMatFlash(mainType, type, duration, autoRecover);
    }

    public void StopMatFlash() => AvatarCtrl?.StopMatFlash();

    public void StopMatFlash(int mainType, int type) => AvatarCtrl?.StopMatFlash(mainType, type);

    public virtual void SetModelTransparent(bool isTransparent, float alpha) => AvatarCtrl?.SetTransparent(isTransparent, alpha);

    public void SetModelOffset(Vector3 pos, Quaternion rotation) => AvatarCtrl?.LockTarget(pos, rotation);

    public void SetModelOffset(SceneObject? target) => AvatarCtrl?.LockTarget(target);

    /// <summary>A point of the model, or the entity itself if the model lacks the point.</summary>
    public SceneObject? GetEffectPoint(int effectPointId) => AvatarCtrl?.GetPoint(effectPointId) ?? transform;

    public SceneObject? GetEffectPoint(string effectPointName) => transform;

    public virtual void SetVisible(bool value)
    {
        if (AvatarCtrl is { } avatar && avatar.IsVisible != value)
        {
            avatar.IsVisible = value;
            avatar.ShowModel();
            UpdateHudInfo();
        }
        if (ShadowCtrl is { } shadow && shadow.IsVisible != value)
        {
            shadow.IsVisible = value;
            shadow.SetShadowVisible();
        }
        SetVisibleRunDust(value && (isPathing || isMoving));
        ShowHud(value);
    }

    /// <summary>A pet is as visible and as transparent as its master.</summary>
    public void SetFollowingPetVisible(EntityBase? followingPet)
    {
        if (followingPet is null || AvatarCtrl is not { } avatar) return;
        SetVisibleRunDust(avatar.IsVisible && (isPathing || isMoving));
        followingPet.SetVisible(avatar.IsVisible);
        followingPet.SetModelTransparent(avatar.IsFocusTransparent, avatar.TransparentAlpha);
    }

    public void SetGlobalEnableRunDust(bool isEnable) => RunDustCtrl?.IsGlobalEnable = isEnable;

    public void SetRunDustId(int dustId) => RunDustCtrl?.EffectId = dustId;

    /// <summary>A hidden entity raises no dust, even if it starts to walk.</summary>
    public void SetVisibleRunDust(bool isShow)
    {
        if (!hideRunDust) RunDustCtrl?.IsVisible = isShow && AvatarCtrl is not { IsModelWanted: false };
    }

    public void SetFootmark(int[]? args) => FootmarkCtrl?.InitFootmarkCtrl(args);

    /// <summary>
    /// Sets the traces of the entity's steps. Mode 1: dust; 2: footmarks; 3: footmarks if there are any,
    /// else dust; other modes: both.
    /// </summary>
    public void InitDustAndFootmark(int dfMode, int dustId, int[]? footmark)
    {
        (_EntityData.DFMode, _EntityData.SoleDustId, _EntityData.footmark) = (dfMode, dustId, footmark);
        // Only the own hero leaves footmarks; other players raise dust instead.
        var leavesMarks = FootmarkCtrl is not null && dfMode switch { 1 => false, 3 => footmark is { Length: > 1 }, _ => true };
        // Traces from the previous look end in any case, even if nothing replaces them.
        if (leavesMarks && dfMode is 2 or 3) RunDustCtrl?.Destroy();
        else RunDustCtrl?.InitRunDustCtrl(dustId);
        FootmarkCtrl?.InitFootmarkCtrl(leavesMarks ? footmark : null);
    }

    public void SetShadowVisible() => ShadowCtrl?.SetShadowVisible();

    public virtual void UpdateHudInfo()
    {
        if (HudCtrl is not { } hud) return;
        var data = _EntityData;
        var isShown = entityType == EntityType.Role || AvatarCtrl is { IsModelWanted: true };
        hud.SetHudInfo(data.name, data.level, GetHpRate(), GetArmorRate(), data.vip, isShown ? firstTitle : 0,
            isShown ? data.team_job : 0, data.state, isShown ? data.gangName : null,
            this is EntityHero or EntityRobot or EntityPetFollow ? gid : 0);
    }

    /// <summary>The dead and ghosts have no plate, whatever else shows the entity.</summary>
    public void ShowHud(bool isShow)
    {
        if (isShow && !IsDead && EntityStateShowCtrl is not { IsGhost: true }) HudCtrl?.Show();
        else HudCtrl?.Hide();
    }

    public void SetHudBuffIconList()
    {
        if (BuffCtrl is { } buffs && AvatarCtrl is { IsModelShow: true }) HudCtrl?.SetBuffIconList(buffs.BuffIconList);
    }

    public void AddNameStateImage(string state) => HudCtrl?.AddNameStateImage(state);

    public void RemoveNameStateImage(string state) => HudCtrl?.RemoveNameStateImage(state);

    public void AddTreasureZoneEffect(string effect, int num) => HudCtrl?.AddTreasureZoneEffect(effect, num);

    public void RemoveTreasureZoneEffect(string effect, int num) => HudCtrl?.RemoveTreasureZoneEffect(effect, num);

    public void RefleshCurEntityState() => EntityStateShowCtrl?.RefleshCurEntityState();

    /// <summary>`delay` and `interval` have no effect.</summary>
    public void Say(string? content, float delay, float interval) => Say(content);

    /// <summary>Shows a line in a speech bubble for three seconds.</summary>
    internal void Say(string? content)
    {
        if (content is null) return;
        sayTimer ??= new TimerForLua();
        ShowLine(sayTimer, content);
        sayTimer.BeginTimerForCore(0, SaySeconds, stopSaying ??= StopSaying, null);
    }

    internal bool IsSpeaking(object by) => speech?.Source == by;

    internal void ShowLine(object by, string text)
    {
        speech = (by, text);
        ShowLine();
    }

    /// <summary>Also called for a new plate, which comes with the model, maybe after the entity has begun to speak.</summary>
    internal void ShowLine()
    {
        if (speech is var (_, text)) UIHudManager.Instance.ShowChatTips(hudPoint, text, null, null);
    }

    internal void HideLine(object by)
    {
        if (!IsSpeaking(by)) return;
        speech = null;
        UIHudManager.Instance.HideChatTips(hudPoint);
    }

    public void SetCountTime(int timeCount, string strFormat) =>
        UIHudManager.Instance.SetCountTime(hudPoint, timeCount, strFormat);

    public void StopCountTime() => UIHudManager.Instance.StopCountTime(hudPoint);

    public void ShowSlider(float value, string text, string path) =>
        UIHudManager.Instance.ShowSlider(hudPoint, value, text, path);

    public void HideSlider() => UIHudManager.Instance.HideSlider(hudPoint);

    /// <summary>
    /// Shows a number that rises over the entity. Repeated numbers of a buff are added up and shown once per interval.
    /// </summary>
    public void PopHpDam(int hurtValue, FIGHT_HUD_TYPE hudType, PLAYER_TYPE playerType, EntityBase? atk,
        ConfigSerDataSkillBuffBase? buffConf, HUD_UPDATE_CONFIG_CONTENT secondType)
    {
        if (this is EntityMonster && ScenesManager.Instance.fightType == FightType.FIGHT_TYPE_WORLD_BOSS_SINGLE)
            CoreDispatcher.DispatchToLua(CoreEvent.WORLD_BOSS_ENTITY_DAMAGE, hurtValue);
        if (FightHud.GetConfSerHud(hudType, playerType) is not { Visible: 1 } config) return;
        // Numbers are added up by the entity's updates, which end when it leaves the scene.
        if (buffConf is { IntervalTime: > 0 } && IsRegistered)
        {
            if (hurtValue > 0)
            {
                AddToInterval(hurtValue, hudType, playerType, buffConf);
                return;
            }
            (atk, secondType) = (null, HUD_UPDATE_CONFIG_CONTENT.ONLY_EFFECT);
        }
        UIHudManager.Instance.AddHurtHud(_SceneObject, hurtValue, _EntityData.bodySize.Y, config, atk, secondType);
    }

    /// <summary>Called when the model has loaded; the model may lack an animator.</summary>
    protected virtual void OnModelLoaded(Animator? animator) { }

    protected virtual void OnAnimatorMoveStateChange(bool isMove) { }

    public void SetAnimatorController(AnimationGraph? controller) => AnimatorCtrl?.SetAnimatorController(controller);

    public void SetAnimatorState(int state) => AnimatorCtrl?.SetState(state);

    public int GetAnimatorState() => AnimatorCtrl?.CurrentState ?? 0;

    public void SetAnimatorSpeed(float speed) => AnimatorCtrl?.SetSpeed(speed);

    public void SetAnimatorMoveState(bool isMove)
    {
        if (AnimatorCtrl is not { } animator) return;
        animator.SetMoveState(isMove);
        OnAnimatorMoveStateChange(isMove);
    }

    public void SetAnimatorRideState(bool isRide) => AnimatorCtrl?.SetRideState(isRide);

    public int GetAnimatorRideState() => AnimatorCtrl?.RiseType ?? (int)EntityAnimatorRiseType.Ground;

    /// <summary>Uses the entity's own posture, not `hitState`.</summary>
    public void SetAnimatorHit(int hitStrength, int hitState, float stiffTime, int riseType) =>
        AnimatorCtrl?.OnHit(hitStrength, _Charactor.mStatus, stiffTime, riseType);

    public void SetAnimatorRiseType(int riseType) => AnimatorCtrl?.RiseType = riseType;

    public void SetAnimatorKeepTime(float keepTime) => AnimatorCtrl?.SetKeepTime(keepTime);

    public void SetAnimatorLayerWeight(int layer, float weight) => AnimatorCtrl?.SetAnimatorLayerWeight(layer, weight);

    public void SetAnimatorParam(string name, float value) => AnimatorCtrl?.SetAnimatorParam(name, value);

    public void PlayAnimation(string name, int layer, float normalizedTime) =>
        AnimatorCtrl?.PlayAnimation(name, layer, normalizedTime);

    public bool IsAnimatorState(int stateValue) => AnimatorCtrl is { } animator && animator.CurrentState == stateValue;

    public bool IsAnimatorState(int l, int r) =>
        AnimatorCtrl is { } animator && animator.CurrentState >= l && animator.CurrentState <= r;

    /// <summary>Builds the model from the entity's data, with these effects.</summary>
    protected void BuildModel(int[]? effects)
    {
        var data = _EntityData;
        AvatarCtrl?.InitModelCtrl(OnModelLoaded, data.modelId, data.bodySkinId, data.bodyMatId,
            data.weaponSkinId, data.weaponMatId, data.headdressSkinId, data.headdressMatId,
            data.backdressSkinId, data.backdressMatId, effects);
    }

    /// <summary>Registers the name plate with the entity's data, if the scene shows plates for entities of its type.</summary>
    protected void ShowPlate(string? name, string? gangName, long plateGid)
    {
        if (!ScenesManager.Instance.HasHud(entityType, camp)) return;
        var data = _EntityData;
        HudCtrl?.InitHudInfo(data.display, hudPoint, name, data.level, GetHpRate(), GetArmorRate(),
            data.vip, firstTitle, data.team_job, data.state, gangName, plateGid);
    }

    /// <summary>The same for entities from the design tables: only scripts show their HP, and a row may have a title.</summary>
    protected void ShowPlate(ConfigSerDataSceneEntity? row)
    {
        if (HudCtrl is not { } hud || !ScenesManager.Instance.HasHud(entityType, camp)) return;
        var data = _EntityData;
        hud.InitHudInfo(data.display, hudPoint, data.name, data.level, hud.ShownHpRate, 0,
            data.vip, TitleBy(row), data.team_job, data.state, "", 0);
    }

    protected int TitleBy(ConfigSerDataSceneEntity? row) =>
        firstTitle != 0 ? firstTitle : row is { Title.Length: > 0 } ? row.ID : 0;

    /// <summary>Shows a plate with only a name, even if the scene shows no plates for entities of this type.</summary>
    protected void ShowName(string? plate) =>
        HudCtrl?.InitHudInfo(_EntityData.display, hudPoint, plate, 0, 0, 0, 0, 0, 0, 0, "", 0);

    /// <summary>Starts an effect at a point of this entity.</summary>
    [NotForScripts]
    public Effect StartEffect(int effectId, float playTime, int effectPoint, bool isFollow, Vector3 scale)
    {
        var effect = EffectManager.Instance.CreateEffect();
        effect.OnStart(new EffectStartData
        {
            effectId = effectId,
            casterGid = gid,
            playTime = playTime,
            effectPoint = effectPoint,
            isFollowEffectPoint = isFollow,
            isScale = true,
            localScale = scale,
        }, null);
        return effect;
    }

    private void StopSaying()
    {
        sayTimer!.StopTimer();
        HideLine(sayTimer);
    }

    private void AddToInterval(int hurtValue, FIGHT_HUD_TYPE hudType, PLAYER_TYPE playerType, ConfigSerDataSkillBuffBase buffConf)
    {
        m_popHpDamDic ??= [];
        if (m_popHpDamDic.TryGetValue(buffConf.ID, out var group)) group.HurtValue += hurtValue;
        else m_popHpDamDic[buffConf.ID] = new FightHudGroup(playerType, hudType, buffConf.IntervalTime, hurtValue);
    }

    private void OnUpdatePopHpDam(float deltaTime)
    {
        if (m_popHpDamDic is null) return;
        var milliseconds = (int)(deltaTime * Constants.UnitOfTime);
        foreach (var group in m_popHpDamDic.Values)
        {
            group.LastTime += milliseconds;
            if (group.LastTime <= group.IntervalTime || group.HurtValue < 1) continue;
            UIHudManager.Instance.AddHurtHud(_SceneObject, group.HurtValue, _EntityData.bodySize.Y,
                FightHud.GetConfSerHud(group.HudType, group.PlayerType), null, HUD_UPDATE_CONFIG_CONTENT.ONLY_DATA);
            (group.HurtValue, group.LastTime) = (0, 0);
        }
    }
}
