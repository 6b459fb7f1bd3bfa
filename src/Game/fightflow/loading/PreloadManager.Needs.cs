/// <summary>What each asset needs in turn, by the design tables. A missing row needs nothing.</summary>
public sealed partial class PreloadManager
{
    private readonly ConfigSerCsv<ConfigSerDataSkillInfo> _skillInfoConfigs = new("SkillInfo", true);
    private readonly ConfigSerCsv<ConfigSerDataEntityBorn> _ConfigEntityBorn = new("EntityBorn", true);
    private readonly ConfigSerCsv<ConfigSerDataEntityDie> _ConfigEntityDie = new("EntityDie", true);
    private readonly ConfigSerCsv<ConfigSerDataFightFormula> _ConfigEntityFightFormula = new("FightFormula", true);
    private readonly ConfigSerCsv<ConfigSerDataEntitySound> _ConfigEntitySound = new("EntitySound", true);
    private readonly ConfigSerCsv<ConfigSerDataDropDisplay> _ConfigDropDisplay = new("DropDisplay", true);

    /// <summary>The skills of each hero class.</summary>
    private readonly Dictionary<int, int[]> _RoleSkillList = [];

    /// <summary>Skills that were handled already, since skills can refer to each other in a circle.</summary>
    private readonly HashSet<int> skillsSeen = [];

    /// <summary>The riders' motions that stay loaded.</summary>
    private readonly HashSet<int> keptMotions = [];

    /// <summary>
    /// The other methods here gather ids through this one. Ids of 0 or less mean that nothing is
    /// needed, so callers can pass unset columns unchecked, and an id needed by several assets is
    /// listed once for its type.
    /// </summary>
    private void AddToPreloadList(AssetType type, int id)
    {
        if (id <= 0) return;
        if (!_loadDic.TryGetValue(type, out var ids)) _loadDic[type] = ids = [];
        if (!ids.Contains(id)) ids.Add(id);
    }

    /// <summary>
    /// A null list counts as empty, since optional columns of the tables arrive here as they are.
    /// </summary>
    private void AddToPreloadList(AssetType type, IEnumerable<int>? ids)
    {
        foreach (var id in ids ?? []) AddToPreloadList(type, id);
    }

    /// <summary>
    /// Takes the ids from a finished look instead of a character's row; parts that the look doesn't
    /// set are dropped by AddToPreloadList.
    /// </summary>
    private void AddLook(LookData look)
    {
        AddToPreloadList(AssetType.Model, look.modelId);
        AddToPreloadList(AssetType.ModelSkin, [look.bodySkinId, look.weaponSkinId, look.headSkinId, look.backSkinId]);
        AddToPreloadList(AssetType.ModelMat, [look.bodyMatId, look.weaponMatId, look.headMatId, look.backMatId]);
        AddToPreloadList(AssetType.Effect, look.effects);
    }

    /// <summary>
    /// Follows a character's row to its model, skins, materials, effects and sounds, and through
    /// BornId and DieId to the rows for its arrival and death. Skills are not part of it;
    /// AddMonster adds those separately.
    /// </summary>
    private void AddCharacter(int id)
    {
        if (id <= 0 || ScenesManager.GetConfigChar(id) is not { } row) return;
        AddToPreloadList(AssetType.Model, row.ModelId);
        AddToPreloadList(AssetType.ModelSkin, [row.BodySkinId, row.WeaponSkinId]);
        AddToPreloadList(AssetType.ModelMat, row.WeaponMatId);
        AddToPreloadList(AssetType.ModelMat, row.BodyMatId);
        // If characters with different models share a material, the first model stays, because
        // TryAdd doesn't overwrite.
        foreach (var material in row.BodyMatId ?? [])
            if (material > 0 && row.ModelId > 0) ModelOfMaterial.TryAdd(material, row.ModelId);
        // The column alternates keys and effects: [1, 501, 2, 502] adds 501 and 502.
        AddToPreloadList(AssetType.Effect, SecondOfEach(row.Effect));
        // The list holds the effect and its duration.
        if (row.BreakBleedEffect is [var bleeding, ..]) AddToPreloadList(AssetType.Effect, bleeding);
        AddSounds(row.SoundId);
        if (_ConfigEntityBorn.Find(row.BornId) is { } born)
        {
            AddToPreloadList(AssetType.Effect, born.BornEffectId);
            AddToPreloadList(AssetType.Music, born.SoundId);
        }
        if (_ConfigEntityDie.Find(row.DieId) is { } die)
        {
            AddToPreloadList(AssetType.Effect, die.BornEffectId);
            AddToPreloadList(AssetType.Music, die.SoundId);
        }
    }

