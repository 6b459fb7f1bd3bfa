using System.Security.Cryptography;
using System.Text;
using System.Text.Json;
using Client;
using Engine;
using GameLoad;
using Pack.Tables;
using Pack.Texts;

namespace Pack.Bundles;

/// <summary>Makes the bundles that changed, then the manifest and the file list over all of them.</summary>
internal sealed class Packer(string contentFolder, string packageFolder)
{
    private const string ManifestKey = ResURL.MANIFEST_FILE_NAME;

    /// <summary>The number of files from which on helpers save more time than their start takes.</summary>
    private const int Many = 50;

    private readonly string bundleFolder = Path.Combine(packageFolder, ResURL.DIR_BUNDLE);
    private readonly string memoryFile = Path.Combine(packageFolder, "packed.json");
    private readonly string codeFingerprint = FingerprintOf(
        File.ReadAllBytes(typeof(Packer).Assembly.Location), File.ReadAllBytes(typeof(ResURL).Assembly.Location),
        File.ReadAllBytes(typeof(Bundle).Assembly.Location), File.ReadAllBytes(typeof(MessageCatalogue).Assembly.Location));
    private readonly string mediaFingerprint = FingerprintOf(File.ReadAllBytes(typeof(Packer).Assembly.Location), MediaFormat());

    /// <summary>
    /// Returns the number of bundles and single files that were made. Errors in the content are added to `errors`, including
    /// assets in `wanted` that don't exist.
    /// </summary>
    public int Run(IReadOnlyList<BundleRecipe> recipes, IReadOnlyList<FileRecipe> files, IEnumerable<NamedAsset> wanted,
        List<string> errors)
    {
        Directory.CreateDirectory(bundleFolder);
        var last = ReadMemory();
        var now = new SortedDictionary<string, PackedBundle>(StringComparer.Ordinal);
        var single = new SortedDictionary<string, PackedBundle>(StringComparer.Ordinal);
        // Recipes that failed. References to their assets aren't reported as further errors.
        var failed = new HashSet<string>();
        var missing = new List<Recipe>();
        // The single files come first, because the movie takes longest.
        foreach (var recipe in files.Concat<Recipe>(recipes))
        {
            Refresh(recipe, () =>
            {
                if (FindLast(recipe, last) is { } known) return known;
                missing.Add(recipe);
                return null;
            });
        }
        if (missing.Count >= Many) Console.WriteLine($"Packing {missing.Count} files, which may take a minute.");
        var helped = missing.Count < Many ? new Dictionary<string, PackedBundle>()
            : Helpers.Make(contentFolder, packageFolder, missing.Select(static recipe => recipe.FileKey));
        foreach (var recipe in missing) Refresh(recipe, () => helped.GetValueOrDefault(recipe.FileKey) ?? Make(recipe));
        var references = now.SelectMany(static bundle =>
            bundle.Value.References.Select(reference => new NamedAsset(reference.Key, reference.Value ?? bundle.Key)));
        errors.AddRange(references.Concat(wanted).Where(asset => !IsThere(now, failed, asset.Address))
            .Select(asset => $"{asset.Place}: there is no \"{asset.Address}\"{SuggestOther(now, asset.Address)}."));
        CheckTextNames(now, errors);
        // Changed files get new names by their tags, so the old file list stays valid until the new one replaces it in one step.
        if (errors.Count == 0)
        {
            var manifest = MakeManifest(now);
            WriteFileList(now, manifest);
            RemoveOldFiles(now, manifest);
        }
        // Finished files needn't be made again even if there were errors. So checks must not depend on what this run has made.
        SafeFile.Write(memoryFile, JsonSerializer.SerializeToUtf8Bytes(now.Concat(single).ToDictionary()));
        return missing.Count(recipe => !failed.Contains(recipe.FileKey));

        void Refresh(Recipe recipe, Func<PackedBundle?> find)
        {
            var (key, into) = (recipe.FileKey, recipe is FileRecipe ? single : now);
            try
            {
                if (into.ContainsKey(key))
                    throw new InvalidDataException($"{key}: two sources create this file: rename one of them.");
                if (find() is { } file) into[key] = file;
            }
            catch (Exception exception) when (IsFault(exception))
            {
                failed.Add(key);
                errors.AddRange(exception.Message.Split('\n'));
            }
        }
    }

