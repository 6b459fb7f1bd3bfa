/*
 * Feeds keys, mouse presses and finger touches to the joystick and checks where the hero goes and
 * when it stops. The constructor rebuilds the joystick with known sizes and anchors, listens for
 * quick tips and turns the camera to yaw 0. Tests then press, step a few frames so that the input
 * takes effect, and compare the hero's direction through `AssertDirection`. `ReadsFingers` and the
 * tip listener outlive a test object, so `Dispose` resets them.
 */
using MORV.InputExt;

namespace Game.Tests.Ai;

public sealed class JoystickTests : AiTest
{
    /// <summary>
    /// Used both as a screen position to press and as the stick's anchored position at rest. The
    /// two agree because the constructor sets the anchors to zero.
    /// </summary>
    private static readonly Vector2 AtRest = new(170, 160);

    private readonly List<string> tips = [];
    private readonly EntityBase hero;

    public JoystickTests()
    {
        hero = AddRole(new Vector3(0, 0, -8));
        var stick = World.Find("Joystick")!;
        stick.Rect!.SizeOffset = new Vector2(192);
        stick.Rect.AnchorMin = stick.Rect.AnchorMax = Vector2.Zero;
        stick.Add<UiImage>();
        // The manager is taken off at once and added again last, so that it starts with the image,
        // the thumb and the anchors already in place.
        stick.Get<JoystickManager>()!.DestroyNow();
        new SceneObject("Thumb", stick).Add<UiImage>().Rect.SizeOffset = new Vector2(80);
        stick.Add<JoystickManager>();
        StepFrames(2);
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, KeepTips);
        TurnCamera(0);
    }

    private static SceneObject Stick => World.Find("Joystick")!;

    public override void Dispose()
    {
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, KeepTips);
        JoystickManager.ReadsFingers = false;
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Degrees on the ground, from +x towards +z; null for keys that cancel each other out.</summary>
    [Theory]
    [InlineData("W", 90)]
    [InlineData("S", 270)]
    [InlineData("A", 180)]
    [InlineData("D", 0)]
    [InlineData("WD", 45)]
    [InlineData("SA", 225)]
    [InlineData("WS", 90)]
    [InlineData("AD", 0)]
    [InlineData("WSA", null)]
    [InlineData("WASD", null)]
    public void Keys_move_the_hero_relative_to_the_camera(string keys, int? degrees)
    {
        foreach (var yaw in new[] { 0, 90 })
        {
            TurnCamera(yaw);
            foreach (var key in keys) Input.Press(Enum.Parse<Key>(key.ToString()));
            StepFrames(3);
            // Turning the camera by 90 turns the result back by 90: W gives 90 at yaw 0 and 0 at
            // yaw 90. For keys that cancel out, null minus a number stays null, which means no
            // movement.
            AssertDirection(degrees - yaw);
            foreach (var key in keys) Input.Release(Enum.Parse<Key>(key.ToString()));
            StepFrames(3);
            Assert.False(hero.isMoving);
        }
    }

    [Fact]
    public void Keys_move_a_walking_hero_relative_to_a_camera_in_the_air_too()
    {
        // The yaw in this list is 90, so W must lead to 90 - 90 = 0 degrees, as with the camera
        // that follows on the ground.
        CameraSmoothManager.Instance.SetCameraFollowInAirImme(hero.position, [1, 1, 1, 1, 1, 1, 0, 45, 12, 40, 90, 2, 5, 2, 3, 3]);
        Input.Press(Key.W);
        StepFrames(3);
        AssertDirection(0);
        Input.Release(Key.W);
    }

    [Fact]
    public void The_hero_stops_when_the_joystick_is_hidden()
    {
        Input.Press(Key.D);
        StepFrames(3);
        Assert.True(hero.isMoving);
        // The key stays down, so the hero can only stop because the joystick is hidden.
        Stick.Active = false;
        StepFrames(3);
        Assert.False(hero.isMoving);
        Input.Release(Key.D);
    }

    [Theory]
    [InlineData(11.2f, 0)]
    [InlineData(11.3f, 22.5f)]
    [InlineData(100, 90)]
    [InlineData(-80, 270)]
    [InlineData(-170, 180)]
    public void A_pulled_joystick_moves_the_hero_in_one_of_sixteen_directions(float pulled, float degrees)
    {
        // Sixteen directions lie 22.5 degrees apart and change halfway, at 11.25. So 11.2 snaps to
        // 0 and 11.3 to 22.5, while 100 / 22.5 = 4.4 rounds to 4, which is 90.
        foreach (var isFinger in new[] { false, true })
        {
            JoystickManager.ReadsFingers = isFinger;
            var id = isFinger ? 3 : Input.MouseId;
            Input.TouchAt(AtRest, id);
            StepFrames(2);
            // A press without a pull gives no direction yet.
            Assert.False(hero.isMoving);
            var (sin, cos) = MathF.SinCos(pulled * Space.DegreesToRadians);
            Input.TouchAt(AtRest + new Vector2(cos, sin) * 200, id);
            StepFrames(2);
            AssertDirection(degrees);
            // The pull is 200 long, but the thumb stops at 128 from the centre. The image is
            // opaque while held and goes back to 0.7 after the release.
            Assert.Equal(128, Stick.Find("Thumb")!.Rect!.AnchoredPosition.Length(), 2f);
            Assert.Equal(1, Stick.Get<UiImage>()!.Color.A);
            Input.Lift(id);
            StepFrames(3);
            Assert.False(hero.isMoving);
            Assert.Equal((AtRest, 0.7f), (Stick.Rect!.AnchoredPosition, Stick.Get<UiImage>()!.Color.A));
        }
    }

    [Theory]
    [InlineData(340, 20, true, 244, 96)]
    [InlineData(341, 20, false, 0, 0)]
    [InlineData(20, 299, true, 96, 204)]
    [InlineData(20, 300, false, 0, 0)]
    public void The_joystick_moves_to_a_press_in_its_corner(float x, float y, bool isTaken, float baseX, float baseY)
    {
        Input.TouchAt(new Vector2(x, y));
        StepFrames(2);
        Assert.Equal(isTaken, JoystickManager.Instance.TookPress);
        // The press area ends at x = 340 and below y = 300, and the base of 192 must stay inside
        // it, so its centre keeps 96 from each edge. A press at (340, 20) gives (340 - 96, 96) =
        // (244, 96), and one at (20, 299) gives (96, 300 - 96) = (96, 204).
        if (isTaken) Assert.Equal(new Vector2(baseX, baseY), Stick.Rect!.AnchoredPosition);
    }

    [Theory]
    [InlineData("pause")]
    [InlineData("released while off")]
    [InlineData("fight for beginners")]
    public void The_hero_stops_when_the_joystick_is_released_or_without_effect(string what)
    {
        Input.TouchAt(AtRest);
        Input.TouchAt(AtRest + new Vector2(50, 0));
        StepFrames(4);
        Assert.True(hero.isMoving);
        switch (what)
        {
            case "pause":
                // The finger stays down here, so the pause alone has to stop the hero.
                CTimerManager.Instance.SetPause(5, false);
                StepFrames(2);
                break;
            case "released while off":
                Scenes.SetJoysticPause(true);
                // The release happens while the joystick is off, and it must not go on with the
                // old pull when it is switched on again.
                Input.Lift();
                StepFrames(3);
                Scenes.SetJoysticPause(false);
                StepFrames(2);
                break;
            case "fight for beginners":
                // With this value the key press moves nobody and shows one tip, not one for each
                // frame. The finger is still down when the value is set back, and the hero must
                // stand still even then.
                Scenes.currentScene!.GetLoadingData().addParams![3] = 46;
                Input.Press(Key.W);
                StepFrames(2);
                Assert.Single(tips);
                Scenes.currentScene.GetLoadingData().addParams![3] = 1;
                Input.Release(Key.W);
                StepFrames(2);
                break;
        }
        Assert.False(hero.isMoving);
    }

    [Fact]
    public void A_press_elsewhere_is_none_on_the_joystick_also_while_that_is_off()
    {
        // The first press is taken by the joystick, so `TookPress` was true once. The second press
        // must clear it although the joystick is off.
        Input.TouchAt(AtRest);
        StepFrames(2);
        Input.Lift();
        StepFrames(2);
        Scenes.SetJoysticPause(true);
        Input.TouchAt(new Vector2(700, 400));
        StepFrames(2);
        Assert.False(JoystickManager.Instance.TookPress);
    }

    [Fact]
    public void A_hero_on_auto_fight_yields_to_the_player_at_once()
    {
        hero.BeginHang(0);
        StepFrames(2);
        Assert.True(hero.IsHang());

        Input.Press(Key.D);
        StepFrames(2);

        Assert.Equal((false, true), (hero.IsHang(), hero.isMoving));
    }

    /// <summary>
    /// The yaw is the eleventh value, and the rest stay the same, so that tests differ only in the
    /// direction of the view.
    /// </summary>
    private void TurnCamera(int yaw) =>
        CameraSmoothManager.Instance.SetCameraFollowImme(hero.position, [1, 1, 1, 1, 1, 1, 0, 45, 12, 40, yaw, 2, 5, 2, 3, 3]);

    private void AssertDirection(float? degrees)
    {
        Assert.Equal(degrees is not null, hero.isMoving);
        if (degrees is not { } angle) return;
        var (sin, cos) = MathF.SinCos(angle * Space.DegreesToRadians);
        // Angles run from +x towards +z, so 90 degrees is (0, 0, 1). The tolerance of 0.01 is
        // about half a degree, far less than the 22.5 between two directions.
        Assert.True(Vector3.Distance(new Vector3(cos, 0, sin), hero.MoveCtrl!.moveDir) < 0.01f, $"{hero.MoveCtrl.moveDir}");
    }

    private void KeepTips(string name, object? first, object? second, object? third)
    {
        if (name == CoreEvent.LUA_SHOW_QUICK_TIPS) tips.Add($"{first}");
    }
}
