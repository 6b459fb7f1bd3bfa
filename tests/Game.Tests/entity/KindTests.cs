/*
 * Checks entities other than plain fighters: drops that fly to a hero, triggers, billboards,
 * mounts in the town, name plates, and monsters that arrive by jumping or falling. Drop and
 * monster tests use the fight from FieldTest, while mount and plate tests enter the town instead.
 * Assets must be added to the package before an entity asks for them, so the helpers at the end
 * build small models, effects and rows first. Loading takes some frames, and many tests change or
 * remove an entity during that time to check that late results don't reach the wrong owner.
 */
using MORV.AvatarExt;
using MORV.EffectExt;

namespace Game.Tests.Entities;

/// <summary>Drops, triggers, billboards and mounts, and the ways in which monsters arrive.</summary>
public sealed class KindTests : FieldTest
{
    /// <summary>
    /// Trail and Glow are effect ids. Rider, Hero and Ox are model ids: Rider holds the clips for
    /// riding, and Ox is the model that mount 501 shows. Seat is an index into the points of a
    /// model, and StoneLion is a mount id like 501.
    /// </summary>
    private const int Trail = 30031, Glow = 30041;
    private const int Rider = 8001, Hero = 1, Ox = 8101, Seat = 98, StoneLion = 103;

    [Fact]
    public void A_drop_lands_where_it_was_thrown_and_flies_to_a_hero_nearby()
    {
        ShowDrops([Trail]);
        // The box is 0.4 high and centered at 0.2, so its top is at 0.4, where the drop is thrown.
        // A drop that ignored it would end on the ground at 0.
        var step = new SceneObject("Step") { Position = new Vector3(3, 0.2f, 0) }.Add<BoxCollider>();
        step.Size = new Vector3(2, 0.4f, 2);
        GameLayer.SetLayer(step.Object, GameLayer.Ground);
        // From here the hero is almost 6 units away from the landing place, too far to attract the
        // drop during the first 3 seconds.
        var hero = AddRole(new Vector3(0, 0, 5));
        var drop = Throw(new Vector3(3, 0.4f, 0), hero);
        StepSeconds(3);
        Assert.InRange(Vector3.Distance(drop.position, new Vector3(3, 0.4f, 0)), 0, 0.5f);
        Assert.True(drop.IsRegistered);
        // Now the hero is 1.8 units away on the ground plan, beside the step, whose edge is at Z =
        // 1.
        hero.position = new Vector3(3, 0, 1.8f);
        StepSeconds(4);
        Assert.False(drop.IsRegistered);
        Assert.Empty(LoggedErrors);
    }

