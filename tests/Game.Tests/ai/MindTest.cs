/*
 * Builds a complete small game for AI tests: packed tables, scene rows, services, ground with a
 * wall, a mesh to walk on and a running fight. The constructor does this in a fixed order, because
 * the mesh is built from the boxes and the scene is entered with the rows and services in place.
 * Tests then add entities with `Add` or `AddHero`, give them a tree through `GiveMind` and advance
 * time with `Think` or `ThinkUntil`. The game's managers are singletons, so tables, trees and the
 * current scene are shared state rather than fields of the test.
 */
using System.Numerics;
using System.Text;
using com.game.uiBase;
using Engine;
using GameCore.LayerExt;
using GameData;
using MORV.EntityExt;
using MORV.SceneExt;
using Pack.Tables;

namespace Game.Tests.Ai;

/// <summary>
/// A yard of 40 by 40 with a wall across its middle, open at both ends, and a fight of the sample's tables in it. Whoever is added
/// stands and waits for a mind.
/// </summary>
public abstract class MindTest : InterfaceTest
{
    protected const int Town = 1001, OtherTown = 1002, Court = 2001;
    protected const float Step = 0.1f;

    /// <summary>
    /// Packing runs once, at the first test that needs it, and later tests reuse the bytes. If the
    /// tables have faults, the lazy value keeps the exception, so later tests fail with the same
    /// list.
    /// </summary>
    private static readonly Lazy<Dictionary<string, byte[]>> Tables = new(static () =>
    {
        var faults = new List<string>();
        var tables = TablePacker.Pack(Path.Combine(PackageFolder.Content, "tables"), faults);
        return faults.Count == 0 ? tables : throw new InvalidDataException(string.Join('\n', faults));
    });

    private readonly PackageFolder package = new();

