/*
 * Leads the hero by taps, orders and keys: to people in the first town, through the portal to the
 * boatman, and off again on an order that a key breaks. The steps build on each other, since
 * GoToBoatman ends in the other town with the talk panel closed and ChangeAi starts there. Local
 * finds people by id in the current scene, and Click turns an entity's place into a tap on the
 * screen.
 */
using SampleServer;
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    private const int OilJar = 7, Boatman = 21;
    private const int OtherTown = 1002;
    private const long Stranger = 77;

    private static EntityRole Hero => EntityManager.Instance.EntityRole!;

    [Fact]
    public void A_player_clicks_people_and_is_led_to_the_other_town()
    {
        Play(static server =>
        {
            LogIn();
            // The stranger is sent while the town still loads, so he must outlast the loading to
            // be found in ClickPeople.
            Player.Await(static () => ScenesManager.Instance.IsLoading, "the way to the town");
            SendNewcomer(server, Stranger);
            AwaitTown();
            ClickPeople(server);
            GoToBoatman();
            ChangeAi();
        });
    }

    private static void ClickPeople(GameServer server)
    {
        Player.Await("77");
        Click(EntityManager.Instance.GetUpdateEntity(Stranger)!);
        Player.Await("OtherPanel");
        SceneHost.Picture("ways-stranger", 5);

        // Walking away closes the panel about a person.
        Click(Local(OilJar));
        Player.Await(static () => World.Find("OtherPanel") is null, "the end of the panel");
        Player.AwaitUnseen(() => server.Journal.Any(static m => m.Id == 3105), "the oil");

        // This order only walks, to a spot 5 units from the mayor; the talk has to come from the
        // tap below.
        MoveManager.RoleMoveToPos(ScenesManager.Instance.GetCurrentSceneID(), Local(Mayor).position - new Vector3(0, 0, 5), null);
        Player.AwaitUnseen(static () => !Hero.isPathing, "the way to the mayor");
        // The camera still has to catch up with the hero.
        Pass(1);
        Click(Local(Mayor));
        Player.AwaitUnseen(static () => World.Find("TalkPanel") is not null, "the mayor's words");
        SceneHost.Picture("ways-mayor", 5);
    }

    /// <summary>One order leads through the portal and on to the boatman.</summary>
    private static void GoToBoatman()
    {
        MoveManager.RoleMoveToNPCAndClick(Boatman);
        SceneHost.Picture("ways-portal", 20);
        Player.AwaitUnseen(static () => World.Find("TalkPanel") is not null, "the boatman's words");
        SceneHost.Picture("ways-boatman", 20);
        // The talk panel opened after a single order, so the change of scene must have happened on
        // the way.
        Assert.Equal(OtherTown, ScenesManager.Instance.GetCurrentSceneID());
        Player.Press("TalkPanel/Box/BtnClose");
    }

    /// <summary>A step by the keys on the way ends the order for good.</summary>
    private static void ChangeAi()
    {
        // The mayor lives in the first town, so this order would lead back through the portal if
        // nothing stopped it.
        MoveManager.RoleMoveToNPCAndClick(Mayor);
        Assert.True(Hero.isPathing);
        Input.Press(Key.S);
        Pass(0.3f);
        Assert.True(Hero.isMoving);
        Input.Release(Key.S);
        // Time enough for an order that was only paused to show itself again, as a path, as
        // loading or as another scene.
        Pass(4);
        Assert.Equal((OtherTown, false, false),
            (ScenesManager.Instance.GetCurrentSceneID(), Hero.isPathing, ScenesManager.Instance.IsLoading));
    }

    private static EntityBase Local(int id) => ScenesManager.Instance.currentScene!.GetLocalEntityByConfigId(id)!;

    private static void Click(EntityBase entity)
    {
        // Half the body's height is added, so the tap aims at the middle of the figure and not at
        // its base point.
        var place = Camera.Main!.WorldToScreen(entity.position + new Vector3(0, entity.entityData.bodySize.Y / 2, 0));
        Input.Tap(new Vector2(place.X, place.Y));
        // Three frames let the client work through the tap before the caller looks at the result.
        for (var i = 0; i < 3; i++) GameWindow.ShowFrame(1 / 60f);
    }
}
