/*
 * Builds a small installed package in a temporary folder and points the client's static folders at
 * it. The constructor clears the bundle dictionaries and writes an empty manifest; the Add methods
 * then write bundles and enter them in ResURL.localMd5Dic, by which they are found. Dispose puts
 * the folders back and deletes everything. As this state is static, two packages must not be in
 * use at once.
 */
using Engine.Generated;
using Pack.Art.Shaders;
using Pack.Bundles;
using Pack.Templates;

namespace Game.Tests;

/// <summary>A small installed package in a folder of its own. The client reads from there until it is disposed.</summary>
internal sealed class PackageFolder : IDisposable
{
    /// <summary>
    /// Field initializers run before the constructor's body, so these are the folders as they were
    /// before the change.
    /// </summary>
    private readonly (string Package, string Persistent) before = (AppFolders.Package, AppFolders.Persistent);
    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    /// <summary>
    /// One object for the whole life of the package: Add extends it and saves it again.
    /// </summary>
    private readonly BundleManifest manifest = new() { Name = "manifest" };

    public PackageFolder()
    {
        // Comes before SaveManifest, which already writes an asset.
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AppFolders.Package = Path.Combine(folder, "package");
        AppFolders.Persistent = Path.Combine(folder, "persistent");
        Directory.CreateDirectory(AppFolders.Persistent);
        ResURL.localMd5Dic.Clear();
        ResURL.upgradeMd5Dic.Clear();
        SaveManifest();
    }

    /// <summary>The folder with the texts of the sample game.</summary>
    public static string Content
    {
        get
        {
            var at = new DirectoryInfo(AppContext.BaseDirectory);
            while (!Directory.Exists(Path.Combine(at!.FullName, "content", "shaders"))) at = at.Parent;
            return Path.Combine(at.FullName, "content");
        }
    }

    /// <summary>
    /// The second value of an entry is the stored file name. A key that was never written throws.
    /// </summary>
    public string PathOf(string key) => ResURL.localBundleUrl + ResURL.localMd5Dic[key][1];

    /// <summary>Adds a bundle that needs others and may refer to their objects.</summary>
    public PackageFolder Add(string key, Asset[] assets, params string[] needs)
    {
        // An object elsewhere is addressed as key#name, with the first needed bundle that contains
        // the name. Needed bundles must therefore be added earlier, and an object that none of
        // them has throws.
        Write(key, assets, other => needs.First(need => Owns(need, other)) + "#" + other.Name);
        if (needs.Length == 0) return this;
        // The manifest lists stored file names, not keys. Bundles without needs do not appear in
        // it.
        manifest.Bundles.Add(new BundleNeeds
        {
            Name = ResURL.localMd5Dic[key][1],
            Needs = [.. needs.Select(need => ResURL.localMd5Dic[need][1])],
        });
        SaveManifest();
        return this;
    }

    public PackageFolder Add(string key, params Asset[] assets) => Add(key, assets, []);

    /// <summary>Adds the sample game's own shaders.</summary>
    public PackageFolder AddShaders() => Add("shader.bdlpack", [.. ShaderRecipe.Make(Content).Make(new OtherBundles())]);

    /// <summary>Adds a template of the sample game without its pictures.</summary>
    public PackageFolder AddTemplate(string key)
    {
        var template = ContentFiles.Templates(Content).Single(template => template.Key == key);
        Write(key + ".bdlpack", [.. template.Make(new OtherBundles())], static _ => "");
        return this;
    }

    /// <summary>Adds the update's panel, without its pictures, to the resources that are read before all bundles.</summary>
    public void AddUpdatePanel()
    {
        const string panel = "Prefab/UI/UpdateWork/UpdateWorkPanel2";
        // The same instance has to serve reading and writing, since AddressOf is asked for the
        // objects met while the template was read.
        var others = new OtherBundles();
        var template = TemplateText.Read(
            Path.Combine(Content, "builtin", panel + ".json"), TemplateParts.Read(ContentFiles.PartsFile(Content)), others);
        template.Name = panel;
        AddBuiltIn([template], others.AddressOf);
    }

    /// <summary>Replaces the resources that are read before all bundles.</summary>
    public void AddBuiltIn(Asset[] assets, Func<Asset, string>? addressOf = null)
    {
        // Makes the client forget built-in resources it has already read; otherwise the new file
        // might go unnoticed.
        BuiltIn.Reset();
        using var file = File.Create(Path.Combine(AppFolders.Package, BuiltIn.FileName));
        // Without addressOf the assets must not refer to others: the first such reference throws
        // with its name.
        BundleFile.Write(file, "builtin", assets, addressOf ?? (static other => throw new InvalidOperationException(other.Name)));
    }

    /// <summary>
    /// The dictionary entry stays, so the client still finds the file and fails only on its
    /// content.
    /// </summary>
    public void Damage(string key) => File.WriteAllText(PathOf(key), "damaged");

    public void Dispose()
    {
        (AppFolders.Package, AppFolders.Persistent) = before;
        ResURL.localMd5Dic.Clear();
        ResURL.upgradeMd5Dic.Clear();
        BuiltIn.Reset();
        Directory.Delete(folder, recursive: true);
    }

    private void SaveManifest() => Write(ResURL.MANIFEST_FILE_NAME, [manifest], static other => other.Name);

    /// <summary>
    /// Stores "shader.bdlpack" as "shader_0a1b.bdlpack", so a client that used the key as a file
    /// name would find nothing. The entry must be set first because PathOf reads it. Writing a key
    /// again replaces its file.
    /// </summary>
    private void Write(string key, Asset[] assets, Func<Asset, string> addressOf)
    {
        var extension = Path.GetExtension(key);
        ResURL.localMd5Dic[key] = [key, $"{key[..^extension.Length]}_0a1b{extension}", "1"];
        Directory.CreateDirectory(Path.GetDirectoryName(PathOf(key))!);
        using var file = File.Create(PathOf(key));
        BundleFile.Write(file, key, assets, addressOf);
    }

    /// <summary>
    /// Compares names only and reads the needed bundle from disk each time.
    /// </summary>
    private bool Owns(string key, Asset asset) =>
        BundleFile.Read(File.ReadAllBytes(PathOf(key))).Entries.Any(entry => entry.Name == asset.Name);
}