    protected MindTest()
    {
        GameLayer.Configure();
        foreach (var (name, bytes) in Tables.Value) ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, bytes));
        // These scene rows are set after the packed tables have been added, because they belong to
        // this test and not to the package.
        SetTable(Row(Town, SceneType.City), Row(OtherTown, SceneType.City), Row(Court, SceneType.Fight));
        // Areas to walk between: 1 to 3, four units apart.
        SetText("AreaConfs_Test", """
            {"movePosList": [{"position": [-4, 0, -8]}, {"position": [0, 0, -8]}, {"position": [4, 0, -8]}]}
            """);
        SetText("FindingConfs_Test", "{}");
        package.Add("prefab/ui/joystick/joystick.bdlpack", MakeJoystick());
        var services = new SceneObject("Services") { SurvivesSceneChange = true };
        services.Add<GlobalTimer>();
        services.Add<CTimerManager>();
        services.Add<NetAppLayer>();
        CameraManager.Instance.OnInitialize();
        Lay(GameLayer.Ground, new Vector3(0, -0.5f, 0), new Vector3(40, 1, 40));
        // The wall covers x from -10 to 10 and z from 2.5 to 3.5, which leaves 10 units free at
        // each end. The ground is 1 thick around y = -0.5, so its surface is at y = 0.
        Lay(GameLayer.Wall, new Vector3(0, 1, 3), new Vector3(20, 2, 1));
        World.StepUnseen(0);
        new SceneObject("Ground").Add<NavGround>().Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-20, -1, -20), new Vector3(20, 5, 20)),
            (uint)GameLayer.GetLayerMask(GameLayer.Ground), (uint)GameLayer.GetLayerMask(GameLayer.Wall));
        Enter(SceneType.Fight, Court);
    }

    public override void Dispose()
    {
        // The base ends the game first, while the package folder still exists.
        base.Dispose();
        package.Dispose();
        GC.SuppressFinalize(this);
    }

    protected static ScenesManager Scenes => ScenesManager.Instance;

    protected static void Enter(SceneType type, int sceneId, long mapParam = 0)
    {
        // The old scene is ended before its successor is entered. At the first call there is none,
        // hence the null check.
        Scenes.currentScene?.OnDestory();
        // Outside a fight this is set to null, so that nothing of an earlier fight stays behind.
        Scenes.fightMake = type == SceneType.Fight ? CustomDataFightMake.GetData(new ConfigSerDataFightMake { ID = 1 }) : null;
        Scenes.EnterScene(new LoadingData
        {
            sceneType = type,
            sceneId = sceneId,
            mapParam = mapParam,
            sceneName = "SceneTest",
            addParams = type == SceneType.Fight ? [0, null, null, 1, false, null] : null,
        });
    }

    /// <summary>Somebody whom nothing drives yet.</summary>
    protected static EntityBase Add(Vector3 place, int camp = EntityCampMask.Enemy, Action<EntityData>? change = null,
        EntityType type = EntityType.Monster)
    {
        var data = new EntityData
        {
            entityType = type,
            camp = camp,
            power = EntityPowerMask.General,
            level = 18,
            attrId = 1,
            bornPos = place,
            bodySize = new Vector3(0.6f, 1.8f, 0.6f),
            boxSize = new Vector3(0.8f, 1.8f, 0.8f),
            lifeTime = -1,
        };
        // The change comes after the defaults and before the entity is created, so a test can
        // override any of them and the entity starts with the result.
        change?.Invoke(data);
        return Scenes.currentScene!.AddEntity(data)!;
    }

    protected static EntityBase AddHero(Vector3 place) =>
        Add(place, EntityCampMask.Friend, static d => (d.attrId, d.moveSpeedPeace) = (10001, 600), EntityType.Role);

    /// <summary>Gives somebody a mind of its own, with a tree for the fight.</summary>
    protected static AICtrl GiveMind(
        EntityBase entity, ConfigSerDataAI row, string tree = """{"type": "ActionIdle", "args": [1000]}""", bool keepsTrees = false)
    {
        // The caller's row is changed in place, and all minds use 900, so a later call replaces
        // the row of the earlier ones too.
        row.ID = row.BTreeId = 900;
        row.key = "900";
        SetTable(row);
        if (!keepsTrees) SetTree(900, tree);
        entity.entityData.aiId = 900;
        // Loading comes last because it looks up the row and the tree that were stored just
        // before.
        entity.AICtrl!.loadDataByID(900);
        return entity.AICtrl;
    }

    protected static void SetTree(int id, string text)
    {
        SetText($"AIConfs_{id}", text);
        // Trees built from the old text would otherwise be handed out again. There may be no store
        // before the first tree.
        BT.BTNodeStore.Current?.Dispose();
    }

    /// <summary>Steps of the AI.</summary>
    protected static void Think(int steps) => StepFrames(steps, Step + 1e-4f);

    protected static void ThinkUntil(Func<bool> happens, int mostSteps = 300)
    {
        // The condition is asked before each step, so one that already holds costs no step. It is
        // asked once more after the loop, which lets the last step count, so it must bear being
        // called twice.
        for (var i = 0; i < mostSteps && !happens(); i++) Think(1);
        Assert.True(happens());
    }

    protected void AssertNoErrors() => Assert.True(!LoggedErrors.Any(), string.Join('\n', LoggedErrors));

    private static void SetText(string name, string text)
    {
        // The old text is dropped first, so that the same name can be given new text during a
        // test.
        ConfigManager.Instance.ForgetConfig(name);
        ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, Encoding.UTF8.GetBytes(text)));
    }

    /// <summary>
    /// The rows share one scene name and differ only in id and type, which is enough to tell towns
    /// from a fight.
    /// </summary>
    private static ConfigSerDataScene Row(int id, SceneType type) =>
        new() { key = id.ToString(), ID = id, SceneName = "SceneTest", Type = (int)type, DefaultPos = [0, 0, -8], BornPos1 = [2, 0, -8] };

    private static Template MakeJoystick()
    {
        // Anchors at zero make the anchored position count from the corner of the parent, and the
        // thumb is a child, so it moves along with the base.
        var stick = SceneObject.CreateStored("Joystick");
        stick.Add<UiImage>().Rect.SizeOffset = new Vector2(192);
        new SceneObject("Thumb", stick).Add<UiImage>().Rect.SizeOffset = new Vector2(80);
        stick.Rect!.AnchorMin = stick.Rect.AnchorMax = Vector2.Zero;
        return new Template(stick) { Name = "Joystick" };
    }

    private static void Lay(string layer, Vector3 centre, Vector3 size)
    {
        var box = new SceneObject(layer) { Layer = GameLayer.GetLayer(layer), Position = centre }.Add<BoxCollider>();
        box.Size = size;
    }
}
