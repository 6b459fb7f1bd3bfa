/*
 * Holds a fighter's attributes twice: mBase with the values it starts from, and mInstance, the
 * working copy whose maxima, speeds and strengths the properties read and set. The constructors
 * with arguments fill mBase from a table row, a server record or another set, then derive
 * mInstance and the present HP, MP and armor. For players and for monsters run here,
 * InitializeCurrentValue does that last step and merges the ratios into mBase before a maximum is
 * read. FightDataExtension turns a monster's row into arrays of the kind that ReadServerAttr
 * takes.
 */
namespace MORV.EntityExt;

/// <summary>
/// The numbers of a fighter: its original attributes, the same attributes as changed by buffs and skills, and
/// the present HP, MP and armor.
/// </summary>
public sealed class FightData
{
    /// <summary>The attributes that <see cref="InheritAttr"/> copies.</summary>
    private static readonly FightAttrId[] Inherited =
        [FightAttrId.PhyAtk, FightAttrId.PhyDef, FightAttrId.MagAtk, FightAttrId.MagDef, FightAttrId.HP];

    private readonly FightAttr mBase;
    private FightAttr mInstance;
    private int mCurHp;
    private int mCurMp;
    private int mCurArmor;

    public FightData() => (mBase, mInstance) = (new FightAttr(), new FightAttr());

    /// <summary>
    /// Both sets are separate copies, so later changes to `fightAttr` or to mInstance don't reach
    /// mBase. No ratio is merged, and the present values start at the maxima.
    /// </summary>
    public FightData(FightAttr fightAttr)
    {
        (mBase, mInstance) = (new FightAttr(fightAttr), new FightAttr(fightAttr));
        (mCurHp, mCurMp, mCurArmor) = (mInstance.HP, mInstance.Magic, mInstance.Unhit);
    }

    /// <summary>A monster that this client runs. The base row scales the first nine values of its row.</summary>
    public FightData(ConfigSerDataMonster? monster, ConfigSerDataMonsterBase? monsterBase, int[]? addAttribute)
    {
        mBase = new FightAttr();
        if (monster is not null) InitializeMonster(monster, monsterBase);
        // Comes after the row, because InitializeMonster assigns while this adds, and before
        // InitializeCurrentValue, so that added maxima and ratios count in the starting values.
        AddAttributes(addAttribute);
        mInstance = InitializeCurrentValue();
    }

    /// <summary>Creates the data from the server's record of a player, servant or pet.</summary>
    public FightData(p_player fight)
    {
        mBase = ReadServerAttr(fight.props_1, fight.props_2);
        mInstance = InitializeCurrentValue();
    }

    /// <summary>A monster that the server runs.</summary>
    public FightData(p_monster monster, ConfigSerDataMonster? monsterConf)
    {
        var attr = monster.attr ?? new p_attr_min();
        mBase = new FightAttr
        {
            ArmorRecoveryTime = monsterConf?.ArmorRecoveryTime ?? 0,
            HP = attr.max_hp,
            Unhit = attr.armor,
            MovingSpeedFight = attr.move_speed,
        };
        // The server's numbers are taken as they are: no ratio is merged, and the present HP is
        // stored without a cap.
        mInstance = new FightAttr(mBase);
        (mCurHp, mCurMp, mCurArmor) = (attr.hp, mInstance.Magic, mInstance.Unhit);
    }

    /// <summary>The attributes as changed by buffs and skills; these count in a fight.</summary>
    public FightAttr Attr
    {
        get => mInstance;
        // Replacing the set leaves the present HP, MP and armor alone; they are capped at the new
        // maxima when they are next set.
        set => mInstance = value;
    }

    /// <summary>
    /// This is the live set, not a copy. A write through it changes mBase but not mInstance, which
    /// was copied from it at construction.
    /// </summary>
    public FightAttr BaseAttr => mBase;

    public int CurHp
    {
        get => Math.Max(0, mCurHp);
        // Only the upper bound is applied here, and the getter applies the lower one. With a
        // maximum of 1000, setting 1200 stores 1000, while setting -50 stores -50 and reads 0. MP
        // and armor work the same way.
        set => mCurHp = Math.Min(value, mInstance.HP);
    }

