using GameCore.PoolExt;

namespace MORV.EntityExt.Buffers;

/// <summary>Makes buffs by their kind.</summary>
public sealed class BuffFactory : IObjectFactory<BuffBase>
{
    /// <summary>Null for a kind without a class.</summary>
    public BuffBase? Create(params object?[]? args)
    {
        if (args is not [int kind, ..]) return null;
        if (GameBase.UtilsExt.ClassList<BuffBase>.Find(kind) is { } known) return known.Make();
        GameLogManager.Instance.LogErrorFormat(GameLogDefine.Default, "[BuffFactory] 未有{0}的BuffBase.", (BuffTypeEnum)kind);
        return null;
    }

    public void Destroy(BuffBase? obj) { }
}

/// <summary>
/// Ended buffs are reused, each kind for itself, but never in the frame of their end: their own methods may still run.
/// </summary>
public sealed class BuffPool() : ObjectDictionaryPool<BuffBase, int>(new BuffFactory())
{
    private readonly Queue<(BuffBase Buff, int Frame)> ended = [];

    public override BuffBase? New(params object?[]? args)
    {
        while (ended.TryPeek(out var first) && first.Frame != Clock.FrameCount) base.Delete(ended.Dequeue().Buff);
        return base.New(args);
    }

    public override void Delete(BuffBase? obj)
    {
        if (obj is not null) ended.Enqueue((obj, Clock.FrameCount));
    }

    protected override int CalcKey(object?[]? args) => args is [int kind, ..] ? kind : 0;

    protected override int CalcKey(BuffBase obj) => obj.State;
}
