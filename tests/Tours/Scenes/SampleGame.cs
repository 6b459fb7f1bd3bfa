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
        // Whoever is alone packs. Those who come while others use the package take it as it is.
        using (var lockOfOne = TryLock(FileShare.None))
            if (lockOfOne is not null) Pack();
        while ((use = TryLock(FileShare.Read)) is null) Thread.Sleep(100);
        return PackageFolder;
    });

    /// <summary>Those that no manager of the game closes. The next game would take its shaders from them.</summary>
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
        if (pack.ExitCode != 0) throw new InvalidOperationException("The sample game cannot be packed.");
    }

    /// <summary>For one alone or for several; null while others hold it otherwise.</summary>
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

    /// <summary>A package of one's own, to be changed and thrown away.</summary>
    public static void CopyTo(string folder)
    {
        foreach (var file in Directory.GetFiles(Package.Value, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(folder, Path.GetRelativePath(Package.Value, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }

    /// <summary>A package of one's own that plays against a server; its flags can be changed.</summary>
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

    /// <summary>The whole game without a server, as it stands behind the login's panel. It logs errors, since nobody answers.</summary>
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
