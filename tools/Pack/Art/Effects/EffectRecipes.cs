using Engine;
using Pack.Bundles;

namespace Pack.Art.Effects;

/// <summary>The bundles of all effects, and the one of the shaders that they and the materials refer to.</summary>
internal static class EffectRecipes
{
    /// <summary>The engine's own shaders that bundles refer to; the game's come from the folder "shaders" under their
    /// paths.</summary>
    private static readonly string[] EngineShaders = ["Glow", "Unlit", "Glass"];

    public static IEnumerable<BundleRecipe> All(string content)
    {
        var folder = Path.Combine(content, "shaders");
        var files = ContentFiles.FilesIn(folder);
        yield return new BundleRecipe("shader", files, _ => EngineShaders.Select(Shader.BuiltIn).Concat(files.Select(file =>
            new Shader(Path.ChangeExtension(Path.GetRelativePath(folder, file), null)
                .Replace('\\', '/'), File.ReadAllText(file)))));
        foreach (var (id, build) in EffectArt.All)
        {
            yield return new BundleRecipe($"prefab/effect/{id}", [], others =>
            {
                var effect = new EffectBuilder(id.ToString(), others);
                build(effect);
                return effect.Finish();
            });
        }
    }
}
