/*
 * Runs the values of a fighter that change with time: broken armor, recent damage, fatigue and MP.
 * OnInitialize must come before any update, since the updates read Entity, and OnDispose drops it
 * again. OnUpdate moves a timer by the elapsed seconds and writes the result to Entity or its
 * Charactor, so the components themselves keep little more than timers and the damage slots.
 * Damage and fatigue also pass their new value to ReportToPanels.
 */
namespace MORV.EntityExt;

/// <summary>One value of a fighter that changes with time.</summary>
public abstract class FightDataComp
{
    protected FightDataCtrl Ctrl { get; private set; } = null!;

    protected EntityBase Entity { get; private set; } = null!;

    public virtual void OnInitialize(FightDataCtrl ctrl) => (Ctrl, Entity) = (ctrl, ctrl.Entity);

    public virtual void OnDispose() => (Ctrl, Entity) = (null!, null!);

    public virtual void OnReset() { }

    public virtual void OnUpdate(float dt) { }

    /// <summary>Only panels listen, and they show only the own hero.</summary>
    protected void ReportToPanels(string coreEvent, int value)
    {
        if (Entity is { entityType: EntityType.Role, IsRegistered: true }) CoreDispatcher.Dispatch(coreEvent, value);
    }
}

/// <summary>Broken armor recovers fully after its time, unless the server says when.</summary>
public sealed class FightDataArmor : FightDataComp
{
    private const float NotPending = -1;

    private float BrokeArmorTimer = NotPending;

    /// <summary>True from the break of the armor until the next update.</summary>
    public bool BrokeArmorFirst { get; private set; }

    /// <summary>
    /// Goes from 0 at the break to 1: with 1 of 4 seconds left it is 0.75. The -1 of NotPending
    /// gives more than 1 and is clamped to 1.
    /// </summary>
    public float ArmorTimeRate => Entity.ArmorTime <= 0 ? 1 : Math.Clamp(1 - BrokeArmorTimer / Entity.ArmorTimeFloat, 0, 1);

    public override void OnReset()
    {
        BrokeArmorTimer = NotPending;
        BrokeArmorFirst = false;
    }

    public override void OnUpdate(float dt)
    {
        BrokeArmorFirst = false;
        // For an entity that isn't local the timer stands still. A timer of exactly 0, from a
        // recovery time of 0, passes this check and refills at once.
        if (!Entity.IsLocal || BrokeArmorTimer < 0) return;
        BrokeArmorTimer -= dt;
        if (BrokeArmorTimer <= 0) Refill();
    }

    public void BrokeArmor()
    {
        BrokeArmorFirst = true;
        BrokeArmorTimer = Entity.ArmorTimeFloat;
    }

    /// <summary>A new recovery time also moves a recovery that is under way.</summary>
    public void SetArmorTime(int time)
    {
        if (BrokeArmorTimer > 0)
        {
            // Shifts the rest by the difference, so the time already waited counts. With 4 seconds
            // left, going from 5000 to 3000 ms leaves 2; with 1 second left it gives -1 and
            // refills now.
            BrokeArmorTimer += (time - Entity.ArmorTime) / Constants.UnitOfTime;
            if (BrokeArmorTimer <= 0) Refill();
        }
        // Stored last, since the shift above needs the old time.
        Entity.Charactor.mData?.ArmorRetime = time;
    }

    public void CancelRecover() => BrokeArmorTimer = NotPending;

    private void Refill()
    {
        BrokeArmorTimer = NotPending;
        Entity.SetArmor(Entity.MaxArmor);
    }
}

/// <summary>The damage of the last ten seconds, one slot a second.</summary>
public sealed class FightDataDamage : FightDataComp
{
    private const int Slots = 10;
    private const float SlotSeconds = 1;

    private readonly int[] DamageClearingBuffer = new int[Slots];
    private int DamageClearingBufferLastIndex;
    private float ClearingTimer;

    public override void OnReset() => ResetClearing();

