namespace GameCore.PoolExt;

/// <summary>Is told when a pool hands it out again.</summary>
public interface IReusable
{
    void Init(object?[]? args);
}
