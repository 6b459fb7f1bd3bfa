using Engine;
using Pack.Bundles;

namespace Pack.Art.Shaders;

/// <summary>
/// All shaders in one bundle: those of the folder "shaders" by their paths, those of figures and scenes,
/// and the engine's shaders to which others refer.
/// </summary>
internal static class ShaderRecipe
{
    private static readonly string[] EngineShaders = ["Glow", "Unlit", "Glass"];

    public static BundleRecipe Make(string content)
    {
        var folder = Path.Combine(content, "shaders");
        var files = ContentFiles.FilesIn(folder);
        return new BundleRecipe("shader", files, _ =>
        [
            .. EngineShaders.Select(Shader.BuiltIn),
            .. CharacterShaders.All(),
            .. SceneShaders.All(),
            .. files.Select(file => new Shader(NameOf(folder, file), Read(file))),
        ]);
    }

    private static string Read(string file)
    {
        var text = File.ReadAllText(file);
        return Shader.FindFault(text) is { } fault ? throw new InvalidDataException($"{Path.GetFileName(file)}, {fault}.") : text;
    }

    private static string NameOf(string folder, string file) => Path.ChangeExtension(Path.GetRelativePath(folder, file), null)
        .Replace('\\', '/');
}
