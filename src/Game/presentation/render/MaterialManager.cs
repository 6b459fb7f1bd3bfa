/// <summary>Creates the grey material for icons of things that aren't available.</summary>
[ForScripts]
public sealed class MaterialManager : Singleton<MaterialManager>
{
    private const string GreyShader = "Unlit/Transparent Colored (Gray)";

    /// <summary>Always a new grey material; the name is ignored.</summary>
    public Material GetMaterial(string shaderName) => new(ShaderManager.Instance.Find(GreyShader));

    /// <summary>Returns null, which scripts store in place of the material that they no longer need.</summary>
    public Material? Recycle(Material? mat) => null;
}
