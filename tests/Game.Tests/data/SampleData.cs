using Pack.Bundles;
using Pack.Tables;

namespace Game.Tests;

/// <summary>The sample game's tables and texts, read once for all tests.</summary>
public static class SampleData
{
    private static readonly Lazy<Dictionary<string, byte[]>> Tables = new(static () =>
    {
        var faults = new List<string>();
        var tables = TablePacker.Pack(Path.Combine(PackageFolder.Content, "tables"), faults);
        return faults.Count == 0 ? tables : throw new InvalidDataException(string.Join('\n', faults));
    });

    private static readonly Lazy<BytesAsset[]> Texts = new(static () =>
        [.. ContentFiles.Texts(PackageFolder.Content)
            .SelectMany(static recipe => recipe.Make(new OtherBundles())).Cast<BytesAsset>()]);

    /// <summary>Adds them to `ConfigManager`, as the game's first load does.</summary>
    public static void Import()
    {
        foreach (var (name, bytes) in Tables.Value) ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, bytes));
        foreach (var text in Texts.Value) ConfigManager.Instance.AddConfigText(text.Name, new BytesAsset(text.Name, text.Bytes));
    }
}
