/*
 * Leads the hero to each place with GoTo, starts the fight there by a step or by an answer in a
 * talk, and brings it to an end by force: enemies or hero are killed, or a script call stands in
 * for the server. AwaitFight must come before anything touches the fight, and LeaveResult or
 * AwaitReturn before the next walk, because scenes load over many frames. TalkTo, KillAll and the
 * waiting methods are shared by these visits.
 */
using Tours.Scenes;

namespace Tours;

/// <summary>Places that lead into fights: the tower, the guild war, the lion and the dragon hunt.</summary>
public sealed partial class ClientTour
{
    /// <summary>
    /// Ids of the people that TalkTo walks to. The lion's also appears as boss_npc_id in FightLion,
    /// and the ghost's is the first of the three beasts in HuntDragon.
    /// </summary>
    private const int FlagBearer = 32, LionKing = 33, Warden = 34, LanternGhost = 36;

    /// <summary>The same stone leads to every floor, once the floor below is won.</summary>
    private static void ClimbTower()
    {
        GoTo("试炼塔", 1007);
        AwaitWords("石台通向第一层");
        Look("places-tower");
        // Standing here is enough to start the fight; no button is pressed and no answer given.
        Hero.position = new Vector3(0, 0, 4);
        AwaitFight(SubSceneType.ShiLianTower);
        // The pets may join later than the scene, so the picture and the kill wait until two of
        // them are there and no longer held back.
        Player.AwaitUnseen(static () => EntityManager.Instance.GetAllEntity()
            .Count(static entity => entity is EntityRobot { entityData.ai_type: 2 } pet && !pet.GetAwait()) == 2, "both pets");
        KillAll("places-tower-floor");
        LeaveResult("得胜", "places-tower-won");
        AwaitWords("石台通向第二层");
        // The next floor starts from the same scene, and only the words at the stone have changed.
        Assert.Equal(1007, ScenesManager.Instance.GetCurrentSceneID());
    }

    private static void MeetGuild()
    {
        GoTo("帮战前线", 1008);
        Hero.position = new Vector3(1, 0, -1);
        AwaitWords("敌帮逼近");
        Look("places-front");
        TalkTo(FlagBearer, "应战");
        AwaitFight(SubSceneType.None);
        Look("places-front-fight");
        // The player cannot leave this fight before its end, but a script can.
        LuaScrManager.Instance.GetMainState()!.Run("require('fight.Fight').leave()"u8, "tour");
        AwaitReturn();
    }

    /// <summary>All players share the lion, so the server keeps its health.</summary>
    private static void FightLion()
    {
        GoTo("狮王岭", 1009);
        Look("places-lion");
        MeetLion();
        Player.Press("UIFight/SkillButtons/Auto/btnAuto");
        // The text must be a bare number: a unit or a separator in it would make int.Parse throw.
        Player.AwaitUnseen(static () => World.Find("HarmPanel/TxtHarm") is { } harm && int.Parse(Player.TextOf(harm)) > 1000,
            "the harm done");
        Look("places-lion-fight");
        Hero.SetHp(int.MinValue, isMakeDead: true);
        Player.AwaitUnseen(static () => !Hero.IsDead, "the hero's second life");
        Look("places-lion-again");
        // The time ends; the hero who falls after that stays down.
        Hear("m_fight_result_toc", "victory_camp = 1, self_camp = 1");
        // The same blow as before, but now no second life may follow within five seconds.
        Hero.SetHp(int.MinValue, isMakeDead: true);
        Pass(5);
        Assert.True(Hero.IsDead);
        LeaveResult("时辰到", "places-lion-time");
        AwaitReturn();

        // A second fight is needed, since the first has already ended by time.
        MeetLion();
        // All players together have beaten the lion.
        Hear("m_world_boss_hp_sync_toc", "boss_npc_id = 33, boss_hp = 0, boss_max_hp = 60000");
        LeaveResult("得胜", "places-lion-won");
        AwaitReturn();
    }

    /// <summary>Tells the scripts a message as if the server had sent it.</summary>
    private static void Hear(string message, string fields) => LuaScrManager.Instance.GetMainState()!.Run(
        System.Text.Encoding.UTF8.GetBytes($"require('base.Events').send('{message}', {{ {fields} }})"), "tour");

