namespace MORV.EntityExt;

/// <summary>Holds reports back for a second, so that further hits can join them.</summary>
public sealed class DelayRemoteProcesser : Singleton<DelayRemoteProcesser>, ITimer
{
    private const float Delay = 1;

    private readonly Queue<DelayCombineHitProto> _DelayProtoList = [];

    public DelayRemoteProcesser() => CTimerManager.GetInstance()?.AddUpdateAction(this, OnUpdate);

    /// <summary>The waiting report of an attacker's chained hits.</summary>
    public DelayCombineHitProto GetOrAdd(long attackGId)
    {
        foreach (var waiting in _DelayProtoList)
            if (waiting.AttackGId == attackGId) return waiting;
        var report = new DelayCombineHitProto(attackGId, Clock.RealTime + Delay);
        _DelayProtoList.Enqueue(report);
        return report;
    }

    public void OnUpdate()
    {
        while (_DelayProtoList.TryPeek(out var next) && next.ExpireTime < Clock.RealTime) _DelayProtoList.Dequeue().Send();
    }
}

/// <summary>Hits that jumped from one target to others.</summary>
public sealed class DelayCombineHitProto(long attackGId, double expireTime)
{
    /// <summary>Each list holds the target that the hit jumped from, then the targets that it jumped to.</summary>
    private readonly List<List<long>> Hits = [];

    public long AttackGId => attackGId;

    public double ExpireTime => expireTime;

    public void AddHit(long indirect, long def)
    {
        if (Hits.Find(hit => hit[0] == indirect) is { } known) known.Add(def);
        else Hits.Add([indirect, def]);
    }

    public void Send() => ScenesManager.Instance.TOSEntityHit(new m_fight_combine_hit_tos
    {
        atk_gid = attackGId,
        hits = [.. Hits.Select(static hit => new p_infect { jump_gid = hit[0], hits = [.. hit.Skip(1)] })],
    });
}
