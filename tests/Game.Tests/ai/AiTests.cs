/*
 * Drives entity AI in the walled field of the base class and checks targets, behaviour trees,
 * patrols, auto-fight and warning marks. A test adds entities, hands them a row and tree through
 * `GiveAi`, advances time with `Think` or `ThinkUntil`, and then compares the state. The AIs share
 * row 900, so each `GiveAi` replaces that row, and without `keepsTrees` also the tree text and the
 * stored nodes. Entities that should share one tree therefore pass `keepsTrees` from the second
 * call on. `LeaveScene` at the end is a tree node that one test names in its tree text.
 */
using BT;

namespace Game.Tests.Ai
{
    public sealed class AiTests : AiTest
    {
        [Fact]
        public void A_partner_attacks_the_target_that_the_hero_hits_three_times()
        {
            // Both belong to aggro group 5, which is what lets hits by one steer the target of the
            // other.
            var hero = Add(Vector3.Zero, EntityCampMask.Friend, static d => d.aiAggroGroupId = 5, EntityType.Role);
            var partner = Add(new Vector3(-1, 0, 0), EntityCampMask.Friend, static d => d.aiAggroGroupId = 5, EntityType.Robot);
            var row = new ConfigSerDataAI { FocusAttackMax = 3 };
            var (leader, follower) = (GiveAi(hero, row), GiveAi(partner, row));
            var (near, far) = (Add(new Vector3(1, 0, 0)), Add(new Vector3(4, 0, 0)));
            // The partner starts on `near`, so the later change to `far` can only come from the
            // hero's hits.
            follower.SetCurrValidTarget(new EntityInfo(near));

            leader.OnHitAfter([far]);
            // With a limit of 3, `far` now has two hits and `near` one, so the partner keeps its
            // target. The next hit on `far` is its third and moves both group members to it.
            leader.OnHitAfter([near, far]);
            Assert.Equal(near, follower.GetCurrValidTarget());
            leader.OnHitAfter([far]);
            Assert.Equal((far, far), (follower.GetCurrValidTarget(), leader.GetCurrValidTarget()));

            // Hits by other members don't change the group's target, and a target that is gone isn't kept.
            follower.OnHitAfter([near]);
            Assert.Equal(far, follower.GetCurrValidTarget());
            Remove(far);
            // `near` is still in the scene, yet the lost target reads as null instead of being
            // replaced by it.
            Assert.Null(follower.GetCurrValidTarget());
        }

        [Fact]
        public void The_main_target_of_a_search_comes_before_all_others()
        {
            var ai = GiveAi(Add(Vector3.Zero), new ConfigSerDataAI());
            var near = Add(new Vector3(1, 0, 0), EntityCampMask.Friend);
            var far = Add(new Vector3(4, 0, 0), EntityCampMask.Friend);
            Assert.Equal(near, ai.FindCurrValidTarget(10));
            // The AI already holds `near`, 1 unit away, so naming `far`, 4 units away, must
            // override both the distance and the current choice. Once `far` is removed, the nearer
            // entity counts again.
            ai.BlackBoard.SearchMainTarget = new EntityInfo(far);
            Assert.Equal(far, ai.GetCurrValidTarget());
            Remove(far);
            Assert.Equal(near, ai.GetCurrValidTarget());
        }