    public int MaxHp
    {
        get => Math.Max(0, mInstance.HP);
        // Doesn't touch mCurHp: if the maximum falls from 1000 to 800, a present 900 stays until
        // CurHp is set again.
        set => mInstance.HP = value;
    }

    public int CurMp
    {
        get => Math.Max(0, mCurMp);
        set => mCurMp = Math.Min(value, mInstance.Magic);
    }

    public int MaxMp
    {
        get => Math.Max(0, mInstance.Magic);
        set => mInstance.Magic = value;
    }

    public int CurArmor
    {
        get => Math.Max(0, mCurArmor);
        set => mCurArmor = Math.Min(value, mInstance.Unhit);
    }

    public int MaxArmor
    {
        get => Math.Max(0, mInstance.Unhit);
        set => mInstance.Unhit = value;
    }

    public int MoveSpeed
    {
        get => mInstance.MovingSpeedFight;
        set => mInstance.MovingSpeedFight = value;
    }

    public int MoveSpeedPeace
    {
        get => mInstance.MovingSpeedSafe;
        set => mInstance.MovingSpeedSafe = value;
    }

    public int Attack
    {
        get => mInstance.PhyAtk;
        set => mInstance.PhyAtk = value;
    }

    public int Defence
    {
        get => mInstance.PhyDef;
        set => mInstance.PhyDef = value;
    }

    /// <summary>The time in which broken armor recovers, in milliseconds.</summary>
    public int ArmorRetime
    {
        get => mInstance.ArmorRecoveryTime;
        set => mInstance.ArmorRecoveryTime = value;
    }

    public int BrokeArmor
    {
        get => mInstance.Hit;
        set => mInstance.Hit = value;
    }

    /// <summary>MP doesn't recover with time.</summary>
    public int MpRespeed
    {
        get => 0;
        set { }
    }

    /// <summary>
    /// The array an item comes in decides whether it is stored as simple or complex; the table of
    /// attributes isn't asked. Values are assigned, not added, so the last of several entries for
    /// one id, or id and key, wins.
    /// </summary>
    public static FightAttr ReadServerAttr(p_prop_item_1[]? item1, p_prop_item_2[]? item2)
    {
        var attr = new FightAttr();
        foreach (var item in item1.WithoutGaps()) attr.SetSimple(item.type, item.value);
        foreach (var item in item2.WithoutGaps())
            foreach (var pair in item.value.WithoutGaps()) attr.SetComplex(item.type, pair.key, pair.value1);
        return attr;
    }

    /// <summary>Gives a summoned entity a share of its master's attributes.</summary>
    public void InheritAttr(FightData master, int rate)
    {
        // Reads the master's mBase, so its buffs don't count, and writes both sets, so that the
        // share is part of the summoned entity's original attributes. A rate of 5000 gives half.
        foreach (var id in Inherited)
        {
            var value = FightMath.Share(master.mBase.GetSimple(id), rate);
            mBase.SetSimple(id, value);
            mInstance.SetSimple(id, value);
        }
        // Must follow the loop, since the CurHp setter caps at the HP that mInstance has by then.
        CurHp = MaxHp;
    }

    /// <summary>
    /// Takes maxX as a share of the maximum, not as a raise: 3600 with 1300 gives 468. A maxX of 0
    /// means no ratio and leaves the maximum whole.
    /// </summary>
    public static int CalculateMaxValue(int max, int maxX) => maxX == 0 ? max : FightMath.ExactShare(max, maxX);

    /// <summary>
    /// The value at the start: `cur`, or the maximum if `cur` is negative. With a `curX` other than 0 only that share of it.
    /// </summary>
    public static int CalculateCurrentValue(int cur, int curX, int max, int maxX)
    {
        // A `cur` of 0 is a real value and stays 0. With cur -1, curX 5000, max 3000 and maxX 0,
        // the start is 3000 and the result 1500.
        var start = cur >= 0 ? cur : CalculateMaxValue(max, maxX);
        return curX == 0 ? start : FightMath.Share(start, curX);
    }

