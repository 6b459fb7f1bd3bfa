namespace Tours.Scenes;

/// <summary>Fighters and everything that can show on them, a scene for each.</summary>
internal static class FighterScenes
{
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
    [
        new("fighters", BuildFighters), new("flashes", BuildFlashes), new("footmarks", BuildGround), new("links", BuildLinks),
        new("casts", BuildCasts), new("jumps", BuildJumps), new("buffs", BuildBuffs), new("marks", BuildMarks),
        new("crowd", BuildCrowd),
    ];

    /// <summary>Heroes, plain and dressed up, and their enemies.</summary>
    private static void BuildFighters()
    {
        Arena.Open();
        var dressedUp = Arena.Plain();
        dressedUp.weapon_id = 103;
        (dressedUp.head_skin, dressedUp.head_mat) = (1201, 1001);
        (dressedUp.back_skin, dressedUp.back_mat) = (1301, 1001);
        EntityBase[] all =
        [
            Arena.AddHero(new Vector3(-1.5f, 0, 0)), Arena.AddHero(Vector3.Zero, id: 2),
            Arena.AddHero(new Vector3(1.5f, 0, 0), id: 3, style: dressedUp),
            Arena.AddMonster(Arena.Sprout, new Vector3(-3.5f, 0, 0.5f)),
            Arena.AddMonster(Arena.OldSprout, new Vector3(3.5f, 0, 0.5f)), Arena.AddMonster(Arena.Lion, new Vector3(0, 0, 4)),
        ];
        foreach (var one in all) Arena.AwaitBirth(one);
        // The lion's entrance comes first, and moves the camera.
        for (var i = 0; i < 480; i++) World.StepUnseen();
        Arena.LookAt(Arena.Middle, 9, 38);
    }

    /// <summary>The hero behind a friend and a wall, between two monsters that glow.</summary>
    private static void BuildCrowd()
    {
        Arena.Open(6);
        EntityBase[] all =
        [
            Arena.AddHero(Vector3.Zero), Arena.AddHero(new Vector3(0.25f, 0, -0.8f), id: 2),
            Arena.AddMonster(Arena.Wisp, new Vector3(-1.8f, 0, 0)), Arena.AddMonster(Arena.Wisp, new Vector3(2, 0, -0.4f)),
        ];
        foreach (var one in all) Arena.AwaitBirth(one);
        var wall = new MeshBuilder { Color = TestScenes.Stone }.Box(Vector3.Zero, new Vector3(0.8f, 1.1f, 0.2f)).Build();
        TestScenes.AddMesh("Wall", wall, Arena.Middle + new Vector3(-0.6f, 0.9f, -0.6f));
    }

    /// <summary>Hit by every element, turned to stone, burning away and burning into life.</summary>
    private static void BuildFlashes()
    {
        Arena.Open(8);
        int[] types = [.. Enumerable.Range(AvatarFlashType.Normal, 9), AvatarFlashType.Burn, AvatarFlashType.Burn];
        for (var i = 0; i < types.Length; i++)
        {
            var hero = Arena.AddHero(new Vector3(i % 6 * 1.5f - 3.8f, 0, i / 6 * -2.2f + 1), id: i + 1);
            Arena.AwaitBirth(hero);
            var isBurning = types[i] == AvatarFlashType.Burn;
            var kind = isBurning ? AvatarFlashMainType.Burn : AvatarFlashMainType.Buff;
            hero.SetMatFlash(kind, types[i], isBurning ? 4 : float.MaxValue, i == 10);
        }
    }

    /// <summary>A stack of burns, what it turns into with one more, poisoned, frozen in the middle of a step, stunned.</summary>
    private static void BuildBuffs()
    {
        Arena.Open(8);
        (int Level, int Times)[] buffs = [(1022001, 3), (1022001, 4), (1024001, 2), (1021001, 1), (1002001, 1)];
        var heroes = buffs.Select(static (_, i) => Arena.AddHero(new Vector3(i * 1.5f - 3, 0, 0), id: i + 1)).ToArray();
        foreach (var hero in heroes) Arena.AwaitBirth(hero);
        heroes[3].MoveTo(-Vector3.UnitZ);
        for (var i = 0; i < 12; i++) World.StepUnseen();
        for (var i = 0; i < buffs.Length; i++)
            for (var time = 0; time < buffs[i].Times; time++) BufferProcesser.AddBufferToSelf(heroes[i], buffs[i].Level, 1);
    }

    /// <summary>A running hero with dust, another with footmarks, and plain shadows.</summary>
    private static void BuildGround()
    {
        Arena.Open();
        GameQualityManager.Instance.ShadowLevel = 0;
        var marked = Arena.AddHero(new Vector3(-4, 0, 1));
        var dusty = Arena.AddHero(new Vector3(-4, 0, -1), id: 2);
        Arena.AddMonster(Arena.Sprout, new Vector3(0, 0, 3));
        Arena.AwaitBirth(marked);
        Arena.AwaitBirth(dusty);
        marked.InitDustAndFootmark(2, 0, [30062, 3000, 300, 67, 0, 0]);
        dusty.InitDustAndFootmark(1, 30061, null);
        // The stick, which is not pressed, stops the player's hero in every frame.
        Arena.After(0, () => marked.MoveTo(Vector3.UnitX), again: true);
        dusty.MoveTo(Vector3.UnitX);
        for (var i = 0; i < 40; i++) World.StepUnseen();
    }