    [Theory]
    [InlineData(false, false, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    public void A_drop_waits_only_while_its_hero_stands_and_the_fight_goes_on(bool isMoving, bool isOver, bool isWaiting)
    {
        ShowDrops([Trail]);
        var hero = AddPlayer(2, isEnemy: false, new Vector3(0, 0, 20));
        var drop = Throw(new Vector3(3, 0, 0), hero);
        if (isOver) Field.FightFinish(1);
        // Twelve rounds of 0.6 seconds make 7.2 seconds, well beyond the AutoPickTime of 3. The
        // moving hero walks away from the drop, so nearness can't be what ends the wait.
        for (var i = 0; i < 12; i++)
        {
            if (isMoving) hero.MoveTo(Vector3.UnitZ);
            StepSeconds(0.6f);
        }
        Assert.Equal(isWaiting, drop.IsRegistered);
    }

    [Fact]
    public void A_drop_whose_hero_has_left_waits_for_AutoPickTime()
    {
        ShowDrops([Trail]);
        var hero = AddPlayer(2, isEnemy: false, new Vector3(0, 0, 20));
        var drop = Throw(new Vector3(3, 0, 0), hero);
        StepSeconds(1.5f);
        Scenes.RemoveEntity(hero.gid);
        // The drop has now existed for 3.5 seconds and must still be there, although its hero left
        // after 1.5.
        StepSeconds(2);
        Assert.True(drop.IsRegistered);
        // The flight to the hero takes up to two seconds if its effect loads late.
        StepSeconds(4);
        Assert.False(drop.IsRegistered);
    }

    [Fact]
    public void A_drop_without_a_trail_is_gone_at_once_and_its_object_is_reused_as_new()
    {
        ShowDrops([]);
        var hero = AddRole();
        var drop = Throw(Vector3.UnitX, hero);
        StepSeconds(2);
        Assert.False(drop.IsRegistered);
        // The same object is thrown 9 units away from the hero. It must stay there, which fails if
        // the object keeps anything from its first pickup.
        Assert.Same(drop, Throw(new Vector3(0, 0, 9), hero));
        StepSeconds(2);
        Assert.True(drop.IsRegistered);
        Assert.InRange(drop.position.Z, 8.5f, 9.5f);
    }

    /// <summary>The last monster of a group often dies right before a story, which hides all entities.</summary>
    [Fact]
    public void A_drop_that_a_story_interrupts_in_the_air_still_lands_where_it_was_thrown()
    {
        ShowDrops([Trail]);
        var drop = Throw(new Vector3(3, 0, 0), AddRole(new Vector3(0, 0, 20)));
        // After three frames the drop is still in the air when its parent is hidden.
        StepFrames(3);
        EntityManager.Instance.EntityTransformParent.Active = false;
        StepSeconds(2);
        EntityManager.Instance.EntityTransformParent.Active = true;
        StepSeconds(1);
        Assert.InRange(drop.position.X, 2.5f, 3.5f);
    }

    [Theory]
    [InlineData(EntityType.StageTrigger, 50001, "C2L_SHILIAN_TOWER_TRANSFER_POINT", 1)]
    [InlineData(EntityType.StageTrigger, 19998, "C2L_GUIDE_START_ENTER_TRIGGER", 0)]
    [InlineData(EntityType.TaskTrigger, 7, "C2L_TOUCH_TASK_TRIGGER 7", 2)]
    public void A_trigger_reports_only_the_hero(EntityType type, int configId, string report, int times)
    {
        var hero = AddRole(new Vector3(0, 0, -5));
        var monster = AddMonster(Sprout, new Vector3(0, 0, 5));
        // Without a bornPos the trigger lies at the origin, and its box reaches 1 unit to each
        // side. Hero and monster wait outside at Z = -5 and 5.
        var place = Place(new EntityData { entityType = type, configId = configId, boxSize = new Vector3(2) });
        // The monster enters first and must neither cause a report nor use up the trigger.
        monster.position = Vector3.Zero;
        StepFrames(3);
        Assert.True(place.IsRegistered);
        for (var visit = 0; visit < 2; visit++)
        {
            hero.position = Vector3.Zero;
            StepFrames(3);
            hero.position = new Vector3(0, 0, -5);
            StepFrames(3);
        }
        // The hero visits twice. The task trigger reports both visits and stays, while the stage
        // triggers are gone after the visits, with one report for 50001 and none of the given kind
        // for 19998.
        Assert.Equal(times, ScriptEvents.Count(report.Equals));
        Assert.Equal(type == EntityType.TaskTrigger, place.IsRegistered);
    }

    /// <summary>
    /// The player has level 20, and both ends of the range count: 10 to 20 and 20 to 30 match, but
    /// 21 to 30 doesn't. Poster 6013301 also needs openVip, and a date that can't be read hides the
    /// billboard. The clock is in Unix seconds and stands in January 2027, after the end date in
    /// 2020.
    /// </summary>
    [Theory]
    [InlineData(10, 20, true, 1, "2020-01-01", "2099-12-31", true)]
    [InlineData(20, 30, true, 1, "2020-01-01", "2099-12-31", true)]
    [InlineData(21, 30, true, 1, "2020-01-01", "2099-12-31", false)]
    [InlineData(1, 99, false, 6013301, "2020-01-01", "2099-12-31", false)]
    [InlineData(1, 99, true, 6013301, "2020-01-01", "2099-12-31", true)]
    [InlineData(1, 99, true, 1, "2020-01-01", "2020-12-31", false)]
    [InlineData(1, 99, true, 1, "no date", "2099-12-31", false)]
    public void A_billboard_is_shown_by_the_players_level_and_the_date(
        int least, int most, bool openVip, int poster, string from, string to, bool isShown)
    {
        (Global.Instance.level, Global.Instance.openVip, ServerClock.Now) = (20, openVip, 1_800_000_000);
        Assert.Equal(isShown, EntityBillboard.CanUse(
            new ConfigSerDataBillboard { Level = [least, most], DefaultTexture = poster, FromTo = [from, to] }));
    }

    [Fact]
    public void A_mount_carries_its_hero_and_leaves_no_changes()
    {
        AddMounts();
        Enter(Town);
        GameQualityManager.Instance.HorseLevel = 1;
        var size = new Vector3(0.6f, 1.8f, 0.6f);
        var hero = (EntityPlayer)Place(RiderOf(5, 501));
        StepUntil(() => FindMount(hero) is not null);
        StepFrames(2);
        // The mount is a child of the hero, and the hero's model is placed on its seat, not the
        // hero itself. So the entity's position stays on the ground while the model sits higher.
        var seat = FindMount(hero)!.Get<ModelPropsProxy>()!.Points[Seat]!;
        // Riding enlarges the body from 0.6, 1.8, 0.6, so each dismount below must bring the old
        // size back.
        Assert.Equal((0.9f, 2, 1.6f), (hero.entityData.bodySize.X, hero.entityData.bodySize.Y, hero.entityData.bodySize.Z));
        Assert.InRange(Vector3.Distance(seat.Position, hero.AnimatorCtrl!.Animator!.Object.Position), 0, 0.01f);
        Assert.Equal(1, hero.AnimatorCtrl.Animator.GetFloat("Ride"));

        // While another mount loads, the hero stands on the ground.
        hero.horseID = StoneLion;
        StepFrames(2);
        Assert.Equal((hero.position, 0),
            (hero.AnimatorCtrl.Animator.Object.Position, hero.AnimatorCtrl.Animator.GetFloat("Ride")));
        // The server tells the town that the hero rides, then that the hero has dismounted.
        CityModel.Instance.TocPlayerEnter(RecordOf(5, 501));
        CityModel.Instance.TocPlayerUpdate(RecordOf(5, 501));
        StepUntil(() => hero.AnimatorCtrl.Animator.GetFloat("Ride") == 1);
        CityModel.Instance.TocPlayerUpdate(RecordOf(5, 0));
        StepFrames(2);
        Assert.Null(FindMount(hero));
        Assert.Equal((size, hero.position, 0),
            (hero.entityData.bodySize, hero.AnimatorCtrl.Animator.Object.Position, hero.AnimatorCtrl.Animator.GetFloat("Ride")));

        // The hero dismounts before the mount has loaded.
        hero.horseID = 501;
        // Both changes happen in one frame. If the first request still took effect after loading,
        // a mount would show up during the next 60 frames.
        hero.horseID = 0;
        StepFrames(60);
        Assert.Equal((null, size), (FindMount(hero), hero.entityData.bodySize));

        // The hero leaves before the mount has loaded. The next hero in the same object has no mount, and the bundle is freed.
        Scenes.RemoveEntity(hero.gid);
        // The count reads -1 while nobody holds the clips for riding, so it shows when a request
        // begins and whether it has been given back.
        Assert.Equal(-1, CountOfClips());
        var late = Place(RiderOf(6, 501));
        // Waits just until the request has begun, so that the hero leaves in the middle of
        // loading.
        StepUntil(() => CountOfClips() != -1);
        Scenes.RemoveEntity(late.gid);
        StepFrames(1);
        // The same object now serves a hero without a mount. The late load must release its bundle
        // and not seat this hero.
        Assert.Same(late, Place(RiderOf(7, 0)));
        StepUntil(() => CountOfClips() == -1);
        StepFrames(3);
        Assert.Null(FindMount(late));

        // A larger hero in the same object also gets its own size back.
        Scenes.RemoveEntity(late.gid);
        StepFrames(1);
        // RiderOf reads this variable when it is called, so the next rider is born twice as large.
        // The expected size in the last assertion doubles with it.
        size *= 2;
        hero = (EntityPlayer)Place(RiderOf(8, 501));
        StepUntil(() => FindMount(hero) is not null);
        // The server tells that the hero dismounted.
        CoreDispatcher.Dispatch(CoreEvent.PLAYER_UPDATE_DATA, new SceneLuaToCs { id = 8, modelId = Hero });
        Assert.Equal(size, hero.entityData.bodySize);

        static SceneLuaToCs RecordOf(long id, int horse) => new() { id = id, heroType = 10001, modelId = Hero, horse_id = horse };

        EntityData RiderOf(long gid, int horse) =>
            new() { gid = gid, entityType = EntityType.Player, charId = 10001, modelId = Hero, bodySize = size, horseID = horse };

        // Asks about the model named by Rider, which holds the clips and not the mount itself.
        static int CountOfClips() =>
            ResourceManager.Instance.GetAssetReferencedCount(
                AssetType.Model, ResourceManager.Instance.GetAssetName(AssetType.Model, Rider));
    }

    [Fact]
    public void Of_two_mounts_that_load_at_the_same_time_the_second_one_carries_the_hero()
    {
        AddMounts();
        // Mount 101 has no model in the package, so the hero starts without a visible mount and
        // the two real requests come later.
        const int lion = 3001, notPacked = 101;
        Package.Add($"prefab/model/{lion}.bdlpack", [.. Model(lion)]);
        Enter(Town);
        GameQualityManager.Instance.HorseLevel = 1;
        var hero = (EntityPlayer)PlaceRider(notPacked);
        // Only a hero whose model has loaded can sit.
        StepUntil(() => hero.IsAnimatorInitialized);
        StepFrames(60);
        hero.horseID = StoneLion;
        // Both mounts are requested in the same frame. FindMount looks for the Ox model alone, so
        // it proves that the second request won, whichever finished first.
        hero.horseID = 501;
        StepFrames(60);
        StepUntil(() => FindMount(hero) is not null);
        Assert.Equal(1, hero.AnimatorCtrl!.Animator!.GetFloat("Ride"));

        // The rider stays seated when another model is set and replaced at once.
        hero.SetModel(lion, 0, 0, 0, 0, 0, 0, 0, 0, null);
        // No frame passes between the two models, so the final animator must be told again that
        // the hero rides.
        hero.SetModel(Hero, 0, 0, 0, 0, 0, 0, 0, 0, null);
        StepFrames(60);
        Assert.Equal(1, hero.AnimatorCtrl.Animator!.GetFloat("Ride"));
    }

    [Fact]
    public void A_rider_whose_new_shape_a_script_undoes_at_once_still_sits()
    {
        const int lion = 3001;
        AddMounts();
        Package.Add($"prefab/model/{lion}.bdlpack", [.. Model(lion)]);
        Enter(Town);
        GameQualityManager.Instance.HorseLevel = 1;
        var hero = PlaceRider(501);
        // With the lion preloaded, the change of model below needn't wait for the package. The
        // preloaded model shows up as the one child of AssetRoot.
        AvatarAssetsManager.Instance.PreloadModel([lion]);
        StepUntil(() => AvatarAssetsManager.Instance.AssetRoot.ChildCount == 1 && FindMount(hero) is not null);
        StepFrames(2);
        // The listener is added after the hero's first arrival, so it reacts to the lion. It then
        // sets another model from inside the event that announces the previous one.
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, ChangeBack);
        hero.SetModel(lion, 0, 0, 0, 0, 0, 0, 0, 0, null);
        StepFrames(60);
        Assert.Equal((Hero, 1), (hero.entityData.modelId, hero.AnimatorCtrl!.Animator!.GetFloat("Ride")));

        void ChangeBack(string name, object? first, object? second, object? third)
        {
            // The event is raised while the hero is still taking over the lion, so SetModel runs
            // again before the first change has ended. The code that continues afterwards must not
            // overwrite the newer state.
            if (name == CoreEvent.C2L_CREATE_ENTITY_PLAYER_IN_CITY) hero.SetModel(Hero, 0, 0, 0, 0, 0, 0, 0, 0, null);
        }
    }

    [Fact]
    public void The_effects_of_other_players_mounts_follow_the_settings_at_once()
    {
        AddMounts();
        var stored = SceneObject.CreateStored($"{Glow}");
        var level = new SceneObject("level", stored);
        // The renderer belongs to the single level of the effect, so the quality setting can
        // switch it. The mount's own model has no renderer, which makes this one proof of the
        // effect.
        level.Add<EffectLevelPropsProxy>().Components = [level.Add<MeshRenderer>()];
        stored.Add<EffectPropsProxy>().Levels = [level];
        Package.Add($"prefab/effect/{Glow}.bdlpack", new Template(stored) { Name = stored.Name });
        // Tells row 501 to attach the Glow effect to the point Seat, which exists in the models
        // built here.
        ConfigHelper<ConfigSerDataChar>.Default[501]!.Effect = [Seat, Glow];
        Enter(Town);
        (GameQualityManager.Instance.HorseLevel, GameQualityManager.Instance.GlobalEffect) = (1, 1);
        var hero = PlaceRider(501);
        // The visible limit has to allow other players before their mounts can show effects, and
        // the update applies it.
        GameQualityManager.Instance.EntityVisibleLimit = 9;
        Scenes.currentScene!.UpdateEntityVisibleInfo();
        StepUntil(IsGlowing);
        // The checks follow the settings without a frame in between, so the setters themselves
        // must reach effects that already run.
        GameQualityManager.Instance.GlobalEffect = 0;
        Assert.False(IsGlowing());
        GameQualityManager.Instance.GlobalEffect = 1;
        Assert.True(IsGlowing());
        // GlobalEffect is back at 1, so the effect can go out here only through this second
        // switch.
        EntityManager.Instance.EntityPlayerFashionEffectEnable = false;
        Assert.False(IsGlowing());

        // Also returns false while the mount or its effect is still missing, which lets StepUntil
        // use it to wait for loading.
        bool IsGlowing() => FindMount(hero)?.GetBelow<MeshRenderer>() is { Enabled: true };
    }

    [Fact]
    public void A_player_whose_arrival_ends_the_scene_leaves_no_plate()
    {
        Package.Add($"prefab/model/{Hero}.bdlpack", [.. Model(Hero)]);
        Enter(Town);
        var player = Place(new EntityData { gid = 5, entityType = EntityType.Player, modelId = Hero });
        // The player's model loads in later frames, so the listener is in place before the arrival
        // is announced.
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, Leave);
        StepUntil(() => !player.IsRegistered);
        // All entities are disposed inside the event, while the arrival is still being handled. A
        // plate created after that would have no owner to remove it.
        Assert.Null(UIHud.Hud.Find(player.hudPoint));

        static void Leave(string name, object? first, object? second, object? third)
        {
            if (name == CoreEvent.C2L_CREATE_ENTITY_PLAYER_IN_CITY) EntityManager.Instance.DisposeAllEntity();
        }
    }

