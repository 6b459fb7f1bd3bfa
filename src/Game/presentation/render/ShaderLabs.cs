/// <summary>Shaders that are loaded from templates, and the former names under which some are still found.</summary>
public sealed class ShaderLabs
{
    private const string Lite = "Custom/CharacterShaderLite";
    private const string Newest = "Custom/CharacterShaderPLM3";

    /// <summary>The path of each template, and the name of the shader in it.</summary>
    private static readonly (string Path, string Name)[] Carriers = [("ExternalRes/Shader/prefabs/CharacterShaderLite", Lite)];

    private readonly Dictionary<string, Shader> shaders = [];
    private Action? complete;

    /// <summary>Whether every shader is found by its own name, without templates.</summary>
    public bool LoadsLocally { get; set; }

    /// <summary>True if all templates are loaded; otherwise the callback is called when they are.</summary>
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
            if (carrier.GetBelow<SceneRenderer>(hiddenToo: true)?.SharedMaterial is { } material)
                shaders[Carriers[i].Name] = material.Shader;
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
