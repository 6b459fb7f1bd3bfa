namespace Engine;

/// <summary>Resources that come with the program and are read by path, before any other bundle is there.</summary>
public static class BuiltIn
{
    public const string FileName = "builtin.bdlpack";

    private static Bundle? bundle;

    /// <summary>The resource at a path such as "Textures/mask"; null when there is none of that kind.</summary>
    public static T? Load<T>(string path) where T : Asset
    {
        if (bundle is null)
        {
            var file = Path.Combine(AppFolders.Package, FileName);
            if (!File.Exists(file)) return null;
            bundle = Bundle.Open(file);
        }
        return bundle.Load(path) as T;
    }

    /// <summary>Forgets the open file, for tests that use several.</summary>
    public static void Reset()
    {
        bundle?.Close(destroyAssets: true);
        bundle = null;
    }
}