    private void InitializeMonster(ConfigSerDataMonster row, ConfigSerDataMonsterBase? scale)
    {
        mBase.PhyAtk = Times(row.PhyAtk, scale?.PhyAtk);
        mBase.MagAtk = Times(row.MagAtk, scale?.MagAtk);
        mBase.PhyDef = Times(row.PhyDef, scale?.PhyDef);
        mBase.MagDef = Times(row.MagDef, scale?.MagDef);
        mBase.HP = Times(row.HP, scale?.HP);
        mBase.Unhit = Times(row.Unhit, scale?.Unhit);
        mBase.Hit = Times(row.Hit, scale?.Hit);
        mBase.Crit = Times(row.Crit, scale?.Crit);
        mBase.UnCrit = Times(row.UnCrit, scale?.UnCrit);
        mBase.CritAddx = row.CritAddx;
        mBase.UnCritAddx = row.UnCritAddx;
        mBase.PhyDmgAddx = row.PhyDmgAddx;
        mBase.PhyDmgRedx = row.PhyDmgRedx;
        mBase.MagDmgAddx = row.MagDmgAddx;
        mBase.MagDmgRedx = row.MagDmgRedx;
        mBase.DmgAddx = row.DmgAddx;
        mBase.DmgRedx = row.DmgRedx;
        mBase.MovingSpeedFight = row.MovingSpeedFight;
        mBase.ArmorRecoveryTime = row.ArmorRecoveryTime;
        mBase.PhyDmgAdd = row.PhyDmgAdd;
        // Adds to the values assigned above, which would overwrite it if it came first. The pairs
        // below are assigned in turn, so they replace what this list gave the same sub-id.
        AddAttributes(row.AddAttribute);
        SetPairs(FightAttrId.RaceDmgAddx, row.RaceDmgAddx);
        SetPairs(FightAttrId.RaceDmgRedx, row.RaceDmgRedx);
        SetPairs(FightAttrId.BuffDmgAddx, row.BuffDmgAddx);
        SetPairs(FightAttrId.BuffDmgRedx, row.BuffDmgRedx);

        // Multiplies before dividing, so 3600 with a ratio of 1300 gives 468, where
        // FightMath.Share gives 467. Only a missing base row leaves the value unscaled; a ratio of
        // 0 gives 0.
        static int Times(int value, int? ratio) =>
            ratio is { } scaled ? FightMath.Cut((float)value * scaled / Constants.UnitOfPercent) : value;
    }

    private void SetPairs(FightAttrId id, int[]? pairs)
    {
        // A list of odd length is ignored as a whole, not just its last number.
        if (pairs is null || pairs.Length % 2 != 0) return;
        for (var i = 0; i < pairs.Length; i += 2) mBase.SetComplex(id, pairs[i], pairs[i + 1]);
    }

    /// <summary>
    /// The list holds an id and a value for each simple attribute, an id, a sub-id and a value for each complex one.
    /// </summary>
    private void AddAttributes(int[]? list)
    {
        // The step depends on the entry. For a simple id S and a complex id C, the list S, 50, C,
        // 7, 300 moves i from 0 to 2 to 5. A null list does nothing.
        for (var i = 0; i < (list?.Length ?? 0);)
        {
            // An id that the table lacks has no struct type and so counts as complex, with three
            // numbers.
            var size = FightAttr.GetStructType(list![i]) == FightAttr.AttrStructType.Simple ? 2 : 3;
            // Entries before an incomplete one have already been added and stay.
            if (i + size > list.Length)
            {
                GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "附加属性列表不完整: {0}", string.Join(",", list));
                return;
            }
            if (size == 2) mBase.IncreaseSimple(list[i], list[i + 1]);
            else mBase.IncreaseComplex(list[i], list[i + 1], list[i + 2]);
            i += size;
        }
    }

    /// <summary>
    /// Changes mBase as well as returning the working copy. With HP 2000 and HPx 5000, mBase gets
    /// HP 3000 and loses HPx; a CurrentHPx of 5000 then starts the fighter at 1500.
    /// </summary>
    private FightAttr InitializeCurrentValue()
    {
        mBase.MergeBaseRatio();
        // Written to the fields, not through the properties, whose setters read mInstance, which
        // is still null while the constructor waits for this result.
        mCurHp = Start(FightAttrId.CurrentHP, FightAttrId.CurrentHPx, FightAttrId.HP);
        mCurMp = Start(FightAttrId.CurrentMagic, FightAttrId.CurrentMagicx, FightAttrId.Magic);
        mCurArmor = Start(FightAttrId.CurrentUnhit, FightAttrId.CurrentUnhitx, FightAttrId.Unhit);
        var working = new FightAttr(mBase);
        // The starting shares are used up by now, so the working copy drops them; mBase keeps
        // them.
        working.Remove(FightAttrId.CurrentHPx);
        working.Remove(FightAttrId.CurrentMagicx);
        working.Remove(FightAttrId.CurrentUnhitx);
        return working;
    }

    /// <summary>
    /// HasSimple tells a given 0 from a missing value, which GetSimple would both read as 0; -1
    /// asks for the maximum. The last argument is 0 because the maximum already includes its ratio.
    /// </summary>
    private int Start(FightAttrId current, FightAttrId ratio, FightAttrId maximum) => CalculateCurrentValue(
        mBase.HasSimple((int)current) ? mBase.GetSimple(current) : -1, mBase.GetSimple(ratio), mBase.GetSimple(maximum), 0);
}