        /// <summary>An entity that leaves the scene while its tree runs must not return the tree before the run ends.</summary>
        [Fact]
        public void A_tree_that_removes_its_entity_is_used_again_as_new()
        {
            // A sequence runs its children in order while they succeed. The third child removes
            // the entity in the middle of the run, so the `TestNode` behind it must not be
            // reached.
            const string text = """
                {"type": "SequenceNode", "childs": [{"type": "ActionWaitSkillFinish", "args": [5]}, {"type": "PlanNode", "args": [1]},
                  {"type": "LeaveScene"}, {"type": "TestNode", "args": ["a", "S"]}]}
                """;
            // `Runs` is static, so text left by another test would spoil the comparison at the
            // end.
            TestNode.Runs = "";
            BTNode? before = null;
            for (var life = 0; life < 3; life++)
            {
                var monster = Add(Vector3.Zero);
                // Only the first life sets the tree text. Setting it again would dispose the node
                // store, and the second and third monster couldn't get the tree that the one
                // before gave back.
                var ai = GiveAi(monster, new ConfigSerDataAI(), text, keepsTrees: life > 0);
                if (before is not null) Assert.Same(before, ai.Root);
                before = ai.Root;
                ai.SetCurrValidTarget(new EntityInfo(Add(new Vector3(9, 0, 0), EntityCampMask.Friend)));
                // The state is set by hand, so the tree runs without waiting for the monster to
                // notice its target.
                ai.ChangeState(AIState.Combat);
                Think(2);
                Assert.NotEqual(monster, EntityManager.Instance.GetUpdateEntity(monster.gid));
                // A wait for a skill can ban all skills, and that ban must not outlast the
                // entity's run.
                Assert.False(ai.IsBanAllSkill());
            }
            Assert.Equal("", TestNode.Runs);
            AssertNoErrors();
        }

        /// <summary>An entity that still moves in a direction, as during the escape, couldn't take a path.</summary>
        [Fact]
        public void An_escape_ends_in_a_walk_home_when_the_target_is_gone()
        {
            var monster = Add(Vector3.Zero);
            var ai = GiveAi(monster, new ConfigSerDataAI { HomeTime = 9000 }, """{"type": "ActionEscape", "args": [900]}""");
            var hero = Add(new Vector3(2, 0, -2), EntityCampMask.Friend);
            monster.targetAIGId = hero.gid;
            ai.SetValidTarget(hero, 1);
            Think(15);
            // `isMoving` stands for movement in a direction and `isPathing` for movement along a
            // path. The escape uses the first, and the walk home must end it before it can use the
            // second.
            Assert.True(monster.isMoving);

            Remove(hero);
            Think(2);

            Assert.Equal((false, true), (monster.isMoving, monster.isPathing));
        }

        [Theory]
        [InlineData(false)]
        [InlineData(true)]
        public void A_patrol_stops_for_a_fight_and_goes_on_afterwards(bool isOrderedInTheFight)
        {
            var monster = Add(new Vector3(0, 0, -8), change: static d => (d.combatRange, d.leaveRange) = (3000, 9000));
            var ai = GiveAi(monster, new ConfigSerDataAI());
            monster.StartPatrol([new Vector3(9, 0, 9), new Vector3(0, 0, -2)], 1, true);
            Think(3);
            Assert.True(ai.IsPatrolling);
            // The hero appears 2 units beside the monster wherever the patrol has brought it, so
            // the fight begins in the middle of the way.
            var hero = Add(monster.position + new Vector3(2, 0, 0), EntityCampMask.Friend);
            Think(2);
            Assert.Equal((AIState.Combat, false), (ai.GetCurrentState(), ai.IsPatrolling));

            // An order given during the fight must be kept and carried out after it, just like a
            // patrol that the fight interrupted.
            if (isOrderedInTheFight) monster.StartPatrol(new Vector3(0, 0, -2), true);
            Remove(hero);
            // The monster set out from z = -8, and -2.5 is half a unit short of the point at z =
            // -2, so it gets there only if the patrol goes on after the fight.
            ThinkUntil(() => monster.position.Z > -2.5f);
            Assert.Throws<ArgumentNullException>(() => ai.StartPatrol(null!, 0, true));
        }

