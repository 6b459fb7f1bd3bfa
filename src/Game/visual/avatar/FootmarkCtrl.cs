namespace MORV.EntityExt;

/// <summary>Footmarks that stay for a moment, alternately from the left and the right foot.</summary>
public sealed class FootmarkCtrl : EntityCtrlBase
{
    private const int ArgumentCount = 6;

    /// <summary>The gids of the footmarks, the oldest first: visible ones, and hidden ones that can be reused.</summary>
    private readonly Queue<long> laid = new(16);
    private readonly Queue<long> hidden = new(16);
    private Vector3 leftFoot;
    private int effectId;
    private float stay, interval;
    private bool isRight, wasStepping;
    private float untilNext, untilGone;

    public override void OnReset() => effectId = 0;

    public override void OnDispose() => Clear();

    public override void OnUpdate(float deltaTime)
    {
        if (effectId <= 0) return;
        Step(deltaTime);
        TakeAway(deltaTime);
    }

    /// <summary>
    /// The arguments are the effect, how long a mark stays, the interval between marks, and the position of the left foot. With
    /// fewer arguments there are no footmarks.
    /// </summary>
    public void InitFootmarkCtrl(int[]? args)
    {
        Clear();
        if (args is not { Length: >= ArgumentCount }) return;
        effectId = args[0];
        (stay, interval) = (args[1] / Constants.UnitOfTime, args[2] / Constants.UnitOfTime);
        leftFoot = new Vector3(args[3], args[4], args[5]) / Constants.UnitOfDistance;
        untilNext = interval;
    }

    /// <summary>Lays footmarks while the entity walks.</summary>
    private void Step(float deltaTime)
    {
        if (!Entity.isMoving && !Entity.isPathing && !Entity.FollowingMoving)
        {
            (isRight, wasStepping, untilNext) = (false, false, 0);
            return;
        }
        // Restarts the animation, so that the first step is that of the left foot.
        if (!wasStepping && Entity.CanPlayMoveAnimation()) Entity.PlayAnimation("Base Layer.Idle", 0, 0);
        wasStepping = true;
        untilNext -= deltaTime;
        if (untilNext > 0) return;
        untilNext = interval;
        Lay(isRight ? leftFoot with { X = -leftFoot.X } : leftFoot);
        isRight = !isRight;
    }

    private void Lay(Vector3 foot)
    {
        var most = CommonConfigs.FootmarkMax;
        if (!EntityManager.Instance.EntityDustEffectEnable || most <= 0) return;
        var mark = Take(hidden) ?? (laid.Count >= most ? Take(laid) : null);
        if (mark is null)
        {
            mark = EffectManager.Instance.CreateEffect();
            mark.OnStart(new EffectStartData
            {
                effectId = effectId,
                casterGid = Entity.gid,
                playTime = float.MaxValue,
                isScale = true,
                localScale = Entity.localScale,
                relativePoint = foot,
                timeSpace = Entity.GetTimeSpace(),
            });
        }
        else
        {
            mark.SetVisible(true);
            mark.RelativePoint = foot;
            mark.Relocation();
            mark.Replay();
        }
        laid.Enqueue(mark.gid);
    }

    /// <summary>Hides the marks one after the other, the oldest first.</summary>
    private void TakeAway(float deltaTime)
    {
        if (laid.Count > 0 && (untilGone -= deltaTime) > 0) return;
        untilGone = interval + stay;
        if (Take(laid) is not { } oldest) return;
        oldest.SetVisible(false);
        hidden.Enqueue(oldest.gid);
    }

    /// <summary>Removes the oldest mark whose effect still runs from the queue.</summary>
    private static Effect? Take(Queue<long> marks)
    {
        while (marks.TryDequeue(out var gid))
            if (EffectManager.Instance.GetUpdateEffect(gid) is { } mark) return mark;
        return null;
    }

    private void Clear()
    {
        while (Take(laid) is { } mark) mark.OnDispose();
        while (Take(hidden) is { } mark) mark.OnDispose();
        (effectId, untilGone, isRight) = (0, 0, false);
    }
}
