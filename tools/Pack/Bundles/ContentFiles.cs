using System.Text.Json;
using Engine;
using Pack.Templates;

namespace Pack.Bundles;

/// <summary>The bundles that are made straight from files in the content folder.</summary>
internal static class ContentFiles
{
    private static readonly string[] TextGroups = ["AIConfs", "AreaConfs", "SkillInfoConfig", "ChapterConfs"];

    /// <summary>The JSON texts: a folder of the group's name in "config", one bundle a group.</summary>
    public static IEnumerable<BundleRecipe> Texts(string content)
    {
        foreach (var group in TextGroups)
        {
            var files = FilesIn(Path.Combine(content, "config", group));
            yield return new BundleRecipe("config/config_" + group.ToLowerInvariant(), files, _ => files.Select(ReadText));
        }
    }

    /// <summary>All scripts in one bundle, by their file names with extension.</summary>
    public static IEnumerable<BundleRecipe> Scripts(string content)
    {
        var files = FilesIn(Path.Combine(content, "scripts"));
        yield return new BundleRecipe("luas64", files, _ =>
            files.Select(static f => new BytesAsset(Path.GetFileName(f), File.ReadAllBytes(f))));
    }

    /// <summary>One bundle a template; its place in "templates" is its name.</summary>
    public static IEnumerable<BundleRecipe> Templates(string content)
    {
        var folder = Path.Combine(content, "templates");
        var partsFile = PartsFile(content);
        foreach (var file in FilesIn(folder))
        {
            var key = Path.ChangeExtension(Path.GetRelativePath(folder, file), null).Replace('\\', '/').ToLowerInvariant();
            yield return new BundleRecipe(key, [file, partsFile], others =>
                [TemplateText.Read(file, TemplateParts.Read(partsFile), others)]);
        }
    }

    /// <summary>What templates are put together from.</summary>
    public static string PartsFile(string content) => Path.Combine(content, "parts.json");

    public static string[] FilesIn(string folder) => !Directory.Exists(folder) ? []
        : [.. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Order(StringComparer.Ordinal)];

    /// <summary>A text with a slip is told here, with its line, and not when the game looks for what it says.</summary>
    private static Asset ReadText(string file)
    {
        var bytes = File.ReadAllBytes(file);
        try
        {
            using var checkedText = JsonDocument.Parse(bytes);
        }
        catch (JsonException exception)
        {
            throw new InvalidDataException($"{Path.GetFileName(file)}: {exception.Message}");
        }
        return new BytesAsset(Path.GetFileNameWithoutExtension(file), bytes);
    }
}
