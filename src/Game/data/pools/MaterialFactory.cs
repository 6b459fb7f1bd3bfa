/*
 * Picks the constructor by the type of the single argument.
 */
namespace GameCore.PoolExt;

/// <summary>Creates materials for a shader, or as copies of another material.</summary>
public sealed class MaterialFactory : ObjectFactory<Material>
{
    /// <summary>
    /// Exactly one argument is accepted: a null one reaches the third case, while none, several or
    /// a null array reach the last.
    /// </summary>
    public override Material Create(params object?[]? args) => args switch
    {
        [Material original] => new Material(original),
        [Shader shader] => new Material(shader),
        [var other] => throw new ArgumentException("args[0]: " + other?.GetType().Name),
        _ => throw new ArgumentException("[MaterialFactory] 必须1个参数(Material or Shader)"),
    };

    public override void Destroy(Material? obj) => obj?.Destroy();
}
