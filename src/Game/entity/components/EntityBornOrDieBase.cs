using System.Globalization;

namespace MORV.EntityExt;

/// <summary>A step of a birth or a death with its own start and duration. Tables use milliseconds, this class seconds.</summary>
public class EntityBornOrDieBase
{
    private float _Tick;
    private float _BeginTime;
    private float _Duration;
    private bool _Begin = true;
    private bool _Infinite = true;

    /// <summary>Also true before the first start.</summary>
    public bool finish { get; private set; } = true;

    protected EntityCtrlBase Ctrl { get; private set; } = null!;

    protected EntityBase Entity => Ctrl.Entity;

    protected float Duration => _Duration;

    /// <summary>Whether the entity has died during its birth; only the death is shown then.</summary>
    protected bool IsCutShort => Ctrl is BornCtrl && Entity.IsDead;

    public void OnInit(EntityCtrlBase ctrl) => Ctrl = ctrl;

    /// <summary>Restarts the step; with a duration below 0 it never ends.</summary>
    public void OnReset(int beginTime, int duration)
    {
        _Tick = 0;
        _BeginTime = beginTime / Constants.UnitOfTime;
        _Duration = duration / Constants.UnitOfTime;
        _Infinite = isInfinite(duration);
        (_Begin, finish) = (false, false);
    }

    /// <summary>True when the step has finished.</summary>
    public bool OnUpdate(float dt)
    {
        if (finish) return true;
        _Tick += dt;
        if (!_Begin && _Tick >= _BeginTime)
        {
            _Begin = true;
            if (!IsCutShort) OnBegin();
        }
        // `OnBegin` may have ended the whole life.
        if (finish || _Infinite || _Tick < _BeginTime + _Duration) return finish;
        finish = true;
        OnFinish();
        return true;
    }

    public void OnDispose()
    {
        OnDisposeByChild();
        (_Infinite, _Begin, finish) = (true, true, true);
    }

    protected virtual void OnDisposeByChild() { }

    protected virtual void OnBegin() { }

    protected virtual void OnFinish() { }

    protected virtual bool isInfinite(int duration) => duration < 0;
}

/// <summary>Kills the entity at the end of a limited lifetime.</summary>
public sealed class EntityBornLiftTime : EntityBornOrDieBase
{
    protected override void OnFinish() => Entity.Kill();

    protected override bool isInfinite(int duration) => duration <= 0;
}

public sealed class EntityBornOrDieEffect : EntityBornOrDieBase
{
    private int _EffectId;
    private int _EffectPos;
    private long _EffectGid;
    private float _EffectDuration;

    public void OnReset(int beginTime, int duration, int effectId, string? effectPoint)
    {
        End();
        _EffectId = effectId;
        int.TryParse(effectPoint, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out _EffectPos);
        _EffectDuration = duration > 0 ? duration : float.MaxValue;
        OnReset(beginTime, duration);
    }

    protected override void OnBegin()
    {
        // A player hidden by the limit of visible players shows no effect either.
        if (_EffectId <= 0 || Entity is EntityPlayer { IsModelVisible: false }) return;
        _EffectGid = Entity.StartEffect(_EffectId, _EffectDuration, _EffectPos, isFollow: true, Entity.localScale).gid;
    }

    /// <summary>An effect without a duration ends by itself.</summary>
    protected override void OnFinish()
    {
        if (_EffectDuration < float.MaxValue) End();
    }

    protected override void OnDisposeByChild() => End();

    private void End()
    {
        if (_EffectGid > 0) EffectManager.Instance.GetUpdateEffect(_EffectGid)?.OnDispose();
        (_EffectId, _EffectGid) = (0, 0);
    }
}

public sealed class EntityBornOrDieMaterial : EntityBornOrDieBase
{
    private int _MaterialType;

    public void OnReset(int beginTime, int duration, int materialType)
    {
        _MaterialType = materialType;
        OnReset(beginTime, duration);
    }

    protected override void OnBegin()
    {
        // After a death the burnt model stays invisible; after a birth it is fully visible.
        if (_MaterialType > 0)
            Entity.SetMatFlash(AvatarFlashMainType.Burn, AvatarFlashType.Burn, Duration, autoRecover: Ctrl is BornCtrl);
    }

    protected override void OnFinish()
    {
        if (_MaterialType <= 0 || Ctrl is not BornCtrl || IsCutShort) return;
        // A model has one flash at a time: the colour of a buff had to wait.
        Entity.StopMatFlash(AvatarFlashMainType.Burn, AvatarFlashType.Burn);
        Entity.BuffCtrl?.ShowStyle();
    }
}

public sealed class EntityBornOrDieAction : EntityBornOrDieBase
{
    private int _ActionId;

    public void OnReset(int beginTime, int duration, int actionId)
    {
        _ActionId = actionId;
        OnReset(beginTime, duration);
    }

    protected override void OnBegin()
    {
        if (_ActionId > 0) Entity.SetAnimatorState(_ActionId);
    }
}

public sealed class EntityBornOrDieSound : EntityBornOrDieBase
{
    private int[]? _SoundId;

    public void OnReset(int beginTime, int[]? soundId)
    {
        _SoundId = soundId;
        OnReset(beginTime, 0);
    }

    protected override void OnBegin() => FightSoundManager.Instance.BornDie(Entity, _SoundId);
}
