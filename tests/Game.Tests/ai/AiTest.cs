using System.Text;
using Game.Tests.Entities;

namespace Game.Tests.Ai;

/// <summary>
/// A field with ground to walk on: 40 by 40 units, and a wall across the middle that leaves room at both ends. Entities have no
/// AI until a test gives them one.
/// </summary>
public abstract class AiTest : FieldTest
{
    protected const float Step = 0.1f;

    private const int Row = 900;

    protected AiTest()
    {
        AddBox(GameLayer.Ground, new Vector3(0, -0.5f, 0), new Vector3(40, 1, 40));
        AddBox(GameLayer.Wall, new Vector3(0, 1, 3), new Vector3(20, 2, 1));
        World.StepUnseen(0);
        new SceneObject("Ways") { SurvivesSceneChange = true }.Add<NavGround>().Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-20, -1, -20), new Vector3(20, 5, 20)),
            (uint)GameLayer.GetLayerMask(GameLayer.Ground), (uint)GameLayer.GetLayerMask(GameLayer.Wall));
    }

    /// <summary>Adds an entity that can walk and be hit, but has no skills.</summary>
    protected static EntityBase Add(
        Vector3 place, int camp = EntityCampMask.Enemy, Action<EntityData>? change = null, EntityType type = EntityType.Monster)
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
        change?.Invoke(data);
        return Scenes.currentScene!.AddEntity(data)!;
    }

    protected static void Remove(EntityBase entity) => Scenes.currentScene!.RemoveEntity(entity);

    /// <summary>Gives an entity an AI with this row and this behaviour tree.</summary>
    /// <param name="keepsTrees">Uses the tree of the call before instead; `tree` is ignored.</param>
    protected static AICtrl GiveAi(
        EntityBase entity, ConfigSerDataAI row, string tree = """{"type": "ActionIdle", "args": [1000]}""",
        bool keepsTrees = false)
    {
        row.ID = row.BTreeId = Row;
        row.key = $"{Row}";
        SetTable(row);
        if (!keepsTrees)
        {
            var name = $"AIConfs_{Row}";
            ConfigManager.Instance.ForgetConfig(name);
            ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, Encoding.UTF8.GetBytes(tree)));
            BT.BTNodeStore.Current!.Dispose();
        }
        entity.entityData.aiId = Row;
        entity.AICtrl!.loadDataByID(Row);
        return entity.AICtrl;
    }

    /// <summary>Lets all AIs run so many times.</summary>
    protected static void Think(int steps) => StepFrames(steps, Step + 1e-4f);

    protected static void ThinkUntil(Func<bool> happens, int mostSteps = 300)
    {
        for (var i = 0; i < mostSteps; i++)
        {
            if (happens()) return;
            Think(1);
        }
        Assert.Fail("It never happened.");
    }

    protected void AssertNoErrors() => Assert.True(!LoggedErrors.Any(), string.Join('\n', LoggedErrors));

    private static void AddBox(string layer, Vector3 centre, Vector3 size)
    {
        var box = new SceneObject(layer) { Layer = GameLayer.GetLayer(layer), Position = centre, SurvivesSceneChange = true }
            .Add<BoxCollider>();
        box.Size = size;
    }
}
