namespace Game.Tests.FightFlow;

public sealed class LoadingCircleTests : GameTest
{
    [Fact]
    public void A_waiting_mark_takes_itself_away_after_six_seconds_in_one_go()
    {
        var mark = new SceneObject("mark");
        new SceneObject("circle", mark).Add<LoadingCircle>();
        StepFrames(5, 1);
        mark.Active = false;
        StepFrames(1, 1);
        mark.Active = true;
        StepFrames(5, 1);
        Assert.True(mark.Active);
        StepFrames(1, 1);
        Assert.False(mark.Active);
    }
}
