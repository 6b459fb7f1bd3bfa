namespace MORV.EntityExt.Buffers;

/// <summary>
/// Burns and poisons: damage at intervals, from the damage of the hit that gave the buff, the bearer's HP and a fixed number.
/// </summary>
[BuffKind(BuffTypeEnum.Burn, BuffTypeEnum.Poison)]
public sealed class SpecialStateBuff : StateBuff, IClosing, IIntensify
{
    private int _ChangeHP;
    private int _FixedValue;
    private float _MaxHpRatio;
    private float _CurHpRatio;

    /// <summary>Seconds between two times of damage, and since the last.</summary>
    private float _Duration;
    private float _Timer;

    /// <summary>The share that other buffs add to the damage, in ten-thousandths.</summary>
    private int _Addition;

    protected override int LeastArgs => 5;

    private int Damage
    {
        get
        {
            var damage = _ChangeHP + _FixedValue + FinalAddValue
                + FightMath.Cut(Entity.MaxHp * _MaxHpRatio) + FightMath.Cut(Entity.Hp * _CurHpRatio);
            return Math.Max(1, damage + FightMath.ExactShare(damage, _Addition));
        }
    }

    /// <summary>The damage that is still to come; 0 for a buff without an end.</summary>
    public int AffectClosing() => _Duration > 0 && CanDeplete() ? FightMath.Cut(SurplusLifeTime / _Duration) * Damage : 0;

    public void Intensify(int[] intParam) => _Addition += intParam is [var ratio, ..] ? ratio : 0;

    public void UnIntensify(int[] intParam) => _Addition -= intParam is [var ratio, ..] ? ratio : 0;

    protected override void InitializeByChild(BuffData data, ConfigSerDataSkillBuff config)
    {
        var hitDamage = data.ExtraArgs is [int damage, ..] ? damage : 0;
        _ChangeHP = FightMath.Cut(Strength * GetArgs(0) / Constants.UnitOfPercent * (hitDamage + GetArgs(5, 0)));
        _MaxHpRatio = Strength * GetArgs(1) / Constants.UnitOfPercent;
        _CurHpRatio = Strength * GetArgs(2) / Constants.UnitOfPercent;
        _FixedValue = FightMath.Cut(Strength * GetArgs(3));
        _Duration = GetArgs(4) / Constants.UnitOfTime;
        (_Timer, _Addition) = (0, 0);
    }

    protected override void OnUpdate(float deltaTime)
    {
        if (IsServerCtrl || (_Timer += deltaTime) < _Duration) return;
        _Timer = 0;
        Hurt(Damage, ControlState.Of(State).Text);
    }
}