    /// <summary>
    /// Adds a mount, so that a rider doesn't arrive on foot. The rider's motions are loaded here: they are not a model, so the
    /// cache of models would refuse them.
    /// </summary>
    private void AddMount(int id, int heroType)
    {
        AddCharacter(id);
        // The set's Add returns false for motions met before, so they are loaded once however many
        // riders share them. It runs only after the hero's row has given a model id above 0.
        if (EntityManager.GetHero(heroType) is not { RideModelId: > 0 and var motions } || !keptMotions.Add(motions)) return;
        var resources = ResourceManager.Instance;
        var name = resources.GetAssetName(AssetType.Model, motions);
        // An unknown name is skipped, and as its id is already in keptMotions, it isn't looked up
        // again while it stays there.
        if (resources.IsKnown(AssetType.Model, name)) resources.LoadAsset(AssetType.Model, name, null);
    }

    /// <summary>
    /// The id names a row that points to the character by MonsterID and brings its own skills.
    /// Those skills can summon further monsters, so this method and AddSkill call each other;
    /// skillsSeen ends the circle.
    /// </summary>
    private void AddMonster(int copyId)
    {
        if (copyId <= 0 || ScenesManager.Instance.GetConfigCopy(copyId) is not { } monster) return;
        AddCharacter(monster.MonsterID);
        AddSkills(monster.GetSkillDict().Keys);
    }

    private void AddHeroSounds(int heroType)
    {
        if (heroType > 0 && EntityManager.GetHero(heroType) is { } hero) AddSounds(hero.SoundId);
    }

    private void AddSounds(int id)
    {
        // Run needs at least two entries to hold a sound: [11, 12, 300] adds 11 and 12, while
        // [300] adds nothing. Attack, Defend and UseSkillFail alternate keys and sounds, so only
        // their second values count.
        if (_ConfigEntitySound.Find(id) is not { } sounds) return;
        AddToPreloadList(AssetType.Music, [sounds.Articulo, sounds.Rebirth, sounds.Crit, sounds.Rebound]);
        // The last entry is no sound, but the delay of the first step.
        if (sounds.Run is { Length: > 1 } run) AddToPreloadList(AssetType.Music, run[..^1]);
        AddToPreloadList(AssetType.Music, sounds.ArmorBreak);
        AddToPreloadList(AssetType.Music, SecondOfEach(sounds.Attack));
        AddToPreloadList(AssetType.Music, SecondOfEach(sounds.Defend));
        AddToPreloadList(AssetType.Music, SecondOfEach(sounds.UseSkillFail));
    }

    private void AddSkills(IEnumerable<int>? ids)
    {
        foreach (var id in ids ?? []) AddSkill(id);
    }

    private void AddSkill(int id)
    {
        // The id must be recorded before the skills it refers to are followed. If 10 names 20 and
        // 20 names 10, the second visit to 10 returns here; recorded later, the calls would never
        // end. While an id stays in the set, its needs aren't added again.
        if (_skillInfoConfigs.Find(id) is not { } skill || !skillsSeen.Add(id)) return;
        AddToPreloadList(AssetType.Effect, skill.EffectIds);
        AddSkills(skill.OtherSkill);
        AddToPreloadList(AssetType.Effect, skill.BuffEffectIds);
        foreach (var summoned in skill.SummonCopy ?? []) AddMonster(summoned);
        AddToPreloadList(AssetType.Music, skill.SoundIds);
    }

    private void AddRoleSkills(int heroType)
    {
        // The table is searched once for a class and only the ids are kept. A class without skills
        // keeps an empty array, so it isn't searched again either.
        if (!_RoleSkillList.TryGetValue(heroType, out var ids))
        {
            // A skill whose SchoolType is null belongs to no class and is left out.
            var ofClass = new ConfigSerCsv<ConfigSerDataSkillBase>("SkillBase", true)
                .All(skill => skill.SchoolType?.Contains(heroType) is true);
            _RoleSkillList[heroType] = ids = [.. ofClass.Select(static skill => skill.ID)];
        }
        AddSkills(ids);
    }

    private void AddDrops(int id)
    {
        // Adds the sound and both kinds of effect that a drop's display row names.
        if (_ConfigDropDisplay.Find(id) is not { } drops) return;
        AddToPreloadList(AssetType.Music, drops.Sound);
        AddToPreloadList(AssetType.Effect, drops.Effect);
        AddToPreloadList(AssetType.Effect, drops.ModelEffect);
    }

    /// <summary>Adds the effects of the buffs that any hit can add.</summary>
    private void AddFormulas()
    {
        // Goes through the whole table, not only the formulas of the skills gathered so far. A
        // formula without a buff, or whose buff has no row, adds nothing.
        foreach (var formula in _ConfigEntityFightFormula)
        {
            if (formula.BufferId > 0 && BuffManager.Instance.GetBaseConfByLevelId(formula.BufferId) is { } buff)
                AddToPreloadList(AssetType.Effect, buff.Effect);
        }
    }

    /// <summary>The values of a list that alternates keys and values.</summary>
    private static IEnumerable<int> SecondOfEach(int[]? pairs) => (pairs ?? []).Where(static (_, place) => place % 2 == 1);
}
