/*
 * Checks how script functions are bound to interface controls through UIEventHandler and how they
 * are let go again. The tests put a control on a scene object, hand it to the scripts as a global,
 * bind functions to it, use it and compare the outcome. A function made by writer records its name
 * and arguments; TakeCalls returns that record as one text and empties it, so a check sees just
 * the calls since the check before. The last test binds many functions to panels that are then
 * destroyed and compares how much the core holds before and after.
 */
using UIExtend;

namespace Game.Tests.Ui;

public sealed class ScriptBindingTests : PanelTest
{
    private readonly SceneObject target;

    /// <summary>
    /// AddTarget also makes the object a script global under its name; the scripts further down use
    /// panel without a SetGlobal call.
    /// </summary>
    public ScriptBindingTests() => target = AddTarget("target");

    /// <summary>
    /// In the validation row the text is still empty, which leaves two spaces before place 0, and
    /// 97 is the code of the typed a. The dropdown and the scroll view pass just their value, the
    /// button passes its scene object, and the others pass the control first.
    /// </summary>
    public static TheoryData<string, Func<SceneObject, Component>, Action<Component>, string> Controls => new()
    {
        { "AddToggleListener", static o => o.Add<UiToggle>(), static c => Flip((UiToggle)c), "f UiToggle true, f UiToggle false" },
        { "AddInputChangeListener", static o => o.Add<UiInputField>(), static c => ((UiInputField)c).Text += "狐", "f UiInputField 狐" },
        { "AddInputendEditListener", static o => o.Add<UiInputField>(), static c => Write((UiInputField)c), "f UiInputField a" },
        { "AddInputValidateListener", static o => o.Add<UiInputField>(), static c => Write((UiInputField)c), "f UiInputField  0 97" },
        { "AddDropdownListener", static o => o.Add<UiDropDown>(), static c => Choose((UiDropDown)c), "f 1" },
        { "AddSliderValueChangeListener", static o => o.Add<UiSlider>(), static c => ((UiSlider)c).Value = 1 - ((UiSlider)c).Value, "f UiSlider 1" },
        { "AddScrollRectValueChangeListener", static o => o.Add<UiScrollView>(), static c => ((UiScrollView)c).Moved?.Invoke(new Vector2(0, 1)), "f (0, 1)" },
        { "AddButtonClickListener", static o => o.Add<UiButton>(), static c => ((UiButton)c).Click(), "f SceneObject" },
    };

    [Theory]
    [MemberData(nameof(Controls))]
    public void A_control_calls_the_script_function_until_it_is_unbound(
        string adder, Func<SceneObject, Component> add, Action<Component> use, string expected)
    {
        var control = add(target);
        SetGlobal("control", control);
        Run($"undo = UIEventHandler.{adder}(control, writer('f'))");
        use(control);
        Assert.Equal(expected, TakeCalls());
        // Undoing a second time and cleaning nil must both do no harm.
        Run("UIEventHandler.DoClean(undo) undo() UIEventHandler.DoClean(nil)");
        // The values change on this second use too: the slider, for one, goes back from 1 to 0.
        // The silence therefore comes from the unbinding.
        use(control);
        Assert.Equal("", TakeCalls());
        Assert.Null(Run($"return UIEventHandler.{adder}(nil, writer('f'))")[0]);
    }

    [Fact]
    public void A_typed_character_is_accepted_whatever_the_validating_function_returns()
    {
        var field = target.Add<UiInputField>();
        SetGlobal("field", field);
        Run("UIEventHandler.AddInputValidateListener(field, function() return 'x' end)");
        Write(field);
        Assert.Equal("a", field.Text);
        // A function that is set directly decides: it returns a character code or a text.
        Run("field.Validate = function(text, place, letter) return place == 1 and letter or 'x' end");
        // The text is "a" by now, so the first letter comes at place 1 and is kept, which gives
        // "aa"; the second comes at place 2 and turns into x.
        Write(field);
        Write(field);
        Assert.Equal("aax", field.Text);
    }

