using Pack.Bundles;

namespace Game.Tests.Shell;

/// <summary>Writes small packages with the real packer, one version after the other into the same folder.</summary>
internal static class PackedVersion
{
    public static void Write(string folder, string version, params (string Key, string Text)[] bundles)
    {
        Directory.CreateDirectory(folder);
        // The packer packs a recipe again when its source files change, and these have none.
        File.Delete(Path.Combine(folder, "packed.json"));
        var errors = new List<string>();
        BundleRecipe[] recipes = [.. bundles.Select(static bundle =>
            new BundleRecipe(bundle.Key, [], _ => [new BytesAsset("text", System.Text.Encoding.UTF8.GetBytes(bundle.Text))]))];
        new Packer(folder, folder).Run(recipes, [], [], errors);
        Assert.Empty(errors);
        File.WriteAllText(Path.Combine(folder, ResURL.VERSION_FILE_NAME), version);
    }
}