    /// <summary>
    /// Makes files for a packer in another process. That one makes files with a fault again, and reports the fault.
    /// </summary>
    public void Help(IEnumerable<Recipe> recipes)
    {
        var byKey = recipes.ToLookup(static recipe => recipe.FileKey);
        Helpers.Serve(key =>
        {
            try
            {
                return Make(byKey[key].First());
            }
            catch (Exception exception) when (IsFault(exception))
            {
                return null;
            }
        });
    }

    private static bool IsFault(Exception exception) =>
        exception is IOException or JsonException or InvalidOperationException or InvalidDataException;

    private static string FingerprintOf(params byte[][] parts)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        foreach (var part in parts) hash.AppendData(part);
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    /// <summary>
    /// Samples of the way in which the engine stores pictures and sounds, so that a change of their fields is noticed.
    /// </summary>
    private static byte[] MediaFormat()
    {
        var stream = new MemoryStream();
        Asset[] samples = [new Texture(1, 1, new byte[4]), new Sprite(), new SoundClip("", new short[2], 1, 1), new Material()];
        for (var i = 0; i < samples.Length; i++) samples[i].Name = i.ToString();
        BundleFile.Write(stream, "", samples, static _ => "");
        return stream.ToArray();
    }

    /// <summary>Whether the bundle exists, and contains the object if the address names one.</summary>
    private static bool IsThere(SortedDictionary<string, PackedBundle> bundles, HashSet<string> failed, string address)
    {
        var (key, name) = Split(address);
        return failed.Contains(key)
            || bundles.TryGetValue(key, out var bundle) && (name is null || bundle.Objects.Contains(name));
    }

    /// <summary>The objects of the same bundle with a similar name, for an error message.</summary>
    private static string SuggestOther(SortedDictionary<string, PackedBundle> bundles, string address) =>
        Split(address) is (var key, { } name) && bundles.TryGetValue(key, out var bundle)
            ? Meanings.SuggestSimilar(name, bundle.Objects) : "";

    private static (string Key, string? Name) Split(string address)
    {
        var cut = address.IndexOf('#');
        return cut < 0 ? (address + ResURL.AB_EXTENSION, null) : (address[..cut] + ResURL.AB_EXTENSION, address[(cut + 1)..]);
    }

    /// <summary>The client stores the texts of all configuration bundles by name only, so no name may occur twice.</summary>
    private static void CheckTextNames(SortedDictionary<string, PackedBundle> bundles, List<string> errors)
    {
        var texts = bundles.Where(static b => b.Key.StartsWith("config/", StringComparison.Ordinal))
            .SelectMany(static b => b.Value.Objects, static (b, text) => (Text: text, Bundle: b.Key));
        foreach (var same in texts.GroupBy(static t => t.Text).Where(static g => g.Count() > 1))
        {
            var places = string.Join(" and ", same.Select(static t => t.Bundle));
            errors.Add($"{places} both have a text \"{same.Key}\": rename one of them.");
        }
    }

    private Dictionary<string, PackedBundle> ReadMemory()
    {
        try
        {
            return File.Exists(memoryFile)
                ? JsonSerializer.Deserialize<Dictionary<string, PackedBundle>>(File.ReadAllBytes(memoryFile)) ?? [] : [];
        }
        catch (JsonException)
        {
            return [];
        }
    }

    private string Fingerprint(Recipe recipe)
    {
        using var hash = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        hash.AppendData(Encoding.UTF8.GetBytes(recipe.IsMedia ? mediaFingerprint : codeFingerprint));
        foreach (var file in recipe.Files)
        {
            hash.AppendData(Encoding.UTF8.GetBytes(Path.GetRelativePath(contentFolder, file)));
            hash.AppendData(File.ReadAllBytes(file));
        }
        return Convert.ToHexStringLower(hash.GetHashAndReset());
    }

