/*
 * Checks timeline events by giving an existing skill a short timeline in JSON and casting it in a
 * field with one role and one monster. The table Cases drives the main theory, which looks at the
 * game during the cast and again after a forced break. The other tests follow casts that are cut
 * short, the caster's time scale, the camera, leaps, and areas that hand out buffs. SetTimeline
 * changes the shared skill data, so it has to run before the cast that should use it.
 */
using System.Globalization;
using Game.Tests.Entities;

namespace Game.Tests.Skills;

/// <summary>Casts with a single event in the timeline: what the event does, and what the end of the cast undoes.</summary>
public sealed class EventTests : FieldTest
{
    /// <summary>
    /// Stun is the id of a buff, the others are ids of skills. Dash serves the cases that name no
    /// skill.
    /// </summary>
    private const int Dash = 1004, Toggle = 1005, Roll = 1009, LanternRain = 1103, CallFox = 1104, Stomp = 3002, Stun = 1002001;
    /// <summary>
    /// Flies 9 units in 9 seconds and lives as long, so a bullet is still there at both looks of a
    /// case unless something removes it.
    /// </summary>
    private const string Ball =
        """{ "lifetime": 9, "relaPoint": [0, 1, 0], "effectEventTrajectory": { "trackTime": 9, "distance": 9 } }""";