        [Fact]
        public void A_script_may_remove_a_hero_whose_patrol_ends_for_a_fight()
        {
            var hero = AddRole(new Vector3(0, 0, -8));
            var ai = GiveAi(hero, new ConfigSerDataAI());
            hero.BeginHang(1);
            hero.StartPatrol(new Vector3(9, 0, -8), true);
            Think(1);
            // The listener removes the hero while its AI is still ending the patrol, so the code
            // after the event has to cope with an entity that is gone. The delegate is kept in a
            // variable because the same one must be unregistered below.
            EventCallback<string, object?, object?, object?> leave = (name, _, _, _) =>
            {
                if (name == CoreEvent.ENTITY_ROLE_END_PATH) Remove(hero);
            };
            CoreDispatcher.AddEventListener(CoreDispatcher.DispatchToLuaEvent, leave);

            ai.SetValidTarget(Add(new Vector3(3, 0, -8)), 1);
            Think(1);

            CoreDispatcher.RemoveEventListener(CoreDispatcher.DispatchToLuaEvent, leave);
            // This also proves that the event came, since nothing else here removes the hero.
            Assert.False(hero.IsRegistered);
            AssertNoErrors();
        }

        [Fact]
        public void A_patrol_begins_once_its_entity_can_move()
        {
            var monster = Add(Vector3.Zero);
            GiveAi(monster, new ConfigSerDataAI());
            // The constraint holds the monster in place when the order arrives. The order must
            // survive those two steps and take effect once the constraint is back to 0.
            monster.Charactor.mConstraint = 1;
            monster.StartPatrol(new Vector3(0, 0, -9), true);
            Think(2);
            monster.Charactor.mConstraint = 0;

            ThinkUntil(() => monster.position.Z < -8, 60);
        }

        /// <summary>During auto-fight the behaviour tree may forbid all skills.</summary>
        [Fact]
        public void A_player_who_ends_auto_fight_can_use_all_skills()
        {
            var hero = AddRole(new Vector3(0, 0, -8));
            var ai = GiveAi(hero, new ConfigSerDataAI(), """{"type": "ActionWaitSkillFinish", "args": [50]}""");
            var enemy = Add(new Vector3(1, 0, -8));
            // The tree only waits for a skill to finish, so a skill has to be under way before the
            // AI starts thinking.
            hero.UseSkill(hero.entityData.initiativeSkill!.Keys.First(), 1, enemy.gid, null, true);
            ai.SetValidTarget(enemy, 1);
            hero.BeginHang(1);
            Think(1);
            Assert.True(ai.IsBanAllSkill());

            hero.StopHang(50);

            // No step lies between `StopHang` and this check, so the ban must be lifted within the
            // call itself.
            Assert.False(ai.IsBanAllSkill());
        }

        [Fact]
        public void A_pet_that_was_called_back_is_no_target()
        {
            var hero = Add(new Vector3(0, 0, -3), EntityCampMask.Friend);
            var pet = (EntityRobot)Add(new Vector3(2, 0, 0), EntityCampMask.Friend,
                static d => (d.ai_type, d.player) = (2, new p_player { ai_type = 2 }), EntityType.Robot);
            pet.SetAwait(false, false);
            var monster = Add(Vector3.Zero, change: static d => (d.combatRange, d.leaveRange) = (5000, 9000));
            var ai = GiveAi(monster, new ConfigSerDataAI { AggroCheckTime = 60000 });
            // The pet, 2 units away, is made the target by hand with a value of 50. The hero, 3
            // units away, can take its place only when the pet stops being valid.
            ai.SetValidTarget(pet, 50);
            Think(3);
            Assert.Equal(pet, ai.GetCurrValidTarget());

            pet.SetAwait(true, false);

            ThinkUntil(() => ai.GetCurrValidTarget() == hero, 20);
        }