    [Fact]
    public void A_task_mark_for_an_NPC_that_has_left_is_not_given_to_the_next_one()
    {
        Package.Add($"prefab/model/{Hero}.bdlpack", [.. Model(Hero)]);
        Enter(Town);
        // The town's own people come first, one a frame.
        StepFrames(60);
        var first = AddNpc();
        // The plate comes with the model.
        UIHudManager.Instance.SetNpcTaskState(first.hudPoint, 1);
        Scenes.RemoveEntity(first.gid);
        StepFrames(1);
        var next = AddNpc();
        // The next NPC gets the same object. A waiting mark that was not dropped with the first
        // NPC could therefore reach this one's plate.
        Assert.Same(first, next);
        // The plate must exist before its missing mark says anything.
        StepUntil(() => UIHud.Hud.Find(next.hudPoint) is not null);
        Assert.Null(FindPart(next, UIHud.HUD_UPDATE_ELEMENT.NPC_TASK_TAG));

        static EntityBase AddNpc() => Place(new EntityData { entityType = EntityType.CityNpc, modelId = Hero });
    }

    [Fact]
    public void A_hero_without_clips_for_riding_walks_and_the_log_says_why()
    {
        AddMounts();
        // Replaces the Rider model of AddMounts by one without an AnimationClipProxy, so the clips
        // can't be found.
        Package.Add($"prefab/model/{Rider}.bdlpack", new Template(SceneObject.CreateStored($"{Rider}")) { Name = $"{Rider}" });
        Enter(Town);
        GameQualityManager.Instance.HorseLevel = 1;
        var hero = PlaceRider(501);
        StepUntil(() => LoggedErrors.Any());
        Assert.Null(FindMount(hero));
        // Exactly one error is expected, so a failure that is logged again in later frames would
        // break the test.
        Assert.StartsWith("OnAnimationReady Error", Assert.Single(LoggedErrors));
    }

