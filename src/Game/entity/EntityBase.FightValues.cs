namespace MORV.EntityExt;

/// <summary>
/// HP, MP, armor, attributes and speed. For entities that don't fight all values are 0, and changes do nothing. HP, MP and
/// armor don't change either once the entity has left the scene.
/// </summary>
public partial class EntityBase
{
    /// <summary>Entities that the server moves go faster, so that they don't fall behind its reports.</summary>
    private const float ServerSpeedRatio = 1.3f;

    private const float UnitOfMoveSpeed = 100;

    private int _moveSpeed;

    /// <summary>Which effects the entity can undergo: life steal, search for targets, hits, hits after death, buffs.</summary>
    public virtual bool canBeSuckBlood => Has(EntityTraits.Drained);

    public virtual bool canBeFind => Has(EntityTraits.Found);

    public virtual bool canBeAttack => Has(EntityTraits.Attacked);

    public virtual bool canBeDieAttack => Has(EntityTraits.HitWhenDead) && DeathCtrl.CanBeDiedAttack;

    public virtual bool canAddBuff => Has(EntityTraits.Buffed);

    /// <summary>
    /// Whether the AI may choose the entity as a target. No search finds a breakable object, but hits reach it.
    /// </summary>
    internal bool canBeTarget => canBeFind || canBeAttack;

    public int Hp => Fight?.CurHp ?? 0;
    public int MaxHp => Fight?.MaxHp ?? 0;
    public int Mp => Fight?.CurMp ?? 0;
    public int MaxMp => Fight?.MaxMp ?? 0;
    public int MpRespeed => Fight?.MpRespeed ?? 0;
    public int Armor => Fight?.CurArmor ?? 0;
    public int MaxArmor => Fight?.MaxArmor ?? 0;

    /// <summary>How long broken armor takes to recover, in milliseconds and in seconds.</summary>
    public int ArmorTime => Fight?.ArmorRetime ?? 0;
    public float ArmorTimeFloat => ArmorTime / Constants.UnitOfTime;
    public float ArmorTimeRate => FightDataCtrl?.ArmorTimeRate ?? 0;

    /// <summary>True in the frame in which the armor breaks.</summary>
    public bool BrokeArmorFirst => FightDataCtrl?.BrokeArmorFirst ?? false;
    public int TemporaryHp => _Charactor.CurTemporaryHp;
    public int MaxTemporaryHp => _Charactor.MaxTemporaryHp;
    public int ClearingValue => _Charactor.mBeDamageClearing;
    public int TiredValue => _Charactor.mCurTired;

    public bool IsInvincible => _Charactor.mGod > 0;
    public bool IsSuperArmor => _Charactor.mBati > 0;
    public bool IsDizzy => _Charactor.mDizzy > 0;
    public bool IsSilence => _Charactor.mSilence > 0;
    public bool IsPetrify => _Charactor.mPetrify > 0;
    public bool IsConstraint => _Charactor.mConstraint > 0;
    public bool IsHypnosis => _Charactor.mHypnosis > 0;
    public bool IsDisarm => _Charactor.mDisarm > 0;
    public bool IsHiding => _Charactor.mHiding > 0;
    public bool IsFreeUnhit => _Charactor.mFreeUnhit > 0;

    public CharactorStateType CharactorState
    {
        get => _Charactor.mStatus;
        set => _Charactor.mStatus = value;
    }

    public int BackAngle => Fight?.Attr.BackHitAngleValue ?? 0;

    /// <summary>In hundredths of a unit per second.</summary>
    public int MoveSpeed
    {
        get
        {
            var speed = Fight is not { } fight ? _moveSpeed : InFightScene ? fight.MoveSpeed : fight.MoveSpeedPeace;
            // Several slowing buffs may add up to more than the speed, since each of them takes back its own amount.
            speed = Math.Max(0, speed);
            return _EntityData.isServerCtrl && this is not EntityHero ? (int)(speed * ServerSpeedRatio) : speed;
        }
        set
        {
            _moveSpeed = value;
            if (Fight is { } fight)
            {
                if (InFightScene) fight.MoveSpeed = value;
                else fight.MoveSpeedPeace = value;
            }
            MoveCtrl?.speed = MoveSpeedFloat;
            PathCtrl?.speed = MoveSpeedFloat;
        }
    }

