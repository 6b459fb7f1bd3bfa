using System.Numerics;
using Client;
using Engine;
using GameLoad;
using GameCore.LayerExt;
using MORV.EntityExt;
using MORV.SceneExt;

namespace Bench;

/// <summary>
/// A fight on a flat field with all that belongs to one: models, plates, numbers, effects and sounds. Of fifteen fighters two are
/// heroes and one is a pet, eight are a pack, three cast from afar, and one is a boss. HP and MP never run out.
/// </summary>
internal sealed class Battle
{
    private const int Quiet = 2002;
    private const int HeroType = 10001, PetType = 1;
    private const int PetMind = 2;
    private const int Sprout = 1001, Lion = 1003, Caster = 1011;
    private const long Own = 1;
    private const int Kinds = 15;
    private const int SquareUnitsOfFighter = 20;

    private static readonly int[] Skills = [1002, 1003, 1004, 1005, 1001, 1009];

    private readonly List<EntityBase> fighters = [];
    private readonly float half;
    private (int Number, long Id)? fallen;

    /// <param name="seed">The same one gives the same fight.</param>
    /// <param name="oneCamp">All fighters are on one side, without enemies.</param>
    public Battle(string package, int count, int seed = 1, bool oneCamp = false)
    {
        half = MathF.Sqrt(count * SquareUnitsOfFighter) / 2;
        IsOneCamp = oneCamp;
        SampleWorld.Open(package);
        Global.Instance.roleId = Own;
        SampleWorld.Enter(Quiet, [0, Array.Empty<p_player>(), Array.Empty<p_kvi>(), (int)FightType.SINGLE_NORMAL, false, null]);
        LoadFigures();
        LayField();
        Clock.RealTimeSource = static () => Clock.UnscaledTime;
        // Only now, since loading takes more frames one time than another.
        RandomSource.Seed(seed);
        for (var i = 0; i < count; i++) fighters.Add(Add(i));
    }

    public bool IsOneCamp { get; }

    public IReadOnlyList<EntityBase> Fighters => fighters;

    private static SceneFight Fight => (SceneFight)ScenesManager.Instance.currentScene!;

    public void Step()
    {
        foreach (var fighter in fighters)
        {
            if (fighter.Hp < fighter.MaxHp / 2) fighter.SetCurrHpValue(fighter.MaxHp);
            if (fighter.Mp < fighter.MaxMp / 2) fighter.SetCurrMpValue(fighter.MaxMp);
            // Heroes and pets wait to be called.
            if (fighter is EntityRole && fighter.isBorn && !fighter.IsHang()) fighter.BeginHang(1);
            else if (fighter is EntityRobot pet && pet.GetAwait()) pet.SetAwait(false, false);
        }
        World.StepUnseen();
    }

    /// <summary>One falls. A hero or pet comes back, for a monster another of its kind comes. The player's own hero stays.</summary>
    public void Replace(int number)
    {
        if (fallen is { } last)
        {
            TakeAway(last.Id);
            fighters[last.Number] = Add(last.Number);
        }
        fallen = (number, fighters[number].gid);
        fighters[number].SetHp(int.MinValue, isMakeDead: true);
    }

    /// <summary>Heroes and pets lie there until then, since they may rise again, and helpers fight on without their master.</summary>
    private static void TakeAway(long gone)
    {
        foreach (var entity in EntityManager.Instance.AllRegistered)
            if (entity.gid == gone || entity.entityData.masterGId == gone) Fight.RemoveEntity(entity);
    }

