namespace MORV.EntityExt.Buffers;

/// <summary>Calculations that buffs share.</summary>
public static class BuffHelper
{
    /// <summary>The id of a buff's level is the buff's id × 1000 + the level.</summary>
    private const int LevelsOfBuff = 1000;

    /// <summary>Values of an entity that have a maximum.</summary>
    public enum MasterCompositeType
    {
        HP,
        MP,
        Unhit,
    }

    /// <summary>
    /// Rolls a chance in ten-thousandths against the bearer; a negative chance stands for that of the buff's row.
    /// </summary>
    public static bool CheckOdds(BuffBase buff, int odds) => CheckOdds(buff, buff.Entity, odds);

    public static bool CheckOdds(BuffBase buff, EntityBase target, int odds) =>
        ComputePipeline.PreConditionBuffer(buff.Entity, buff.RawData.Skill, target, buff.BaseConf, buff.Conf, 0, odds);

    public static int GetLevel(BuffBase buff) => ToLevel(buff.Conf.ID);

    public static int ToLevel(int levelId) => levelId % LevelsOfBuff;

    public static int ToBaseId(int levelId) => levelId / LevelsOfBuff;

    public static int ToLevelId(int baseId, int level) => baseId * LevelsOfBuff + level;

    /// <summary>Changes the attributes that a list names, scaled by the buff's strength and by `mulFactor`.</summary>
    public static void CommomAddition(BuffBase buff, bool isBenefit, int[] rawData, int startIdx, int endIdx, float mulFactor)
    {
        for (var i = startIdx; ReadAddition(buff.Entity, rawData, ref i, endIdx, out var addition);)
            buff.Add(addition, AmountOf(buff, addition, isBenefit, mulFactor));
    }

    /// <summary>The amount by which an entry of an attribute list changes its attribute, for this buff.</summary>
    internal static int AmountOf(BuffBase buff, in Addition addition, bool isBenefit, float mulFactor)
    {
        var (ratio, value) = (addition.Ratio, addition.Value);
        if (!addition.IsComplex) CommomFinialAddition(buff, ref ratio, ref value, mulFactor);
        else (ratio, value) = (FightMath.Cut(buff.Strength * ratio), FightMath.Cut(buff.Strength * value) + buff.FinalAddValue);
        var amount = addition.IsShare
            ? FightMath.ExactShare(addition.Of, value) : FightMath.ExactShare(addition.Of, ratio, value);
        return isBenefit ? amount : -amount;
    }

    /// <summary>
    /// Reads the next entry: an attribute, the sub-id if the attribute is complex, a ratio and a value. An unknown attribute ends
    /// the list, since the length of its entry is unknown.
    /// </summary>
    internal static bool ReadAddition(EntityBase entity, int[] rawData, ref int index, int endIdx, out Addition addition)
    {
        addition = default;
        if (index >= endIdx) return false;
        var id = rawData[index];
        if (FightAttr.GetStructType(id) is not { } type)
        {
            GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[Buff-通用属性加成] ID: {0} 不存在!!!", id);
            return false;
        }
        var isComplex = type == FightAttr.AttrStructType.Complex;
        var end = index + (isComplex ? 4 : 3);
        if (end > endIdx) return false;
        var subId = isComplex ? rawData[index + 1] : 0;
        var basis = entity.Charactor.mData?.BaseAttr;
        var original = (isComplex ? basis?.GetComplex(id, subId) : basis?.GetSimple(id)) ?? 0;
        var (of, isShare) = (FightAttrId)id switch
        {
            FightAttrId.CurrentHP => (entity.Hp, false),
            FightAttrId.CurrentMagic => (entity.Mp, false),
            FightAttrId.CurrentUnhit => (entity.Armor, false),
            FightAttrId.CurrentHPx => (entity.Hp, true),
            FightAttrId.CurrentMagicx => (entity.Mp, true),
            FightAttrId.CurrentUnhitx => (entity.Armor, true),
            _ => (original, false),
        };
        addition = new Addition(id, subId, rawData[end - 2], rawData[end - 1], of, original, isComplex, isShare);
        index = end;
        return true;
    }

