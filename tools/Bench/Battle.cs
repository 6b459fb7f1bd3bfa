using System.Numerics;
using Client;
using Engine;
using GameLoad;
using GameCore.LayerExt;
using MORV.EntityExt;
using MORV.SceneExt;

namespace Bench;

/// <summary>
/// A fight on a flat field with models, plates, numbers, effects and sounds. Of each fifteen fighters two are heroes, one is a
/// pet, eight are a pack, three cast from a distance, and one is a boss. HP and MP never run out.
/// </summary>
internal sealed class Battle
{
    private const int QuietFight = 2002;
    private const int HeroType = 10001, PetType = 1;
    private const int PetAi = 2;
    private const int Sprout = 1001, Lion = 1003, Caster = 1011;
    private const long OwnId = 1;
    private const int Kinds = 15;
    private const int SquareUnitsOfFighter = 20;

    private static readonly int[] Skills = [1002, 1003, 1004, 1005, 1001, 1009];

    private readonly List<EntityBase> fighters = [];
    private readonly float half;
    private (int Number, long Id)? fallen;

    /// <param name="seed">The same seed gives the same fight.</param>
    /// <param name="oneCamp">All fighters are on one side, without enemies.</param>
    public Battle(string package, int count, int seed = 1, bool oneCamp = false)
    {
        half = MathF.Sqrt(count * SquareUnitsOfFighter) / 2;
        IsOneCamp = oneCamp;
        SampleWorld.Open(package);
        Global.Instance.roleId = OwnId;
        SampleWorld.Enter(
            QuietFight, [0, Array.Empty<p_player>(), Array.Empty<p_kvi>(), (int)FightType.SINGLE_NORMAL, false, null]);
        LoadAssets();
        AddField();
        Clock.RealTimeSource = static () => Clock.UnscaledTime;
        // Seeded only now, since the number of frames for loading varies.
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
            // Heroes fight by themselves only with auto-fight, and pets only when they no longer wait.
            if (fighter is EntityRole && fighter.isBorn && !fighter.IsHang()) fighter.BeginHang(1);
            else if (fighter is EntityRobot pet && pet.GetAwait()) pet.SetAwait(false, false);
        }
        World.StepUnseen();
    }

    /// <summary>Kills a fighter, and replaces the one killed before. Not for the player's own hero.</summary>
    public void Replace(int number)
    {
        if (fallen is { } last)
        {
            Remove(last.Id);
            fighters[last.Number] = Add(last.Number);
        }
        fallen = (number, fighters[number].gid);
        fighters[number].SetHp(int.MinValue, isMakeDead: true);
    }

    /// <summary>Removes a dead fighter and its helpers. The scene keeps them, since heroes may be revived.</summary>
    private static void Remove(long id)
    {
        foreach (var entity in EntityManager.Instance.AllRegistered)
            if (entity.gid == id || entity.entityData.masterGId == id) Fight.RemoveEntity(entity);
    }

    /// <summary>
    /// Loads all assets before the fight. Files are read in the background, so a fighter that waits for one would be born a frame
    /// later in some runs, and the fight would differ.
    /// </summary>
    private static void LoadAssets()
    {
        var resources = ResourceManager.Instance;
        foreach (var (type, folder) in new[]
        {
            (AssetType.Effect, ResURL.DIR_EFFECT_PREFAB), (AssetType.Model, ResURL.DIR_MODEL_PREFAB),
            (AssetType.ModelSkin, ResURL.DIR_MODEL_SKIN), (AssetType.ModelMat, ResURL.DIR_MODEL_MAT),
        })
        {
            var files = ResURL.localMd5Dic.Keys.Where(key => key.StartsWith(folder + "/", StringComparison.OrdinalIgnoreCase));
            foreach (var file in files) resources.LoadAsset(type, file[..^ResURL.AB_EXTENSION.Length], null);
        }
        do
        {
            World.StepUnseen();
            Thread.Sleep(1);
        }
        while (resources.GetAssetManager().IsQueueLoading);
    }

    /// <summary>Replaces the map by a flat field.</summary>
    private void AddField()
    {
        World.Find("SceneZhuyuan")!.Destroy();
        new SceneObject("Field") { Layer = GameLayer.GetLayer(GameLayer.Ground), Position = new Vector3(0, -0.5f, 0) }
            .Add<BoxCollider>().Size = new Vector3(half * 2, 1, half * 2);
        World.StepUnseen(0);
        new SceneObject("Paths").Add<NavGround>().Mesh = NavMeshBuilder.Build(
            new Bounds(new Vector3(-half, -1, -half), new Vector3(half, 5, half)),
            (uint)GameLayer.GetLayerMask(GameLayer.Ground), (uint)GameLayer.GetLayerMask(GameLayer.Wall));
    }

    private EntityBase Add(int number)
    {
        var isEnemy = !IsOneCamp && number % 2 != 0;
        var data = (number % Kinds) switch
        {
            0 or 1 => Fight.WrapEntityData(PlayerRecord(number, HeroType, isEnemy)),
            2 => PetData(number, isEnemy),
            <= 10 => MonsterData(Sprout, isEnemy),
            <= 13 => MonsterData(Caster, isEnemy),
            _ => MonsterData(Lion, isEnemy),
        };
        data.bornPos = new Vector3(RandomSource.Range(1 - half, half - 1), 0, RandomSource.Range(1 - half, half - 1));
        var fighter = Fight.AddEntity(data) ?? throw new InvalidOperationException("The scene refused to add a fighter.");
        // More HP than a single hit takes.
        fighter.Charactor.mData!.MaxHp = 1_000_000;
        fighter.SetCurrHpValue(fighter.MaxHp);
        return fighter;
    }

    private static EntityData PetData(int number, bool isEnemy)
    {
        var record = PlayerRecord(number, PetType, isEnemy);
        (record.ai_type, record.fashion) = (PetAi, null);
        return Fight.WrapEntityData(record);
    }

    private static EntityData MonsterData(int copyId, bool isEnemy)
    {
        var data = ScenesManager.GetSceneEntityConfig(copyId)!;
        (data.configId, data.camp) = (copyId, isEnemy ? EntityCampMask.Enemy : EntityCampMask.Friend);
        (data.bornParam, data.treasureId, data.bornConfId, data.entityStage) = (null, 0, 0, 0);
        data.combatRange = data.leaveRange = 1_000_000;
        return data;
    }

    private static p_player PlayerRecord(int number, int type, bool isEnemy) => new()
    {
        role_id = OwnId + number,
        role_name = $"云游客{number}",
        hero_type = type,
        level = 20,
        camp = isEnemy ? 1 : 0,
        fashion = new p_fashion_style
        {
            model_id = 1001,
            body_skin = 1001,
            body_mat = 1001,
            weapon_skin = 1101,
            weapon_mat = 1001,
        },
        skills = Array.ConvertAll(Skills, static id => new p_skill { id = id, level = 1 }),
        skill_in_use = [.. Skills],
        props_1 =
        [
            Prop(FightAttrId.HP, 50_000), Prop(FightAttrId.Magic, 5000), Prop(FightAttrId.Unhit, 500),
            Prop(FightAttrId.PhyAtk, 500), Prop(FightAttrId.PhyDef, 100), Prop(FightAttrId.MagDef, 100),
            Prop(FightAttrId.MovingSpeedFight, 500),
        ],
    };

    private static p_prop_item_1 Prop(FightAttrId id, int value) => new() { type = (int)id, value = value };
}
