/*
 * Checks how an Animator moves through the states of a graph and writes the blended pose to scene
 * objects. The constructor builds body, hips and arm and a graph of two layers, and each test sets
 * parameters or calls Play, steps frames and reads the arm's X. The clips hold the arm at a fixed
 * X, so this one number tells which states are mixed and with what weight. The tests about rest
 * poses, backward play and hiding add or replace clips of their own.
 */
using System.Numerics;

namespace Engine.Tests.Motion;

/// <summary>
/// The parameter "Move" switches between the states Idle and Run. "Action" 5 starts Wave, which ends by itself.
/// </summary>
public sealed class AnimatorTests : WorldTest
{
    private readonly SceneObject arm;
    private readonly Animator animator;

    public AnimatorTests()
    {
        var body = new SceneObject("body");
        arm = new SceneObject("arm", new SceneObject("hips", body));
        animator = body.Add<Animator>();
        // The arm stands at 0 in Idle, 10 in Run, 20 in Wave and 100 in Bow. An empty From lets a
        // transition start from any state. The first layer gets no name and answers to "Base
        // Layer"; the second has weight 0 and adds nothing until a test raises it.
        animator.Graph = new AnimationGraph
        {
            Parameters = [new() { Name = "Move" }, new() { Name = "Action", Kind = ParameterKind.Int }],
            Layers =
            [
                new()
                {
                    States =
                    [
                        State("Idle", 0, 1, loops: true), State("Run", 10, 1, loops: true, "Moving"), State("Wave", 20, 0.5f),
                    ],
                    Transitions =
                    [
                        Transition("", "Wave", 0, new() { Parameter = "Action", Value = 5 }),
                        Transition("Idle", "Run", 0.2f,
                            new() { Parameter = "Move", Comparison = Comparison.Greater, Value = 0.5f }),
                        Transition("Run", "Idle", 0.2f, new() { Parameter = "Move", Comparison = Comparison.Less, Value = 0.5f }),
                        Transition("Wave", "Idle", 0, atEnd: true),
                    ],
                },
                new() { Name = "Story Layer", Weight = 0, States = [State("Bow", 100, 1)] },
            ],
        };
    }

    [Fact]
    public void Parameters_blend_one_state_into_the_next()
    {
        StepFrames(2, 0.1f);
        Assert.Equal("Base Layer.Idle", animator.CurrentState().FullName);
        animator.Set("Move", 1f);
        // The first frame starts the transition and the second brings it to 0.1 of 0.2 seconds, so
        // the arm is halfway between 0 and 10.
        StepFrames(2, 0.1f);
        Assert.True(animator.IsBlending());
        Assert.Equal(("Base Layer.Run", "Moving"), (animator.NextState().FullName, animator.NextState().Tag));
        Assert.Equal(5, arm.LocalPosition.X, 0.01f);
        StepFrames(2, 0.1f);
        Assert.False(animator.IsBlending());
        Assert.Equal(10, arm.LocalPosition.X);
    }

    [Fact]
    public void A_state_leads_to_the_next_one_at_its_end()
    {
        animator.Set("Action", 5);
        StepFrames(1, 0.1f);
        Assert.Equal(20, arm.LocalPosition.X);
        // The transition to Wave is not bound to a state, so its condition must no longer hold
        // when Wave ends. Wave lasts 0.5 seconds: four frames of 0.1 are still inside it, seven
        // are past it.
        animator.Set("Action", -1);
        StepFrames(3, 0.1f);
        Assert.Equal("Wave", animator.CurrentState().FullName.Split('.')[1]);
        StepFrames(3, 0.1f);
        Assert.Equal("Idle", animator.CurrentState().FullName.Split('.')[1]);
    }

    [Fact]
    public void Play_layer_weights_replaced_clips_and_a_speed_of_0_take_effect()
    {
        // States are found by full name, by short name or by hash; an unknown name gives false and
        // leaves the current state alone.
        Assert.True(animator.Play("Base Layer.Run", 0, 0.5f));
        Assert.True(animator.Play(Animator.HashOf("Run")));
        Assert.False(animator.Play("Fly"));
        // Evaluating with 0 seconds writes the pose without moving time on.
        animator.Evaluate(0);
        Assert.Equal(10, arm.LocalPosition.X);

        animator.SetLayerWeight(animator.FindLayer("Story Layer"), 0.5f);
        animator.Evaluate(0);
        // The upper layer is mixed over the lower one by its weight: 10 × 0.5 + 100 × 0.5 = 55.
        Assert.Equal(55, arm.LocalPosition.X);
        animator.SetLayerWeight(1, 0);

        animator.ReplaceClip("Run", Clip("Other", 42, 1, loops: true));
        animator.Evaluate(0);
        Assert.Equal(42, arm.LocalPosition.X);

        animator.Speed = 0;
        StepFrames(1);
        // Moved by hand to see whether the animator writes again. At speed 0 it leaves the pose
        // alone, until Play demands a new one.
        arm.LocalPosition = Vector3.Zero;
        StepFrames(3);
        Assert.Equal(Vector3.Zero, arm.LocalPosition);
        animator.Play("Wave");
        StepFrames(1);
        Assert.Equal(20, arm.LocalPosition.X);
    }

