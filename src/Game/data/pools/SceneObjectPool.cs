namespace GameCore.PoolExt;

/// <summary>Scene objects; the free ones lie hidden below one root.</summary>
public class SceneObjectPool(IObjectFactory<SceneObject>? factory = null) : ObjectStackPool<SceneObject>(factory ?? new SceneObjectFactory())
{
    public override SceneObject? New(params object?[]? args)
    {
        var obj = base.New(args);
        obj?.SetParent(null);
        return obj;
    }

    protected override void Pooling(SceneObject obj) => obj.SetParent(EngineObjectPool.Root);
}
