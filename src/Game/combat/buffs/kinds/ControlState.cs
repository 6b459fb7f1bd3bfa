namespace MORV.EntityExt.Buffers;

/// <summary>
/// A state that allows or forbids something: the counter that all buffs of the state raise, the text that is shown when the first
/// such buff begins, and whether that buff stops the bearer.
/// </summary>
internal sealed record ControlState(BuffBase.StateCounter Counter, FIGHT_HUD_TYPE Text = FIGHT_HUD_TYPE.NONE,
    bool StopsMoving = false)
{
    private static readonly Dictionary<BuffTypeEnum, ControlState> All = new()
    {
        [BuffTypeEnum.Stun] = new(static fighter => ref fighter.mDizzy, FIGHT_HUD_TYPE.XUAN_YUN, StopsMoving: true),
        [BuffTypeEnum.SuperArmor] = new(static fighter => ref fighter.mBati, FIGHT_HUD_TYPE.BA_TI),
        [BuffTypeEnum.Invincible] = new(static fighter => ref fighter.mGod),
        [BuffTypeEnum.Bind] = new(static fighter => ref fighter.mConstraint, FIGHT_HUD_TYPE.SHU_FU, StopsMoving: true),
        [BuffTypeEnum.Freeze] = new(static fighter => ref fighter.mFreeze, FIGHT_HUD_TYPE.BING_DONG, StopsMoving: true),
        [BuffTypeEnum.Burn] = new(static fighter => ref fighter.mBurn, FIGHT_HUD_TYPE.ZHUO_SHAO),
        [BuffTypeEnum.Poison] = new(static fighter => ref fighter.mPoison, FIGHT_HUD_TYPE.ZHONG_DU),
        [BuffTypeEnum.Silence] = new(static fighter => ref fighter.mSilence, FIGHT_HUD_TYPE.CHEN_MO),
        [BuffTypeEnum.Disarm] = new(static fighter => ref fighter.mDisarm),
        [BuffTypeEnum.Petrify] = new(static fighter => ref fighter.mPetrify, FIGHT_HUD_TYPE.SHI_HUA, StopsMoving: true),
        [BuffTypeEnum.Hypnosis] = new(static fighter => ref fighter.mHypnosis, FIGHT_HUD_TYPE.SHUI_MIAN, StopsMoving: true),
    };

    public static ControlState Of(int kind) => All[(BuffTypeEnum)kind];
}
