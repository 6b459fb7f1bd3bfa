/// <summary>
/// A fighter's state in the fight. States are counters, active while above 0, since several sources may hold one at once; each
/// source takes back what it added.
/// </summary>
public sealed class Charactor
{
    /// <summary>Null for entities that don't fight.</summary>
    public FightData? mData;
    public int mType = 100;
    public int mRace = 1;
    public int mLevel = 1;

    /// <summary>The number of hits in a row.</summary>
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

    /// <summary>Above 0, hits take no armor.</summary>
    public int mFreeUnhit;
    public int mRebirth;

    /// <summary>The damage taken in the last seconds, which some skills use.</summary>
    public int mBeDamageClearing;
    public int mBeDamageAccumulation;
    public BeDamageMode mBeDamageMode;

    /// <summary>The gid of the entity that takes this fighter's damage, and the share that it takes.</summary>
    public long mTransfer;
    public readonly int[] mAttrTransfer = new int[1];
    public bool mTransferToLifeShare;

    /// <summary>The gids of all entities that share HP with this one. All members use the same list object.</summary>
    public List<long>? mLifeShareMembers;
    public int mCurTired;

    public bool mIsLockMoveSpeed;

    /// <summary>The speed that is set when the lock of the speed ends.</summary>
    public int mLockTempMoveSpeed;
    public int mStateTianShenShouHu;
    public int mStateTiredOver;
    public int mStateAngry;
    public int mNegativeBuffTimeRedPro;
    public int mNegativeBuffTimeRedValue;

    /// <summary>Temporary HP, which damage takes first.</summary>
    public int CurTemporaryHp { get; set; }

    /// <summary>Above 0 while there are temporary HP.</summary>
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

    /// <summary>Damage is added up, to be dealt later.</summary>
    Accumulation,
}

/// <summary>Corrections by race and type. There are none, so all are 0.</summary>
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