    public float MoveSpeedFloat => MoveSpeed / UnitOfMoveSpeed;

    /// <summary>The speed without the changes by buffs.</summary>
    public int BaseMoveSpeed =>
        Fight is not { } fight ? 0 : InFightScene ? fight.BaseAttr.MovingSpeedFight : fight.BaseAttr.MovingSpeedSafe;

    private EntityTraits? traits;

    private FightData? Fight => _Charactor.mData;

    /// <summary>Whether this client computes the entity's HP, casts and costs, instead of the server or another client.</summary>
    internal bool IsLocal => !_EntityData.isServerCtrl && !_EntityData.isNeedSync;

    private static bool InFightScene => ScenesManager.Instance.currSceneType == SceneType.Fight;

    private bool Has(EntityTraits trait) => ((traits ??= EntityKinds.TraitsOf(GetType())) & trait) != 0;

    public float GetHpRate() => Rate(Hp, MaxHp);

    public int GetHpPercent() => MaxHp > 0 ? (int)(Hp * 100f / MaxHp) : 0;

    public float GetMpRate() => Rate(Mp, MaxMp);

    public float GetArmorRate() => Rate(Armor, MaxArmor);

    public float GetTempHpRate() => Rate(TemporaryHp, MaxTemporaryHp);

    public int GetAttrValue(int attrId) => Fight?.Attr.GetSimpleRelate(attrId) ?? 0;

    public int GetAttrValue(int attrId, int subId) => Fight?.Attr.GetComplexRelate(attrId, subId) ?? 0;

    [NotForScripts]
    public int GetAttrValue(FightAttrId attrId) => GetAttrValue((int)attrId);

    [NotForScripts]
    public int GetAttrValue(FightAttrId attrId, int subId) => GetAttrValue((int)attrId, subId);

    /// <summary>Reads an attribute, or the value of a complex one for a sub-id; false for an unknown id.</summary>
    [NotForScripts]
    public bool TryGetAttrValue(int attrId, int subId, out int value)
    {
        var type = FightAttr.GetStructType(attrId);
        value = type switch
        {
            FightAttr.AttrStructType.Simple => GetAttrValue(attrId),
            FightAttr.AttrStructType.Complex => GetAttrValue(attrId, subId),
            _ => 0,
        };
        return type is not null;
    }

    /// <summary>
    /// Adds or takes HP; damage takes temporary HP first. Without any HP left the entity dies, or keeps 1
    /// HP if `isMakeDead` is false.
    /// </summary>
    public void SetHp(int changeHp, bool isMakeDead)
    {
        if (!IsRegistered) return;
        if (this is EntityMonster && ScenesManager.Instance.fightType == FightType.FIGHT_TYPE_WORLD_BOSS_SINGLE) return;
        if (changeHp < 0 && IsLocal)
        {
            if (_Charactor.mBeDamageMode == BeDamageMode.Accumulation)
            {
                _Charactor.mBeDamageAccumulation = Clamped((long)_Charactor.mBeDamageAccumulation + changeHp);
                return;
            }
            if (_Charactor.MaxTemporaryHp >= 1) changeHp = TakeTemporaryHp(changeHp);
        }
        if (changeHp == 0) return;
        var left = (long)Hp + changeHp;
        if (left >= 1) SetCurrHpValue(Clamped(left));
        else if (IsDead)
        {
            if (canBeDieAttack) DeathCtrl.ChangeDieHp(changeHp);
        }
        else if (isMakeDead)
        {
            SetCurrHpValue(0);
            Kill();
        }
        else
        {
            SetCurrHpValue(1);
        }
    }

    public void SetCurrHpValue(int value)
    {
        if (!IsRegistered || Fight is not { } fight) return;
        OnPreSetHpValue();
        fight.CurHp = value;
        OnAfterSetHpValue();
        UpdateHudInfo();
    }

    public void SetCurrMpValue(int value)
    {
        if (!IsRegistered || Fight is not { } fight) return;
        OnPreSetMpValue();
        fight.CurMp = value;
        OnAfterSetMpValue();
        UpdateHudInfo();
    }

