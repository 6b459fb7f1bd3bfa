/*
 * Creates, moves, kills and removes entities, and checks that an object taken over by a new entity
 * carries nothing from the one before. The constructor hooks CallListeners into the static
 * dispatcher, so the lambdas a test puts in the listeners list run in the middle of a death, where
 * they throw, remove, revive or add entities. A removed entity's object is usually expected back
 * only after a frame has passed, which is why many tests step frames between a removal and the
 * next creation. Tests on births and deaths first write a table row, then have the controller
 * parse it, and only then let an entity use it.
 */
namespace Game.Tests.Entities;

/// <summary>Births, deaths, and objects that are reused for one entity after another.</summary>
public sealed class LifeTests : FieldTest
{
    /// <summary>
    /// The thousand lives after the first reading may add 60,000 bytes in total, which is 60 bytes
    /// per entity.
    /// </summary>
    private const int Lives = 1000, MostKept = 60_000;

    /// <summary>
    /// Run in order on each dispatch to Lua. Add to the list before the event is raised: adding
    /// during a dispatch breaks the foreach in CallListeners, and a listener that throws keeps the
    /// later ones from running.
    /// </summary>
    private readonly List<Action<string, object?>> listeners = [];

    public LifeTests() =>
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, CallListeners);

    /// <summary>
    /// Built from the enum, so a newly defined type is tested without a change here.
    /// </summary>
    public static TheoryData<EntityType> Types =>
        [.. Enum.GetValues<EntityType>().Where(static type => type is not (EntityType.All or EntityType.None))];

    public override void Dispose()
    {
        // The dispatcher is static and would otherwise go on calling this instance during later
        // tests. The type arguments and the method must match those in the constructor.
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, CallListeners);
        base.Dispose();
    }

    [Theory]
    [MemberData(nameof(Types))]
    public void A_thousand_entities_one_after_another_use_one_object_and_leave_nothing(EntityType type)
    {
        // These types get 10001 as their attribute, character and career ids; the others use
        // attribute row 1.
        var isPlayer = type is EntityType.Role or EntityType.Player or EntityType.Robot
            or EntityType.Tower or EntityType.SkillShow;
        (bool, bool, bool, bool, bool, bool, int)? start = null;
        // Creates the object that all later lives must get again, and records the state they are
        // compared with.
        var first = AddAndRemove();
        // Other threads may allocate memory meanwhile, so the best of three tries counts.
        var growth = long.MaxValue;
        // Starting from long.MaxValue forces a first try; a try within the limit ends the loop.
        for (var i = 0; i < 3 && growth > MostKept; i++)
        {
            // The hundred lives run first so that memory taken once and then kept is already part
            // of the baseline.
            var before = MemoryAfter(100);
            growth = MemoryAfter(Lives) - before;
        }
        // There is no lower limit, because a collection may free more than the lives added and
        // make the growth negative.
        Assert.InRange(growth, long.MinValue, MostKept);
        Assert.Empty(LoggedErrors);

        long MemoryAfter(int lives)
        {
            for (var i = 0; i < lives; i++) Assert.Same(first, AddAndRemove());
            // What the events hold would otherwise count as memory kept by the entities.
            ScriptEvents.Clear();
            return GC.GetTotalMemory(forceFullCollection: true);
        }

        EntityBase AddAndRemove()
        {
            // Not added to the scene, since scenes remember their entities.
            var entity = EntityManager.Instance.CreateEntity(type, SceneBase.GID)!;
            entity.InitData(new EntityData
            {
                entityType = type,
                attrId = isPlayer ? 10001 : 1,
                charId = isPlayer ? 10001 : 0,
                career = isPlayer ? 10001 : 0,
                level = 18,
                power = 1,
                configId = type == EntityType.Drop ? 1 : 0,
                bodySize = Vector3.One,
                boxSize = Vector3.One,
                lifeTime = -1,
            });
            // Read straight after InitData, before the calls below change anything.
            var state = (entity.isBorn, entity.IsDead, entity.IsInvincible, entity.IsStiff, entity.IsHitRecovery,
                entity.isMoving, entity.MoveSpeed);
            // The first life stores its state and is compared with itself; later ones are compared
            // with that first state.
            Assert.Equal(start ??= state, state);
            // Most of these values are spoiled at the end of the previous life, so a missed reset
            // shows here, such as a scale still at 3. An entity without a time space counts as
            // running at scale 1.
            Assert.Equal((Vector3.One, true, null, 1f, entity.BuffCtrl is not null),
                (entity.localScale, entity.sceneObject.Active, entity.followingEntity,
                    entity.GetTimeSpace()?.TimeScale ?? 1, entity.GetBuffVisibleEffect()));
            var layer = GameCore.LayerExt.GameLayer.GetLayer(EntityManager.GetEntityLayer(type));
            Assert.Equal((EntityManager.GetEntityTag(type), layer), (entity.tag, entity.layer));
            // From here on the entity is left as unlike a new one as possible, so that the next
            // life proves the reset.
            entity.SetStateGodBati(1, 1);
            entity.SetAnimatorHit(1, 0, 9, 0);
            entity.AnimatorCtrl?.IsRecovery = true;
            entity.SetTimeSacle(0.1f, 99, true, true);
            entity.localScale = new Vector3(3);
            entity.layer = 0;
            entity.SetVisible(false);
            entity.SetBuffVisibleEffect(false);
            entity.MoveSpeed = 77;
            entity.MoveTo(Vector3.UnitX);
            entity.OnDispose();
            // The object is free for the next entity only after a frame has passed since its
            // disposal.
            StepFrames(1);
            return entity;
        }
    }

    /// <summary>The entity dies in its own update, at the end of its lifetime. A listener throws or removes entities.</summary>
    [Theory]
    [InlineData("fault")]
    [InlineData("empty")]
    [InlineData("again")]
    public void An_entity_that_dies_in_its_update_stops_no_other_update(string what)
    {
        var (dying, after) = (AddMonster(Sprout), AddMonster(Sprout));
        // Kept for the lookup in the listener, which takes place after the removal.
        var gid = dying.gid;
        (dying.entityData.dieConfId, dying.entityData.lifeTime) = (0, 50);
        // The monster is already in the field, so its birth control is set up again with the new
        // lifetime. Both lifetimes, 50 and 90 milliseconds, end within the 0.3 seconds stepped
        // below.
        dying.BornCtrl.InitBornCtrl(0, 50, null);
        (after.entityData.dieConfId, after.entityData.lifeTime) = (0, 90);
        after.BornCtrl.InitBornCtrl(0, 90, null);
        EntityBase? next = null;
        listeners.Add((name, dead) =>
        {
            // Once next is set, later events are ignored, so at most one replacement is added.
            if (name != CoreEvent.ENTITY_MONSTER_DIE || dead != dying || next is not null) return;
            if (what == "fault") throw new InvalidOperationException("on purpose");
            if (what == "empty") EntityManager.Instance.DisposeAllEntity();
            Field.RemoveEntity(dying);
            // The removal must take effect at once, even though the dying entity's update is still
            // running.
            Assert.Null(EntityManager.Instance.GetUpdateEntity(gid));
            next = Field.AddEntity(
                new EntityData { entityType = EntityType.Monster, attrId = 1, level = 18, power = 1, lifeTime = -1 });
        });
        StepSeconds(0.3f);
        Assert.Equal(what == "fault", LoggedErrors.Any(static text => text.Contains("on purpose")));
        // In the fault case this shows that the exception stopped neither the rest of this death
        // nor the update of the other monster.
        Assert.Equal((false, false), (after.IsRegistered, dying.IsRegistered));
        // The listener threw before it could add a replacement, so next is still null.
        if (what == "fault") return;
        Assert.NotSame(dying, next);
        Assert.Equal((false, true, true), (dying.IsRegistered, next!.IsRegistered, next.isBorn));
        // The dying object must be handed out again exactly once. If it had been given back twice,
        // two of these three would be the same object; if never, none would be it.
        var later = Enumerable.Range(0, 3).Select(static _ => Field.AddEntity(
            new EntityData { entityType = EntityType.Monster, attrId = 1, level = 18, power = 1 })).ToArray();
        Assert.Equal(3, later.Distinct().Count());
        Assert.Contains(dying, later);
        Assert.Empty(LoggedErrors);
    }

    /// <summary>Calls to the dying entity are still running, and must not reach the next one.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_entity_that_is_added_while_another_one_dies_has_an_object_of_its_own(bool isRemoved)
    {
        var dying = AddMonster(Sprout);
        EntityBase? next = null;
        listeners.Add((name, dead) =>
        {
            if (name != CoreEvent.ENTITY_MONSTER_DIE || dead != dying || next is not null) return;
            Field.RemoveEntity(dying);
            // Another kind of monster, so that a kill booked on the wrong entity would show up in
            // KillMonsters.
            next = AddMonster(OldSprout);
        });
        // Both ways raise the death event. In the first, the listener's removal is nested inside
        // one that has already begun.
        if (isRemoved) Field.RemoveEntity(dying);
        else dying.Kill();
        Assert.NotSame(dying, next);
        Assert.Equal((false, true, false), (dying.IsRegistered, next!.IsRegistered, next.IsDead));
        Assert.Equal([Sprout], Field.KillMonsters.Keys);
        StepFrames(1);
        // With the calls finished and a frame gone by, the object may serve again.
        Assert.Same(dying, AddMonster(Sprout));
    }

    [Fact]
    public void An_entity_that_a_listener_kills_at_its_first_step_does_not_walk()
    {
        var walker = AddPlayer(2, isEnemy: false);
        // The kill happens inside MoveTo, which must therefore look at the entity again after
        // raising the event.
        CoreDispatcher.AddEventListener(CoreEvent.ENTITY_ROLE_START_MOVE, walker.Kill);
        Assert.False(walker.MoveTo(Vector3.UnitX));
        Assert.Equal((true, false), (walker.IsDead, walker.isMoving));
    }

    [Fact]
    public void An_entity_that_a_listener_holds_at_its_first_step_does_not_walk()
    {
        var walker = AddPlayer(2, isEnemy: false);
        CoreDispatcher.AddEventListener(CoreEvent.ENTITY_ROLE_START_MOVE, () => walker.BuffCtrl!.IncBanRef(1, 0));
        Assert.False(walker.MoveTo(Vector3.UnitX));
        // Time passes to show that no part of the refused move was kept for later frames.
        StepSeconds(0.5f);
        Assert.Equal((false, 0), (walker.isMoving, walker.position.X));
    }

    [Fact]
    public void An_entity_that_stops_before_its_first_step_does_not_turn()
    {
        var walker = AddPlayer(2, isEnemy: false);
        walker.SyncMoveTo(Vector3.Zero, Vector3.UnitX);
        // Removed before any frame could carry out the move towards UnitX. The next player gets
        // the same object, so a facing other than UnitZ would come from that old move.
        Field.RemoveEntity(walker);
        StepFrames(1);
        var next = AddPlayer(3, isEnemy: false);
        Assert.Same(walker, next);
        next.SyncMoveTo(next.position, Vector3.Zero);
        StepFrames(2);
        Assert.Equal(Vector3.UnitZ, next.forward);
    }

    [Fact]
    public void Two_entities_with_the_same_gid_do_not_replace_each_other()
    {
        var first = AddMonster(Sprout);
        var second = EntityManager.Instance.CreateEntity(EntityType.Monster, first.gid)!;
        second.InitData(new EntityData { entityType = EntityType.Monster, attrId = 1 });
        // Disposing the second must not unregister the first, although both have the same gid. The
        // repeated call must not free the object twice, or both creations below would return it.
        second.OnDispose();
        second.OnDispose();
        StepFrames(1);
        Assert.Same(first, EntityManager.Instance.GetUpdateEntity(first.gid));
        Assert.Same(second, EntityManager.Instance.CreateEntity(EntityType.Monster, 77));
        Assert.NotSame(second, EntityManager.Instance.CreateEntity(EntityType.Monster, 78));
        // A type number without an entity gives null, not an exception.
        Assert.Null(EntityManager.Instance.CreateEntity((EntityType)23, 79));
    }

    [Fact]
    public void A_handle_is_valid_only_for_its_own_entity()
    {
        var monster = AddMonster(Sprout);
        var handle = new EntityInfo(monster);
        Assert.True(handle == monster);
        Field.RemoveEntity(monster);
        // After the removal the handle still gives its gid, but no longer an entity.
        Assert.Equal((false, null, handle.GID), (handle.IsValid, (EntityBase?)handle, (long)handle));
        StepFrames(1);
        var next = AddMonster(Sprout);
        Assert.Same(monster, next);
        // Both monsters are one object, so comparing references alone would wrongly call them
        // equal.
        Assert.True(handle != next);
    }

    [Fact]
    public void An_entity_dies_only_once_and_a_revival_during_the_death_cancels_it()
    {
        var monster = AddMonster(Sprout);
        monster.entityData.dieConfId = 0;
        var deaths = 0;
        listeners.Add((name, dead) =>
        {
            // Counts every monster death, but revives only at the first, while the death is still
            // in progress.
            if (name == CoreEvent.ENTITY_MONSTER_DIE && ++deaths == 1) monster.Rebirth(7);
        });
        monster.SetHp(-99999, isMakeDead: true);
        Assert.Equal((1, false, true, 7), (deaths, monster.IsDead, monster.IsRegistered, monster.Hp));
        // With this row the corpse stays registered, so the second Kill meets an entity that is
        // already dead. The count goes from 1 to 2 and stays there, even after the removal.
        monster.entityData.dieConfId = 103;
        monster.Kill();
        monster.Kill();
        Assert.Equal((2, true), (deaths, monster.IsRegistered));
        Field.RemoveEntity(monster);
        monster.Kill();
        Assert.Equal(2, deaths);
    }

    [Fact]
    public void The_hero_comes_back_even_if_a_listener_threw_when_it_left()
    {
        var role = AddRole();
        // The scale must differ from 1, so that restoring it during the removal raises the event
        // whose listener throws.
        role.SetTimeSacle(0.5f, 0, isLock: false, isForce: false);
        role.GetTimeSpace()!.TimeScaleChange += static (_, _) => throw new InvalidOperationException("Nobody listens.");
        Field.RemoveEntity(role);
        Assert.Single(LoggedErrors, static line => line.Contains("Nobody listens."));
        Assert.Same(role, AddRole());
    }

    [Fact]
    public void A_corpse_takes_hits_for_a_while_and_stays_as_its_row_says()
    {
        SetDeath(new ConfigSerDataEntityDie { DieMaxHp = [int.MaxValue, 50], DieAttackInterval = 1000, DieOutTime = 500 });
        var monster = AddMonster(Sprout);
        monster.AnimatorCtrl!.InitAnimator(new SceneObject("Model").Add<Animator>());
        monster.entityData.dieConfId = 9;
        var role = AddRole(new Vector3(0, 0, 2));
        monster.Kill();
        // Every hit starts the 1000 milliseconds anew: four rounds of 0.7 seconds make 2.8
        // seconds, and the corpse can still be hit. After the last hit it can be hit at 0.9
        // seconds but not at 1.2, and at 1.7 it is gone, since DieOutTime adds 500.
        for (var i = 0; i < 4; i++)
        {
            StepSeconds(0.7f);
            Assert.Equal((true, SkillResult.None), (monster.canBeDieAttack, role.CanUseSkill(1002, checkRange: true)));
            monster.SetHp(-monster.Hp - 1, isMakeDead: true);
        }
        StepSeconds(0.9f);
        Assert.True(monster.canBeDieAttack);
        StepSeconds(0.3f);
        Assert.Equal((false, true), (monster.canBeDieAttack, monster.IsRegistered));
        // The range is not checked here, so distance cannot be the reason for the refusal.
        Assert.Equal(SkillResult.NoTarget, role.CanUseSkill(1002, checkRange: false));
        StepSeconds(0.5f);
        Assert.False(monster.IsRegistered);
    }

    /// <summary>
    /// The action ends at 200 + 600 = 800 milliseconds, after the effect's 300, so the birth lasts
    /// 800. The checks fall at 150, 250, 850 and 1400. The lifetime of 500 counts from the end of
    /// the birth, so the monster lives at 850 and is dead by 1300.
    /// </summary>
    [Fact]
    public void A_birth_lasts_as_long_as_its_longest_step()
    {
        SetTable(new ConfigSerDataEntityBorn
        {
            key = "9",
            ID = 9,
            ActionBeginTime = 200,
            ActionDuration = 600,
            ActionId = 1,
            BornEffectDuration = 300,
        });
        BornCtrl.ParseEntityBornConfig();
        var monster = Field.AddEntity(
            new EntityData { entityType = EntityType.Monster, attrId = 1, bornConfId = 9, lifeTime = 500 })!;
        StepSeconds(0.15f);
        Assert.Equal((false, 0), (monster.isBorn, monster.GetAnimatorState()));
        Assert.False(monster.MoveTo(Vector3.UnitX));
        StepSeconds(0.1f);
        Assert.Equal((false, 1), (monster.isBorn, monster.GetAnimatorState()));
        StepSeconds(0.6f);
        Assert.Equal((true, false), (monster.isBorn, monster.IsDead));
        StepSeconds(0.55f);
        Assert.True(monster.IsDead);
    }

    [Fact]
    public void An_entity_that_dies_during_its_birth_does_not_rise_for_the_rest_of_it()
    {
        SetTable(new ConfigSerDataEntityBorn { key = "9", ID = 9, ActionBeginTime = 200, ActionDuration = 600, ActionId = 1 });
        BornCtrl.ParseEntityBornConfig();
        SetDeath(new ConfigSerDataEntityDie { ActionId = 2, DieOutTime = -1 });
        var monster = Field.AddEntity(
            new EntityData { entityType = EntityType.Monster, attrId = 1, bornConfId = 9, dieConfId = 9 })!;
        // Killed before the birth action is due at 200 milliseconds. Half a second later the
        // animator must still show state 2 of the death, not state 1 of the birth.
        monster.Kill();
        StepSeconds(0.5f);
        Assert.Equal(2, monster.GetAnimatorState());
    }

    /// <summary>
    /// Stores the row under id 9, which a test then sets as dieConfId. The row must be in the table
    /// before it is parsed.
    /// </summary>
    private static void SetDeath(ConfigSerDataEntityDie row)
    {
        (row.key, row.ID) = ("9", 9);
        SetTable(row);
        DeathCtrl.ParseEntityDieConfig();
    }

    private void CallListeners(string name, object? first, object? second, object? third)
    {
        foreach (var listener in listeners) listener(name, first);
    }
}