    [Fact]
    public void Click_functions_of_scripts_and_the_core_run_in_the_order_of_their_list()
    {
        var button = target.Add<UiButton>();
        SetGlobal("button", button);
        // The third argument decides whether RemoveButtonClickListener can take the function away
        // later: a is added with true and goes, c with false and stays. The undo function removes
        // b although it was added with false.
        Run("""
            a, b, c, d = writer('a'), writer('b'), writer('c'), writer('d')
            UIEventHandler.AddButtonClickListenerToHead(button, a, true)
            undo = UIEventHandler.AddButtonClickListenerToTail(button, b, false)
            UIEventHandler.AddButtonClickListenerToHead(button, c, false)
            """);
        AssertClick("c SceneObject, a SceneObject, b SceneObject");
        Run("UIEventHandler.RemoveButtonClickListener(button, a) UIEventHandler.RemoveButtonClickListener(button, c)");
        AssertClick("c SceneObject, b SceneObject");
        Run("undo() UIEventHandler.AddButtonClickListenerToTail(button, d)");
        AssertClick("c SceneObject, d SceneObject");

        // The list now holds only the core's callback; the button follows when the next function is added.
        var core = 0;
        Action callback = () => core++;
        button.Clicked += callback;
        UIEventHandler.RegBtnCoreCallback(button, callback);
        AssertClick("c SceneObject, d SceneObject");
        // Adding rebuilds the button from the list, so c and d vanish while the core's callback
        // stays and raises core to 2.
        Run("UIEventHandler.AddButtonClickListenerToTail(button, a)");
        AssertClick("a SceneObject");
        Assert.Equal(2, core);
        // This call replaces the whole list, the core's callback included, so core stays at 2.
        Run("UIEventHandler.AddButtonClickListener(button, b)");
        AssertClick("b SceneObject");
        Assert.Equal(2, core);

        void AssertClick(string expected)
        {
            button.Click();
            Assert.Equal(expected, TakeCalls());
        }
    }

    [Fact]
    public void A_closed_panel_leaves_no_function_behind()
    {
        var before = CountHeldByCore();
        for (var i = 0; i < 10; i++) OpenAndClose();
        Assert.Equal(before, CountHeldByCore());
        Assert.Empty(LoggedErrors);
    }

    private void OpenAndClose()
    {
        // The script sets both globals to nil at its end, as they would otherwise keep the panel
        // reachable and spoil the count.
        var panel = AddTarget("panel");
        SetGlobal("button", panel.Add<UiButton>());
        // Every function refers to the panel, and only one of them is unbound before the panel closes.
        Run("""
            local self = { root = panel, button = button }
            local function f() return self end
            UIEventHandler.AddListener(panel, UIEventType.ON_DRAG, f)
            UIEventHandler.AddSingleListener(panel, UIEventType.ON_SCROLL, f)
            self.undo = UIEventHandler.AddButtonClickListenerToHead(button, f, true)
            UIEventHandler.AddButtonClickListenerToTail(button, function() return self end, true)()
            self.release = UtilsForUI.AddComponent(panel, 'PressButton'):AddListener(f)
            self.stop = UIEventHandler.AddLongPressButtonListenerCs(panel, f, 1, 1)
            self.fade = TweenTools.DoScaleForLua(panel.Rect, 2, 0.05, 1, f)
            self.move = TweenTools.DoLocalMoveYForLua2(panel, 2, 9, 1, f, self)
            TweenTools.DoLocalPingPongForLua(panel.Rect, Vector3(0, 0, 0), Vector3(1, 0, 0), 0.1)
            panel, button = nil, nil
            """);
        StepFrames(20);
        // The ping-pong has no end of its own, so it is still running when its panel goes.
        panel.Destroy();
        StepFrames(2);
    }

    private static void Flip(UiToggle toggle)
    {
        // Ends where the toggle started, so a second use changes the value again.
        toggle.IsOn = true;
        toggle.IsOn = false;
    }

    private static void Choose(UiDropDown drop)
    {
        // Value 1 needs a second option to point at. Setting the options must not call the
        // listener, as a single "f 1" is expected.
        drop.Options = [new DropDownOption("一"), new DropDownOption("二")];
        drop.Value = 1 - drop.Value;
    }

    /// <summary>Types a letter and leaves the field.</summary>
    private static void Write(UiInputField field)
    {
        field.BeginEditing();
        Input.Type("a");
        StepFrames(1);
        field.EndEditing();
    }
}
