/*
 * Runs one of four visits on its own from the town, picked by index: 2 runs FightLion.
 */
namespace Tours;
public sealed partial class ClientTour
{
    [Theory, InlineData(0), InlineData(1), InlineData(2), InlineData(3)]
    public void TryPlaces(int which) => Play(server =>
    {
        LogIn();
        AwaitTown();
        Scenes.SceneHost.Picture("try-town", 30);
        new Action[] { ClimbTower, MeetGuild, FightLion, HuntDragon }[which]();
    });
}
