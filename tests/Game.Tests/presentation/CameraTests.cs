/*
 * Drives `CameraManager` through its public calls and checks where the main camera ends up after
 * some frames. The tests share a hero at the origin as the followed target and the settings in
 * `View`, of which index 7 is the field of view, 8 the distance, 9 the angle downwards and 10 the
 * horizontal angle. The last five values set how fast the camera adapts: 99 is practically at
 * once, 2 is a visible glide. A mode takes effect over the following frames, so the tests step the
 * clock before they look.
 */
namespace Game.Tests.Presentation;

public sealed class CameraTests : PresentationTest
{
    /// <summary>From the south, without damping: 1 above the hero, field of view 50, distance 10, 30 degrees down.</summary>
    private static readonly float[] View = [1, 1, 1, 1, 1, 1, 0, 50, 10, 30, 0, 99, 99, 99, 99, 99];

    private readonly SceneObject hero;

    public CameraTests() => Cameras.SetCameraFollowMainTarget(hero = new SceneObject("Hero"));

    private static SceneObject Eye => CameraManager.Instance.mainCamera!.Object;

    [Fact]
    public void The_camera_stands_behind_the_hero_and_glides_to_another_view()
    {
        Cameras.SetCameraFollowImme(Vector3.Zero, View);
        // 10 × sin 30° = 5 above the followed point, which is itself 1 above the hero, and 10 ×
        // cos 30° = 8.66 behind it.
        AssertNear(new Vector3(0, 6, -8.66f), Eye.Position);
        hero.Position = new Vector3(3, 0, 0);
        StepFrames(3);
        AssertNear(new Vector3(3, 6, -8.66f), Eye.Position);

        Cameras.SetCameraFollow([.. View[..10], 90, 2, 2, 2, 2, 2]);
        StepFrames(1, 0.1f);
        // In 0.1 seconds a speed of 2 covers a fifth of the way from 0 to 90 degrees, which is 18.
        Assert.Equal(18, Cameras.cameraCtrlFollow.cameraHorAngle, 3);
        StepFrames(100, 0.1f);
        AssertNear(new Vector3(3 - 8.66f, 6, 0), Eye.Position);
        Assert.Equal(new Vector3(30, 90, 0), Eye.Angles, static (a, b) => Vector3.Distance(a, b) < 0.1f);
    }

    [Fact]
    public void The_followed_point_stays_within_the_border()
    {
        Cameras.SetCameraFollowImme(Vector3.Zero, View);
        // The border is a cube of side 10 around the origin, so x = 8 is cut to 5 while z = 2
        // stays. The height is not limited: 7 is kept although the cube ends at 5.
        Cameras.SetCameraFollowBorder(Matrix4x4.CreateScale(10));
        hero.Position = new Vector3(8, 7, 2);
        StepFrames(3);
        AssertNear(new Vector3(5, 7, 2), Cameras.cameraCtrlFollow.followPos);
        // A matrix of zeros means no border.
        Cameras.SetCameraFollowBorder(default);
        StepFrames(1);
        AssertNear(hero.Position, Cameras.cameraCtrlFollow.followPos);
    }

    [Theory]
    [InlineData(0.5f, 15, true)]
    [InlineData(0.5f, 0, false)]
    [InlineData(0, 15, false)]
    public void A_shake_ends_by_itself_and_needs_a_time_and_waves(float time, float waves, bool shakes)
    {
        Cameras.SetCameraFollowImme(Vector3.Zero, View);
        StepFrames(2);
        var rest = Eye.Position;
        Cameras.SetCameraShake(new Vector3(0.5f), time, waves);
        var farthest = 0f;
        for (var i = 0; i < 20; i++)
        {
            StepFrames(1);
            farthest = MathF.Max(farthest, Vector3.Distance(rest, Eye.Position));
        }
        Assert.Equal(shakes, farthest > 0.1f);
        // `MathF.Max` passes NaN on, and NaN > 0.1 is false, so the check above alone would accept
        // a NaN position in the cases that expect no shake.
        Assert.False(float.IsNaN(farthest));
        StepFrames(20);
        AssertNear(rest, Eye.Position);
    }

    [Fact]
    public void In_the_air_the_view_is_interpolated_between_two_anchors()
    {
        // An anchor has nine values, with its height at index 1, field of view at 5 and distance
        // at 6. A hero at height 5 is halfway between 0 and 10, which gives 50 and 12. Below 0 and
        // above 10 the nearer anchor applies unchanged.
        float[] low = [0, 0, 0, 0, 0, 40, 8, 20, 0], high = [0, 10, 0, 4, 0, 60, 16, 40, 90];
        Cameras.SetCameraFollowInAirImme(Vector3.Zero, [.. View, .. low, .. high]);
        AssertView(new Vector3(0, -3, 0), 40, 8);
        AssertView(new Vector3(0, 5, 0), 50, 12);
        AssertView(new Vector3(0, 50, 0), 60, 16);
        // Ten values are too few for two anchors and change nothing. Without any values there are no anchors.
        Cameras.SetCameraFollowInAir([.. View, .. new float[10]]);
        AssertView(new Vector3(0, 5, 0), 50, 12);
        Cameras.SetCameraFollowInAir(View);
        AssertView(new Vector3(0, 5, 0), 50, 10);

        void AssertView(Vector3 place, float fov, float distance)
        {
            hero.Position = place;
            StepFrames(4);
            Assert.Equal((fov, distance), (Cameras.cameraCtrlFollowInAir.cameraFOV, Cameras.cameraCtrlFollowInAir.cameraDis));
        }
    }

