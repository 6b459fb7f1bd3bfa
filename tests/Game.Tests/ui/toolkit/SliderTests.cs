/*
 * Tests the two-ended range slider, the point sliders that share free points, the number picker, a
 * hexagonal chart and a bar. The Add helpers at the end build a small tree of named boxes and add
 * the component to its root; both kinds of slider also become script globals, so that Run can call
 * them by name. The tests move a finger with Drag or Input and compare values, calls to listeners
 * and positions. A slider at X = 100 starts under canvas X = 100, because boxes have their pivot
 * at the lower left.
 */
namespace Game.Tests.Ui;

public sealed class SliderTests : ToolkitTest
{
    [Fact]
    public void A_range_follows_its_thumbs_and_the_left_one_is_its_lower_end()
    {
        var slider = AddBiSlider();
        // The range 10 to 110 covers 200 units, so 60 puts the first thumb at (60 - 10) / 100 *
        // 200 = 100.
        Run("slider:Init(10, 110, 0, 60, 110, writer('low'), writer('high'))");
        Assert.Equal((100, 200), (slider.Object.Find("Thumb1")!.LocalPosition.X, slider.Object.Find("Thumb2")!.LocalPosition.X));
        // The thumb goes to the finger and keeps no offset from where it was grabbed: canvas X 150
        // is 50 on the bar, which is 10 + 50 / 200 * 100 = 35.
        Drag(new Vector2(205, 105), new Vector2(150, 105), 1);
        Assert.Equal("low 35", TakeCalls());
        // Dragged past the other thumb, it becomes the upper end.
        Run("slider.Big = 60");
        Drag(new Vector2(155, 105), new Vector2(300, 105), 1);
        Assert.Equal(("low 60, high 110", 60, 110), (TakeCalls(), slider.Small, slider.Big));
        Assert.Equal((100, 100), (slider.Object.Find("Fill")!.LocalPosition.X, slider.Object.Find("Fill")!.Rect!.Width));
        slider.Small = 150;
        Assert.Equal(110, slider.Small);
        // The lower end takes 60 while the upper one is still 30, so a script can move both ends
        // one after the other. The fill then runs from 100 to 150.
        Run("slider:Init(10, 110, 0, 20, 30, nil, nil) slider.Small = 60 slider.Big = 85");
        Assert.Equal((100, 50), (slider.Object.Find("Fill")!.LocalPosition.X, slider.Object.Find("Fill")!.Rect!.Width));
        // No rounding errors of the thumb's position are left in its value.
        Run("slider:Init(-1, 1, 0, -1, 1, writer('low'), writer('high'))");
        Drag(new Vector2(105, 105), new Vector2(200, 105), 1);
        Assert.Equal("low 0", TakeCalls());
        // The end that isn't dragged stays exactly where it is.
        slider.Object.Rect!.Pivot = new Vector2(0.5f);
        // With the pivot in its centre the bar spans canvas X 0 to 200. The lower thumb is at
        // about 66.67, a position that need not give exactly 0 when turned back into a value.
        Run("slider:Init(-50, 100, 0, 0, 80, writer('low'), writer('high'))");
        Drag(new Vector2(178, 100), new Vector2(300, 100), 1);
        Assert.Equal(("high 100", 0), (TakeCalls(), slider.Small));
    }

