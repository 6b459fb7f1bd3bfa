/*
 * Plays one client through the guild ground, the treasures, the fields and the free-for-all, and
 * checks that the scripts of these places answer the hero. The test runs inside Play, changes
 * places with GoTo, meets people with Touch and takes pictures with Look. The order counts: the
 * seeker has to be touched before OpenChest can find a chest, and FightRival starts in scene 1006
 * and must end there again. People are found by name through FindPerson, while TryPlates and
 * FightRival also steer the client through its Lua state.
 */
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    [Fact]
    public void A_player_visits_the_places_with_rules_of_their_own()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            TryPlates();
            GoTo("帮会驻地", 1003);
            Look("places-guild");
            GoTo("宝地", 1004);
            Look("places-treasures");
            Touch("寻宝客", "点开宝箱");
            OpenChest();
            GoTo("灵田", 1005);
            Touch("偷吃灵草的竹墩", "被你撵跑了");
            Look("places-fields");
            GoTo("大乱斗", 1006);
            var stump = FindPerson("巡场竹墩");
            var place = stump.position;
            Player.AwaitUnseen(() => Vector3.Distance(stump.position, place) > 1, "the patrol");
            // FindPerson gave the first stump with this name and FindLast gives the last, so the
            // check compares two of them. With a single stump on the field the distance would be 0
            // and the check would fail.
            var other = EntityManager.Instance.GetAllEntity().FindLast(static entity => entity.name == "巡场竹墩")!;
            Assert.True(Vector3.Distance(stump.position, other.position) > 1, "the stumps walk inside each other");
            Look("places-royale");
            Touch("巡场竹墩", "竹墩愣住了");
            Look("places-royale-touched");
            FightRival("独行客");
            ClimbTower();
            MeetGuild();
            FightLion();
            HuntDragon();
        });
    }

    /// <summary>What scripts can hang over people's heads.</summary>
    private static void TryPlates()
    {
        // The scripts below write to the people 1 and 2, so both must be born first. A person that
        // is still null does not match the pattern and counts as not yet there.
        Player.Await(static () => Array.TrueForAll([1, 2],
            static id => ScenesManager.Instance.GetNpcEntityByConfigId(id) is { isBorn: true }), "the people");
        // Only people near the hero have plates to write on.
        Hero.position = ScenesManager.Instance.GetNpcEntityByConfigId(1)!.position + new Vector3(1.5f, 0, -2);
        Pass(0.5f);
        // The hero is named by his gid, the two people by the ids awaited above: a countdown from
        // 90 for person 1 and a slider at 0.4 for person 2.
        LuaScrManager.Instance.GetMainState()!.Run("""
            local scenes = ScenesManager.Instance
            scenes:EntitySay(scenes.entityRole.gid, '灯会就要开始了！')
            scenes:SetCountTime(1, 90, 'mm:ss')
            scenes:ShowSlider(2, 0.4, '正在煮茶')
            """u8, "tour");
        Look("places-plates");
        var teller = FindPerson("说书人");
        Hero.position = teller.position + new Vector3(1, 0, -1);
        LuaScrManager.Instance.GetMainState()!.Run("""
            local people = SceneDynamicEntityManager.Instance
            people:Say(3, 1, '话说那石狮子……')
            people:SetAnimatorState(3, 1, 11)
            """u8, "tour");
        Look("places-story");
    }

    /// <summary>
    /// Chooses the place by the label on its button. Single demands that the name is on exactly one
    /// text in the whole world, and the press goes to the label's parent.
    /// </summary>
    private static void GoTo(string name, int scene)
    {
        Player.Press("MainPanel/Buttons/BtnPlaces");
        Player.Await("PlacesPanel");
        Player.Press(World.FindAll<UiText>().Single(text => text.Text == name).Object.Parent!);
        // The scene's number alone is not enough: the hero has arrived when loading is over,
        // neither loading panel is left, the main panel is back and the hero is born. Otherwise
        // the next step could act while the place is still being built.
        Player.AwaitUnseen(() => !ScenesManager.Instance.IsLoading && ScenesManager.Instance.GetCurrentSceneID() == scene
            && (World.Find("LoadingPanel") ?? World.Find("FightLoadingPanel")) is null
            && World.Find("MainPanel") is not null && Hero.isBorn, name);
    }

    /// <summary>Takes a picture a moment later.</summary>
    private static void Look(string picture)
    {
        Pass(0.5f);
        SceneHost.Picture(picture);
    }

    /// <summary>
    /// The condition stores its find in the captured variable, so the person seen by the last check
    /// is the one returned. Of several people with one name it is the first in the list.
    /// </summary>
    private static EntityBase FindPerson(string name)
    {
        EntityBase? found = null;
        Player.AwaitUnseen(() => (found = EntityManager.Instance.GetAllEntity().Find(entity => entity.name == name)) is not null,
            name);
        return found!;
    }

    /// <summary>A click on a rival of the free-for-all leads into a fight, and the fight back to the same place.</summary>
    private static void FightRival(string name)
    {
        // Kept from before the fight, because the last check compares the hero's position with it.
        var place = Hero.position;
        var rival = FindPerson(name).gid;
        // The rival's head panel is asked for by an event with his gid, which needs no tap on a
        // figure.
        CoreDispatcher.DispatchToLua(CoreEvent.C2L_WINDOW_EVENT_SHOW_WINDOW, ModulePanelID.MAIN_ROLE_OTHER_HEAD, rival);
        Look("places-royale-rival");
        Player.Press(World.FindAll<UiText>().Single(static text => text.Text == "过招").Object.Parent!);
        AwaitFight(SubSceneType.None);
        Assert.Contains(EntityManager.Instance.GetAllEntity(), entity => entity.name == name);
        // The fight is left by script instead of being fought to its end.
        LuaScrManager.Instance.GetMainState()!.Run("require('fight.Fight').leave()"u8, "tour");
        AwaitReturn();
        Assert.Equal((1006, true), (ScenesManager.Instance.GetCurrentSceneID(), Vector3.Distance(Hero.position, place) < 0.5f));
    }

    /// <summary>The chest hangs over the player that the hero ran into.</summary>
    private static void OpenChest()
    {
        // Looks the chest up anew at each call and gives null while there is none. Two buttons
        // under a parent named 1200 would make SingleOrDefault throw.
        static SceneObject? Chest() =>
            World.FindAll<UiButton>().SingleOrDefault(static button => button.Object.Parent!.Name == "1200")?.Object;
        // A missing chest makes the comparison with null false, so this waits both for the chest
        // and for its Z to fall below 1.
        Player.Await(static () => Chest()?.LocalPosition.Z < 1, "the chest");
        Look("places-chest");
        Player.Press(Chest()!);
        Player.Await(static () => World.FindAll<UiText>().Any(static text => text.Text.StartsWith("宝箱打开了")), "the open chest");
        Player.Await(static () => World.FindAll<UiText>().Any(static text => text.Text == "得到青龙偃月 ×1"), "what was in it");
        Look("places-chest-open");
    }

    /// <summary>Puts the hero where a person stands, and waits for the words with which scripts answer.</summary>
    private static void Touch(string name, string words)
    {
        var person = FindPerson(name);
        Player.AwaitUnseen(() =>
        {
            // Set again at each check, because a person on patrol walks on and a single jump could
            // miss him.
            ScenesManager.Instance.entityRole!.position = person.position;
            return World.FindAll<UiText>().Any(text => text.Text.Contains(words));
        }, words);
    }
}