    /// <summary>HP, MP, armor and speed: changing them has further effects than a new attribute value.</summary>
    internal static bool IsValue(int attrId) => (FightAttrId)attrId is FightAttrId.HP or FightAttrId.HPx or FightAttrId.Magic
        or FightAttrId.Magicx or FightAttrId.Unhit or FightAttrId.Unhitx or FightAttrId.MovingSpeedFight
        or (>= FightAttrId.CurrentHP and <= FightAttrId.CurrentUnhitx);

    /// <summary>Changes HP, MP, armor or speed with all that depends on them; false for any other attribute.</summary>
    public static bool CommomAdditionSpecial(EntityBase entity, int attrId, int addValue)
    {
        if (!IsValue(attrId)) return false;
        ChangeValue(entity, attrId, addValue, null);
        return true;
    }

    /// <summary>Changes a maximum, and the present value with it: by as much, or by `moved`.</summary>
    /// <returns>The change of the present value.</returns>
    internal static int ChangeValue(EntityBase entity, int attrId, int change, int? moved)
    {
        if (entity.Charactor is not { mData: { } fight } fighter) return 0;
        switch ((FightAttrId)attrId)
        {
            case FightAttrId.HP: return ChangeMaximum(entity, fight, MasterCompositeType.HP, change, moved);
            case FightAttrId.Magic: return ChangeMaximum(entity, fight, MasterCompositeType.MP, change, moved);
            case FightAttrId.Unhit: return ChangeMaximum(entity, fight, MasterCompositeType.Unhit, change, moved);
            case FightAttrId.HPx: return ChangeRatio(MasterCompositeType.HP, fight.BaseAttr.HP);
            case FightAttrId.Magicx: return ChangeRatio(MasterCompositeType.MP, fight.BaseAttr.Magic);
            case FightAttrId.Unhitx: return ChangeRatio(MasterCompositeType.Unhit, fight.BaseAttr.Unhit);
            case FightAttrId.CurrentHP or FightAttrId.CurrentHPx:
                return ChangeCurrent(entity, MasterCompositeType.HP, moved ?? change);
            case FightAttrId.CurrentMagic or FightAttrId.CurrentMagicx:
                return ChangeCurrent(entity, MasterCompositeType.MP, moved ?? change);
            case FightAttrId.CurrentUnhit or FightAttrId.CurrentUnhitx:
                return ChangeCurrent(entity, MasterCompositeType.Unhit, moved ?? change);
            // While a buff locks the speed, changes go to the value that it restores at its end.
            case FightAttrId.MovingSpeedFight when fighter.mIsLockMoveSpeed: fighter.mLockTempMoveSpeed += change; return 0;
            case FightAttrId.MovingSpeedFight: entity.MoveSpeed = fight.MoveSpeed + change; return 0;
            default: return 0;
        }

        int ChangeRatio(MasterCompositeType type, int basis)
        {
            fight.Attr.IncreaseSimple(attrId, change);
            return ChangeMaximum(entity, fight, type, FightMath.ExactShare(basis, change), moved);
        }
    }

    /// <summary>Scales a ratio and a value by the buff's strength and by how many times the buff counts.</summary>
    public static void CommomFinialAddition(BuffBase buff, ref int ratio, ref int value, float mulFactor)
    {
        var times = Math.Max(1, buff.RawData.OverlayCount);
        ratio = FightMath.Cut(buff.Strength * ratio * mulFactor) * times;
        value = (buff.FinalAddValue + FightMath.Cut(buff.Strength * value * mulFactor)) * times;
    }

    public static int CommomFinialAdditionValue(BuffBase buff, int baseValue, int ratio, int value, float mulFactor)
    {
        CommomFinialAddition(buff, ref ratio, ref value, mulFactor);
        return value + FightMath.ExactShare(baseValue, ratio);
    }