        [Fact]
        public void A_corpse_shows_no_warning_area_until_it_is_revived()
        {
            var dying = ConfigHelper<ConfigSerDataEntityDie>.Default.First().ID;
            var monster = Add(Vector3.Zero, change: d => (d.guardRange, d.dieConfId) = ([0, 6000, 20], dying));
            // This effect serves only to learn the latest id. The warning mark is expected to be
            // the next one created, so no other effect may be made between here and the lookup.
            var last = EffectManager.Instance.CreateEffect().gid;
            GiveAi(monster, new ConfigSerDataAI());
            var mark = EffectManager.Instance.GetUpdateEffect(last + 1)!;
            Assert.True(mark.IsVisible);

            monster.Kill();
            // The corpse is still registered, so the mark is hidden because of the death and not
            // because the entity left.
            Assert.Equal((true, false), (monster.IsRegistered, mark.IsVisible));

            monster.Rebirth(1);
            Assert.True(mark.IsVisible);
        }

        [Theory]
        [InlineData(0, "AICtrl.msConfSerAI[ 12345 ]为空")]
        [InlineData(1, "AICtrl.msConfSerAI[ 900 ],BTreeId[900]为空")]
        public void A_missing_row_or_tree_is_logged_and_leaves_the_entity_without_AI(int kind, string expected)
        {
            var monster = Add(Vector3.Zero);
            // Row 12345 isn't in the table, which gives the first message. In the other case row
            // 900 exists, but its tree names an unknown node type, which gives the second.
            if (kind == 0) monster.AICtrl!.loadDataByID(12345);
            else GiveAi(monster, new ConfigSerDataAI(), """{"type": "Nothing"}""");
            Think(3);
            Remove(monster);

            // The last error is compared after the steps and the removal, so neither of them may
            // log another one.
            Assert.EndsWith(expected, LoggedErrors.Last());
        }

        [Fact]
        public void An_AI_stops_in_a_pause_and_never_runs_for_an_entity_without_power()
        {
            var (monster, weak) = (Add(Vector3.Zero), Add(Vector3.Zero, change: static d => d.power = 0));
            var (ai, weakAi) = (GiveAi(monster, new ConfigSerDataAI()), GiveAi(weak, new ConfigSerDataAI()));
            Think(5);
            // Five steps of 0.1 give 0.5. Each step is slightly longer than 0.1, hence the
            // rounding. The entity without power must stay at exactly 0.
            Assert.Equal((0.5f, 0), (MathF.Round(ai.Time, 2), weakAi.Time));
            CTimerManager.Instance.SetPause(10, false);
            Think(5);
            Assert.Equal(0.5f, MathF.Round(ai.Time, 2));
        }

        [Fact]
        public void AIs_in_combat_make_no_garbage()
        {
            for (var i = 0; i < 6; i++)
            {
                // Even numbers are friends and odd ones enemies, in a row 1 unit apart, so each
                // fighter has an opponent next to it.
                var fighter = Add(new Vector3(i, 0, -6), i % 2 == 0 ? EntityCampMask.Friend : EntityCampMask.Enemy,
                    static d => (d.combatRange, d.leaveRange, d.aiAggroGroupId) = (20000, 40000, 1));
                GiveAi(fighter, new ConfigSerDataAI { AggroCheckTime = 100 },
                    """{"type": "SelectorNode", "childs": [{"type": "ConInSkillRange", "args": [true]}, {"type": "ActionWait", "args": [1]}]}""",
                    keepsTrees: i > 0);
            }
            // The lambda is static and captures nothing, so it adds no garbage of its own to the
            // measurement.
            Assert.Equal(0, GarbageOf(static () => EntityManager.Instance.OnUpdate()));
        }
    }
}

namespace BT
{
    /// <summary>Removes its entity from the scene.</summary>
    public sealed class LeaveScene : ActionNode
    {
        /// <summary>
        /// Success lets a sequence go on to its next child, so whatever stops the tree after the
        /// removal has to be the tree's runner and not this result.
        /// </summary>
        public override State Excute(AICtrl agent)
        {
            ScenesManager.Instance.currentScene!.RemoveEntity(agent.Entity);
            return State.SUCCESS;
        }
    }
}
