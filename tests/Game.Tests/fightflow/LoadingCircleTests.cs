/*
 * Checks that the circle's time limit starts again after its parent has been hidden.
 */
namespace Game.Tests.FightFlow;

public sealed class LoadingCircleTests : GameTest
{
    [Fact]
    public void A_loading_circle_hides_its_parent_after_six_seconds_without_a_break()
    {
        var parent = new SceneObject("parent");
        new SceneObject("circle", parent).Add<LoadingCircle>();
        StepFrames(5, 1);
        // Five seconds pass before this break and five after it; added up, they would be enough to
        // hide the parent.
        parent.Active = false;
        StepFrames(1, 1);
        parent.Active = true;
        StepFrames(5, 1);
        Assert.True(parent.Active);
        StepFrames(1, 1);
        Assert.False(parent.Active);
    }
}