    [Fact]
    public void The_own_hero_dismounts_for_actions_on_foot_also_while_walking()
    {
        AddMounts();
        Enter(Town);
        // The gid of 1 is the own role id that FieldTest sets, and the calls below address the
        // hero by it as the text "1".
        var hero = (EntityRole)PlaceRider(501, 1, EntityType.Role);
        StepUntil(() => FindMount(hero) is not null);
        hero.MoveTo(Vector3.UnitX);
        // The hero is walking and the action must still take him off the mount within this call,
        // with his body size back at one.
        AnimatorManager.SetAnimatorStateForLua("1", (int)EntityAnimationTransitionValue.Pill);
        Assert.Equal((null, Vector3.One), (FindMount(hero), hero.entityData.bodySize));
        // The server repeats the mount with every change of the hero.
        hero.horseID = 501;
        StepFrames(60);
        Assert.Null(FindMount(hero));
        // Action 0 ends the action on foot. The mount that was asked for meanwhile then returns
        // without another request.
        AnimatorManager.SetAnimatorStateForLua("1", 0);
        StepUntil(() => FindMount(hero) is not null);
        // A real dismount must last, so ending the action earlier must not have left a request
        // that seats the hero again.
        hero.horseID = 0;
        StepFrames(2);
        Assert.Null(FindMount(hero));
    }

