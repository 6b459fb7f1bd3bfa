using System.Text.RegularExpressions;

namespace Engine;

/// <summary>Resources that are part of the program and read by path, before any other bundle is open.</summary>
public static partial class BuiltIn
{
    public const string FileName = "builtin.bdlpack";

    private static Bundle? bundle;

    /// <summary>The resource at a path such as "Textures/mask"; null if there is none of that type.</summary>
    public static T? Load<T>(string path) where T : Asset => Open()?.Load(path) as T;

    /// <summary>All resources of a type below a path, sorted by name with numbers in numeric order.</summary>
    public static T[] LoadFolder<T>(string path) where T : Asset
    {
        if (Open() is not { } open) return [];
        var names = open.AssetNames.Where(name => name.StartsWith(path + "/", StringComparison.Ordinal));
        return [.. names.OrderBy(KeyOf, StringComparer.Ordinal).Select(open.Load).OfType<T>()];

        static string KeyOf(string name) => Number().Replace(name, static digits => digits.Value.PadLeft(10, '0'));
    }

    /// <summary>Closes the file, for tests that use several.</summary>
    public static void Reset()
    {
        bundle?.Close(destroyAssets: true);
        bundle = null;
    }

    private static Bundle? Open()
    {
        if (bundle is not null) return bundle;
        var file = Path.Combine(AppFolders.Package, FileName);
        return bundle = File.Exists(file) ? Bundle.Open(file) : null;
    }

    [GeneratedRegex(@"\d+")]
    private static partial Regex Number();
}