    /// <summary>For each event the value to look at, and what it must be during the cast and after it.</summary>
    private static readonly Dictionary<string, Case> Cases = new()
    {
        ["Action"] = new("""{ "event": 0, "action": 21 }""", static t => t.role.GetAnimatorState() == 21, true, true),
        ["Effect"] = new("""{ "event": 1, "effectId": 30101, "playTime": 9, "canBreak": true }""", static t => t.HasEffect, true, false),
        ["Effect that outlasts the cast"] = new("""{ "event": 1, "effectId": 30101, "playTime": 9 }""", static t => t.HasEffect, true, true),
        ["Effect at a missing point"] = new("""{ "event": 1, "effectId": 30101, "playTime": 9, "posType": 3 }""",
            static t => EffectManager.Instance.GetUpdateEffect(t.lastEffect + 1)!.Position == t.role.position, true, true),
        ["AOE"] = new("""{ "event": 3, "maxRadius": 4, "maxPhaseY": 2, "hitTimes": 99, "hitInteval": 1, "canBreak": true, "ConfigIds": [1] }""",
            static t => (t.IsHurt, AOEManager.Instance.GetUpdateAOE(t.lastArea + 1) is not null), (true, true), (true, false)),
        ["AOE of another size"] = new("""{ "event": 3, "maxRadius": 1, "maxPhaseY": 2, "hitTimes": 1, "ConfigIds": [1] }""",
            static t => t.IsHurt, false, false),
        ["AOE without a target"] = new("""{ "event": 3, "maxRadius": 4, "maxPhaseY": 2, "hitTimes": 1, "onlySingle": true, "ConfigIds": [1] }""",
            static t => t.IsHurt, false, false),
        ["Bullet"] = new($$"""{ "event": 4, "count": 2, "bulletInfo": {{Ball}} }""", static t => t.Flying, 2, 2),
        ["Bullet with a limit"] = new($$"""{ "event": 4, "count": 3, "limitId": 7, "limitCount": 2, "bulletInfo": {{Ball}} }""", static t => t.Flying, 2, 2),
        ["Bullet whose condition fails"] = new($$"""{ "event": 4, "count": 1, "conditionOp": 3, "opLAttrId": 41, "bulletInfo": {{Ball}} }""",
            static t => t.Flying, 0, 0),
        ["Move"] = new("""{ "event": 5, "moveTime": 1, "moveDistance": -6, "movePower": 1, "ignoreCollision": true }""",
            static t => (t.role.position.Z < -0.2f, t.role.position.Z < -1, t.IsPassable), (true, false, true), (true, false, false)),
        ["Summon"] = new("""{ "event": 6, "summonPos": [0, 0, -3] }""", static t => CountOf(EntityType.Monster), 2, 2, CallFox),
        ["SceneBuff"] = new("""{ "event": 7, "duration": 9, "range": 4, "configId": 2 }""", static t => CountOf(EntityType.SceneBuff), 1, 1, LanternRain),
        ["Warning at a missing point"] = new("""{ "event": 13, "effectId": 30201, "duration": 9, "posType": 3 }""",
            static t => EffectManager.Instance.GetUpdateEffect(t.lastEffect + 1)?.Position.X == t.role.position.X, true, false),
        ["Rotate"] = new("""{ "event": 8 }""", static t => t.role.forward, Vector3.UnitZ, Vector3.UnitZ),
        ["Shake"] = new("""{ "event": 9, "shakeType": 1, "shakeTime": 9, "shakePower": 1, "shakeFreq": 9 }""",
            static t => CameraSmoothManager.Instance.cameraCtrlFollow.shakeTick > 0, true, true),
        ["Shake for enemies only"] = new("""{ "event": 9, "shakeType": 1, "shakeTime": 9, "shakePower": 1, "shakeFreq": 9, "campMask": 4 }""",
            static t => CameraSmoothManager.Instance.cameraCtrlFollow.shakeTick > 0, false, false),
        ["Camera"] = new("""{ "event": 10, "cameraMode": 1, "cameraArgs": [1,1,1,1,1,1,0,33,10,36,0,2,5,3,3,3] }""",
            static t => CameraSmoothManager.Instance.cameraCtrlFollow.FOV == 33, true, false),
        ["ScreenFx"] = new("""{ "event": 11, "sceneColor": [1, 0.25, 1, 1], "sceneTime": 9, "frequency": 0 }""",
            static t => ShaderGlobals.GetVector(SceneEffectManager.GLOBAL_SCENE_COLOR).Y, 0.25f, 0.25f),
        ["RoleFx"] = new("""{ "event": 12, "hide": true }""", static t => t.role.sceneObject.Active, true, true),
        ["Warning"] = new("""{ "event": 13, "effectId": 30201, "duration": 9, "aoeRadius": 3 }""",
            static t => t.HasEffect, true, false),
        ["Search"] = new("""{ "event": 14 }""", static t => t.Skills.Target.HasTarget, false, false),
        ["TimeScale"] = new("""{ "event": 15, "timeScale": 0.5, "timeScaleDuration": 9 }""", static t => Clock.TimeScale, 0.5f, 0.5f),
        ["State"] = new("""{ "event": 16, "isMoveSilence": true, "isRotateSilence": true, "isInvincible": true, "isSuperArmor": true }""",
            static t => (t.Skills.CanMove(), t.Skills.CanRotate(), t.role.IsInvincible, t.role.IsSuperArmor),
            (false, false, true, true), (true, true, false, false)),
        ["Collision"] = new("""{ "event": 17, "ignoreCollision": true }""", static t => t.IsPassable, true, false),
        ["BulletEmitter"] = new($$"""{ "event": 18, "emitCount": 3, "targetCount": 2, "maxRadius": 9, "maxPhaseY": 2, "campMask": 4, "bullets": [{{Ball}}] }""",
            static t => t.Flying, 3, 3),
        ["Substitute"] = new("""
            { "event": 19, "actionType": 0, "children": [
                { "event": 5, "moveTime": 0, "moveDistance": -3 },
                { "event": 19, "time": 0.1, "actionType": 1 } ] }
            """, static t => MathF.Round(t.role.position.Z, 1), 0f, 0f),
        ["Substitute of an unknown kind"] = new("""{ "event": 19, "actionType": 2 }""", static t => t.LoggedErrors.Any(), false, false),
        ["BulletBacktrace"] = new($$"""
            { "event": 4, "count": 2, "limitId": 7, "limitCount": 2, "bulletInfo": {{Ball}}, "children": [
                { "event": 20, "limitId": 7, "backtraceType": 2, "fixedBackTime": 0.02 } ] }
            """, static t => t.Flying, 0, 0),
        ["Buff"] = new("""{ "event": 21, "actionType": 0, "buffConfId": 1 }""", static t => t.IsGuarded, true, true, Toggle),
        ["Buff that is removed again"] = new("""
            { "event": 21, "actionType": 1, "buffConfId": 1, "children": [ { "event": 21, "time": 0.1, "actionType": 3 } ] }
            """, static t => t.IsGuarded, false, false, Toggle),
        ["Condition"] = new("""
            { "event": 22, "_condition": { "__TYPE_NAME__": "ConditionParams", "Type": 4 }, "children": [ { "event": 17, "ignoreCollision": true } ] }
            """, static t => t.IsPassable, false, false),
        ["Condition that holds"] = new("""
            { "event": 22, "_condition": { "__TYPE_NAME__": "ConditionParams", "Type": 4, "IsNot": true }, "children": [ { "event": 17, "ignoreCollision": true } ] }
            """, static t => t.IsPassable, true, false),
    };