    [Fact]
    public void A_players_guild_stays_on_the_plate_if_the_player_changes_while_the_clothes_load()
    {
        AddMounts();
        Enter(Town);
        GameQualityManager.Instance.EntityVisibleLimit = 1;
        // The bodyMat of 1001 matches the material that AddMounts packs, so the clothes load after
        // the model and leave a moment to send the update.
        var record = new SceneLuaToCs { id = 5, heroType = 10001, modelId = Hero, bodyMat = 1001, gang_name = "guild" };
        CityModel.Instance.TocPlayerEnter(record);
        var player = EntityManager.Instance.GetUpdateEntity(5)!;
        StepUntil(() => player.IsAnimatorInitialized);
        // The animator is ready but the model is still hidden, which shows that the clothes are
        // loading when the same record arrives again.
        Assert.False(player.AvatarCtrl!.IsModelShow);
        CityModel.Instance.TocPlayerUpdate(record);
        StepUntil(() => player.AvatarCtrl.IsModelShow);
        Assert.NotNull(FindPart(player, UIHud.HUD_UPDATE_ELEMENT.GANG_NAME));
    }

    [Fact]
    public void The_plate_of_a_player_stays_hidden_while_the_player_is_dead_or_a_ghost()
    {
        // These are the bits 8 and 32 of the entity's state, and one player can have both.
        const int isDead = 1 << 3, isGhost = 1 << 5;
        AddMounts();
        Enter(Town);
        CityModel.Instance.TocPlayerEnter(new SceneLuaToCs { id = 5, heroType = 10001, modelId = Hero });
        var player = EntityManager.Instance.GetUpdateEntity(5)!;
        StepUntil(() => player.IsAnimatorInitialized);
        // The order goes through losing one reason while the other remains, such as from 40 to 32.
        // The plate may come back at 0 alone.
        foreach (var state in new[] { isGhost | isDead, isGhost, isGhost | isDead, isDead, 0 })
        {
            player.state = state;
            // Hiding and showing the entity ends with a visible one, which must not bring back a
            // plate that the state forbids.
            foreach (var isVisible in new[] { false, true }) player.SetVisible(isVisible);
            Assert.Equal(state == 0, UIHud.Hud.Find(player.hudPoint)!.m_activeSelf);
        }
    }