    public void ChangeMp(int change) => SetCurrMpValue(Clamped((long)Mp + change));

    public void SetArmor(int changeArmor)
    {
        if (changeArmor == 0 || !IsRegistered || Fight is not { } fight) return;
        OnPreSetArmorValue();
        var before = fight.CurArmor;
        fight.CurArmor = Clamped((long)before + changeArmor);
        if (before != 0 && fight.CurArmor == 0)
        {
            FightDataCtrl?.BrokeArmor();
            AICtrl?.BlackBoard?.BeBrokeArmor = true;
        }
        OnAfterSetArmorValue(before, fight.CurArmor);
        UpdateHudInfo();
    }

    /// <summary>Lets the entity's shield absorb damage; true if it absorbed any.</summary>
    public bool TryCounteractHp(int changeHp, out int counteractHp)
    {
        // A buff may cut a hit's damage to below 0, which must not fill the shield.
        counteractHp = Math.Max(0, Math.Min(changeHp, _Charactor.CurCounteractHp));
        _Charactor.CurCounteractHp -= counteractHp;
        return counteractHp > 0;
    }

    public void SetArmorTime(int time) => FightDataCtrl?.SetArmorTime(time);

    public void CancelRecoverArmor() => FightDataCtrl?.CancelRecoverArmor();

    public void IncreaseClearing(int clearing) => FightDataCtrl?.IncreaseClearing(clearing);

    public void ResetClearing() => FightDataCtrl?.ResetClearing();

    public void SetClearing(int clearing) => FightDataCtrl?.SetClearing(clearing);

    public void IncreaseTired(int tired) => FightDataCtrl?.IncreaseTired(tired);

    public void ResetTired() => FightDataCtrl?.ResetTired();

    public void SetTired(int tired) => FightDataCtrl?.SetTired(tired);

    /// <summary>Adds to the counters of invincibility and super armor.</summary>
    public void SetStateGodBati(int god, int bati)
    {
        _Charactor.mGod += god;
        _Charactor.mBati += bati;
    }

    public void IncreaseAttrValue(int attrId, int value)
    {
        if (value == 0 || Fight is not { } fight) return;
        fight.Attr.IncreaseSimple(attrId, value);
        if (ChangesCooldowns(attrId)) ReloadSkillCD();
    }

    public void IncreaseAttrValue(int attrId, int subId, int value)
    {
        if (value != 0) Fight?.Attr.IncreaseComplex(attrId, subId, value);
    }

    [NotForScripts]
    public void IncreaseAttrValue(FightAttrId attrId, int value) => IncreaseAttrValue((int)attrId, value);

    [NotForScripts]
    public void IncreaseAttrValue(FightAttrId attrId, int subId, int value) => IncreaseAttrValue((int)attrId, subId, value);

    /// <summary>Changes the cooldown of one skill by a ratio and by milliseconds.</summary>
    public void ChangeSkillCD(int skillId, int ratioValue, int fixedValue)
    {
        IncreaseAttrValue(FightAttrId.SkillCDAddx, skillId, ratioValue);
        IncreaseAttrValue(FightAttrId.SkillCDAdd, skillId, fixedValue);
        SkillCtrl?.ReloadCD(skillId);
    }

    public void ReloadSkillCD() => SkillCtrl?.ReloadCD();