    public override void OnUpdate(float dt)
    {
        ClearingTimer += dt;
        if (ClearingTimer <= SlotSeconds) return;
        // The excess is dropped, so one update moves at most one slot, however long it took.
        ClearingTimer = 0;
        // The slots form a ring: the one after the newest is the oldest. Its damage leaves the
        // total, and the emptied slot collects the next second's damage.
        DamageClearingBufferLastIndex = (DamageClearingBufferLastIndex + 1) % Slots;
        ref var leaving = ref DamageClearingBuffer[DamageClearingBufferLastIndex];
        if (leaving == 0) return;
        Entity.Charactor.mBeDamageClearing = Math.Max(0, Entity.ClearingValue - leaving);
        leaving = 0;
        ReportToPanels();
    }

    public void ResetClearing()
    {
        Array.Clear(DamageClearingBuffer);
        (DamageClearingBufferLastIndex, ClearingTimer) = (0, 0);
        if (Entity.ClearingValue == 0) return;
        Entity.Charactor.mBeDamageClearing = 0;
        ReportToPanels();
    }

    public void IncreaseClearing(int clearing)
    {
        if (clearing == 0) return;
        if (Entity.isNeedSync) Array.Fill(DamageClearingBuffer, clearing / Slots);
        else DamageClearingBuffer[DamageClearingBufferLastIndex] += clearing;
        Entity.Charactor.mBeDamageClearing += clearing;
        ReportToPanels();
    }

    public void SetClearing(int clearing)
    {
        if (clearing == Entity.ClearingValue) return;
        // Rounded up so that small totals also fade: 5 puts 1 in each slot, where rounding down
        // would leave them empty. 25 puts 3 in each, 30 in all, and OnUpdate stops the total at 0.
        Array.Fill(DamageClearingBuffer, (int)MathF.Ceiling(clearing / (float)Slots));
        Entity.Charactor.mBeDamageClearing = clearing;
        ReportToPanels();
    }

    private void ReportToPanels() => ReportToPanels(CoreEvent.FIGHT_CHANGE_CLEAR_BY_ROLE, Entity.ClearingValue);
}

/// <summary>Fatigue falls once a second.</summary>
public sealed class FightDataTired : FightDataComp
{
    private const float DropSeconds = 1;

    private float TiredTimer;

    public override void OnReset() => TiredTimer = 0;

    public override void OnUpdate(float dt)
    {
        TiredTimer -= dt;
        if (TiredTimer > 0) return;
        // Set anew rather than increased, so a long update still causes one drop. After a reset
        // the timer is 0, and the first update drops at once.
        TiredTimer = DropSeconds;
        SetTired(Math.Max(0, Entity.TiredValue - CommonConfigs.PerSecondReduceTired));
    }

    public void IncreaseTired(int tired)
    {
        // A negative amount lowers fatigue, to 0 at the least. SetTired has no such bound and
        // leaves it to its caller.
        Entity.Charactor.mCurTired = Math.Max(Entity.TiredValue + tired, 0);
        ReportToPanels(CoreEvent.FIGHT_CHANGE_TIRED_BY_ROLE, Entity.TiredValue);
    }

    public void ResetTired() => SetTired(0);

    public void SetTired(int tired)
    {
        // Keeps OnUpdate from reporting an unchanged 0 every second.
        if (tired == Entity.TiredValue) return;
        Entity.Charactor.mCurTired = tired;
        ReportToPanels(CoreEvent.FIGHT_CHANGE_TIRED_BY_ROLE, tired);
    }
}

/// <summary>MP doesn't recover with time: the regeneration of all fighters is 0.</summary>
public sealed class FightDataMP : FightDataComp
{
    public const float RECOVERY_TIME = 1;

    private float MPTimer;

    public override void OnReset() => MPTimer = 0;

    public override void OnUpdate(float dt)
    {
        // The timer grows inside the last condition, so it stands still while there is nothing to
        // regenerate or MP is full.
        if (Entity.MpRespeed == 0 || Entity.Mp >= Entity.MaxMp || (MPTimer += dt) < RECOVERY_TIME) return;
        // Keeps the remainder: 1.25 seconds leave 0.25 for the next step.
        MPTimer -= RECOVERY_TIME;
        Entity.ChangeMp(Entity.MpRespeed);
    }
}