    /// <summary>
    /// The first number selects the way of arriving, and seconds is its length. Zero seconds mean
    /// that the monster stands at its place from the start, as with 0 or with the row 2, 8, which
    /// lacks the third number that 2, 8, 2 has.
    /// </summary>
    [Theory]
    [InlineData(new[] { 1, 6 }, 6 / 3.5f)]
    [InlineData(new[] { 2, 8, 2 }, 1)]
    [InlineData(new[] { 3, 10, 30026, 4, 100, 100, 100 }, 2)]
    [InlineData(new[] { 2, 8 }, 0)]
    [InlineData(new[] { 0 }, 0)]
    public void A_monster_arrives_as_its_row_says_and_ends_at_its_place(int[] parameters, float seconds)
    {
        var place = new Vector3(1, 0, 1);
        var enemy = AddArriving(parameters, place);
        Assert.Equal(seconds > 0, enemy.IsInvincible);
        // AddArriving sets a talk for 100 percent health, so the speech is on the plate from the
        // beginning.
        Assert.NotNull(FindPart(enemy, UIHud.HUD_UPDATE_ELEMENT.NPC_CHAT));
        if (seconds > 0)
        {
            // Halfway through, the monster must still be protected and at least 1 unit from its
            // end.
            StepSeconds(seconds / 2);
            Assert.True(enemy.IsInvincible);
            Assert.InRange(Vector3.Distance(enemy.position, place), 1, 20);
            // One slow frame covers the rest.
            StepFrames(1, seconds);
            StepSeconds(0.4f);
        }
        Assert.Equal((false, true), (enemy.IsInvincible, Vector3.Distance(enemy.position, place) < 0.2f));
        // Another model doesn't make the monster arrive again.
        Package.Add($"prefab/model/{Ox}.bdlpack", [.. Model(Ox)]);
        // The old animator is kept so that a different one tells when the new model has taken
        // over.
        var first = enemy.AnimatorCtrl!.Animator;
        enemy.SetModel(Ox, 0, 0, 0, 0, 0, 0, 0, 0, null);
        StepUntil(() => enemy.AnimatorCtrl.Animator != first);
        Assert.Equal((false, true), (enemy.IsInvincible, Vector3.Distance(enemy.position, place) < 0.2f));
    }

