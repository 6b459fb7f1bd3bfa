/*
 * Sorts requests and objects by shader, so a shader and a material using it lead to the same
 * stack.
 */
namespace GameCore.PoolExt;

/// <summary>Materials, grouped by their shader.</summary>
public class MaterialPool(IObjectFactory<Material>? factory = null)
    : ObjectDictionaryPool<Material, Shader>(factory ?? new MaterialFactory())
{
    protected override Shader? CalcKey(object?[]? args) => args switch
    {
        [Shader shader, ..] => shader,
        [Material material, ..] => CalcKey(material),
        _ => null,
    };

    /// <summary>
    /// A material that no longer exists gets the key null, which the base class accepts.
    /// </summary>
    protected override Shader? CalcKey(Material mat) => mat.IfExists()?.Shader;
}