    public static bool GetMasterCompositeRate(EntityBase? entity, int type, out float rate)
    {
        var isKnown = Read(entity, type, out var current, out var maximum);
        rate = maximum > 0 ? (float)current / maximum : 0;
        return isKnown;
    }

    public static bool GetMasterCompositeCurValue(EntityBase? entity, int type, out int value) =>
        Read(entity, type, out value, out _);

    public static bool GetMasterCompositeMaxValue(EntityBase? entity, int type, out int value) =>
        Read(entity, type, out _, out value);

    /// <summary>Changes the present HP, MP or armor; a loss of HP may kill.</summary>
    public static bool IncMasterCompositeCurValue(EntityBase? entity, int type, int value)
    {
        if (!Read(entity, type, out _, out _)) return false;
        ChangeCurrent(entity!, (MasterCompositeType)type, value);
        return true;
    }

    /// <summary>Every change of HP by a buff goes through here. Dead entities get no HP.</summary>
    public static void ChangeHp(EntityBase entity, int change)
    {
        if (!entity.IsDead || change < 0) entity.SetHp(change, isMakeDead: true);
    }

    /// <summary>False without an entity, and for an unknown type.</summary>
    private static bool Read(EntityBase? entity, int type, out int current, out int maximum)
    {
        (var isKnown, current, maximum) = (entity, (MasterCompositeType)type) switch
        {
            (not null, MasterCompositeType.HP) => (true, entity.Hp, entity.MaxHp),
            (not null, MasterCompositeType.MP) => (true, entity.Mp, entity.MaxMp),
            (not null, MasterCompositeType.Unhit) => (true, entity.Armor, entity.MaxArmor),
            _ => (false, 0, 0),
        };
        return isKnown;
    }

    private static int ChangeCurrent(EntityBase entity, MasterCompositeType type, int change)
    {
        if (change == 0) return 0;
        GetMasterCompositeCurValue(entity, (int)type, out var before);
        switch (type)
        {
            case MasterCompositeType.HP: ChangeHp(entity, change); break;
            case MasterCompositeType.MP: entity.ChangeMp(change); break;
            case MasterCompositeType.Unhit: entity.SetArmor(change); break;
        }
        GetMasterCompositeCurValue(entity, (int)type, out var after);
        return after - before;
    }

    /// <summary>A maximum grows before the present value does, and shrinks after it.</summary>
    private static int ChangeMaximum(EntityBase entity, FightData fight, MasterCompositeType type, int change, int? moved)
    {
        var maximum = (int)(type switch
        {
            MasterCompositeType.HP => FightAttrId.HP,
            MasterCompositeType.MP => FightAttrId.Magic,
            _ => FightAttrId.Unhit,
        });
        if (change > 0) fight.Attr.IncreaseSimple(maximum, change);
        // The present HP of a dead entity stay as they are.
        var done = entity.IsDead && type == MasterCompositeType.HP ? 0 : ChangeCurrent(entity, type, moved ?? change);
        if (change > 0) return done;
        fight.Attr.IncreaseSimple(maximum, change);
        // Temporary HP may have taken the loss.
        if (type == MasterCompositeType.HP && !entity.IsDead && fight.CurHp > fight.MaxHp) fight.CurHp = fight.MaxHp;
        return done;
    }

    /// <summary>An entry of an attribute list, with the number that its ratio refers to.</summary>
    internal readonly record struct Addition(
        int Id, int SubId, int Ratio, int Value, int Of, int Original, bool IsComplex, bool IsShare)
    {
        /// <summary>
        /// The amount by which buffs are compared. It doesn't depend on the present HP, MP and armor, so that the order of a
        /// group stays the same while these change.
        /// </summary>
        public int Amount => FightMath.ExactShare(Original, Ratio, Value);
    }
}