    [Theory]
    [InlineData(new[] { 2, 8, 2 })]
    [InlineData(new[] { 3, 10, 30026, 10, 100, 100, 100 })]
    public void A_monster_that_dies_in_the_air_ends_at_its_place(int[] parameters)
    {
        var enemy = AddArriving(parameters, new Vector3(1, 0, 1));
        StepSeconds(0.5f);
        // The monster must really be in the air, or its death would prove nothing about falling.
        Assert.InRange(enemy.position.Y, 2, 9);
        if (parameters[0] == 3)
        {
            // The effect loads while game time almost stands still, so the monster stays in the
            // air. The effect marks the landing place, not the monster's current position.
            WaitInPlace(static () => World.Find("30026") is not null);
            Assert.Equal(new Vector3(1, 0, 1), World.Find("30026")!.Position);
        }
        enemy.Kill();
        StepSeconds(0.6f);
        // The death must finish the movement down to the exact place, not leave the body hanging
        // where it was hit.
        Assert.Equal((true, new Vector3(1, 0, 1)), (enemy.IsDead, enemy.position));
    }

    [Fact]
    public void AnimatorRotate_turns_an_object_about_its_local_position_taken_as_one_in_the_world()
    {
        var cart = new SceneObject("Cart") { Position = Vector3.UnitX };
        var wheel = new SceneObject("Wheel", cart) { LocalPosition = Vector3.UnitX };
        // The wheel is at X = 2 in the world, but the pivot is its local position read as a world
        // point, X = 1. A quarter turn in one second at speed 90 moves it from 1 unit beside the
        // pivot to 1 unit above, which gives (1, 1, 0).
        wheel.Add<AnimatorRotate>().speed = 90;
        StepFrames(1, 1);
        Assert.InRange(Vector3.Distance(wheel.Position, new Vector3(1, 1, 0)), 0, 0.01f);
    }

    /// <summary>Adds a monster that has just begun to arrive, which it does once its model has loaded.</summary>
    private EntityBase AddArriving(int[] parameters, Vector3 place)
    {
        Package.Add($"prefab/model/{Hero}.bdlpack", [.. Model(Hero)]);
        AddEffect(30026);
        AddEffect(5);
        // Skin, material and effect of the row are cleared, because only the plain Hero model is
        // packed for this monster.
        var data = ScenesManager.GetSceneEntityConfig(Sprout)!;
        (data.modelId, data.bodySkinId, data.bodyMatId, data.modelEffect) = (Hero, 0, 0, null);
        (data.configId, data.camp, data.bornPos, data.aiId, data.bornParam, data.bornConfId) =
            (Sprout, 4, place, 0, parameters, 0);
        (data.talksHp, data.talks) = ([50, 100], ["half", "first"]);
        // AddMonster isn't used here, since its wait for the birth takes frames of normal length
        // and part of the arrival would be over.
        var enemy = Field.AddEntity(data)!;
        WaitInPlace(() => enemy.IsAnimatorInitialized);
        return enemy;
    }

