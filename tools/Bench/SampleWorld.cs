/*
 * Brings up the game inside a bench without login or server. Open resets everything, registers
 * types, reads the tables and creates services and interface before it enters the login scene;
 * Enter then switches to another scene and returns when it is loaded. Open has to come first.
 */
using com.game.uiBase;
using Engine;
using Engine.Generated;
using GameBase.SingletonExt;
using GameCore.LayerExt;
using GameData;
using GameLoad;
using MORV.SceneExt;

namespace Bench;

/// <summary>The packed sample game without its login and its server: scenes, tables and the interface's root.</summary>
internal static class SampleWorld
{
    /// <summary>Starts the game up to its first scene.</summary>
    public static void Open(string package)
    {
        GameReset.All();
        AppFolders.Package = package;
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        GameLayer.Configure();
        BuiltIn.Reset();
        // Fills the list of files from which the names of the tables are taken next.
        ResURL.ReadFileList(File.ReadAllText(ResURL.localMD5FileUrl), ResURL.localMd5Dic);
        var tables = ResURL.localMd5Dic.Keys.Where(static key => key.StartsWith("config/", StringComparison.Ordinal)).ToList();
        foreach (var key in tables)
        {
            foreach (var text in Bundle.Open(ResURL.GetABFullPath(key, false, true)).LoadAll().OfType<BytesAsset>())
                ConfigManager.Instance.AddConfigText(text.Name, text);
        }
        // Marked to survive, as Enter changes scenes later and the timers must go on.
        var services = new SceneObject("Services") { SurvivesSceneChange = true };
        services.Add<GlobalTimer>();
        services.Add<CTimerManager>();
        ResourceManager.Instance.LoadAsset<Template>(
            AssetType.UIPrefab, "Prefab/UI/ModulePanel/UIRootCanvas", static root => ViewTree.Init(root!.Copy()));
        // Relies on the callback above having run by now, since ViewTree.Init is called there.
        ViewTree.UIRootCanvas!.SurvivesSceneChange = true;
        CameraManager.Instance.OnInitialize();
        FightManager.BeginInitialize();
        ScenesManager.Instance.EnterScene(
            new LoadingData { sceneId = SceneId.Login, sceneType = SceneType.Login, sceneName = "SceneLogin" });
        FightManager.EndInitialize();
    }

    /// <param name="arguments">The arguments of a fight; null for other scenes.</param>
    public static void Enter(int scene, object?[]? arguments)
    {
        var scenes = ScenesManager.Instance;
        scenes.SwapScene(scene, 0, arguments);
        // Loading advances with the frames, so they are stepped here; the short sleep leaves time
        // to other threads. There is no time limit.
        while (scenes.IsLoading)
        {
            World.StepUnseen();
            Thread.Sleep(1);
        }
    }
}
