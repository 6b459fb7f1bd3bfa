using System.Diagnostics;
using System.Numerics;
using Engine;
using GameCore.LayerExt;
using GameData;
using MORV.EntityExt;
using MORV.SceneExt;
using Pack.Tables;

namespace Bench;

/// <summary>
/// Sixty of the sample's minds fight each other in a yard with walls, every second one an enemy: what they cost a frame, with the ways
/// that they look for and the aggro that they share. Nobody has a model.
/// </summary>
internal static class AiBench
{
    private const int Fighters = 60;
    private const int SquareUnitsOfFighter = 20;
    private const float Frame = 1 / 60f;
    private const int FramesBefore = 600;
    private const int Frames = 3600;

    /// <summary>Rows of "Copy": a pack of eight, three casters, a loner, two heroes on auto-fight, and a lion.</summary>
    private static readonly int[] Kinds = [1009, 1001, 1001, 1001, 1001, 1001, 1011, 1009, 1001, 1001, 1001, 1011, 1011, 1012, 1003];

    public static void Run(Figures figures)
    {
        RandomSource.Seed(1);
        Prepare();
        var fighters = Enumerable.Range(0, Fighters).Select(Add).ToArray();
        var times = new double[Frames];
        var garbage = 0L;
        for (var i = -FramesBefore; i < Frames; i++)
        {
            foreach (var fighter in fighters)
            {
                fighter.SetCurrHpValue(fighter.MaxHp);
                fighter.SetCurrMpValue(fighter.MaxMp);
            }
            // All but the minds, then the minds alone.
            AICtrl.DoEntityPowerMask = 0;
            World.StepUnseen(Frame);
            AICtrl.DoEntityPowerMask = -1;
            var (before, start) = (GC.GetAllocatedBytesForCurrentThread(), Stopwatch.GetTimestamp());
            foreach (var fighter in fighters) fighter.AICtrl!.OnUpdate(Frame);
            AggroManager.Instance.OnUpdate();
            if (i < 0) continue;
            times[i] = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
            garbage += GC.GetAllocatedBytesForCurrentThread() - before;
        }
        if (fighters.Count(static f => f.AICtrl!.GetCurrentState() == AIState.Combat) < Fighters * 9 / 10)
            throw new InvalidOperationException("They do not fight.");
        Array.Sort(times);
        figures.Add($"{Fighters} minds in combat, a frame on average", times.Average(), "ms", 1);
        figures.Add("  in 99 frames of 100 at most", times[Frames * 99 / 100], "ms", 3);
        figures.Add("  garbage a frame", (double)garbage / Frames, "bytes", 0);
    }

    private static void Prepare()
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(at!.FullName, "content", "tables"))) at = at.Parent;
        var (content, faults) = (Path.Combine(at.FullName, "content"), new List<string>());
        foreach (var (name, bytes) in TablePacker.Pack(Path.Combine(content, "tables"), faults))
            ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, bytes));
        if (faults.Count > 0) throw new InvalidDataException(string.Join('\n', faults));
        foreach (var file in Directory.GetFiles(Path.Combine(content, "config"), "*.json", SearchOption.AllDirectories))
        {
            var name = Path.GetFileNameWithoutExtension(file);
            ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, File.ReadAllBytes(file)));
        }

        GameLayer.Configure();
        var services = new SceneObject("Services");
        services.Add<GlobalTimer>();
        services.Add<CTimerManager>();
        ScenesManager.ParseSceneEntityConfig();
        FightManager.EndInitialize();
        ScenesManager.Instance._currSceneType = SceneType.Fight;
        FightManager.Instance.OnEnter();
        var half = MathF.Sqrt(Fighters * SquareUnitsOfFighter) / 2;
        Lay(GameLayer.Ground, new Vector3(0, -0.5f, 0), new Vector3(half * 2, 1, half * 2));
        foreach (var x in new[] { -0.5f, 0.5f }) Lay(GameLayer.Wall, new Vector3(x * half, 1, 0), new Vector3(half * 0.6f, 2, 1));
        World.StepUnseen(0);
        new SceneObject("Ways").Add<NavGround>().Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-half, -1, -half), new Vector3(half, 5, half)),
            (uint)GameLayer.GetLayerMask(GameLayer.Ground), (uint)GameLayer.GetLayerMask(GameLayer.Wall));
    }

    private static EntityBase Add(int number)
    {
        var half = MathF.Sqrt(Fighters * SquareUnitsOfFighter) / 2 - 1;
        var copyId = Kinds[number % Kinds.Length];
        var data = ScenesManager.GetSceneEntityConfig(copyId)!;
        (data.modelId, data.bodySkinId, data.weaponSkinId, data.modelEffect, data.bornParam) = (0, 0, 0, null, null);
        (data.entityType, data.configId, data.bornConfId) = (EntityType.Monster, copyId, 0);
        data.camp = number % 2 == 0 ? EntityCampMask.Enemy : EntityCampMask.Friend;
        data.combatRange = data.leaveRange = 1_000_000;
        data.aiAggroGroupId = copyId == 1001 ? 1 : 0;
        data.bornPos = new Vector3(RandomSource.Range(-half, half), 0, RandomSource.Range(-half, half));
        data.gid = -1 - number;
        var entity = EntityManager.Instance.CreateEntity(data.entityType, data.gid)!;
        entity.InitData(data);
        if (entity.AICtrl!.ConfAI is null) entity.AICtrl.loadDataByID(data.aiId);
        return entity;
    }

    private static void Lay(string layer, Vector3 centre, Vector3 size) =>
        new SceneObject(layer) { Layer = GameLayer.GetLayer(layer), Position = centre }.Add<BoxCollider>().Size = size;
}