    [Fact]
    public void A_range_moves_by_its_steps_and_is_empty_if_both_limits_are_equal()
    {
        var slider = AddBiSlider();
        Run("slider:Init(0, 100, 25, 0, 100, writer('low'), writer('high'))");
        // The finger ends at 55 on the bar, which is 27.5 and is rounded to the step at 25.
        Drag(new Vector2(105, 105), new Vector2(155, 105), 1);
        Assert.Equal("low 25", TakeCalls());
        // The rounding errors of a step don't add up.
        slider.Init(0, 1, 0.1f, 0.3f, 1, null, null);
        // The finger goes to 45 on the bar, 0.225 and so 0.2, then to 5, 0.025 and so 0. Counting
        // down by 0.1 in floats can leave a remainder.
        Drag(new Vector2(165, 105), new Vector2(145, 105), 1);
        Drag(new Vector2(145, 105), new Vector2(105, 105), 1);
        Assert.Equal(0, slider.Small);
        // This range has no length to divide by; the value must still be 5 and the fill 0 wide.
        Run("slider:Init(5, 5, 0, 5, 5, nil, nil)");
        Assert.Equal((5, 0), (slider.Small, slider.Object.Find("Fill")!.Rect!.Width));
    }

    /// <summary>
    /// By default these floats would print as 0.70000005, 1E+09 and -0, so the text needs a format
    /// of its own.
    /// </summary>
    [Theory]
    [InlineData(0.6f + 0.1f, "0.7")]
    [InlineData(1_000_000_000, "1000000000")]
    [InlineData(-0f, "0")]
    public void A_range_writes_its_ends_as_people_do(float value, string text)
    {
        var slider = AddBiSlider();
        var label = new SceneObject("Low", slider.Object).Add<UiText>();
        slider.InitText(label, null);
        slider.Init(-1, 2_000_000_000, 0, value, value, null, null);
        Assert.Equal(text, label.Text);
    }

    [Fact]
    public void A_listener_of_one_end_may_set_the_other()
    {
        var slider = AddBiSlider();
        // The listener moves the upper end from inside the call for the lower one. The finger ends
        // at 80 on the bar, so low is 40 and the other end follows to 70, which is X = 140.
        Run("slider:Init(0, 100, 10, 20, 50, function(low) slider.Big = low + 30 end, nil)");
        Drag(new Vector2(145, 105), new Vector2(180, 105), 20);
        Assert.Equal((40, 70, 140), (slider.Small, slider.Big, slider.Object.Find("Thumb2")!.LocalPosition.X));
    }

    [Fact]
    public void Sliders_never_add_more_points_than_there_are()
    {
        var sliders = new[] { AddPointSlider("one", 100), AddPointSlider("two", 200) };
        // The listener does the booking from the points that were free before the change. With 5
        // free and none booked, adding 5 leaves 5 + 0 - 5 = 0; going back to 4 leaves 0 + 5 - 4 =
        // 1.
        Run("""
            local names = { one = 'pv', two = 'lv' }
            local function book(object, free, adding)
              local name = names[object.Name]
              MMSCommonData.com_latent = free + MMSCommonData[name] - adding
              MMSCommonData[name] = adding
            end
            one:Init(20, 10, 5, 100, 1, book)
            two:Init(20, 10, 5, 100, 1, book)
            """);
        Drag(new Vector2(155, 105), new Vector2(250, 105), 1);
        Assert.Equal(("30", "+5", 0), (TextOf(sliders[0], "Text"), TextOf(sliders[0], "Text1"), MMSCommonData.com_latent));
        // The first slider has used up the shared points, so this plus button does nothing,
        // although Init gave its slider 5 as well.
        Tap(new Vector2(405, 205));
        Assert.Equal("", TextOf(sliders[1], "Text1"));
        Tap(new Vector2(455, 105));
        Tap(new Vector2(405, 205));
        Assert.Equal(("+4", "+1"), (TextOf(sliders[0], "Text1"), TextOf(sliders[1], "Text1")));
        // Six taps for 4 points: the extra two must not take the addition below 0. The fifth point
        // stays with the second slider.
        for (var i = 0; i < 6; i++) Tap(new Vector2(455, 105));
        Assert.Equal(("", 4, 0), (TextOf(sliders[0], "Text1"), MMSCommonData.com_latent, MMSCommonData.pv));
        Run("one:Init(0, 0, 5, 0, 1, nil)");
        Assert.Equal(0, sliders[0].Object.Find("Img2")!.Rect!.Width);

        static void Tap(Vector2 point)
        {
            Input.Tap(point);
            StepFrames(3);
        }
    }

