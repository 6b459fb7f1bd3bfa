/*
 * Tests the camera's picture effects: bloom, water, blurs, the danger frame and the fade. Each
 * test starts an effect through `CameraSmoothManager` or `CameraFade`, steps frames of known
 * length, and checks around the planned end whether it is still on.
 */
namespace Game.Tests.Presentation;

public sealed class PictureEffectTests : PresentationTest
{
    [Theory]
    [InlineData(true, true, true)]
    [InlineData(true, false, false)]
    [InlineData(false, true, false)]
    public void Bloom_and_water_are_shown_if_both_the_settings_and_the_scene_want_them(bool player, bool scene, bool shows)
    {
        var proxy = new SceneProxy { _BloomOpen = scene, _WaterOpen = scene };
        (Cameras.cameraMonoBloom.BloomEnable, Cameras.cameraMonoWater.WaterEnable) = (player, player);
        Cameras.cameraMonoBloom.SetStart(proxy);
        Cameras.cameraMonoWater.SetStart(proxy);
        Assert.Equal((shows, shows), (Cameras.cameraMonoBloom.Enabled, Cameras.cameraMonoWater.Enabled));
        Cameras.cameraMonoBloom.SetStop();
        Cameras.cameraMonoWater.SetStop();
        Assert.False(Cameras.cameraMonoBloom.Enabled || Cameras.cameraMonoWater.Enabled);
    }

    [Fact]
    public void Slow_motion_does_not_prolong_a_blur_and_a_new_one_restarts_its_time()
    {
        var (radial, gauss) = (Cameras.cameraMonoBlur, Cameras.cameraMonoBlur2);
        // At a tenth of the speed, 1.2 seconds of frames are 0.12 seconds of game time. A blur
        // that followed game time would still be on at the end.
        Clock.TimeScale = 0.1f;
        radial.SetCameraBlur(0, 2, 15, default);
        // A blur with a duration of 0 does not start at all.
        Assert.False(radial.Enabled);
        radial.SetCameraBlur(1, 2, 15, new Vector2(0.5f));
        gauss.SetCameraBlur(1, 1, 3, 2, 1);
        StepFrames(8, 0.1f);
        // After 0.8 seconds the second blur gets a new full second. At 1.2 seconds the first has
        // ended, while the other has used 0.4 of its new time.
        gauss.SetCameraBlur(1, 1, 3, 2, 1);
        StepFrames(4, 0.1f);
        Assert.Equal((false, true), (radial.Enabled, gauss.Enabled));
    }

    [Fact]
    public void The_low_hp_frame_stays_until_switched_off_and_a_flash_ends_by_itself()
    {
        var edges = Cameras.cameraMonoDanger;
        edges.SwithCameraDanger(true);
        StepFrames(30, 0.1f);
        Assert.True(edges.Enabled);
        edges.SwithCameraDanger(false);
        Assert.False(edges.Enabled);

        edges.SetCameraAttack(1);
        // Switching the lasting frame off must not cut the flash short: it is still there after
        // 0.8 of its 1 second and gone after 1.2.
        edges.SwithCameraDanger(false);
        StepFrames(8, 0.1f);
        Assert.True(edges.Enabled);
        StepFrames(4, 0.1f);
        Assert.False(edges.Enabled);
        Assert.Empty(LoggedErrors);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.5f, 0.3f)]
    public void A_fade_reports_its_end_once_and_can_be_removed_then(float seconds, float delay)
    {
        var ends = 0;
        CameraFade.StartAlphaFade(Color.White, isFadeIn: false, seconds, delay, () =>
        {
            ends++;
            // Removing the fade inside its own callback must neither fail nor lead to a second
            // report.
            CameraFade.Die();
        });
        StepFrames(7, 0.1f);
        // Delay and fade take 0.3 + 0.5 = 0.8 seconds, so nothing is reported after 0.7. Without a
        // duration the end has been reported by then.
        Assert.Equal(seconds > 0 ? 0 : 1, ends);
        StepFrames(5, 0.1f);
        Assert.Equal((1, null), (ends, World.Find("CameraFade")));
    }
}
