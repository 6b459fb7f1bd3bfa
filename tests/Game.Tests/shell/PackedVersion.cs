using Pack.Bundles;

namespace Game.Tests.Shell;

/// <summary>Small packages as the real packer writes them, a version after the other in one folder.</summary>
internal static class PackedVersion
{
    public static void Write(string folder, string version, params (string Key, string Text)[] bundles)
    {
        Directory.CreateDirectory(folder);
        // The packer knows recipes by their source files, and these have none.
        File.Delete(Path.Combine(folder, "packed.json"));
        var errors = new List<string>();
        BundleRecipe[] recipes = [.. bundles.Select(static bundle =>
            new BundleRecipe(bundle.Key, [], _ => [new BytesAsset("text", System.Text.Encoding.UTF8.GetBytes(bundle.Text))]))];
        new Packer(folder, folder).Run(recipes, [], [], errors);
        Assert.Empty(errors);
        File.WriteAllText(Path.Combine(folder, ResURL.VERSION_FILE_NAME), version);
    }
}
