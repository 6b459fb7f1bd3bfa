/*
 * Builds a yard for fights out of the real tables but without maps, pictures or models. Open fills
 * the shared managers in a fixed order: tables first, then the kinds of components and assets, an
 * empty package, layers, timers, the interface and the fight itself, and last the ground, the
 * walls and the mesh for finding paths. Add then places one fighter at a time and needs the tables
 * that Open has parsed. Nearly everything lives in singletons and static fields, so one yard is
 * open at a time.
 */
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

/// <summary>A fight in a yard with two walls, with the tables of the sample game. The fighters have no models.</summary>
internal static class Yard
{
    /// <param name="half">The distance from the middle of the yard to its edges.</param>
    public static void Open(float half)
    {
        GameReset.All();
        var (content, faults) = (Path.Combine(StartBench.FindProject(), "content"), new List<string>());
        foreach (var (name, bytes) in TablePacker.Pack(Path.Combine(content, "tables"), faults))
            ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, bytes));
        // Looked at after the loop, when Pack has gone through all tables, so that one exception
        // names all faults together.
        if (faults.Count > 0) throw new InvalidDataException(string.Join('\n', faults));
        var texts = ContentFiles.Texts(content).SelectMany(static recipe => recipe.Make(new OtherBundles()));
        foreach (var text in texts.Cast<BytesAsset>()) ConfigManager.Instance.AddConfigText(text.Name, text);

        // Kinds are registered before the first component is added and before the template of the
        // interface is read.
        ComponentKind.Register([.. EngineComponents.All, .. GameComponents.All]);
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        CreateEmptyPackage();
        GameLayer.Configure();
        var services = new SceneObject("Services");
        services.Add<GlobalTimer>();
        services.Add<CTimerManager>();
        OpenInterface(content);
        ScenesManager.ParseSceneEntityConfig();
        FightManager.EndInitialize();
        ScenesManager.Instance._currSceneType = SceneType.Fight;
        FightManager.Instance.OnEnter();
        // The box is 1 high and its centre lies at -0.5, so that its top is exactly at height 0.
        AddBox(GameLayer.Ground, new Vector3(0, -0.5f, 0), new Vector3(half * 2, 1, half * 2));
        // With a half of 10 the walls reach from -8 to -2 and from 2 to 8, which leaves a gap of 4
        // in the middle and 2 at either edge.
        foreach (var x in new[] { -0.5f, 0.5f })
            AddBox(GameLayer.Wall, new Vector3(x * half, 1, 0), new Vector3(half * 0.6f, 2, 1));
        World.StepUnseen(0);
        // The mesh gets bounds and layer masks instead of the boxes themselves, so the boxes must
        // stand in the scene before this.
        new SceneObject("Paths").Add<NavGround>().Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-half, -1, -half), new Vector3(half, 5, half)),
            (uint)GameLayer.GetLayerMask(GameLayer.Ground), (uint)GameLayer.GetLayerMask(GameLayer.Wall));
    }

    /// <summary>Creates a package without any bundles.</summary>
    private static void CreateEmptyPackage()
    {
        const string name = ResURL.MANIFEST_FILE_NAME;
        AppFolders.Package = Path.Combine(StartBench.FindProject(), ".build", "yard");
        ResURL.localMd5Dic[name] = [name, name, "1"];
        var path = ResURL.GetABFullPath(name, false, true);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        using var file = File.Create(path);
        BundleFile.Write(file, name, [], static asset => asset.Name);
    }

    /// <summary>Opens the interface's root for the plates, without the pictures and fonts of other bundles.</summary>
    private static void OpenInterface(string content)
    {
        var file = Path.Combine(content, "templates", "Prefab", "UI", "ModulePanel", "UIRootCanvas.json");
        var root = TemplateText.Read(file, TemplateParts.Read(ContentFiles.PartsFile(content)), new OtherBundles()).Copy();
        // Hidden parts are included, because they could be shown later and would still refer to a
        // picture that is not loaded here.
        foreach (var image in root.GetAllBelow<UiImage>(hiddenToo: true)) image.Sprite = null;
        foreach (var text in root.GetAllBelow<UiText>(hiddenToo: true)) text.Font = null;
        ViewTree.Init(root);
        UIHudManager.Instance.InitHud(new SceneObject("Camera").Add<Camera>(), active: true);
    }

    /// <summary>Adds a fighter from a row of the table "Copy".</summary>
    public static EntityBase Add(int copyId, int number, int camp, Vector3 place)
    {
        // The row must exist. Its model, skin and birth settings are then blanked, and place and
        // camp come from the arguments.
        var data = ScenesManager.GetSceneEntityConfig(copyId)!;
        (data.modelId, data.bodySkinId, data.weaponSkinId, data.modelEffect, data.bornParam) = (0, 0, 0, null, null);
        (data.entityType, data.configId, data.bornConfId) = (EntityType.Monster, copyId, 0);
        (data.camp, data.entityStage) = (camp, 0);
        data.combatRange = data.leaveRange = 1_000_000;
        data.aiAggroGroupId = copyId == 1001 ? 1 : 0;
        data.bornPos = place;
        // Number 0 becomes -1 and number 1 becomes -2. Fighters in one yard need different
        // numbers, or they share an id.
        data.gid = -1 - number;
        var entity = EntityManager.Instance.CreateEntity(data.entityType, data.gid)!;
        entity.InitData(data);
        return entity;
    }

    private static void AddBox(string layer, Vector3 centre, Vector3 size) =>
        new SceneObject(layer) { Layer = GameLayer.GetLayer(layer), Position = centre }.Add<BoxCollider>().Size = size;
}
