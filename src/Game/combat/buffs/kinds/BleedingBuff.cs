namespace MORV.EntityExt.Buffers;

/// <summary>
/// Takes or gives HP at intervals, in proportion to the damage of the hit that gave the buff. Without
/// that damage it does nothing.
/// </summary>
[BuffKind(BuffTypeEnum.HpOverTime)]
public sealed class BleedingBuff : LocalBuff
{
    private float _Duration;
    private float _Timer;
    private int _ChangeHP;

    protected override int LeastArgs => 4;

    protected override void InitializeByChild(BuffData data, ConfigSerDataSkillBuff config)
    {
        (_Timer, _Duration, _ChangeHP) = (0, float.MaxValue, 0);
        if (data.ExtraArgs is not [int damage, ..]) return;
        _ChangeHP = damage + FightMath.ExactShare(damage, GetArgs(0));
        _Duration = GetArgs(3) / Constants.UnitOfTime;
    }

    protected override void OnUpdate(float deltaTime)
    {
        if ((_Timer += deltaTime) < _Duration) return;
        _Timer = 0;
        var change = FightMath.ExactShare(Entity.Hp, GetArgs(1), _ChangeHP + GetArgs(2));
        if (change == 0) return;
        VisionProcesser.PopHpDam(AttackGId, Entity, change, FIGHT_HUD_TYPE.NORMAL);
        BuffHelper.ChangeHp(Entity, change);
    }
}
