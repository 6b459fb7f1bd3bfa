using System.Numerics;
using com.game.uiBase;
using Engine;
using Engine.Generated;
using GameCore.LayerExt;
using GameBase.SingletonExt;
using GameData;
using GameLoad;
using MORV.EntityExt;
using MORV.SceneExt;
using Pack.Bundles;
using Pack.Tables;
using Pack.Templates;

namespace Bench;

/// <summary>A yard in a fight, with the sample's tables. They have no models.</summary>
internal static class Yard
{
    /// <param name="half">From its middle to its edge.</param>
    public static void Open(float half)
    {
        GameReset.All();
        var (content, faults) = (Path.Combine(StartBench.FindProject(), "content"), new List<string>());
        foreach (var (name, bytes) in TablePacker.Pack(Path.Combine(content, "tables"), faults))
            ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, bytes));
        if (faults.Count > 0) throw new InvalidDataException(string.Join('\n', faults));
        foreach (var text in ContentFiles.Texts(content).SelectMany(static recipe => recipe.Make(new OtherBundles())).Cast<BytesAsset>())
            ConfigManager.Instance.AddConfigText(text.Name, text);

        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        InstallNothing();
        GameLayer.Configure();
        var services = new SceneObject("Services");
        services.Add<GlobalTimer>();
        services.Add<CTimerManager>();
        ShowPlates(content);
        ScenesManager.ParseSceneEntityConfig();
        FightManager.EndInitialize();
        ScenesManager.Instance._currSceneType = SceneType.Fight;
        FightManager.Instance.OnEnter();
        Lay(GameLayer.Ground, new Vector3(0, -0.5f, 0), new Vector3(half * 2, 1, half * 2));
        foreach (var x in new[] { -0.5f, 0.5f }) Lay(GameLayer.Wall, new Vector3(x * half, 1, 0), new Vector3(half * 0.6f, 2, 1));
        World.StepUnseen(0);
        new SceneObject("Ways").Add<NavGround>().Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-half, -1, -half), new Vector3(half, 5, half)),
            (uint)GameLayer.GetLayerMask(GameLayer.Ground), (uint)GameLayer.GetLayerMask(GameLayer.Wall));
    }

    /// <summary>A package without any bundle.</summary>
    private static void InstallNothing()
    {
        const string name = ResURL.MANIFEST_FILE_NAME;
        AppFolders.Package = Path.Combine(StartBench.FindProject(), ".build", "yard");
        ResURL.localMd5Dic[name] = [name, name, "1"];
        var path = ResURL.GetABFullPath(name, false, true);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = File.Create(path);
        BundleFile.Write(file, name, [], static asset => asset.Name);
    }

    /// <summary>The interface's root, without the pictures and letters of other bundles.</summary>
    private static void ShowPlates(string content)
    {
        var file = Path.Combine(content, "templates", "Prefab", "UI", "ModulePanel", "UIRootCanvas.json");
        var root = TemplateText.Read(file, TemplateParts.Read(ContentFiles.PartsFile(content)), new OtherBundles()).Copy();
        foreach (var image in root.GetAllBelow<UiImage>(hiddenToo: true)) image.Sprite = null;
        foreach (var text in root.GetAllBelow<UiText>(hiddenToo: true)) text.Font = null;
        ViewTree.Init(root);
        UIHudManager.Instance.InitHud(new SceneObject("Camera").Add<Camera>(), active: true);
    }

    /// <summary>A fighter of a row of "Copy".</summary>
    public static EntityBase Add(int copyId, int number, int camp, Vector3 place)
    {
        var data = ScenesManager.GetSceneEntityConfig(copyId)!;
        (data.modelId, data.bodySkinId, data.weaponSkinId, data.modelEffect, data.bornParam) = (0, 0, 0, null, null);
        (data.entityType, data.configId, data.bornConfId) = (EntityType.Monster, copyId, 0);
        (data.camp, data.entityStage) = (camp, 0);
        data.combatRange = data.leaveRange = 1_000_000;
        data.aiAggroGroupId = copyId == 1001 ? 1 : 0;
        data.bornPos = place;
        data.gid = -1 - number;
        var entity = EntityManager.Instance.CreateEntity(data.entityType, data.gid)!;
        entity.InitData(data);
        return entity;
    }

    private static void Lay(string layer, Vector3 centre, Vector3 size) =>
        new SceneObject(layer) { Layer = GameLayer.GetLayer(layer), Position = centre }.Add<BoxCollider>().Size = size;
}