    /// <summary>What can end a cast at the moment when its caster gets a buff from it.</summary>
    private static readonly Dictionary<string, Action<EventTests>> Endings = new()
    {
        // The buff itself stuns the caster.
        ["Stun"] = static _ => { },
        ["Death"] = static t => t.role.Kill(),
        ["Leave"] = static t => Field.RemoveEntity(t.role),
        ["Another cast"] = static t => t.Skills.ImmediateUseSkill(t.Skills.GetSkill(Roll)!, false, 0),
    };

    /// <summary>
    /// The caster stands here and the enemy 3 units further along Z. An area with a radius of 4
    /// therefore reaches the enemy, and one with a radius of 1 does not.
    /// </summary>
    private static readonly Vector3 Place = new(2, 0, 0);

    private readonly EntityRole role;
    private readonly EntityBase enemy;
    /// <summary>
    /// Ids of probe objects made right before a cast. Ids count up, so the first effect of the cast
    /// is lastEffect + 1; this holds as long as nothing else creates an object in between.
    /// </summary>
    private long lastEffect, lastArea, lastBullet;

    public EventTests()
    {
        // Requested first, because the camera cases read the field of view and the shake of this
        // controller.
        CameraSmoothManager.Instance.GetCameraCtrl(CameraMode.Follow);
        role = AddRole(Place);
        enemy = AddMonster(OldSprout, Place + new Vector3(0, 0, 3));
        StepFrames(1);
    }

    /// <summary>
    /// Hands out just the names, so a failure shows which case it was; the test fetches the rest
    /// from Cases.
    /// </summary>
    public static IEnumerable<object[]> Names => Cases.Keys.Select(static name => new object[] { name });

    /// <summary>
    /// Valid while the role is in the field. After it has left, the controller can be null, so the
    /// test of the endings asks role.SkillCtrl with a null check.
    /// </summary>
    private SkillCtrl Skills => role.SkillCtrl!;

    private bool HasEffect => EffectManager.Instance.GetUpdateEffect(lastEffect + 1) is not null;

    /// <summary>
    /// Armor may absorb a hit and leave the health full, so a loss of either counts.
    /// </summary>
    private bool IsHurt => enemy.Hp < enemy.MaxHp || enemy.Armor < enemy.MaxArmor;

    /// <summary>The toggle's buff reduces damage.</summary>
    private bool IsGuarded => role.GetAttrValue(FightAttrId.DmgRedx) > 0;

    /// <summary>
    /// A caster that ignores collisions is put on the IgnoreNPC layer, so its layer tells whether
    /// it can pass others.
    /// </summary>
    private bool IsPassable => role.sceneObject.Layer == GameLayer.GetLayer(GameLayer.IgnoreNPC);

    /// <summary>
    /// Counts the living bullets among the nine ids after the probe, more than any case fires.
    /// Bullets that were called back drop out: BulletBacktrace fires two and expects 0.
    /// </summary>
    private int Flying => Enumerable.Range(1, 9).Count(i => BulletManager.Instance.GetUpdateEffect(lastBullet + i) is not null);

    [Theory]
    [MemberData(nameof(Names))]
    public void An_event_takes_effect_and_the_end_of_the_cast_undoes_what_must_not_outlast_it(string name)
    {
        // Expected values and looks are compared as objects, so their types should agree, as 0.25f
        // for a float. A tuple checks several things at once.
        var (json, look, during, after, skillId) = Cases[name];
        var skill = SetTimeline(skillId, json);
        (lastEffect, lastArea, lastBullet) =
            (EffectManager.Instance.CreateEffect().gid, AOEManager.Instance.CreateAOE().gid,
                BulletManager.Instance.CreateEffect().gid);
        Skills.ImmediateUseSkill(skill, false, 0);
        // Nine frames of a sixtieth of a second are 0.15 s, enough for the child events at 0.1 s.
        // The Move case covers 6 units in a second, so it stands at about 0.9; two frames later it
        // would have passed 1 if the break had not stopped it.
        StepFrames(9, Frame);
        Assert.Equal(during, look(this));
        // The sections of the timeline last 9 seconds, so the cast is surely still running here.
        // Of the two plain Effect cases, the one with canBreak loses its effect now and the other
        // keeps it.
        Skills.Break(0, force: true);
        StepFrames(2, Frame);
        Assert.Equal(after, look(this));
        Assert.Empty(LoggedErrors);
    }

