/*
 * Makes the single file of resources that is readable without any other bundle. Make lists the
 * source files at once, but reads, paints and writes when the recipe's function runs. Painted
 * yields the pictures made by code and Read turns the files into assets. While templates are read,
 * the shared OtherBundles collects the addresses they name, and these are checked against the
 * finished assets before anything is written.
 */
using Engine;
using Pack.Art.Interface;
using Pack.Art.Painting;
using Pack.Bundles;
using Pack.Templates;

namespace Pack.Art.BuiltIn;

/// <summary>
/// The resources that the client reads by path before any bundle is there: what code makes here, and the files of
/// "content/builtin", of which those below "Prefab" and "Prefabs" are templates. Templates name pictures as "builtin#" and their
/// path.
/// </summary>
internal static class BuiltInRecipe
{
    /// <summary>
    /// Serves as the folder's name, the bundle's name and the beginning of addresses, so all three
    /// change together.
    /// </summary>
    private const string Address = "builtin";
    /// <summary>
    /// Compared as a beginning, which is why it covers "Prefabs" too.
    /// </summary>
    private const string Templates = "Prefab";

    public static FileRecipe Make(string content)
    {
        var folder = Path.Combine(content, Address);
        var files = ContentFiles.FilesIn(folder);
        var partsFile = ContentFiles.PartsFile(content);
        return new FileRecipe(Engine.BuiltIn.FileName, [.. files, partsFile], () =>
        {
            var others = new OtherBundles();
            var parts = TemplateText.ReadParts(partsFile);
            Asset[] assets = [.. Painted(), Sounds.FightMixer.Make(), .. files.Select(file => Read(folder, file, parts, others))];
            // This must come after all assets are made, since reading them fills the references.
            // "builtin#UpdateWork/lake" is cut after the "#" and has to equal the name of an
            // asset. An address in another bundle fails as well, because no other bundle is there
            // yet when these resources are read.
            foreach (var (address, place) in others.References)
                if (!address.StartsWith(Address + "#") || !Array.Exists(assets, a => a.Name == address[(Address.Length + 1)..]))
                {
                    throw new InvalidDataException(
                        $"{place ?? Address}: there is no \"{address}\" among the built-in resources.");
                }
            var stream = new MemoryStream();
            BundleFile.Write(stream, Address, assets, others.AddressOf);
            return stream.ToArray();
        });
    }

    private static Asset Read(string folder, string file, TemplateParts parts, OtherBundles others)
    {
        // A file "Prefab/UI/Box.json" gets the name "Prefab/UI/Box" on every system. Files that
        // differ only in their extension would end up with the same name.
        var path = Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/');
        var asset = path.StartsWith(Templates) ? (Asset)TemplateText.Read(file, parts, others)
            : new BytesAsset(path, File.ReadAllBytes(file));
        asset.Name = path;
        return asset;
    }

    private static IEnumerable<Asset> Painted()
    {
        yield return Repeating(Masks.Noise(256, 5), "Textures/xiaorong_mask");
        yield return Repeating(Masks.Noise(256, 8), "Shadermap/burn_mask_map");
        // Full brightness at the left, still 0.875 in the middle, and black at the right.
        yield return Masks.Curve(static x => 1 - MathF.Pow(x, 3)).ToTexture("Shadermap/shadow_fallof_map");
        yield return Masks.Curve(static x => MathF.Pow(x, 8)).ToTexture("Shadermap/pow_map");
        // The second number is how much the noise may take away: 0.45 leaves at least 0.55 of the
        // colour, while 0.15 below leaves 0.85 and so a calmer border.
        yield return Masks.Rim(Ink.Warning, 0.45f).ToTexture("Shadermap/danger_map");
        yield return Masks.Rim(Ink.Warning.Lit(0.2f), 0.15f).ToTexture("Shadermap/attack_map");
        foreach (var asset in new Atlas("Textures").Add("Textures/coin", Marks.Coin()).Make()) yield return asset;
        foreach (var asset in Faces.AddSwayTo(new Atlas("lantern")).Make()) yield return asset;
        // Each line holds a picture, its proportions, and whether it is for versions under review.
        yield return new BytesAsset("Config/StartupLoading",
            [.. "4;1.779;1\n5;2.165;1\n6;3.556;1\n"u8, .. "4;1.779;1001\n5;2.165;1001\n6;3.556;1001"u8]);
        var lake = Paintings.Night();
        yield return lake.ToTexture("UpdateWork/lake");
        yield return Paintings.WithName(lake).ToTexture("UpdateWork/splash");
        foreach (var asset in Controls.AddStartTo(new Atlas("UpdateWork")).Make())
        {
            // These pictures have bare names in their atlas, so the folder is put in front to make
            // them paths like the others.
            asset.Name = "UpdateWork/" + asset.Name;
            yield return asset;
        }
    }

    private static Texture Repeating(Picture picture, string name)
    {
        var texture = picture.ToTexture(name);
        texture.Wrap = TextureWrap.Repeat;
        return texture;
    }
}
