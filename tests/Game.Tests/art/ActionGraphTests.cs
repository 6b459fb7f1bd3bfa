/*
 * Drives a hero's animator through the graph of `ActionGraph` by setting its parameters, and
 * checks which state it is in or blends towards a frame later.
 */
using Pack.Art.Figures;

namespace Game.Tests.Art;

public sealed class ActionGraphTests : GameTest
{
    private readonly Animator animator;

    public ActionGraphTests()
    {
        animator = new SceneObject("Hero").Add<Animator>();
        animator.Graph = ActionGraph.Make("graph", PersonArt.Moves(PersonArt.MakeRig()));
    }

    [Fact]
    public void A_birth_begins_without_the_pose_of_a_standing_figure()
    {
        animator.Set("Action", 1);
        StepFrames(1);
        // A running blend would still mix in the pose of the state before.
        Assert.Equal(("Base Layer.Born", false), (animator.CurrentState().FullName, animator.IsBlending()));
    }

    [Fact]
    public void A_rider_who_gets_off_where_the_ride_ends_stands()
    {
        animator.Set("Move", 1f);
        animator.Set("Ride", 1f);
        StepFrames(60);
        Assert.Equal("Base Layer.Ride", animator.CurrentState().FullName);
        // Both values drop before the same frame, and the blend that follows must lead straight to
        // Idle.
        animator.Set("Move", 0f);
        animator.Set("Ride", 0f);
        StepFrames(1);
        Assert.Equal("Base Layer.Idle", animator.NextState().FullName);
    }
}
