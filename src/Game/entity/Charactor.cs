/// <summary>
/// A fighter's state in the fight. The states are counters, on while above 0: several sources hold one at once, and each takes
/// back what it gave.
/// </summary>
public sealed class Charactor
{
    /// <summary>Null for entities that don't fight.</summary>
    public FightData? mData;
    public int mType = 100;
    public int mRace = 1;
    public int mLevel = 1;

    /// <summary>Hits in a row.</summary>
    public int curContHit;
    public CharactorStateType mStatus;

    public int mDizzy;
    public int mBati;
    public int mGod;
    public int mSilence;
    public int mPetrify;
    public int mConstraint;
    public int mHypnosis;
    public int mDisarm;
    public int mHiding;
    public int mFreeze;
    public int mBurn;
    public int mPoison;

    /// <summary>Hits leave the armor whole.</summary>
    public int mFreeUnhit;
    public int mRebirth;

    /// <summary>The damage of the last seconds, which some skills give back.</summary>
    public int mBeDamageClearing;
    public int mBeDamageAccumulation;
    public BeDamageMode mBeDamageMode;

    /// <summary>Who takes this one's damage, and how much of it.</summary>
    public long mTransfer;
    public readonly int[] mAttrTransfer = new int[1];
    public bool mTransferToLifeShare;

    /// <summary>One list for the whole group.</summary>
    public List<long>? mLifeShareMembers;
    public int mCurTired;

    public bool mIsLockMoveSpeed;

    /// <summary>What the speed will be when its lock ends.</summary>
    public int mLockTempMoveSpeed;
    public int mStateTianShenShouHu;
    public int mStateTiredOver;
    public int mStateAngry;
    public int mNegativeBuffTimeRedPro;
    public int mNegativeBuffTimeRedValue;

    /// <summary>Takes damage before the HP.</summary>
    public int CurTemporaryHp { get; set; }

    /// <summary>Above 0 while there is any.</summary>
    public int MaxTemporaryHp { get; set; }

    public int CurCounteractHp { get; set; }

    public int MaxCounteractHp { get; set; }
}

public enum CharactorStateType
{
    Stand,
    Float,
    Down,
}

public enum BeDamageMode
{
    Normal,

    /// <summary>Damage is summed up and comes later.</summary>
    Accumulation,
}

/// <summary>Corrections by race and type, of which there are none.</summary>
public static class CharactorExtensions
{
    public static int GetRaceAdd(this Charactor charactor, int race) => 0;

    public static int GetRaceRed(this Charactor charactor, int race) => 0;

    public static int GetRaceAddRatio(this Charactor charactor, int race) => 0;

    public static int GetRaceRedRatio(this Charactor charactor, int race) => 0;

    public static int GetTypeAdd(this Charactor charactor, int type) => 0;

    public static int GetTypeRed(this Charactor charactor, int type) => 0;

    public static int GetTypeAddRatio(this Charactor charactor, int type) => 0;

    public static int GetTypeRedRatio(this Charactor charactor, int type) => 0;

    public static int GetRaceCorrect(Charactor atk, Charactor def) => 0;

    public static int GetRaceCorrectRatio(Charactor atk, Charactor def) => 0;

    public static int GetTypeCorrect(Charactor atk, Charactor def) => 0;

    public static int GetTypeCorrectRatio(Charactor atk, Charactor def) => 0;
}
