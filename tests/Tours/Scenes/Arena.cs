namespace Tours.Scenes;

/// <summary>
/// The bamboo court as a running fight without fighters: test scenes add their own, from rows of the sample game.
/// </summary>
internal static class Arena
{
    public const int Sprout = 1001, OldSprout = 1002, Lion = 1003, Wisp = 1011;
    public const long HeroId = 1;

    /// <summary>The places of fighters are given relative to this one.</summary>
    public static readonly Vector3 Middle = new(0, 0, 7);

    private const int Town = 1001, QuietFight = 2002, HeroType = 10001, MageType = 10002;

    private static readonly int[] Equipped = [1002, 1003, 1004, 1005, 1001, 1009];

    private static SceneFight Fight => (SceneFight)ScenesManager.Instance.currentScene!;

    /// <summary>Opens the court, seen from the south.</summary>
    /// <param name="players">The players who enter the fight at its start.</param>
    public static void Open(float distance = 9, float pitch = 38, params p_player[] players)
    {
        Start();
        object?[] terms = [0, players, Array.Empty<p_kvi>(), (int)FightType.SINGLE_NORMAL, false, null];
        Enter(QuietFight, terms);
        // Scenes that show the fight's panels open them themselves.
        FightUIManager.Destroy();
        LookAt(Middle, distance, pitch);
    }

    /// <summary>Opens the town with its people, seen from the south.</summary>
    public static void OpenTown(Vector3 place, float distance = 9, float pitch = 38)
    {
        Start();
        Enter(Town, null);
        LookAt(place, distance, pitch);
    }

    public static EntityBase AddToTown(EntityData data) => ScenesManager.Instance.currentScene!.AddEntity(data)!;

    private static void Start()
    {
        GameReset.All();
        SampleGame.Open();
        ImportTables();
        var services = new SceneObject("Services") { SurvivesSceneChange = true };
        services.Add<GlobalTimer>();
        services.Add<CTimerManager>();
        ViewTree.Init(PanelScene.Copy("ModulePanel/UIRootCanvas"));
        ViewTree.UIRootCanvas!.SurvivesSceneChange = true;
        CameraManager.Instance.OnInitialize();
        GameQualityManager.Instance.ShadowLevel = 1;
        Global.Instance.roleId = HeroId;
        FightManager.BeginInitialize();
        var manager = ScenesManager.Instance;
        manager.EnterScene(new LoadingData { sceneId = SceneId.Login, sceneType = SceneType.Login, sceneName = "SceneLogin" });
        FightManager.EndInitialize();
    }

    private static void Enter(int scene, object?[]? terms)
    {
        var manager = ScenesManager.Instance;
        manager.SwapScene(scene, 0, terms);
        // The loading picture stays until the town's people stand.
        while (manager.IsLoading || World.Find(nameof(LoadingPanel)) is not null) World.StepUnseen();
        manager.currentScene!.isPause = true;
    }

    public static void LookAt(Vector3 place, float distance, float pitch)
    {
        CameraSmoothManager.Instance.Enabled = false;
        var camera = CameraManager.Instance.mainCamera!;
        (camera.FieldOfView, camera.Clear, camera.Object.Angles) = (45, ClearMode.Sky, new Vector3(pitch, 0, 0));
        camera.Object.Position = place + new Vector3(0, 0.8f, 0) - camera.Object.Forward * distance;
    }

    public static EntityBase AddHero(Vector3 place, int face = 180, long id = HeroId, int camp = 0, p_fashion_style? style = null)
    {
        return Add(Fight.WrapEntityData(RecordOf(id, "沈青锋", camp, style)), place, face);
    }

    /// <summary>A partner of the hero, moved by an AI.</summary>
    public static EntityBase AddPartner(Vector3 place, int face, long id)
    {
        const int aiId = 10001;
        var data = Fight.WrapEntityData(RecordOf(id, "阿竹"));
        (data.entityType, data.ai_type, data.ownerId) = (EntityType.Robot, 1, HeroId);
        var partner = Add(data, place, face);
        AwaitBirth(partner);
        partner.AICtrl!.loadDataByID(aiId);
        return partner;
    }

