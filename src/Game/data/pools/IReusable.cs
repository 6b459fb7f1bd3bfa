namespace GameCore.PoolExt;

/// <summary>Called when a pool reuses the object.</summary>
public interface IReusable
{
    void Init(object?[]? args);
}