/// <summary>A monster's row as the server would send it.</summary>
public static class FightDataExtension
{
    /// <summary>
    /// Gives the row's own numbers, without the scale of a base row and without ArmorRecoveryTime,
    /// PhyDmgAdd and AddAttribute. Zeros are listed too; a null row gives an empty array.
    /// </summary>
    public static p_prop_item_1[] ToSPropItem1(this ConfigSerDataMonster? attr) => attr is null ? [] :
    [
        Item(FightAttrId.PhyAtk, attr.PhyAtk), Item(FightAttrId.MagAtk, attr.MagAtk), Item(FightAttrId.PhyDef, attr.PhyDef),
        Item(FightAttrId.MagDef, attr.MagDef), Item(FightAttrId.HP, attr.HP), Item(FightAttrId.Unhit, attr.Unhit),
        Item(FightAttrId.Hit, attr.Hit), Item(FightAttrId.Crit, attr.Crit), Item(FightAttrId.UnCrit, attr.UnCrit),
        Item(FightAttrId.CritAddx, attr.CritAddx), Item(FightAttrId.UnCritAddx, attr.UnCritAddx),
        Item(FightAttrId.PhyDmgAddx, attr.PhyDmgAddx), Item(FightAttrId.PhyDmgRedx, attr.PhyDmgRedx),
        Item(FightAttrId.MagDmgAddx, attr.MagDmgAddx), Item(FightAttrId.MagDmgRedx, attr.MagDmgRedx),
        Item(FightAttrId.DmgAddx, attr.DmgAddx), Item(FightAttrId.DmgRedx, attr.DmgRedx),
        Item(FightAttrId.MovingSpeedFight, attr.MovingSpeedFight),
    ];

    public static p_prop_item_2[] ToSPropItem2(this ConfigSerDataMonster? attr) => attr is null ? [] :
    [
        Item(FightAttrId.RaceDmgAddx, attr.RaceDmgAddx), Item(FightAttrId.RaceDmgRedx, attr.RaceDmgRedx),
        Item(FightAttrId.BuffDmgAddx, attr.BuffDmgAddx), Item(FightAttrId.BuffDmgRedx, attr.BuffDmgRedx),
    ];

    /// <summary>
    /// The length is halved and cut, so five numbers give two pairs and the last is dropped, unlike
    /// in SetPairs. Null gives an empty array.
    /// </summary>
    public static p_kvs[] ToKVS(int[]? intArray)
    {
        var pairs = new p_kvs[(intArray?.Length ?? 0) / 2];
        for (var i = 0; i < pairs.Length; i++) pairs[i] = new p_kvs { key = intArray![2 * i], value1 = intArray[2 * i + 1] };
        return pairs;
    }

    private static p_prop_item_1 Item(FightAttrId id, int value) => new() { type = (int)id, value = value };

    private static p_prop_item_2 Item(FightAttrId id, int[]? pairs) => new() { type = (int)id, value = ToKVS(pairs) };
}
