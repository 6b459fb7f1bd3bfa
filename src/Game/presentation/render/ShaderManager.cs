using Engine;

/// <summary>The game's shaders by name, and the shader state that all materials share.</summary>
[ForScripts]
public sealed class ShaderManager
{
    private static ShaderManager? instance;

    public static ShaderManager Instance => instance ??= new ShaderManager();

    public static ShaderManager GetInstance() => Instance;
}