    /// <summary>All marks that lie flat on the ground, on uneven stones, with two fighters standing in them.</summary>
    private static void BuildMarks()
    {
        Arena.Open(11);
        GameQualityManager.Instance.ShadowLevel = 0;
        Arena.AwaitBirth(Arena.AddHero(new Vector3(-3.4f, 0, 1.6f)));
        Arena.AwaitBirth(Arena.AddMonster(Arena.Sprout, new Vector3(0, 0, 1.6f)));
        int[] marks = [30201, 30202, 30203, 30211, 30081, 30084, 30083, 21, 30062];
        for (var i = 0; i < marks.Length; i++)
        {
            EffectManager.Instance.CreateEffect().OnStart(new EffectStartData
            {
                effectId = marks[i],
                playTime = float.MaxValue,
                initPoint = Arena.Middle + new Vector3(i % 4 * 3.4f - 3.4f, 0.3f, 1.6f - i / 4 * 3.2f),
                isScale = i < 4,
                localScale = new Vector3(1.4f, 1, 1.4f),
                timeScale = 0.5f,
            });
        }
    }

    /// <summary>Three heroes who share their health, and orbs that fly from a monster into one of them.</summary>
    private static void BuildLinks()
    {
        Arena.Open();
        Vector3[] places = [new(-3, 0, 0), new(0, 0, 2), new(-1, 0, -2)];
        var group = places.Select(static (place, i) => Arena.AddHero(place, id: i + 1)).ToArray();
        var victim = Arena.AddMonster(Arena.Sprout, new Vector3(4, 0, 0));
        Arena.AwaitBirth(victim);
        LifeShareEffectManager.Instance.Add([.. group.Select(static member => member.gid)]);
        foreach (var member in group) LifeShareEffectManager.Instance.AddLifeShareEffect(member);
        Arena.After(0.25f, () =>
        {
            var orb = EffectManager.Instance.CreateEffect();
            orb.OnStart(new EffectStartData { effectId = 30031, playTime = 1, initPoint = victim.position + Vector3.UnitY });
            orb.AddComp<MonoSuckEffectTrajectory>(group[2]);
        }, again: true);
    }

    /// <summary>The hero's sword wave flies at a row of monsters.</summary>
    private static void BuildCasts()
    {
        Arena.Open();
        var hero = Arena.AddHero(new Vector3(-4, 0, 0), 90);
        for (var i = 0; i < 3; i++) Arena.AwaitBirth(Arena.AddMonster(Arena.Sprout, new Vector3(i * 2, 0, 0), -90));
        Arena.AwaitBirth(hero);
        Arena.After(0.7f, () => hero.UseSkill(1002, 1, 0, null, false));
    }

    /// <summary>A projectile that has hit one monster jumps on to the others.</summary>
    private static void BuildJumps()
    {
        Arena.Open();
        var hero = Arena.AddHero(new Vector3(-4, 0, 0), 90);
        foreach (var place in new Vector3[] { new(-1, 0, 0), new(1, 0, 2), new(3, 0, -1), new(4, 0, 2) })
            Arena.AwaitBirth(Arena.AddMonster(Arena.Sprout, place, -90));
        var info = new BulletInfo
        {
            lifetime = 1,
            effectEventTrajectory = new BulletEventTrajectoryLine { trackTime = 1, distance = 8 },
            effectEventCollide = new BulletEventCollideAOE { ConfigIds = [1], shape = Circle(0.5f) },
        };
        info.bulletEventEffect.runningEffect.effectId = 30033;
        var death = info.deathInfo;
        (death.deathType, death.shape, death.campMask) = (BulletDeathType.Bounce, Circle(12), 4);
        (death.bounceTimes, death.bounceDuration, death.bouncePointId, death.ConfigIds) = (3, 0.4f, 2, [1]);
        var muzzle = new BulletLocation(hero.position + new Vector3(0, 0.8f, 0), Vector3.UnitX);
        // One after the other, so that a picture shows all of the way.
        Arena.After(0.2f, () => BulletManager.Instance.CreateEffect().OnStart(new BulletStartData
        {
            casterGId = hero.gid,
            caster = hero,
            skillId = 1002,
            skillLv = 1,
            info = info,
            location = muzzle,
        }), again: true);
        for (var i = 0; i < 90; i++) World.StepUnseen();

        static AreaShape Circle(float radius) => new() { aoeType = SKILL_AOE_TYPE.Circle, maxRadius = radius };
    }
}