    [Fact]
    public void Sliders_keep_their_values_when_they_get_another_width()
    {
        var (range, points) = (AddBiSlider().Object, AddPointSlider("one", 200).Object);
        Run("slider:Init(0, 100, 0, 20, 50, nil, nil) one:Init(20, 30, 5, 100, 1, nil)");
        // Just the background is widened, so positions must come from its width and not from the
        // root's, which stays 200.
        foreach (var slider in new[] { range, points }) slider.Find("Background")!.Rect!.Width = 400;
        StepFrames(1);
        Assert.Equal((80, 200, 200),
            (range.Find("Thumb1")!.LocalPosition.X, range.Find("Thumb2")!.LocalPosition.X, points.Find("Img2")!.Rect!.Width));
    }

    [Fact]
    public void A_slow_drag_adds_up_and_a_number_hidden_meanwhile_keeps_what_it_has_reached()
    {
        var number = AddNumber();
        // The finger moves 20 units at once and then 20 more in steps of 0.5, each worth a quarter
        // of a number. Rounding in every frame would lose these; 10 + 10 = 20 shows that they add
        // up.
        foreach (var y in (float[])[120, 140, .. Enumerable.Range(1, 40).Select(static i => 140 + i * 0.5f)])
        {
            Input.TouchAt(new Vector2(150, y));
            StepFrames(1);
        }
        number.Object.Active = false;
        Assert.Equal((20, 20), (number.Object.Find("Slider")!.Get<UiSlider>()!.Value, number.GetValue()));
        // Its limits can be reached, although their quotient by the step is no exact number.
        foreach (var (step, least, most) in new[] { (0.01f, 0.09f, 0.5f), (0.1f, -1.3f, 8.4f) })
        {
            number.Step = step;
            number.SetMinValue(least);
            number.SetMaxValue(most);
            number.SetValue(-9);
            Assert.Equal(least, number.GetValue());
            number.SetValue(9);
            Assert.Equal(most, number.GetValue());
        }
    }

    [Fact]
    public void A_number_keeps_to_limits_that_change_and_a_drag_goes_on_from_a_number_set_meanwhile()
    {
        var number = AddNumber();
        number.SetValue(10);
        number.SetMaxValue(3);
        Assert.Equal(3, number.GetValue());
        number.SetMaxValue(100);
        number.SetMinValue(5);
        // It is 5 and not 10, because the number that was cut to 3 does not grow back when the
        // upper limit rises.
        Assert.Equal(5, number.GetValue());
        number.SetMinValue(0);
        Input.TouchAt(new Vector2(150, 120));
        StepFrames(1);
        // This comes between two touches of one drag. The next 20 units add 10 to the 50; counted
        // from the 5 at the start of the drag, they would give 15.
        number.SetValue(50);
        Input.TouchAt(new Vector2(150, 140));
        StepFrames(1);
        Input.Lift();
        StepFrames(1);
        Assert.Equal(60, number.GetValue());
    }

    [Fact]
    public void A_hexagonal_chart_grows_from_its_centre()
    {
        var chart = new SceneObject("Chart", ViewTree.FirstUICanvas).Add<UIHexagramWidget>();
        chart.Rect.Size = new Vector2(200);
        // The centre and six corners make 7 vertices. The second corner is at 100 * sin 60° = 86.6
        // and 100 * cos 60° = 50.
        chart.SetPropList([1, 1, 1, 1, 1, 0.5f], false);
        var mesh = chart.CurrentMesh();
        Assert.Equal((7, new Vector3(0, 100, 0), new Vector3(86.60254f, 50, 0)),
            (mesh.Count, mesh[1].Position, mesh[2].Position));
        chart.SetPropList([1, 1, 1, 1, 1, 1], true);
        // The growth starts again at the centre although this corner was already at 100: after 0.4
        // s it is at 50, after 0.9 s it has arrived.
        StepFrames(4, 0.1f);
        Assert.Equal(50, chart.CurrentMesh()[1].Position.Y, 0.1f);
        StepFrames(5, 0.1f);
        Assert.Equal(100, chart.CurrentMesh()[1].Position.Y);
        chart.Rect.Size = new Vector2(300);
        Assert.Equal(150, chart.CurrentMesh()[1].Position.Y);
        chart.SetPropList([1], false);
        Assert.Contains("必須提供6個屬性", LoggedErrors);
    }

