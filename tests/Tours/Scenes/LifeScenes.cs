namespace Tours.Scenes;

/// <summary>How entities are born, walk and die.</summary>
internal static class LifeScenes
{
    private const int Team = 3, Captain = 1;

    /// <summary>The scenes, each with the frames that are worth a picture.</summary>
    private static readonly (string Name, Action Build, int[] Moments)[] All =
    [
        ("births", BuildBirths, [16, 32, 50, 76, 150]),
        ("deaths", BuildDeaths, [25, 60, 90, 150, 230]),
        ("walks", BuildWalks, [30, 90, 150, 210]),
        ("rounds", BuildRounds, [60, 240, 420]),
    ];

    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
        All.Select(static row => KeyValuePair.Create(row.Name, row.Build));

    public static int[]? MomentsOf(string scene) => Array.Find(All, row => row.Name == scene).Moments;

    /// <summary>Monsters come on foot, by a jump, from above, by two rows of `EntityBorn`, and called by another one.</summary>
    private static void BuildBirths()
    {
        Arena.Open(10);
        var caller = Arena.AddMonster(Arena.OldSprout, new Vector3(4.5f, 0, 0.5f));
        Arena.AwaitBirth(caller);
        EntityBase[] all =
        [
            Add(-4.5f, static data => (data.bornConfId, data.bornParam) = (0, [1, 4])),
            Add(-2.7f, static data => (data.bornConfId, data.bornParam) = (0, [2, 5, 2])),
            Add(-0.9f, static data => (data.bornConfId, data.bornParam) = (0, [3, 6, 30026, 6, 100, 100, 100])),
            Add(0.9f, static data => data.bornConfId = 101),
            Add(2.7f, static data => data.bornConfId = 103),
        ];
        // The births begin when the models are there.
        while (!Array.TrueForAll(all, static one => one.IsAnimatorInitialized)) World.StepUnseen(0.0001f);
        caller.Summon(new SummonData { summonId = 1, count = 1, max = 4, summonPoint = new Vector3(0, 0, 2) });

        static EntityBase Add(float x, Action<EntityData> change) =>
            Arena.AddMonster(Arena.Sprout, new Vector3(x, 0, 0), change: change);
    }

    /// <summary>
    /// Monsters die by four rows of `EntityDie`, without a row, which removes one at once, and by the hero's hit.
    /// </summary>
    private static void BuildDeaths()
    {
        Arena.Open(10);
        int[] rows = [0, 101, 103, 104, 10001];
        var all = rows.Select(static (row, i) => Arena.AddMonster(
            Arena.Sprout, new Vector3(i * 1.8f - 4.5f, 0, 0), change: data => data.dieConfId = row)).ToArray();
        var victim = Arena.AddMonster(Arena.Sprout, new Vector3(4.5f, 0, 0.5f));
        var hero = Arena.AddHero(new Vector3(4.5f, 0, -1), 0);
        foreach (var one in (EntityBase[])[.. all, victim, hero]) Arena.AwaitBirth(one);
        victim.SetCurrHpValue(1);
        Arena.After(0.2f, () =>
        {
            foreach (var one in all) one.Kill();
            hero.UseSkill(1001, 1, victim.gid, null, false);
        });
    }

    /// <summary>A team walks around the well in a chain. A single hero walks straight at it.</summary>
    private static void BuildWalks()
    {
        Arena.OpenTown(new Vector3(-6.4f, 0, -2.8f), 10, 48);
        var team = Enumerable.Range(2, 4)
            .Select(static id => ThingScenes.AddHero(id, new Vector3(-8.6f - id * 0.8f, 0, -2.6f), 0)).ToArray();
        // Straight at one of the well's sides: elsewhere the hero would slide along it.
        var ahead = Vector3.Transform(Vector3.UnitZ, Space.FromAngles(0, 30, 0));
        var stubborn = ThingScenes.AddHero(9, new Vector3(-6.4f, 0, -2.6f) - ahead * 4, 0);
        ThingScenes.AwaitModels([.. team, stubborn]);
        foreach (var member in team)
        {
            var job = member == team[0] ? Captain : Captain + 1;
            CityModel.Instance.TocPlayerUpdate(new SceneLuaToCs { id = member.gid, team_id = Team, team_job = job });
        }
        Arena.After(0, () => stubborn.MoveTo(ahead), again: true);
        team[0].PathTo(new Vector3(-2.5f, 0, -2.6f), null, false);
    }

    /// <summary>The smith on patrol, led by the player's client.</summary>
    private static void BuildRounds()
    {
        Arena.OpenTown(new Vector3(-5, 0, 5), 11);
        CityModel.Instance.TocSelfUpdate(new SceneLuaToCs { id = Arena.HeroId, team_id = Team, team_job = Captain });
    }
}