    /// <summary>
    /// Returns once a monster is born, because the scene can be ready before the lion is in it.
    /// </summary>
    private static void MeetLion()
    {
        TalkTo(LionKing, "动手");
        AwaitFight(SubSceneType.None);
        Player.AwaitUnseen(static () => EntityManager.Instance.GetAllEntity()
            .Exists(static entity => entity is EntityMonster { isBorn: true }), "the lion");
    }

    private static void HuntDragon()
    {
        GoTo("锁龙井", 1010);
        TalkTo(Warden, "加一道锁");
        AwaitWords("锁链 2/4");
        Look("places-well");
        GoTo("猎龙营", SceneId.DragonSafe);
        // A beast whose plate or health bar is missing makes the check false, so the wait goes on
        // until all three show one.
        Player.AwaitUnseen(static () => Array.TrueForAll([36, 37, 38], static beast =>
        {
            var plate = Hud.Find(ScenesManager.Instance.GetNpcEntityByConfigId(beast)?.hudPoint);
            return plate?.GetHudElement(HUD_UPDATE_ELEMENT.MONSTER_HP) is not null;
        }), "what the beasts have left");
        Look("places-camp");
        TalkTo(LanternGhost, "讨伐");
        AwaitFight(SubSceneType.DragonFight);
        Player.AwaitUnseen(static () =>
        {
            var hunters = EntityManager.Instance.GetAllEntity().FindAll(static entity => entity is EntityDragonRobot);
            return hunters.Count == 3 && hunters.Exists(static hunter => hunter.isPathing);
        }, "the other hunters on their ways");
        KillAll("places-lair");
        LeaveResult("得胜", "places-lair-won");
        // This fight leads back to the camp it was entered from, not to the town.
        Assert.True(ScenesManager.Instance.IsInDragonSafe);
        Look("places-camp-after");
    }

    private static void AwaitWords(string words) =>
        Player.AwaitUnseen(() => World.FindAll<UiText>().Any(text => text.Text.Contains(words)), words);

    /// <summary>
    /// Also checks the kind of fight, which the overload without a parameter leaves open.
    /// </summary>
    private static void AwaitFight(SubSceneType kind) =>
        Player.AwaitUnseen(() => ScenesManager.Instance is { IsLoading: false, currentScene: SceneFight } scenes
            && scenes.currSubSceneType == kind, $"the fight {kind}");

    private static void TalkTo(int person, string answer)
    {
        MoveManager.RoleMoveToNPCAndClick(person);
        Player.AwaitUnseen(static () => World.Find("TalkPanel") is not null, "the talk");
        // The text sits inside its button, so the parent is pressed. Single fails if the answer is
        // missing or shown twice.
        Player.Press(World.FindAll<UiText>().Single(text => text.Text == answer).Object.Parent!);
    }

    /// <summary>
    /// Stricter than the wait in LeaveResult: the hero must be born and the fight's own loading
    /// panel gone too, so that the next walk can start.
    /// </summary>
    private static void AwaitReturn() =>
        Player.AwaitUnseen(static () => ScenesManager.Instance is { IsInCity: true, entityRole.isBorn: true }
            && World.Find("MainPanel") is not null
            && (World.Find("LoadingPanel") ?? World.Find("FightLoadingPanel")) is null, "the way back");

    /// <summary>Takes a picture of the enemies, then kills them until the fight is won.</summary>
    private static void KillAll(string picture)
    {
        var enemies = new List<EntityBase>();
        Player.AwaitUnseen(() =>
        {
            enemies = EntityManager.Instance.GetAllEntity().FindAll(static entity =>
                entity is EntityMonster { isBorn: true, IsDead: false, camp: EntityCampMask.Enemy });
            return enemies.Count > 0;
        }, "the enemies");
        Look(picture);
        // The list from the first wait is used again at each check, so an enemy born later is not
        // struck.
        Player.AwaitUnseen(() =>
        {
            foreach (var enemy in enemies) enemy.SetHp(int.MinValue, isMakeDead: true);
            return World.Find("ResultPanel") is not null;
        }, "the result");
    }
}
