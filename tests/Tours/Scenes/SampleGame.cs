using System.Diagnostics;
using Engine.Generated;

namespace Tours.Scenes;

/// <summary>The sample game's own assets for test scenes. What changed since the last time is packed first.</summary>
internal static class SampleGame
{
    public static readonly string Project = Path.GetFullPath(Path.Combine(SceneHost.PictureFolder, "..", ".."));
    private static readonly string PackageFolder = Path.Combine(Project, ".build", "test-package");
    private static FileStream? use;
    private static readonly Lazy<string> Package = new(static () =>
    {
        Directory.CreateDirectory(PackageFolder);
        // Only a process that has the package to itself packs it. While others use it, it is taken as it is.
        using (var lockOfOne = TryLock(FileShare.None))
            if (lockOfOne is not null) Pack();
        while ((use = TryLock(FileShare.Read)) is null) Thread.Sleep(100);
        return PackageFolder;
    });

    /// <summary>Bundles that no manager of the game closes. Left open, they would give their shaders to the next game.</summary>
    private static readonly List<Bundle> opened = [];
    private static readonly bool resets = GameReset.Join(static () =>
    {
        foreach (var bundle in opened) bundle.Close(destroyAssets: true);
        opened.Clear();
    });

    public static string Content => Path.Combine(Project, "content");

    private static void Pack()
    {
        var tool = Path.Combine(AppContext.BaseDirectory, "Pack.dll");
        using var pack = Process.Start("dotnet", [tool, Content, PackageFolder]);
        pack.WaitForExit();
        if (pack.ExitCode != 0) throw new NotPackedException();
    }

    /// <summary>The packer has already written why.</summary>
    public sealed class NotPackedException() : Exception("The sample game cannot be packed.");

    /// <summary>Locks the package, alone or with other readers; null while another process's lock forbids it.</summary>
    private static FileStream? TryLock(FileShare share)
    {
        try
        {
            return new FileStream(PackageFolder + ".lock", FileMode.OpenOrCreate, FileAccess.Read, share);
        }
        catch (IOException)
        {
            return null;
        }
    }

    /// <summary>Copies the package, so that a test can change it.</summary>
    public static void CopyTo(string folder)
    {
        foreach (var file in Directory.GetFiles(Package.Value, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(folder, Path.GetRelativePath(Package.Value, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>Copies the package and points it to a server; `change` edits its flags.</summary>
    public static void Install(string folder, int webPort, Func<string, string>? change = null)
    {
        CopyTo(folder);
        var path = Path.Combine(folder, "game.txt");
        var flags = File.ReadAllText(path).Replace("{web}", webPort.ToString());
        File.WriteAllText(path, change?.Invoke(flags) ?? flags);
    }

    /// <summary>Starts the whole game from an installed package.</summary>
    public static void Start(string folder)
    {
        (AppFolders.Package, AppFolders.Persistent) = (folder, folder);
        Preferences.Open(null);
        Launch.Start();
    }

    public static void Open()
    {
        AppFolders.Package = Package.Value;
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        GameLayer.Configure();
        BuiltIn.Reset();
        ResURL.ReadFileList(File.ReadAllText(ResURL.localMD5FileUrl), ResURL.localMd5Dic);
    }

    /// <summary>
    /// The whole game without a server, as it stands behind the login's panel. It logs errors, since no server answers.
    /// </summary>
    public static void OpenAtLogin()
    {
        Open();
        new SceneObject(Platform.HostName).Add<PluginToolCallBack>();
        new SceneObject("Game").Add<DriveWithLua>();
        Player.Await(static () => ScenesManager.Instance.currentScene is SceneLogin, "the login");
        ViewTree.CloseView(ModulePanelID.LOGIN_PANEL);
    }

    /// <summary>The main asset of a bundle, with what it needs, inside the call.</summary>
    public static T Load<T>(string address) where T : Asset
    {
        if (Bundle.FindLoaded("shader#Glow") is null) OpenBundle("shader");
        return (T)OpenBundle(address).LoadAll()[0];
    }

    private static Bundle OpenBundle(string address)
    {
        var bundle = Bundle.Open(ResURL.GetABFullPath(address + ResURL.AB_EXTENSION, false, true));
        opened.Add(bundle);
        return bundle;
    }
}