    [Fact]
    public void A_sliced_bar_grows_in_width_and_a_filled_one_by_its_fill_amount()
    {
        var image = AddBox("bar", 0, 0, 300, 20).Get<UiImage>()!;
        image.Mode = ImageMode.Sliced;
        var bar = new SlicedImage(image.Object) { fillAmount = 0.25f };
        Assert.Equal(new Vector2(75, 20), image.Rect.Size);
        image.Mode = ImageMode.Filled;
        // The mode counts at the moment the amount is set: the width stays at 300 * 0.25 = 75, and
        // now the image's own fill amount changes.
        bar.fillAmount = 0.5f;
        Assert.Equal((75, 0.5f), (image.Rect.Width, image.FillAmount));
    }

    private static string TextOf(MultiMapSlider slider, string name) => slider.Object.Find(name)!.Get<UiText>()!.Text;

    /// <summary>A whole number up to 100 that changes by 1 for each 2 units of a drag.</summary>
    private static SliderText AddNumber()
    {
        var root = AddBox("number", 100, 100, 100, 40);
        var slider = AddBox(root, "Slider", 0, 0, 20, 200).Add<UiSlider>();
        (slider.Most, slider.IsWhole) = (100, true);
        var handle = new SceneObject("Handle", new SceneObject("Handle Slide Area", slider.Object));
        new SceneObject("Text", new SceneObject("Image", handle)).Add<UiText>();
        new SceneObject("EditText", AddBox(root, "EditBg", 0, 0, 100, 40)).Add<UiText>().Rect.Fill();
        var number = root.Add<SliderText>();
        StepFrames(1);
        return number;
    }

    private BiSlider AddBiSlider()
    {
        var root = AddBox("slider", 100, 100, 200, 20);
        AddBox(root, "Background", 0, 0, 200, 20);
        AddBox(root, "Fill", 0, 0, 10, 20);
        foreach (var name in new[] { "Thumb1", "Thumb2" }) AddBox(root, name, 0, 0, 10, 20);
        var slider = root.Add<BiSlider>();
        SetGlobal("slider", slider);
        return slider;
    }

    /// <summary>A slider 200 units long, with the buttons for plus and minus to its right.</summary>
    private MultiMapSlider AddPointSlider(string name, float y)
    {
        var parent = World.Find("Sliders") ?? AddBox("Sliders", 0, 0, 1, 1);
        var root = AddBox(parent, name, 100, y, 200, 20);
        AddBox(root, "Background", 0, 0, 200, 20);
        for (var i = 1; i <= 3; i++) AddBox(root, $"Img{i}", 0, 0, 10, 20);
        AddBox(root, "Slip", 0, 0, 10, 20);
        // In canvas coordinates the plus button starts at X = 400 and the minus button at 450,
        // which is where the tests tap.
        AddBox(AddBox(root, "Image1", 300, 0, 20, 20), "Plus", 0, 0, 20, 20);
        AddBox(AddBox(root, "Image2", 350, 0, 20, 20), "Minus", 0, 0, 20, 20);
        // The texts let touches through, or they might catch those meant for the bar.
        foreach (var text in new[] { "Text", "Text1" }) new SceneObject(text, root).Add<UiText>().TakesTouches = false;
        var slider = root.Add<MultiMapSlider>();
        SetGlobal(name, slider);
        return slider;
    }
}