    /// <summary>
    /// Sets attributes from the server's list: an id and a value for each simple one, an id, a sub-id and
    /// a value for each complex one.
    /// </summary>
    public void SetAttrValue(int[]? attrs)
    {
        if (attrs is null || Fight is not { } fight) return;
        for (var i = 0; i < attrs.Length;)
        {
            var id = attrs[i];
            var size = IsKnownValue(id) ? 2 : FightAttr.GetStructType(id) switch
            {
                FightAttr.AttrStructType.Simple => 2,
                FightAttr.AttrStructType.Complex => 3,
                _ => 0,
            };
            if (size == 0 || i + size > attrs.Length)
            {
                // The length of an unknown entry is unknown, so the rest of the list can't be read.
                GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "实体{0}的属性列表在{1}处有错, 属性ID: {2}", gid, i, id);
                return;
            }
            if (size == 2) SetAttrValue(fight, id, attrs[i + 1]);
            else SetAttrValue(fight, id, attrs[i + 1], attrs[i + 2]);
            i += size;
        }
    }

    /// <summary>Tells all listeners about HP, armor, temporary HP and MP.</summary>
    public void NotifyAttrChanged()
    {
        OnChangeHpOrArmor();
        OnChangeTempHp();
        OnChangeMp();
    }

    public void OnChangeHpOrArmor() =>
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_HP_ARMOR, gid, GetHpRate(), GetArmorRate());

    public void OnChangeMp() => CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_MP, gid, GetMpRate());

    public void OnChangeTempHp()
    {
        if (HudCtrl is { } hud)
        {
            UpdateHudInfo();
            hud.ShowExtraHP(GetTempHpRate());
        }
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_EXTRA_HP, gid, GetTempHpRate());
    }

    protected virtual void OnPreSetHpValue() { }

    protected virtual void OnAfterSetHpValue()
    {
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_HP, gid, GetHpRate());
        OnChangeHpOrArmor();
    }

    protected virtual void OnPreSetMpValue() { }

    protected virtual void OnAfterSetMpValue() => OnChangeMp();

    protected virtual void OnPreSetArmorValue() { }

    protected virtual void OnAfterSetArmorValue(int preArmorValue, int curArmorValue)
    {
        CoreDispatcher.Dispatch(CoreEvent.FIGHT_CHANGE_ARMOR, gid, GetArmorRate());
        OnChangeHpOrArmor();
    }

    protected virtual void OnPreSetTempHpValue() { }

    protected virtual void OnAfterSetTempHpValue() => OnChangeTempHp();

    private static float Rate(int current, int maximum) => maximum > 0 ? (float)current / maximum : 0;

    private static int Clamped(long value) => (int)Math.Clamp(value, int.MinValue, int.MaxValue);

    private static bool ChangesCooldowns(int attrId) => (FightAttrId)attrId is FightAttrId.SkillCDAdd or FightAttrId.SkillCDAddx;

    private static bool IsKnownValue(int attrId) => (FightAttrId)attrId is FightAttrId.HP or FightAttrId.Magic
        or FightAttrId.Unhit or FightAttrId.CurrentHP or FightAttrId.CurrentMagic or FightAttrId.CurrentUnhit
        or FightAttrId.MovingSpeedSafe or FightAttrId.MovingSpeedFight;

    /// <summary>Takes damage from the temporary HP, and returns the rest of it.</summary>
    private int TakeTemporaryHp(int changeHp)
    {
        OnPreSetTempHpValue();
        var left = (long)_Charactor.CurTemporaryHp + changeHp;
        _Charactor.CurTemporaryHp = (int)Math.Clamp(left, 0, _Charactor.MaxTemporaryHp);
        OnAfterSetTempHpValue();
        return (int)Math.Clamp(left, int.MinValue, 0);
    }

    private void SetAttrValue(FightData fight, int id, int value)
    {
        switch ((FightAttrId)id)
        {
            case FightAttrId.HP:
                fight.MaxHp = value;
                NotifyAttrChanged();
                break;
            case FightAttrId.Magic:
                fight.MaxMp = value;
                NotifyAttrChanged();
                break;
            case FightAttrId.Unhit:
                fight.MaxArmor = value;
                NotifyAttrChanged();
                break;
            case FightAttrId.CurrentHP: SetCurrHpValue(value); break;
            case FightAttrId.CurrentMagic: SetCurrMpValue(value); break;
            case FightAttrId.CurrentUnhit: SetArmor(Clamped((long)value - Armor)); break;
            case FightAttrId.MovingSpeedSafe or FightAttrId.MovingSpeedFight: MoveSpeed = Math.Max(0, value); break;
            default: fight.Attr.SetSimple(id, value); break;
        }
    }

    private void SetAttrValue(FightData fight, int id, int subId, int value)
    {
        fight.Attr.SetComplex(id, subId, value);
        if (ChangesCooldowns(id)) ReloadSkillCD();
    }
}