    /// <summary>The sorceress, with her own skills.</summary>
    public static EntityBase AddMage(Vector3 place, int face = 180)
    {
        var clothes = Plain();
        (clothes.body_skin, clothes.weapon_skin) = (1003, 1102);
        var record = RecordOf(HeroId, "流火", 0, clothes);
        record.hero_type = MageType;
        record.skill_in_use = [1102, 1103, 1104, 1105, 1101, 1109];
        record.skills = Array.ConvertAll(record.skill_in_use, static id => new p_skill { id = id, level = 1 });
        return Add(Fight.WrapEntityData(record), place, face);
    }

    /// <summary>The record of a player, as the server sends it.</summary>
    public static p_player RecordOf(long id, string name, int camp = 0, p_fashion_style? style = null) => new()
    {
        role_id = id,
        role_name = name,
        hero_type = HeroType,
        level = 20,
        camp = camp,
        fashion = style ?? Plain(),
        skills = Array.ConvertAll(Equipped, static id => new p_skill { id = id, level = 1 }),
        skill_in_use = [.. Equipped],
        props_1 =
        [
            .. new[] { FightAttrId.HP, FightAttrId.Magic, FightAttrId.Unhit, FightAttrId.PhyAtk, FightAttrId.MovingSpeedFight }
                .Select(static attribute => new p_prop_item_1 { type = (int)attribute, value = 500 }),
        ],
    };

    /// <summary>Steps on until an entity is born and its model shows.</summary>
    public static void AwaitBirth(EntityBase entity)
    {
        while (!entity.isBorn || entity.AvatarCtrl is { IsModelShow: false }) World.StepUnseen();
    }

    /// <summary>Gives an entity a buff of the hero that does not end.</summary>
    public static void GiveBuff(EntityBase bearer, int levelId)
    {
        var tables = BuffManager.Instance;
        BufferProcesser.AddBuffer(EntityManager.Instance.EntityRole, bearer, new BuffData
        {
            AttackGId = HeroId,
            Duration = int.MaxValue,
            Conf = tables.GetSkillBuff(levelId)!,
            BaseConf = tables.GetBaseConfByLevelId(levelId)!,
        });
    }

    /// <summary>Runs an action after some seconds, or whenever these seconds have passed again.</summary>
    public static void After(float seconds, Action action, bool again = false)
    {
        var director = World.Find("Services")!.Get<GlobalTimer>()!;
        if (again) director.CallEvery(0, seconds, action);
        else director.CallAfter(seconds, action);
    }

    /// <summary>The swordsman's first clothes, and a sword.</summary>
    public static p_fashion_style Plain() => new()
    {
        model_id = 1001,
        body_skin = 1001,
        body_mat = 1001,
        weapon_skin = 1101,
        weapon_mat = 1001,
    };

    public static EntityBase AddMonster(int copyId, Vector3 place, int face = 180, Action<EntityData>? change = null)
    {
        var data = ScenesManager.GetSceneEntityConfig(copyId)!;
        (data.configId, data.camp, data.bornParam, data.treasureId) = (copyId, EntityCampMask.Enemy, null, 0);
        change?.Invoke(data);
        return Add(data, place, face);
    }

    /// <summary>Gives a monster the AI of its row; monsters of one group fight together.</summary>
    public static void GiveAi(EntityBase monster, int group)
    {
        monster.entityData.aiAggroGroupId = group;
        monster.AICtrl!.loadDataByID(ScenesManager.Instance.GetConfigCopy(monster.entityData.configId)!.AiId);
    }

    private static EntityBase Add(EntityData data, Vector3 place, int face)
    {
        MotionProxy.Default.ProbeGround(Middle + place + new Vector3(0, 2, 0), 5, out var ground);
        (data.bornPos, data.bornFace, data.aiId) = (ground, face, 0);
        return Fight.AddEntity(data)!;
    }

    public static void ImportTables()
    {
        var keys = ResURL.localMd5Dic.Keys.Where(static key => key.StartsWith("config/", StringComparison.Ordinal));
        foreach (var key in keys.ToList())
        {
            foreach (var text in Bundle.Open(ResURL.GetABFullPath(key, false, true)).LoadAll().OfType<BytesAsset>())
                ConfigManager.Instance.AddConfigText(text.Name, text);
        }
    }
}