    [Fact]
    public void Objects_that_the_next_clip_does_not_move_fade_back_to_their_rest_pose()
    {
        var scarf = new SceneObject("scarf", animator.Object) { LocalPosition = new Vector3(4, 0, 0) };
        var flag = new SceneObject("flag", animator.Object);
        var run = animator.Graph!.Layers[0].States[1].Clip!;
        run.Tracks.Add(new() { Path = "scarf", Times = [0], Values = [new(8, 0, 0, 0)] });
        // The scarf and its track came after the constructor had set the graph, so the graph is
        // assigned again to make the animator take them up.
        animator.Graph = animator.Graph;
        animator.Play("Run");
        flag.LocalPosition = Vector3.One;
        // Without this, Run would turn back to Idle at once, as Move is below 0.5.
        animator.Set("Move", 1f);
        StepFrames(1, 0.1f);
        Assert.Equal(8, scarf.LocalPosition.X);
        animator.Set("Move", 0f);
        StepFrames(2, 0.1f);
        // Idle has no track for the scarf, so it blends towards its rest position: halfway from 8
        // to 4 is 6. The flag is in no clip, and what the test gave it must stay.
        Assert.Equal(6, scarf.LocalPosition.X, 0.01f);
        Assert.Equal(5, arm.LocalPosition.X, 0.01f);
        StepFrames(2, 0.1f);
        Assert.Equal((4, Vector3.One), (scarf.LocalPosition.X, flag.LocalPosition));

        // With another graph the rest pose is the same.
        animator.Play("Run");
        StepFrames(1);
        // The graph changes while the scarf is away from its rest position. Taking the current
        // pose as the new rest pose would leave it there.
        animator.Graph = new AnimationGraph { Layers = [new() { States = [State("Idle", 0, 1)] }] };
        StepFrames(1);
        Assert.Equal(4, scarf.LocalPosition.X);
    }

    [Fact]
    public void A_clip_that_is_played_backwards_stops_at_its_beginning()
    {
        var bow = Clip("Bow", 0, 1, loops: false);
        // Turns the constant clip into a movement from 0 to 10, so that the arm's X shows the time
        // within it.
        bow.Tracks[0].Values[1] = new Vector4(10, 0, 0, 0);
        animator.ReplaceClip("Bow", bow);
        animator.SetLayerWeight(1, 1);
        // Starts in layer 1 at normalized time 1, the end. Going back 0.5 seconds gives 5; another
        // 0.8 would pass the beginning, where a clip without a loop stays.
        animator.Play("Bow", 1, 1);
        animator.Speed = -1;
        StepFrames(1, 0.5f);
        Assert.Equal(5, arm.LocalPosition.X, 0.01f);
        StepFrames(2, 0.4f);
        Assert.Equal(0, arm.LocalPosition.X);
    }

    [Fact]
    public void An_animator_that_hides_another_one_advances_only_once_a_frame()
    {
        var clip = new MotionClip { Length = 1 };
        clip.Tracks.Add(new() { Path = "body", Channel = MotionChannel.Active, Times = [0], Values = [Vector4.Zero] });
        var hider = new SceneObject("hider").Add<Animator>();
        hider.Graph = new AnimationGraph { Layers = [new() { States = [new() { Name = "Hide", Clip = clip }] }] };
        // The hider's clip switches the body off, so one animator drops out while the animators of
        // this frame are being advanced. A normalized time of 0.1 after 0.1 of 1 second shows that
        // the hider was not advanced twice.
        animator.Object.SetParent(hider.Object);
        StepFrames(1, 0.1f);
        Assert.False(animator.IsRunning);
        Assert.Equal(0.1f, hider.CurrentState().NormalizedTime, 0.001f);
    }

    [Fact]
    public void Out_of_view_an_animator_advances_its_time_but_not_its_pose()
    {
        var camera = new SceneObject("camera") { Position = new Vector3(0, 0, -10) }.Add<Camera>();
        var body = animator.Object.Add<MeshRenderer>();
        (body.Mesh, body.SharedMaterial) = (new MeshBuilder().Box(Vector3.Zero, Vector3.One).Build("body"), new Material());
        (animator.RestsUnseen, animator.Speed) = (true, 1);
        var list = new DrawList(camera);
        Look(1);
        Assert.Equal(0, arm.LocalPosition.X);
        animator.Object.Position = new Vector3(0, 0, -99);
        // A second object, so that the camera sees something at all.
        var other = new SceneObject("other").Add<MeshRenderer>();
        (other.Mesh, other.SharedMaterial) = (body.Mesh, body.SharedMaterial);
        Look(2);
        animator.Play("Run");
        Look(3);
        // Play went to Run, but with Move at 0 the graph has led back to Idle: transitions go on
        // while nobody sees the body.
        Assert.Equal((0, "Base Layer.Idle"), (arm.LocalPosition.X, animator.CurrentState().FullName));
        animator.Object.Position = Vector3.Zero;
        animator.Set("Move", 1f);
        Look(9);
        Assert.Equal(10, arm.LocalPosition.X);

        void Look(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                StepFrames(1, 0.1f);
                // Filled after the step, so a body that was moved is met by the camera only after
                // the animator has advanced, and takes effect on the frame that follows.
                list.Fill();
            }
        }
    }

    private static AnimationState State(string name, float x, float length, bool loops = false, string tag = "") =>
        new() { Name = name, Tag = tag, Clip = Clip(name, x, length, loops) };

    /// <summary>
    /// Two equal keys keep X constant over the whole length. The path is relative to the object
    /// that carries the animator.
    /// </summary>
    private static MotionClip Clip(string name, float x, float length, bool loops) => new()
    {
        Name = name,
        Length = length,
        Loops = loops,
        Tracks = [new() { Path = "hips/arm", Times = [0, length], Values = [new(x, 0, 0, 0), new(x, 0, 0, 0)] }],
    };

    private static AnimationTransition Transition(
        string from, string to, float seconds, AnimationCondition? condition = null, bool atEnd = false) =>
        new() { From = from, To = to, Seconds = seconds, AtEnd = atEnd, Conditions = condition is null ? [] : [condition] };
}