    /// <summary>Lets assets load while almost no time passes in the game.</summary>
    private static void WaitInPlace(Func<bool> condition)
    {
        // At most 500 steps of 0.0001 seconds pass, which is 0.05 seconds in the game, while each
        // sleep gives loading some real time. It returns without a failure if the condition is
        // never met, so callers check the result.
        for (var i = 0; i < 500 && !condition(); i++)
        {
            StepFrames(1, 0.0001f);
            Thread.Sleep(1);
        }
    }

    /// <summary>
    /// Packs what riding needs: models for hero and mount, one material, and the clips Stand and
    /// Walk under the Rider model. Call it before a rider is placed.
    /// </summary>
    private void AddMounts()
    {
        Package.Add($"prefab/model/{Hero}.bdlpack", [.. Model(Hero)]);
        Package.Add($"prefab/model/{Ox}.bdlpack", [.. Model(Ox)]);
        Package.Add("prefab/model/material/m_1001.bdlpack", new Material { Name = "m" });
        var stored = SceneObject.CreateStored($"{Rider}");
        MotionClip[] clips = [new() { Name = "Stand", Length = 1 }, new() { Name = "Walk", Length = 1 }];
        stored.Add<AnimationClipProxy>().Clips = clips;
        Package.Add($"prefab/model/{Rider}.bdlpack", [new Template(stored) { Name = $"{Rider}" }, .. clips]);
    }

    /// <summary>
    /// The plate must exist already. A null result then means that the plate lacks this part.
    /// </summary>
    private static UIHud.HudElementBase? FindPart(EntityBase entity, UIHud.HUD_UPDATE_ELEMENT part) =>
        UIHud.Hud.Find(entity.hudPoint)!.GetHudElement(part);

    /// <summary>
    /// The mount's object is a child of the hero named after the Ox model, so a mount with another
    /// model isn't found.
    /// </summary>
    private static SceneObject? FindMount(EntityBase hero) => hero.transform!.Find($"{Ox}");

    private static EntityBase PlaceRider(int mount, long gid = 5, EntityType type = EntityType.Player) => Place(new EntityData
    {
        gid = gid,
        entityType = type,
        attrId = 10001,
        charId = 10001,
        modelId = Hero,
        bodySize = Vector3.One,
        horseID = mount,
    });

    private static EntityBase Place(EntityData data) => Scenes.currentScene!.AddEntity(data)!;

    /// <summary>
    /// Writes row 1, which Throw uses through its configId, so it has to run before the first
    /// throw. An empty list gives a drop without a trail.
    /// </summary>
    private static void ShowDrops(int[] trails) => SetTable(new ConfigSerDataDropDisplay
    {
        key = "1",
        ID = 1,
        Effect = trails,
        ModelEffect = [Glow],
        AutoPickTime = 3,
        DelayTime = 1,
    });

    /// <summary>
    /// The drop starts at the origin, flies to the given place and belongs to the hero through the
    /// gid, which still names him after he has left.
    /// </summary>
    private EntityBase Throw(Vector3 to, EntityBase hero)
    {
        AddEffect(Trail);
        AddEffect(Glow);
        return Place(new EntityData
        {
            entityType = EntityType.Drop,
            configId = 1,
            targetGId = hero.gid,
            dropParams = new DropEntry(Vector3.Zero, to, null, null, null, null, 1),
        });
    }

    /// <summary>
    /// Builds the smallest model that can act as hero or as mount: an animator with the parameters
    /// Move and Ride, and a seat 1.2 above the root. The graph is returned next to the template
    /// that refers to it, so both get packed.
    /// </summary>
    private static IEnumerable<Asset> Model(int id)
    {
        var root = SceneObject.CreateStored($"{id}");
        var seat = new SceneObject("seat", root) { LocalPosition = new Vector3(0, 1.2f, 0) };
        var graph = new AnimationGraph
        {
            Name = "graph",
            Parameters = [new() { Name = "Move" }, new() { Name = "Ride" }],
            Layers = [new()],
        };
        // The list starts with 98 empty entries, which puts the seat at index 98, the value of
        // Seat.
        var parts = root.Add<ModelPropsProxy>();
        (parts.Animator, parts.Points) = (root.Add<Animator>(), [.. Enumerable.Repeat<SceneObject?>(null, Seat), seat]);
        parts.Animator.Graph = graph;
        return [new Template(root) { Name = $"{id}" }, graph];
    }
}
