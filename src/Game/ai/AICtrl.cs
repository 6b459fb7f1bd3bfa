namespace MORV.EntityExt;

/// <summary>An entity's mind: whom it fights, which skills it may use, where it walks.</summary>
public sealed class AICtrl : EntityCtrlBase
{
    // Gap: it thinks.

    /// <summary>Switches minds off by kind and power, for developers.</summary>
    public static int DoEntityTypeMask = -1;
    public static int DoEntityPowerMask = -1;

    public BTBlackBoard? BlackBoard { get; } = new();

    /// <summary>The entity went while its tree ran.</summary>
    internal bool HasLeft { get; private set; }

    public AggroSet? AggroSet => null;

    /// <summary>Seconds in which it could think.</summary>
    public float Time => 0;

    public bool CanDoBTree { get; set; } = true;

    public bool IsPatrolling => false;

    public override void OnReset() { }

    public override void OnUpdate(float deltaTime) { }

    /// <summary>A row of the "AI" table; 0 for no mind.</summary>
    public void loadDataByID(int id) { }

    public AIState GetCurrentState() => AIState.Idle;

    public void ChangeState(AIState state) { }

    public void ResetBTree() { }

    /// <summary>Whom it means now; the second also looks for somebody.</summary>
    public EntityBase? GetCurrValidTarget() => null;

    public EntityBase? FindCurrValidTarget(float seekRange) => null;

    public void SetValidTarget(EntityBase target, int aggro) { }

    [NotForScripts]
    public void OnHitAfter(ComputeContext context) { }

    [NotForScripts]
    public void OnHitAfter(List<EntityBase> entities) { }

    [NotForScripts]
    public void OnBeHitAfter(ComputeContext context, DamageResult damageResult) { }

    public void OnBeHitAfter(EntityBase atk, int aggro) { }

    [NotForScripts]
    public void StartPatrol(IEnumerable<Vector3> pointList, int startIndex, bool replace) { }

    public void StartPatrol(Vector3 point, bool replace) { }

    public void ContinuePatrol(bool restart) { }

    public void StopPatrol(bool clear, bool reset) { }

    /// <summary>Adds to what forbids all skills.</summary>
    public void SetBanAllSkill(int dt) { }

    public bool IsBanAllSkill() => false;

    public void SetBanSkill(int id, bool isBan) { }

    public bool IsBanSkill(int id) => false;
}

public enum AIState
{
    Idle,
    Alert,
    Combat,

    /// <summary>On the way back from a fight.</summary>
    Leave,
}
