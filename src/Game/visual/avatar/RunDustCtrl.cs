namespace MORV.EntityExt;

/// <summary>Dust and the sound of steps below a moving entity.</summary>
public sealed class RunDustCtrl : EntityCtrlBase
{
    private const int DelayPlace = 4;

    private FightSource? _RunSource;
    private float _RunSoundDelay;
    private long dustGid;
    private bool isRunning, wasMounted;

    /// <summary>The dust effect; 0 for none. It is visible only while the entity moves.</summary>
    public int EffectId
    {
        get;
        set
        {
            if (field == value) return;
            Dust?.OnDispose();
            SwitchSound(false);
            (field, dustGid) = (value, 0);
            if (value == 0) return;
            var dust = EffectManager.Instance.CreateEffect();
            dustGid = dust.gid;
            dust.OnStart(new EffectStartData
            {
                effectId = value,
                casterGid = Entity.gid,
                playTime = float.MaxValue,
                isFollowEffectPoint = true,
                isScale = true,
                localScale = Entity.localScale,
                timeSpace = Entity.GetTimeSpace(),
            });
            dust.SetVisible(false);
            // If the look changes during a run, the new dust must appear at once.
            IsVisible = isRunning;
        }
    }

    public bool IsVisible
    {
        get => Dust is { IsVisible: true };
        set
        {
            isRunning = value;
            if (!IsGlobalEnable || Dust is not { } dust) return;
            dust.SetVisible(value);
            SwitchSound(value);
        }
    }

    /// <summary>
    /// The `EntityManager`'s switch. Setting it here only applies a change: off hides the present dust at once, and after on it
    /// appears with the next run.
    /// </summary>
    public bool IsGlobalEnable
    {
        get => EntityManager.Instance.EntityDustEffectEnable;
        set
        {
            if (value || !IsVisible) return;
            Dust?.SetVisible(false);
            SwitchSound(false);
        }
    }

    private bool IsMounted => Entity.entityData.horseID != 0;

    private Effect? Dust => EffectManager.Instance.GetUpdateEffect(dustGid);

    public override void OnReset() => (EffectId, isRunning) = (0, false);

    /// <summary>The entity may mount or dismount while it runs, which changes the sound.</summary>
    public override void OnUpdate(float deltaTime)
    {
        if (wasMounted == IsMounted) return;
        wasMounted = IsMounted;
        SwitchSound(IsVisible);
    }

    public override void OnDispose() => Destroy();

    public void InitRunDustCtrl(int effectId)
    {
        Destroy();
        if (FightSoundManager.Instance.CreateRun(Entity, out _RunSource, out var sounds))
        {
            _RunSource.Loop = true;
            _RunSoundDelay = sounds.Run.Length > DelayPlace ? sounds.Run[DelayPlace] / Constants.UnitOfTime : 0;
        }
        EffectId = effectId;
    }

    /// <summary>Removes the dust and the sound.</summary>
    public void Destroy()
    {
        FightSoundManager.Instance.DeleteRun(_RunSource);
        _RunSource = null;
        EffectId = 0;
    }

    /// <summary>A mounted entity makes no steps of its own.</summary>
    private void SwitchSound(bool play)
    {
        if (play && !IsMounted) _RunSource?.PlayDelay(_RunSoundDelay);
        else _RunSource?.Stop();
    }
}