    /// <summary>
    /// Pairs each ending with a buff at the very start of the cast and with one after 0.05 s, when
    /// the cast is already being updated frame by frame.
    /// </summary>
    public static IEnumerable<object[]> NamesOfEndings =>
        Endings.Keys.SelectMany(static name => new object[][] { [name, 0f], [name, 0.05f] });

    /// <summary>The cast gives its caster a buff, at once or a few frames later, and ends at that moment.</summary>
    [Theory]
    [MemberData(nameof(NamesOfEndings))]
    public void No_event_runs_after_the_buff_of_a_cast_has_ended_the_cast(string name, float time)
    {
        // For "Stun" the buff must end the cast by itself, so it comes from Stomp. The other
        // endings are carried out by the handler below and need a buff that does not interfere.
        var (skillId, section) = name == "Stun" ? (Stomp, 1) : (LanternRain, 2);
        BuffManager.Instance.GetSkillBuff(Stun)!.Odd = 10000;
        // Action 77 marks what must not run: a child of the buff event, an event due at the same
        // time but listed after it, and a later one. The time is written with the invariant
        // culture because JSON needs a decimal point.
        var skill = SetTimeline(skillId, $$"""
            { "event": 21, "time": {{time.ToString(CultureInfo.InvariantCulture)}}, "buffConfId": {{section}}, "children": [ { "event": 0, "action": 77 } ] },
            { "event": 0, "action": 77, "time": {{time.ToString(CultureInfo.InvariantCulture)}} }, { "event": 0, "action": 77, "time": 0.1 }
            """);
        // Dash is not cast here. Its cooldown serves as a clock that shows whether the caster's
        // skills are still updated once a frame.
        var other = Skills.GetSkill(Dash)!;
        other.ChangeCDTick(9);
        var (ends, acted, cooldown) = (0, false, 0f);
        role.BuffCtrl!.AttachBuffer += _ =>
        {
            cooldown = other.CD;
            // The counter lets the ending run once, even if it brings about a further buff.
            if (ends++ == 0) Endings[name](this);
        };
        Skills.ImmediateUseSkill(skill, false, 0);
        // Twelve frames are 0.2 s and go past the last event at 0.1 s. The state is read before
        // each step, so an action set by the cast call itself is noticed too.
        for (var i = 0; i < 12; i++)
        {
            acted |= role.GetAnimatorState() == 77;
            StepFrames(1, Frame);
        }
        // The first value proves that the buff arrived; without it the test would pass although
        // nothing had ended the cast.
        Assert.Equal((false, false), (ends == 0, acted));
        Assert.NotSame(skill, role.SkillCtrl?.GetCurrentSkill());
        // The cooldown must have lost exactly twelve frames, 9 - 0.2 = 8.8, so the end of the cast
        // neither skips nor doubles an update. For a caster that left, it stays as it was at that
        // moment.
        Assert.Equal(name == "Leave" ? cooldown : 9 - 12 * Frame, other.CD, 0.001f);
        Assert.Empty(LoggedErrors);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0.5f)]
    public void Hits_dashes_and_projectiles_follow_the_time_scale_of_the_caster(float timeScale)
    {
        var skill = SetTimeline(Dash, """
            { "event": 5, "moveTime": 1, "moveDistance": -8, "movePower": 1 },
            { "event": 4, "count": 1, "bulletInfo": { "lifetime": 9, "relaPoint": [0, 1, 0], "effectEventTrajectory": { "trackTime": 1, "distance": 8 } } },
            { "event": 3, "time": 0.3, "maxRadius": 9, "maxPhaseY": 2, "hitTimes": 1, "ConfigIds": [1] }
            """);
        role.SetTimeSacle(timeScale, 9, isLock: false, isForce: true);
        StepFrames(1, Frame);
        lastBullet = BulletManager.Instance.CreateEffect().gid;
        Skills.ImmediateUseSkill(skill, false, 0);
        // Half a second. At full scale the dash and the bullet have each covered 4 of their 8
        // units, and the hit at 0.3 s has landed. At half scale only 0.25 s have passed for the
        // caster, which makes 2 units and no hit yet.
        StepFrames(30, Frame);
        Assert.Equal(-4 * timeScale, role.position.Z, 0.3f);
        Assert.Equal(4 * timeScale, BulletManager.Instance.GetUpdateEffect(lastBullet + 1)!.position.Z, 0.3f);
        Assert.Equal(timeScale == 1, IsHurt);
    }

    [Fact]
    public void An_area_whose_owner_has_left_gives_no_buff_for_the_entity_that_reuses_the_object()
    {
        SetTimeline(LanternRain, """{ "event": 7, "duration": 9, "range": 4, "configId": 2 }""");
        var owner = AddPlayer(5, isEnemy: false, new Vector3(-9, 0, 0));
        owner.SkillCtrl!.ImmediateUseSkill(owner.SkillCtrl.GetSkill(LanternRain)!, false, 0);
        // The owner goes right after the cast, while its area stays behind.
        Field.RemoveEntity(owner);
        StepFrames(2, Frame);
        // The new player gets the very object of the old owner. An area that held on to the object
        // alone would take player 6 for its owner.
        Assert.Same(owner, AddPlayer(6, isEnemy: false, new Vector3(0, 0, 9)));
        // Moves the role into the area, so distance can't be the reason for the missing buff.
        role.position = new Vector3(-9, 0, 0);
        StepFrames(6, Frame);
        Assert.Equal((1, 0), (CountOf(EntityType.SceneBuff), role.GetAttrValue(FightAttrId.DmgAddx)));
        Assert.Empty(LoggedErrors);
    }

    /// <summary>The fight may end during the cast, and the cast may begin under a camera that can't be restored.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_end_of_a_cast_restores_the_usual_camera(bool fightEnds)
    {
        var camera = CameraSmoothManager.Instance;
        var usual = camera.cameraCtrlFollow.FOV;
        var skill = SetTimeline(Dash, Cases["Camera"].Json);
        for (var i = 0; i < 2; i++)
        {
            Skills.ImmediateUseSkill(skill, false, 0);
            // The view changes within the cast call, before a frame is stepped.
            Assert.Equal(33, camera.cameraCtrlFollow.FOV);
            if (fightEnds) break;
            Skills.Break(0, force: true);
            Assert.Equal(usual, camera.cameraCtrlFollow.FOV);
            // The second round begins under this mode, so that cast finds another camera active
            // than the one it changes. Its end must still leave the follow camera with the usual
            // field of view.
            camera.SetTestMode(CameraMode.FocusKill);
        }
        // Here the cast is never broken; removing its caster has to restore the camera.
        if (fightEnds) EntityManager.Instance.DisposeAllEntity();
        StepFrames(2, Frame);
        Assert.Equal(usual, camera.cameraCtrlFollow.FOV);
    }

    /// <summary>
    /// A boss with a view of its own may come or die during a cast, and the chapter may choose another view, too.
    /// </summary>
    [Fact]
    public void The_end_of_a_cast_keeps_a_view_that_the_scene_has_set_meanwhile()
    {
        const float wide = 70;
        var skill = SetTimeline(Dash, Cases["Camera"].Json);
        Skills.ImmediateUseSkill(skill, false, 0);
        // The same values as in the Camera case, except for the eighth, the field of view.
        // Restoring the one from before the cast would overwrite this newer choice.
        Field.SetCameraFollow([1, 1, 1, 1, 1, 1, 0, wide, 10, 36, 0, 2, 5, 3, 3, 3]);
        Skills.Break(0, force: true);
        Assert.Equal(wide, CameraSmoothManager.Instance.cameraCtrlFollow.FOV);
    }

    [Fact]
    public void An_area_of_an_unknown_skill_level_appears_but_gives_no_buff()
    {
        // Added directly and not by a cast, so that its entry for the skill can name level 99. It
        // lies where the role stands, which leaves the level as the reason for the missing buff.
        Field.AddEntity(new EntityData
        {
            entityType = EntityType.SceneBuff,
            ownerId = role.gid,
            bornPos = Place,
            boxSize = new Vector3(4),
            lifeTime = 9000,
            thing = ["2", "0"],
            display = Constants.SceneBuffDisplay,
            skill = new Dictionary<int, int> { [LanternRain] = 99 },
        });
        StepFrames(6, Frame);
        Assert.Equal((1, 0), (CountOf(EntityType.SceneBuff), role.GetAttrValue(FightAttrId.DmgAddx)));
        Assert.Empty(LoggedErrors);
    }

    /// <summary>There the server sends buffs, areas and summoned monsters.</summary>
    [Theory]
    [InlineData(Toggle)]
    [InlineData(LanternRain)]
    [InlineData(CallFox)]
    [InlineData(1105)]
    public void In_a_fight_run_by_the_server_a_cast_creates_no_buffs_areas_or_monsters(int skillId)
    {
        // Marks the caster as one whose fight is synchronized with the server.
        role.entityData.isNeedSync = true;
        var buffs = 0;
        role.BuffCtrl!.AttachBuffer += _ => buffs++;
        // The skills keep their own timelines in this test, and each combo is cast in turn, since
        // any of them might hold an event that creates something.
        for (var combo = 0; combo < Skills.GetSkill(skillId)!.skillInfo.skillEvents.Count; combo++)
        {
            Skills.SyncUseSkill(skillId, 1, enemy.gid, null, false, combo);
            StepSeconds(1);
        }
        StepSeconds(2);
        // The one monster is the enemy from the constructor, so CallFox has added none.
        Assert.Equal((0, 1, 0, false),
            (buffs, CountOf(EntityType.Monster), CountOf(EntityType.SceneBuff), role.IsSkillExecuting()));
        Assert.Empty(LoggedErrors);
    }

    /// <summary>Nothing pulls the caster down after the leap.</summary>
    [Fact]
    public void A_leap_behind_a_target_in_the_air_ends_on_the_ground()
    {
        SetTimeline(Dash, """
            { "event": 5, "moveDirType": 5, "moveTime": 0.1, "relativePosition": [0, 0, 3], "movePower": 1, "ignoreCollision": true }
            """);
        // The enemy now hangs at (2, 4, 3). Three units behind it is (2, 4, 6), and the caster
        // must end below that point, at height 0.
        enemy.position += new Vector3(0, 4, 0);
        Skills.SyncUseSkill(Dash, 1, enemy.gid, null, false, 0);
        StepSeconds(1);
        Assert.Equal(0, Vector3.Distance(new Vector3(2, 0, 6), role.position), 0.05f);
    }

    [Theory]
    [InlineData("story")]
    [InlineData("stun")]
    [InlineData("death")]
    [InlineData("stun before the way down")]
    [InlineData("another cast")]
    public void A_leap_that_is_interrupted_in_the_air_ends_on_the_ground(string cause)
    {
        var place = role.position;
        // The leap rises from (2, 0, 0) to (4, 5, 0) in 0.4 s.
        Skills.ImmediateUseSkill(SetTimeline(Dash, """
            { "event": 5, "useAbsolutePosition": true, "absolutePosition": [4, 5, 0], "moveTime": 0.4, "movePower": 1 }
            """), false, 0);
        // After 0.2 s the caster is halfway up; after 0.5 s the move is over and it is at the top.
        // The range for the height allows for both.
        StepSeconds(cause == "stun before the way down" ? 0.5f : 0.2f);
        Assert.InRange(role.position.Y, 2, 5.1f);
        switch (cause)
        {
            case "story":
                // Hides the entities for a second in the middle of the leap, and the caster has to
                // come down once they are back.
                EntityManager.Instance.EntityTransformParent.Active = false;
                StepSeconds(1);
                EntityManager.Instance.EntityTransformParent.Active = true;
                break;
            case "death": role.Kill(); break;
            case "another cast":
                Skills.ImmediateUseSkill(SetTimeline(LanternRain, """{ "event": 0, "action": 21 }"""), false, 0);
                break;
            // Serves both rows with a stun, which differ in the moment at which it comes.
            default:
                BuffManager.Instance.GetSkillBuff(Stun)!.Odd = 10000;
                BufferProcesser.AddBuffer(enemy, null, role, Stun, 0);
                break;
        }
        StepSeconds(1);
        Assert.Equal(0, role.position.Y, 0.05f);
        // The caster lands below the place it had reached: it is neither put back to its start at
        // 2 nor carried past the goal at 4.
        Assert.InRange(role.position.X, place.X + 0.5f, 4.1f);
    }

    [Fact]
    public void An_area_that_takes_the_place_of_another_one_gives_its_buff_too()
    {
        var skill = SetTimeline(LanternRain,
            """{ "event": 7, "duration": 9, "range": 4, "configId": 2, "limitId": 7, "limitCount": 1 }""");
        // The limit of 1 makes the second area push out the first. The buff must be there after
        // both rounds, so the removal of the old area may not take away what the new one gives.
        for (var i = 0; i < 2; i++)
        {
            Skills.ImmediateUseSkill(skill, false, 0);
            StepFrames(6, Frame);
            Assert.Equal((1, true), (CountOf(EntityType.SceneBuff), role.GetAttrValue(FightAttrId.DmgAddx) > 0));
        }
    }

    [Fact]
    public void An_area_gives_its_buff_also_after_the_end_of_an_overlapping_one_and_after_a_revival()
    {
        var skill = SetTimeline(LanternRain, """{ "event": 7, "duration": 1, "range": 4, "configId": 2 }""");
        // The areas begin at 0 and 0.6 s and last a second each. At 1.2 s the first is gone and
        // the second still has 0.4 s left, so its buff has to survive the end of the first.
        for (var i = 0; i < 2; i++)
        {
            Skills.ImmediateUseSkill(skill, false, 0);
            StepSeconds(0.6f);
        }
        Assert.Equal((1, true), (CountOf(EntityType.SceneBuff), role.GetAttrValue(FightAttrId.DmgAddx) > 0));
        role.Kill();
        role.Rebirth(100);
        // Checked without stepping a frame: the revival itself must bring the buff back.
        Assert.True(role.GetAttrValue(FightAttrId.DmgAddx) > 0);
    }

    [Fact]
    public void An_area_gives_no_buff_to_an_entity_that_left_the_scene_in_it_and_revives_elsewhere()
    {
        Skills.ImmediateUseSkill(
            SetTimeline(LanternRain, """{ "event": 7, "duration": 9, "range": 4, "configId": 2 }"""), false, 0);
        var friend = AddPlayer(5, isEnemy: false, role.position);
        StepFrames(6, Frame);
        Assert.True(friend.GetAttrValue(FightAttrId.DmgAddx) > 0);
        Field.RemoveEntity(friend);
        StepFrames(2, Frame);
        // Comes back with the same id but 11 units from the area, so a record of who was inside
        // must not outlive the friend's departure.
        friend = AddPlayer(5, isEnemy: false, new Vector3(-9, 0, 0));
        friend.Kill();
        friend.Rebirth(100);
        Assert.Equal(0, friend.GetAttrValue(FightAttrId.DmgAddx));
    }

    [Fact]
    public void An_area_that_ends_while_it_gives_its_buff_takes_the_buff_back()
    {
        // Kills the area from within the handler, while it is still handing out the buff. The buff
        // is then attached after its giver has ended, and must be taken back all the same.
        role.BuffCtrl!.AttachBuffer += static _ => EntityManager.Instance.GetAllEntity()
            .Find(static entity => entity.entityType == EntityType.SceneBuff)!.Kill();
        Skills.ImmediateUseSkill(
            SetTimeline(LanternRain, """{ "event": 7, "duration": 9, "range": 4, "configId": 2 }"""), false, 0);
        StepFrames(6, Frame);
        Assert.Equal((0, 0), (CountOf(EntityType.SceneBuff), role.GetAttrValue(FightAttrId.DmgAddx)));
    }

    /// <summary>
    /// The role leaves the range of 4 by moving 11 units away, then returns. The checks before the
    /// last wait take 18 frames, 0.3 s, so the area is still alive for them and over after one more
    /// second.
    /// </summary>
    [Fact]
    public void An_area_gives_its_buff_only_inside_it_and_only_while_it_lasts()
    {
        Skills.ImmediateUseSkill(
            SetTimeline(LanternRain, """{ "event": 7, "duration": 1, "range": 4, "configId": 2 }"""), false, 0);
        AssertHasBuff(true);
        role.position = new Vector3(-9, 0, 0);
        AssertHasBuff(false);
        role.position = Place;
        AssertHasBuff(true);
        StepSeconds(1);
        AssertHasBuff(false);
        Assert.Equal(0, CountOf(EntityType.SceneBuff));

        void AssertHasBuff(bool hasBuff)
        {
            // The area doesn't react to a move at once, so a few frames pass before the look.
            StepFrames(6, Frame);
            Assert.Equal(hasBuff, role.GetAttrValue(FightAttrId.DmgAddx) > 0);
        }
    }

    [Fact]
    public void A_buff_on_the_ground_waits_for_a_living_fighter()
    {
        // The dead role lies right on the spot where the pickup appears, and the pickup must not
        // be used up by it.
        role.Kill();
        var pickup = Field.AddEntity(new EntityData
        {
            entityType = EntityType.Buff,
            bornPos = Place,
            boxSize = new Vector3(2),
            thing = ["1003001"],
            display = Constants.SceneBuffDisplay,
        })!;
        StepFrames(6, Frame);
        Assert.False(pickup.IsDead);
        role.Rebirth(100);
        // Moves off and comes back, so that the living role enters the pickup anew.
        role.position = new Vector3(-9, 0, 0);
        StepFrames(6, Frame);
        role.position = Place;
        StepFrames(6, Frame);
        Assert.Equal((true, true), (pickup.IsDead, IsGuarded));
    }

    /// <summary>Scripts hear of the end of the path while the event is still taking effect.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_script_that_answers_the_end_of_a_path_finds_its_caster_held_by_the_cast(bool walksOn)
    {
        // One flat field from -30 to 30 without neighbors, enough ground for a path to the goal.
        new SceneObject("Ways").Add<NavGround>().Mesh = new NavMesh([new NavField(-30, -30, 30, 30, 0, 0, 0, 0)], [[]]);
        var goal = new Vector3(20, 0, 0);
        // The handler runs inside the cast call: the event's ban on moving ends the path, and the
        // answer comes before the event is done.
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, (name, _, _, _) =>
        {
            if (name != CoreEvent.ENTITY_ROLE_END_PATH) return;
            if (walksOn) role.PathTo(goal, null, false);
            else Skills.Break(0, force: true);
        });
        Assert.True(role.PathTo(goal, null, false));
        Skills.ImmediateUseSkill(SetTimeline(Dash, """{ "event": 16, "isMoveSilence": true, "isSuperArmor": true }"""), false, 0);
        // With a new path request the cast goes on, still holds its caster and starts no walk.
        // With a break, neither the ban on moving nor the super armor may be left over from the
        // half-finished event.
        Assert.Equal((walksOn, !walksOn, walksOn, false),
            (role.IsSkillExecuting(), Skills.CanMove(), role.IsSuperArmor, role.isPathing));
    }

    /// <summary>
    /// The type's number is turned into a bit, because the query takes a mask of types.
    /// </summary>
    private static int CountOf(EntityType type) =>
        EntityManager.Instance.GetUpdateEntity(1 << (int)type, EntityCampMask.All, EntityPowerMask.All, 0, 0).Count;

    /// <summary>Gives a skill another timeline: one combo, whose wind-up holds the given events.</summary>
    private Skill SetTimeline(int skillId, string json)
    {
        // Writes "times": 1 in front of each event key, nested children included, so the cases can
        // leave it out. The last three sections start at 9 seconds and keep the cast running until
        // a test ends it.
        var text = $$"""
            { "combos": [ { "event": 100, "times": 1, "children": [
                { "event": 101, "times": 1, "children": [ {{json.Replace("\"event\"", "\"times\": 1, \"event\"", StringComparison.Ordinal)}} ] },
                { "event": 101, "times": 1, "time": 9, "logicStateType": 1 },
                { "event": 101, "times": 1, "time": 9, "logicStateType": 2 },
                { "event": 101, "times": 1, "time": 9, "logicStateType": 3 } ] } ] }
            """;
        var info = new SkillInfo();
        info.FromJsonNode(new JsonNode(Json.Deserialize(text)));
        // Replaces the events in the shared configuration, so other fighters that cast this skill
        // get them too. The returned skill is the role's own.
        SkillCfgMgr.Instance.GetSkillInfo(skillId)!.skillEvents = info.skillEvents;
        return Skills.GetSkill(skillId)!;
    }

    /// <summary>
    /// SkillId matters where an event draws on data of its skill, as Summon, SceneBuff and Buff do.
    /// </summary>
    private sealed record Case(string Json, Func<EventTests, object> Look, object During, object After, int SkillId = Dash);
}
