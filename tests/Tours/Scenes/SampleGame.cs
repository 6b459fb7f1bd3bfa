using System.Diagnostics;
using Engine.Generated;
using GameCore.LayerExt;
using GameLoad;

namespace Tours.Scenes;

/// <summary>The sample game's own assets for test scenes. What changed since the last time is packed first.</summary>
internal static class SampleGame
{
    private static readonly Lazy<string> Package = new(static () =>
    {
        var project = Path.GetFullPath(Path.Combine(SceneHost.PictureFolder, "..", ".."));
        var folder = Path.Combine(project, ".build", "package");
        using var pack =
            Process.Start("dotnet",
            [Path.Combine(AppContext.BaseDirectory, "Pack.dll"), Path.Combine(project, "content"), folder]);
        pack.WaitForExit();
        return pack.ExitCode == 0 ? folder : throw new InvalidOperationException("The sample game cannot be packed.");
    });

    public static void Open()
    {
        AppFolders.Package = Package.Value;
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        GameLayer.Configure();
        BuiltIn.Reset();
        ResURL.ReadFileList(File.ReadAllText(ResURL.localMD5FileUrl), ResURL.localMd5Dic);
    }

    /// <summary>The main asset of a bundle, with what it needs, inside the call.</summary>
    public static T Load<T>(string address) where T : Asset
    {
        foreach (var needed in new[] { "shader" })
            if (Bundle.FindLoaded(needed + "#Glow") is null) OpenBundle(needed);
        return (T)OpenBundle(address).LoadAll()[0];
    }

    private static Bundle OpenBundle(string address) =>
        Bundle.Open(ResURL.GetABFullPath(address + ResURL.AB_EXTENSION, false, true));
}
