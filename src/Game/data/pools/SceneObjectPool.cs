namespace GameCore.PoolExt;

/// <summary>A pool of scene objects. Free ones are hidden below one parent.</summary>
public class SceneObjectPool(IObjectFactory<SceneObject>? factory = null)
    : ObjectStackPool<SceneObject>(factory ?? new SceneObjectFactory())
{
    public override SceneObject? New(params object?[]? args)
    {
        var obj = base.New(args);
        obj?.SetParent(null);
        return obj;
    }

    protected override void Pooling(SceneObject obj) => obj.SetParent(EngineObjectPool.Root);
}
