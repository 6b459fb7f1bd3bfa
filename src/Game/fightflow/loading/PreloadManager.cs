/// <summary>
/// Finds the models, effects and sounds that a coming scene will need, and loads them beforehand. This file starts from the
/// scene; the other one follows the needs of each asset.
/// </summary>
public sealed partial class PreloadManager : Singleton<PreloadManager>
{
    private readonly Dictionary<AssetType, List<int>> _loadDic = [];

    /// <summary>A model for each body material of the coming scene's characters.</summary>
    public Dictionary<int, int> ModelOfMaterial { get; } = [];

    public void AnalyzePreload(LoadingData loadingData)
    {
        Clear();
        if (loadingData.sceneType == SceneType.Fight && ScenesManager.Instance.fightMake is { } fight)
        {
            // The first fight may be requested before its tables are read.
            FightManager.EndInitialize();
            foreach (var fighter in loadingData.Fighters) AddFighter(fighter);
            foreach (var group in fight.defaultArray.Concat(fight.specialDic.Values.SelectMany(static ids => ids)).Distinct())
                AddGroup(group);
            AddFormulas();
        }
        else if (loadingData.sceneType == SceneType.City && CityModel.Instance.SelfData is { } self)
        {
            AddLook(LookManager.Instance.GetLookDataBySceneLua(self));
            AddHeroSounds(self.heroType);
            AddRoleSkills(self.heroType);
            if (self.horse_id > 0) AddMount(self.horse_id, self.heroType);
        }
    }

    /// <summary>The collected ids; the loaders remove those that have loaded.</summary>
    public Dictionary<AssetType, List<int>> GetPreloadList() => _loadDic;

    public int GetPreloadCount() => _loadDic.Values.Sum(static ids => ids.Count);

    public List<int>? GetPreloadListByType(AssetType type) => _loadDic.GetValueOrDefault(type);

    /// <summary>Passes the ids to the manager of each asset type, which loads them and releases all others.</summary>
    public void StartPreload()
    {
        var figures = AvatarAssetsManager.Instance;
        figures.PreloadModel(GetPreloadListByType(AssetType.Model));
        figures.PreloadSkin(GetPreloadListByType(AssetType.ModelSkin));
        figures.PreloadMat(GetPreloadListByType(AssetType.ModelMat));
        EffectAssetManager.Instance.PreloadEffect(GetPreloadListByType(AssetType.Effect));
        AudioManager.Instance.PreloadAudio(GetPreloadListByType(AssetType.Music));
    }

    public void Clear()
    {
        _loadDic.Clear();
        skillsSeen.Clear();
        ModelOfMaterial.Clear();
    }

    /// <summary>Adds a fighter's assets. Robots that are no pets share the models of other fighters.</summary>
    private void AddFighter(p_player? fighter)
    {
        if (FightHelper.IsPet(fighter) && ScenesManager.Instance.GetConfigPet(fighter.hero_type) is { } pet)
        {
            AddCharacter(pet.CharID);
            AddSkill(pet.CommonSkill);
            AddSkills(pet.SkillList);
        }
        else if (FightHelper.IsPlayerOrRole(fighter))
        {
            if (fighter.fashion is { } fashion) AddLook(LookManager.Instance.GetLookDataByFashion(fashion, fighter.role_id));
            AddHeroSounds(fighter.hero_type);
            AddSkills(fighter.skill_in_use);
        }
    }

    /// <summary>Adds a group's monsters. The list alternates monsters and weights.</summary>
    private void AddGroup(int id)
    {
        if (id <= 0 || ScenesManager.Instance.GetConfigMonsterGroup(id) is not { MonsterID: { Length: > 0 } monsters } group)
            return;
        AddDrops(group.DropDisplayID);
        for (var i = 0; i < monsters.Length; i += 2) AddMonster(monsters[i]);
    }
}
