/// <summary>Shaders that come on templates of their own, and the names under which older ones live on.</summary>
public sealed class ShaderLabs
{
    private const string Lite = "Custom/CharacterShaderLite";
    private const string Newest = "Custom/CharacterShaderPLM3";

    /// <summary>Each template's path and the name of the shader that it brings.</summary>
    private static readonly (string Path, string Name)[] Carriers = [("ExternalRes/Shader/prefabs/CharacterShaderLite", Lite)];

    private readonly Dictionary<string, Shader> shaders = [];
    private Action? complete;

    /// <summary>Looks every shader up under its own name.</summary>
    public bool LoadsLocally { get; set; }

    /// <summary>Whether all are there already; if not, the callback tells when.</summary>
    public bool loadShaders(Action cb)
    {
        if (shaders.Count == Carriers.Length) return true;
        complete = cb;
        return false;
    }

    public void finish(Template[] res)
    {
        for (var i = 0; i < res.Length; i++)
        {
            var carrier = res[i].Copy();
            if (carrier.GetBelow<SceneRenderer>(hiddenToo: true)?.SharedMaterial is { } material) shaders[Carriers[i].Name] = material.Shader;
            carrier.Destroy();
        }
        complete?.Invoke();
    }

    public Shader getShader(string name) => name switch
    {
        _ when LoadsLocally => ShaderManager.Instance.Find(name),
        "Custom/RoleFlowLight" or "Custom/CharacterShaderPL" => ShaderManager.Instance.Find(Newest),
        Lite => shaders[Lite],
        _ => ShaderManager.Instance.Find(name),
    };
}
