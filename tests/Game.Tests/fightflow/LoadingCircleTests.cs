using Engine;

namespace Game.Tests.FightFlow;

public sealed class LoadingCircleTests : GameTest
{
    [Fact]
    public void AWaitingMarkTakesItselfAwayAfterSixSecondsInOneGo()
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
