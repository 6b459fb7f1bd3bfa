/// <summary>Hands out the material that shows what is not to be had at present without its colours.</summary>
[ForScripts]
public sealed class MaterialManager : Singleton<MaterialManager>
{
    private const string GreyShader = "Unlit/Transparent Colored (Gray)";

    /// <summary>A new one at every call, whatever the name.</summary>
    public Material GetMaterial(string shaderName) => new(ShaderManager.Instance.Find(GreyShader));

    /// <summary>For a script that is done with a material: it keeps the answer, which is nothing, in its place.</summary>
    public Material? Recycle(Material? mat) => null;
}
