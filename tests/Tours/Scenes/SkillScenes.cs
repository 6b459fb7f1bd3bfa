using Pack.Tables;

namespace Tours.Scenes;

/// <summary>Every skill of the heroes and monsters alone, used again and again on an idle enemy.</summary>
internal static class SkillScenes
{
    private const int Frames = 60;
    private const float Rest = 1.5f, Distance = 8, Pitch = 34;
    private const int TheSystem = 1;
    private static readonly float[] UsualMoments = [0.3f, 0.7f, 1.3f];

    /// <summary>
    /// How often a skill is pressed, how many seconds lie between, and when it shows its wind-up, hit and end. Skills without a
    /// row are pressed once.
    /// </summary>
    private static readonly Row[] Timed =
    [
        new(1001, 3, 0.45f, [0.12f, 0.28f, 0.73f, 1.18f]),
        new(1002, 1, 0, [0.2f, 0.45f, 1.1f]),
        new(1003, 1, 0, [0.2f, 0.5f, 0.8f]),
        new(1004, 1, 0, [0.12f, 0.32f, 0.6f]),
        new(1005, 2, 1, [0.15f, 0.4f, 1.35f, 1.6f], 1.7f),
        new(1009, 1, 0, [0.1f, 0.25f, 0.45f]),
        new(1101, 1, 0, [0.12f, 0.35f, 0.55f]),
        new(1102, 1, 0, [0.2f, 0.45f, 0.75f]),
        new(1103, 1, 0, [0.4f, 0.9f, 1.7f]),
        new(1104, 1, 0, [0.3f, 0.6f, 1.6f]),
        new(1105, 2, 1, [0.12f, 0.5f, 1.15f, 1.4f]),
        new(1109, 1, 0, [0.06f, 0.2f, 0.4f]),
    ];

    private static readonly Row[] All =
    [
        .. Table<ConfigSerDataSkillBase>("SkillBase")
            .Where(static skill => skill.ID != TheSystem && skill.SkillType != SkillTypeConst.Passivity)
            .Select(static skill => Array.Find(Timed, row => row.Skill == skill.ID) ?? new Row(skill.ID, 1, 0, UsualMoments)),
    ];

    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
        All.Select(static row => KeyValuePair.Create(NameOf(row), (Action)(() => Build(row))));

    /// <summary>The frames at which a scene is worth a picture; one second for all other scenes.</summary>
    public static int[] MomentsOf(string scene) =>
        Array.Find(All, row => NameOf(row) == scene) is { } found
            ? Array.ConvertAll(found.Moments, static seconds => (int)(seconds * Frames))
            : [Frames];

    private static string NameOf(Row row) => $"skill-{row.Skill}";

    private static IEnumerable<T> Table<T>(string name) where T : ConfigBase, new() =>
        TablePacker.ReadRows<T>(Path.Combine(SampleGame.Content, "tables", name + ".txt"));

    private static void Build(Row row)
    {
        Arena.Open(Distance, Pitch);
        var isMage = row.Skill / 100 == 11;
        var isOfHeroes = ConfigHelper<ConfigSerDataSkillBase>.Default[row.Skill]!.SchoolType.Length > 0;
        var monster = isOfHeroes ? null : Table<ConfigSerDataCopy>("Copy")
            .FirstOrDefault(copy => Array.Exists(copy.SkillList, skill => skill.StartsWith($"{row.Skill},")));
        var place = new Vector3(-2.4f, 0, 0);
        var caster = monster is not null ? Arena.AddMonster(monster.ID, place, 90)
            : isMage ? Arena.AddMage(place, 90) : Arena.AddHero(place, 90);
        Arena.AwaitBirth(caster);
        var reach = caster.SkillCtrl!.GetSkill(row.Skill)!.skillCfg.MaxAtkRange;
        var enemyPlace = place + new Vector3(row.Distance ?? (reach == 0 ? 4.4f : Math.Clamp(reach * 0.7f, 1.7f, 4.4f)), 0, 0);
        var dummy = monster is null ? Arena.AddMonster(Arena.OldSprout, enemyPlace, -90) : Arena.AddHero(enemyPlace, -90);
        Arena.AwaitBirth(dummy);
        // The monster first rises out of the ground.
        for (var i = 0; i < Frames; i++) World.StepUnseen();
        // The entrance of a boss moves the camera. Without more HP, the monsters that the boss calls would kill the hero.
        Arena.LookAt(Arena.Middle, Distance, Pitch);
        if (monster is not null) dummy.Charactor.mData!.MaxHp = 1_000_000;
        var places = (caster.position, dummy.position);
        // The first cast waits for its effects to load; pictures show later ones.
        Press();
        for (var i = 0; i < 9 * Frames; i++) World.StepUnseen();
        Arena.After(row.Presses * row.Pause + Rest + row.Moments[^1], Press, again: true);

        void Press()
        {
            // Helpers that the last cast called go first.
            var helpers = EntityManager.Instance.GetAllEntity().FindAll(entity => entity.entityData.masterGId == caster.gid);
            foreach (var helper in helpers) ScenesManager.Instance.RemoveEntity(helper.gid);
            (caster.position, dummy.position) = places;
            caster.forward = Vector3.UnitX;
            dummy.SetCurrHpValue(dummy.MaxHp);
            caster.SetCurrHpValue(caster.MaxHp);
            caster.SetCurrMpValue(caster.MaxMp);
            for (var i = 0; i < row.Presses; i++) Arena.After(i * row.Pause, Use);
        }

        void Use()
        {
            caster.SetSkillCDTick(row.Skill, 0);
            caster.UseSkill(row.Skill, 1, 0, null, false);
        }
    }

    private sealed record Row(int Skill, int Presses, float Pause, float[] Moments, float? Distance = null);
}