    /// <summary>The file as the last run recorded it; null if its sources have changed since, or the file is gone.</summary>
    private PackedBundle? FindLast(Recipe recipe, Dictionary<string, PackedBundle> last) =>
        last.TryGetValue(recipe.FileKey, out var known) && known.Fingerprint == Fingerprint(recipe)
        && new FileInfo(Path.Combine(recipe is FileRecipe ? packageFolder : bundleFolder, known.File)) is { Exists: true } file
        && file.Length == known.Size ? known : null;

    private PackedBundle Make(Recipe recipe) => recipe switch
    {
        BundleRecipe bundle => Make(bundle, Fingerprint(recipe)),
        _ => Make((FileRecipe)recipe, Fingerprint(recipe)),
    };

    private PackedBundle Make(BundleRecipe recipe, string fingerprint)
    {
        var others = new OtherBundles();
        Asset[] assets = [.. recipe.Make(others)];
        var twice = assets.GroupBy(static a => a.Name).FirstOrDefault(static g => g.Count() > 1);
        if (twice is not null)
            throw new InvalidDataException($"{recipe.FileKey}: two objects have the name \"{twice.Key}\": rename one of them.");
        var (file, size) = Write(recipe.FileKey, recipe.Key, assets, others.AddressOf);
        return new PackedBundle(fingerprint, file, size, [.. assets.Select(static a => a.Name)], others.References);
    }

    private PackedBundle Make(FileRecipe recipe, string fingerprint)
    {
        var bytes = recipe.Make();
        SafeFile.Write(Path.Combine(packageFolder, recipe.Name), bytes);
        return new PackedBundle(fingerprint, recipe.Name, bytes.Length, [], []);
    }

    /// <summary>Writes the file under its key and the MD5 of its own bytes.</summary>
    private (string File, long Size) Write(string key, string address, IReadOnlyList<Asset> assets, Func<Asset, string> addressOf)
    {
        var stream = new MemoryStream();
        BundleFile.Write(stream, address, assets, addressOf);
        var bytes = stream.ToArray();
        var extension = Path.GetExtension(key);
        var file = $"{key[..^extension.Length]}_{Convert.ToHexStringLower(MD5.HashData(bytes))}{extension}";
        var path = Path.Combine(bundleFolder, file);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        SafeFile.Write(path, bytes);
        return (file, bytes.Length);
    }

    private (string File, long Size) MakeManifest(SortedDictionary<string, PackedBundle> bundles)
    {
        var manifest = new BundleManifest { Name = ManifestKey };
        foreach (var (key, bundle) in bundles)
        {
            var needs = new SortedSet<string>(StringComparer.Ordinal);
            CollectNeeds(bundles, key, needs);
            needs.Remove(bundle.File);
            if (needs.Count > 0) manifest.Bundles.Add(new BundleNeeds { Name = bundle.File, Needs = [.. needs] });
        }
        return Write(ManifestKey, ManifestKey, [manifest], static _ => throw new InvalidOperationException());
    }

    private static void CollectNeeds(SortedDictionary<string, PackedBundle> bundles, string key, SortedSet<string> needs)
    {
        foreach (var reference in bundles[key].References.Keys)
        {
            var other = reference[..reference.IndexOf('#')] + ResURL.AB_EXTENSION;
            if (needs.Add(bundles[other].File)) CollectNeeds(bundles, other, needs);
        }
    }

    private void WriteFileList(SortedDictionary<string, PackedBundle> bundles, (string File, long Size) manifest)
    {
        var list = new StringBuilder();
        foreach (var (key, bundle) in bundles) list.Append($"{key}\t{bundle.File}\t{bundle.Size}\n");
        list.Append($"{ManifestKey}\t{manifest.File}\t{manifest.Size}\n");
        SafeFile.Write(Path.Combine(bundleFolder, ResURL.MD5_FILE_NAME), Encoding.UTF8.GetBytes(list.ToString()));
    }

    private void RemoveOldFiles(SortedDictionary<string, PackedBundle> bundles, (string File, long Size) manifest)
    {
        var kept = bundles.Values.Select(static b => b.File).Append(manifest.File).Append(ResURL.MD5_FILE_NAME).ToHashSet();
        foreach (var file in Directory.GetFiles(bundleFolder, "*", SearchOption.AllDirectories))
            if (!kept.Contains(Path.GetRelativePath(bundleFolder, file))) File.Delete(file);
    }
}
