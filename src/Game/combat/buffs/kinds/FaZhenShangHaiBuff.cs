/*
 * Arguments 0, 1 and 2 go to `HitBearer` for the first hit, the hits at intervals and the last
 * one, each with its own damage source. `_Tick` gathers the time since the last interval hit.
 */
namespace MORV.EntityExt.Buffers;

/// <summary>Hits its bearer when it begins, at intervals, and when it ends.</summary>
[BuffKind(BuffTypeEnum.Skill_FaZhenShangHai)]
public sealed class FaZhenShangHaiBuff : LocalBuff
{
    private float _Interval;
    private float _Tick;

    protected override int LeastArgs => 4;

    protected override void InitializeByChild(BuffData data, ConfigSerDataSkillBuff config) =>
        (_Tick, _Interval) = (0, GetArgs(3) / Constants.UnitOfTime);

    protected override void OnActive() => HitBearer(GetArgs(0), DamageSourceType.SceneBuffEnter);

    protected override void OnDeActive()
    {
        // A dead bearer gets no last hit.
        if (!Entity.IsDead && CanDeplete()) HitBearer(GetArgs(2), DamageSourceType.SceneBuffExit);
    }

    protected override void OnUpdate(float deltaTime)
    {
        // An interval of zero or less turns these hits off.
        if ((_Tick += deltaTime) <= _Interval || _Interval <= 0) return;
        // The surplus time is dropped: with an interval of 0.5 and updates of 0.2, a hit comes
        // every 0.6.
        _Tick = 0;
        HitBearer(GetArgs(1), DamageSourceType.SceneBuffTick);
    }
}