    /// <summary>
    /// Files are read beside the frames: a fighter that waits for one would be born a frame later in some runs, and the fight
    /// would differ.
    /// </summary>
    private static void LoadFigures()
    {
        var resources = ResourceManager.Instance;
        foreach (var (type, folder) in new[]
        {
            (AssetType.Effect, ResURL.DIR_EFFECT_PREFAB), (AssetType.Model, ResURL.DIR_MODEL_PREFAB),
            (AssetType.ModelSkin, ResURL.DIR_MODEL_SKIN), (AssetType.ModelMat, ResURL.DIR_MODEL_MAT),
        })
        {
            foreach (var file in ResURL.localMd5Dic.Keys.Where(key => key.StartsWith(folder + "/", StringComparison.OrdinalIgnoreCase)))
                resources.LoadAsset(type, file[..^ResURL.AB_EXTENSION.Length], null);
        }
        do
        {
            World.StepUnseen();
            Thread.Sleep(1);
        }
        while (resources.GetAssetManager().IsQueueLoading);
    }

    /// <summary>In place of the map.</summary>
    private void LayField()
    {
        World.Find("SceneZhuyuan")!.Destroy();
        new SceneObject("Field") { Layer = GameLayer.GetLayer(GameLayer.Ground), Position = new Vector3(0, -0.5f, 0) }
            .Add<BoxCollider>().Size = new Vector3(half * 2, 1, half * 2);
        World.StepUnseen(0);
        new SceneObject("Ways").Add<NavGround>().Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-half, -1, -half), new Vector3(half, 5, half)),
            (uint)GameLayer.GetLayerMask(GameLayer.Ground), (uint)GameLayer.GetLayerMask(GameLayer.Wall));
    }

    private EntityBase Add(int number)
    {
        var isEnemy = !IsOneCamp && number % 2 != 0;
        var data = (number % Kinds) switch
        {
            0 or 1 => Fight.WrapEntityData(Record(number, HeroType, isEnemy)),
            2 => OfPet(number, isEnemy),
            <= 10 => OfMonster(Sprout, isEnemy),
            <= 13 => OfMonster(Caster, isEnemy),
            _ => OfMonster(Lion, isEnemy),
        };
        data.bornPos = new Vector3(RandomSource.Range(1 - half, half - 1), 0, RandomSource.Range(1 - half, half - 1));
        var fighter = Fight.AddEntity(data) ?? throw new InvalidOperationException("The fighter was not added.");
        // More than a single hit takes.
        fighter.Charactor.mData!.MaxHp = 1_000_000;
        fighter.SetCurrHpValue(fighter.MaxHp);
        return fighter;
    }

    private static EntityData OfPet(int number, bool isEnemy)
    {
        var record = Record(number, PetType, isEnemy);
        (record.ai_type, record.fashion) = (PetMind, null);
        return Fight.WrapEntityData(record);
    }

    private static EntityData OfMonster(int copyId, bool isEnemy)
    {
        var data = ScenesManager.GetSceneEntityConfig(copyId)!;
        (data.configId, data.camp) = (copyId, isEnemy ? EntityCampMask.Enemy : EntityCampMask.Friend);
        (data.bornParam, data.treasureId, data.bornConfId, data.entityStage) = (null, 0, 0, 0);
        data.combatRange = data.leaveRange = 1_000_000;
        return data;
    }

    private static p_player Record(int number, int type, bool isEnemy) => new()
    {
        role_id = Own + number,
        role_name = $"云游客{number}",
        hero_type = type,
        level = 20,
        camp = isEnemy ? 1 : 0,
        fashion = new p_fashion_style { model_id = 1001, body_skin = 1001, body_mat = 1001, weapon_skin = 1101, weapon_mat = 1001 },
        skills = Array.ConvertAll(Skills, static id => new p_skill { id = id, level = 1 }),
        skill_in_use = [.. Skills],
        props_1 =
        [
            Prop(FightAttrId.HP, 50_000), Prop(FightAttrId.Magic, 5000), Prop(FightAttrId.Unhit, 500), Prop(FightAttrId.PhyAtk, 500),
            Prop(FightAttrId.PhyDef, 100), Prop(FightAttrId.MagDef, 100), Prop(FightAttrId.MovingSpeedFight, 500),
        ],
    };

    private static p_prop_item_1 Prop(FightAttrId id, int value) => new() { type = (int)id, value = value };
}