    [Fact]
    public void The_distance_follows_the_screen_and_saved_values_do_not_depend_on_it()
    {
        Screen.Resize(2340, 1080);
        Cameras.SetCameraFollowInAir([.. View, 1, 2, 3, 4, 5, 6, 7, 8, 9, 9, 8, 7, 6, 5, 4, 3, 2, 1]);
        float[]? saved = null;
        // Saved while the screen shortens the distance to 8.209, yet the array must contain 10.
        // Otherwise loading it again would apply the factor twice.
        Cameras.cameraCtrlFollowInAir.SaveTo(ref saved);
        Assert.Equal(10 * 0.8209f, Cameras.cameraCtrlFollowInAir.distance, 3);
        Screen.Resize((int)Screen.LeastWidth, (int)Screen.LeastHeight);
        Assert.Equal(10, Cameras.cameraCtrlFollowInAir.distance);
        Assert.Equal([.. View, 1, 2, 3, 4, 5, 6, 7, 8, 9, 9, 8, 7, 6, 5, 4, 3, 2, 1],
            saved!.Select(static value => MathF.Round(value, 3)));
    }

    /// <summary>
    /// Up to a ratio of 2 the distance is unchanged. A ratio that is not a number also gives 1,
    /// which keeps NaN out of the camera position.
    /// </summary>
    [Theory]
    [InlineData(1.78f, 1)]
    [InlineData(2, 1)]
    [InlineData(2.56f, 0.7f)]
    [InlineData(float.NaN, 1)]
    public void Wide_screens_bring_the_camera_nearer(float ratio, float factor) =>
        Assert.Equal(factor, ScreenAdaptHelper.CalculateScaleFactor(ratio));

    [Fact]
    public void The_camera_changes_only_between_modes_that_may_follow_each_other()
    {
        Assert.False(Cameras.GetCameraCtrl(CameraMode.SlowMotion));
        Assert.Equal(0, (int)Cameras.cameraMode);
        Cameras.SetCameraFollowInAir(View);
        // Refused, because a kill can't be shown from the air.
        FocusKill(1);
        Assert.Equal(CameraMode.FollowInAir, Cameras.cameraMode);
        // Two values are enough to change the mode, though they are no complete view.
        Cameras.SetCameraFollow([1, 2]);
        Assert.Equal(CameraMode.Follow, Cameras.cameraMode);
        // `Follow` does allow the view of a kill, but not one that lasts no time.
        FocusKill(0);
        Assert.Equal(CameraMode.Follow, Cameras.cameraMode);
    }

    [Fact]
    public void The_view_of_a_kill_ends_before_another_mode_can_start()
    {
        Cameras.SetCameraFollowImme(Vector3.Zero, View);
        var ends = 0;
        FocusKill(1, () => ends++);
        StepFrames(1);
        Assert.Equal(0.5f, Clock.TimeScale);
        // At first the camera looks at the target's face, from the same distance and height as before.
        Assert.True(Eye.Position.Z > 8 && MathF.Abs(Eye.Position.Y - 6) < 1, Eye.Position.ToString());
        // Both calls come during the kill and have no effect: the mode stays and the distance
        // remains 10, not 5.
        Cameras.SetCameraFollow([.. View[..8], 5, .. View[9..]]);
        Cameras.SetCameraFollowInAir(View);
        Assert.Equal((CameraMode.FocusKill, 10), (Cameras.cameraMode, Cameras.cameraCtrlFollow.distance));
        StepFrames(150);
        // At the end the callback has run once, and time scale and blur are back to normal.
        Assert.Equal((1, 1f, false), (ends, Clock.TimeScale, Cameras.cameraMonoBlur.Enabled));

        CTimerManager.Instance.SetPause(5, isForce: true);
        Cameras.SetCameraFollow(View);
        // Changing the mode must not lift a pause that was set elsewhere.
        Assert.Equal((CameraMode.Follow, true), (Cameras.cameraMode, CTimerManager.Instance.isPause));
    }

    [Fact]
    public void A_second_kill_replaces_the_first_and_can_be_stopped()
    {
        var ends = 0;
        FocusKill(1, () => ends++);
        FocusKill(2, () => ends++);
        StepFrames(5);
        Cameras.StopFocusKill();
        // Neither the replaced kill nor the stopped one calls back, but the time scale is restored
        // at once.
        Assert.Equal((0, 1f), (ends, Clock.TimeScale));
        Cameras.SetCameraFollow(View);
        Assert.Equal(CameraMode.Follow, Cameras.cameraMode);
    }

    [Fact]
    public void A_second_target_moves_the_followed_point_towards_itself()
    {
        Cameras.SetCameraFollowSubTarget(new SceneObject("Other") { Position = new Vector3(10, 0, 0) });
        StepFrames(60, 0.1f);
        // The point settles 0.382 of the way to the second target, so it stays closer to the hero
        // than to the middle. Sixty long frames give it time to arrive.
        AssertNear(new Vector3(3.82f, 0, 0), Cameras.cameraMonoFollow.Object.Position);
    }

    /// <summary>
    /// Fixes all settings but the duration and the callback, so the tests differ only in what they
    /// examine.
    /// </summary>
    private void FocusKill(float time, Action? callback = null) =>
        Cameras.SetCameraFocusKill(hero, time, 5, 2, 1.5f, 0.5f, 2, 15, new Vector2(0.5f), callback);

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.02f, $"{expected} {actual}");
}
