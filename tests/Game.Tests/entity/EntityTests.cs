/*
 * Checks fighters in a running fight: attributes, the search for the nearest one, reuse of entity
 * and effect objects, walking, arrows, server messages and animation. A test adds fighters through
 * the helpers of FieldTest, which wait for their birth, then lets frames pass and reads the state.
 * Fighters come without models, so tests about animation first hand an animator from AddModel or
 * AddWalker to AnimatorCtrl. Game time moves on in the step calls, so their order and length
 * decide what an assertion sees.
 */
namespace Game.Tests.Entities;

public sealed class EntityTests : FieldTest
{
    [Fact]
    public void Fighters_are_born_with_the_attributes_of_their_rows_and_find_each_other()
    {
        var role = AddRole();
        var sprout = AddMonster(Sprout, new Vector3(0, 0, 3));
        var friend = AddPlayer(2, isEnemy: false, new Vector3(0, 0, 1));
        Assert.Equal((5000, 5000, 1000, 500), (role.Hp, role.MaxHp, role.Mp, role.Armor));
        Assert.Equal((3060, 300, 350), (sprout.MaxHp, sprout.MaxArmor, sprout.MoveSpeed));
        // The friend at distance 1 is nearer than the sprout at 3, so this search passes only if
        // the camp mask filters before the distance decides. Both are within the range of 5.
        Assert.True(EntityManager.Instance.GetNearestEntity(
            out var found, role.position, role.gid, role.camp, 5, EntityCampMask.Enemy, -1));
        Assert.Equal((sprout, 3), (found.entity, found.horDis));
        Assert.True(EntityManager.Instance.GetNearestEntity(
            out found, role.position, role.gid, role.camp, 5, EntityCampMask.Friend, -1));
        Assert.Equal(friend, found.entity);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void The_object_of_a_dead_entity_is_reused_as_new()
    {
        var first = AddMonster(Sprout, new Vector3(5, 0, 0));
        // The gid has to be kept here, because the same object carries another one after its
        // reuse.
        var gid = first.gid;
        // Invincibility and super armor are set so that the reused object has something to forget.
        first.SetStateGodBati(1, 1);
        first.SetHp(-10000, isMakeDead: true);
        Assert.True(first.IsDead);
        Assert.Equal(1, Field.KillMonsters[Sprout]);
        Field.RemoveEntity(first);
        // The removed entity needs these frames before its gid is unknown and its object can be
        // handed out again.
        StepFrames(2);
        Assert.Null(EntityManager.Instance.GetUpdateEntity(gid));

        // Another row than the first one shows that the object isn't tied to its monster, and full
        // health is compared with the new MaxHp.
        var second = AddMonster(OldSprout);
        Assert.Same(first, second);
        Assert.Equal((false, false, false), (second.IsDead, second.IsInvincible, second.IsSuperArmor));
        Assert.Equal(second.MaxHp, second.Hp);
        Assert.NotEqual(gid, second.gid);
    }

    [Fact]
    public void A_walk_goes_as_fast_as_the_speed_says_and_ends_where_it_is_stopped()
    {
        // Another player's hero, since the joystick stops the own one in every frame.
        var walker = AddPlayer(2, isEnemy: false);
        walker.MoveTo(Vector3.UnitX);
        StepSeconds(1);
        walker.StopMove();
        StepSeconds(0.5f);
        // PlayerOf gives a fight speed of 500, which is 5 units a second, so one second ends near
        // X = 5. Without the stop, the extra half second would add about 2.5.
        Assert.InRange(walker.position.X, 4.8f, 5.2f);
        Assert.InRange(walker.position.Z, -0.01f, 0.01f);
    }

    [Fact]
    public void Arrows_point_at_fighters_out_of_sight()
    {
        AddEffect(21);
        AddEffect(22);
        AddRole();
        var enemy = AddMonster(Sprout, new Vector3(50, 0, 0));
        AddMonster(Sprout, new Vector3(60, 0, 0));
        AddMonster(Sprout, new Vector3(0, 0, 50));
        AddPlayer(2, isEnemy: false, new Vector3(-50, 0, 0));
        var hp = new p_prop_item_1 { type = (int)FightAttrId.HP, value = 50 };
        // This robot waits, so it must not get an arrow although it is as far away as the others.
        var waiting = (EntityRobot)Field.AddEntity(new EntityData
        {
            entityType = EntityType.Robot,
            ai_type = 2,
            bornPos = new Vector3(-60, 0, 0),
            player = new p_player { ai_type = 2, hero_type = 2, props_1 = [hp] },
        })!;
        waiting.SetCurrHpValue(50);
        waiting.SetAwait(true, false);
        StepUntil(() => Arrows().Length >= 3);
        StepFrames(1);
        // The friend at X = -50 gives arrow 21 on the left, and the monsters at 50 and 60 give two
        // arrows 22 on the right. The monster straight ahead at Z = 50 gives none.
        Assert.Equal([("21", -0.9f), ("22", 0.9f), ("22", 0.9f)], Arrows());
        // Moved straight ahead like the third monster, this one loses its arrow, and one arrow 22
        // remains.
        enemy.position = new Vector3(0, 0, 60);
        StepFrames(2);
        Assert.Equal([("21", -0.9f), ("22", 0.9f)], Arrows());

        // Sorting by name and then by X makes the comparison independent of the order in which
        // arrows were created.
        static (string, float)[] Arrows() =>
            [.. EffectManager.EffectRoot.Children.ToArray().Select(static one => (one.Name, one.Position.X)).Order()];
    }

    [Fact]
    public void Arrows_do_not_move_the_effects_that_reuse_their_objects()
    {
        const int fx = 31;
        AddEffect(fx);
        AddRole();
        AddMonster(Sprout, new Vector3(50, 0, 0));
        StepFrames(2);
        // Scripts may do this too.
        EffectManager.Instance.DisposeAllEffect(0);
        var place = new Vector3(3, 0, 3);
        // The arrow's effect has just gone back for reuse, so one of several new effects is likely
        // to get its object. An arrow that still held the object would drag it away from the place
        // checked below.
        var others = Enumerable.Range(0, 5).Select(_ => EffectManager.Instance.CreateEffect()).ToArray();
        foreach (var other in others) other.OnStart(new EffectStartData { effectId = fx, playTime = 99, initPoint = place });
        StepUntil(() => Array.TrueForAll(others, static other => other.Loaded));
        StepFrames(2);
        Assert.All(others, other => Assert.Equal(place, other.Position));
    }

    /// <summary>
    /// The stop may arrive before the skill or two frames after it, and both orders must end alike.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_entity_that_the_server_stops_for_a_skill_shows_the_skill_and_then_stands(bool isStoppedFirst)
    {
        var (walker, animator) = AddWalker();
        walker.SyncMoveTo(Vector3.Zero, Vector3.UnitX);
        StepSeconds(0.2f);
        var place = walker.position + Vector3.UnitX;
        if (isStoppedFirst) walker.SyncMoveTo(place, Vector3.Zero);
        walker.SyncUseSkill(1001, 1, 0, null, false, 0, place, Vector3.UnitX);
        StepFrames(2);
        var action = walker.GetAnimatorState();
        Assert.True(action > 0);
        // A late stop must leave the action of the running skill untouched, which the comparison
        // right after it checks without a frame in between.
        if (!isStoppedFirst) walker.SyncMoveTo(place, Vector3.Zero);
        Assert.Equal(action, walker.GetAnimatorState());
        // Three seconds let the skill end. Move must then be 0, or the walker would run on the
        // spot.
        StepSeconds(3);
        Assert.Equal(0, animator.GetFloat("Move"));
    }

    [Fact]
    public void An_entity_that_the_server_moves_stops_where_it_dies()
    {
        var (walker, animator) = AddWalker();
        walker.SyncMoveTo(Vector3.Zero, Vector3.UnitX);
        StepSeconds(0.5f);
        // At 5 units a second, half a second gives about 2.5, well inside the range.
        Assert.InRange(walker.position.X, 1, 4);
        Assert.Equal(1, animator.GetFloat("Move"));
        // Move must drop to 0 within this call, before any frame passes.
        walker.Kill();
        Assert.Equal(0, animator.GetFloat("Move"));
        var place = walker.position;
        StepSeconds(0.5f);
        // The dead walker stays registered, so the unchanged X comes from a body that lies still
        // and not from one that is gone.
        Assert.Equal((true, place.X), (walker.IsRegistered, walker.position.X));
    }

    /// <summary>A story hides all entities, and hidden animators start over.</summary>
    [Fact]
    public void A_hero_who_dies_while_starting_to_run_lies_also_after_a_story()
    {
        var (hero, all) = (AddPlayer(2, isEnemy: false), EntityManager.Instance.EntityTransformParent);
        var animator = AddModel(hero);
        hero.AnimatorCtrl!.InitAnimator(animator);
        hero.MoveTo(Vector3.UnitX);
        // Two frames are enough to begin the change from Idle to Run, so death comes in the middle
        // of it.
        StepFrames(2);
        hero.Kill();
        StepSeconds(1);
        all.Active = false;
        StepSeconds(1);
        all.Active = true;
        // The animators start over from their first state, so the Action parameter must still lead
        // to Die in the first frame after the story.
        StepFrames(1);
        Assert.Equal("Base Layer.Die", animator.CurrentState().FullName);
    }

    [Fact]
    public void A_hero_whose_model_loads_during_a_run_plays_an_action_that_is_requested_at_once()
    {
        var hero = AddPlayer(2, isEnemy: false);
        hero.MoveTo(Vector3.UnitX);
        // The run began without an animator, so InitAnimator has to bring the new one up to date,
        // and Die is requested before a frame has passed.
        var animator = AddModel(hero);
        hero.AnimatorCtrl!.InitAnimator(animator);
        hero.SetAnimatorState((int)EntityAnimationTransitionValue.Die);
        StepSeconds(1);
        Assert.Equal("Base Layer.Die", animator.CurrentState().FullName);
    }

    /// <summary>A model that stands, runs and dies.</summary>
    private static Animator AddModel(EntityBase hero)
    {
        // As a child of the hero, the animator is hidden together with the parent of all entities.
        // The one from AddWalker stands alone and would not be.
        var animator = new SceneObject("Model", hero.sceneObject).Add<Animator>();
        var dies = new AnimationCondition { Parameter = "Action", Value = (int)EntityAnimationTransitionValue.Die };
        animator.Graph = new AnimationGraph
        {
            Parameters = [new() { Name = "Action", Kind = ParameterKind.Int }, new() { Name = "Move" }],
            Layers =
            [
                new()
                {
                    // The transition to Die names no From state and so applies from any state,
                    // while Run can be reached from Idle alone.
                    States = [new() { Name = "Idle" }, new() { Name = "Run" }, new() { Name = "Die" }],
                    Transitions =
                    [
                        new() { To = "Die", Conditions = [dies] },
                        new() { From = "Idle", To = "Run", Conditions = [new() { Parameter = "Move", Value = 1 }] },
                    ],
                },
            ],
        };
        return animator;
    }

    /// <summary>
    /// The graph has one empty layer, so no clip or state matters and the tests read the parameters
    /// that the controller writes.
    /// </summary>
    private static (EntityBase Walker, Animator Animator) AddWalker()
    {
        var walker = AddPlayer(2, isEnemy: false);
        var animator = new SceneObject("Model").Add<Animator>();
        animator.Graph = new AnimationGraph
        {
            Parameters = [new() { Name = "Move" }, new() { Name = "Action", Kind = ParameterKind.Int }],
            Layers = [new()],
        };
        walker.AnimatorCtrl!.InitAnimator(animator);
        return (walker, animator);
    }
}
