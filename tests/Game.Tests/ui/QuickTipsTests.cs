/*
 * Checks the short messages of the game: the lookup of their texts by key, the timing and reuse of
 * the toasts, and the size of a single toast. The constructor fills the table with a plain text,
 * one with a placeholder and an empty one. Tips for scripts go out as events of CoreDispatcher,
 * while ShowQuickTips moves objects in the layer given to InitQuickTipsLayer.
 */
using Pack.Tables;

namespace Game.Tests;

public sealed class QuickTipsTests : InterfaceTest
{
    public QuickTipsTests()
    {
        SetTable(Row("FIGHT_ROLE_DIED", "你已倒下"), Row("AUTO_FIGHT_NO_LEVEL", "{0}级开放自动战斗"), Row("EMPTY", ""));

        static ConfigSerDataTips Row(string key, string tip) => new() { key = key, Key = key, Tip = tip };
    }

    [Fact]
    public void Scripts_receive_tips_only_for_keys_that_have_a_text()
    {
        var sent = new List<(string, object?, object?, object?)>();
        void Keep(string name, object? a, object? b, object? c) => sent.Add((name, a, b, c));
        CoreDispatcher.AddEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, Keep);
        foreach (var key in (string[])["FIGHT_ROLE_DIED", "EMPTY", "MISSING"]) QuickTips.ShowQuickTipsToLua(key);
        QuickTips.ShowQuickTipsToLua_1("AUTO_FIGHT_NO_LEVEL", 30);
        QuickTips.ShowQuickTipsToLua_1("MISSING", 30);
        // CoreDispatcher is static and would keep the listener after the test. Both conversions of
        // Keep make equal delegates, so this finds the one added above.
        CoreDispatcher.RemoveEventListener<string, object?, object?, object?>(CoreDispatcher.DispatchToLuaEvent, Keep);
        Assert.Equal([("LUA_SHOW_QUICK_TIPS", "你已倒下", null, null), ("LUA_SHOW_QUICK_TIPS", "30级开放自动战斗", null, null)], sent);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Toasts_rise_one_after_another_and_their_objects_are_reused()
    {
        new SceneObject("Timers").Add<GlobalTimer>();
        var layer = ViewTree.QuickTipsCanvas!;
        var template = AddImage(layer, "QuickTips").Object;
        AddImage(template, "BG");
        new SceneObject("Context", template).Add<UiText>();
        QuickTips.InitQuickTipsLayer(layer);
        StepFrames(60);

        string[] texts = ["一", "二", "三"];
        foreach (var text in texts) QuickTips.ShowQuickTips(text);
        var begins = new float[3];
        var ends = new float[3];
        // 300 frames of 0.02 seconds are 6 seconds, enough for the third toast, which starts at
        // 1.66 and stays for 2.5.
        for (var frame = 1; frame <= 300; frame++)
        {
            StepFrames(1, 0.02f);
            for (var i = 0; i < 3; i++)
            {
                // Children 0 and 1 were there before the toasts. The three toast objects exist
                // from the first frame, and Active tells which are showing.
                var toast = layer.Child(i + 2);
                // Zero means not seen yet, which works because the first frame is counted as 0.02.
                // The end moves on for as long as the toast is active.
                if (toast.Active && begins[i] == 0) begins[i] = frame * 0.02f;
                if (toast.Active) ends[i] = frame * 0.02f;
                if (frame == 75 && i == 0) Assert.Equal(0.5f, toast.Find("BG")!.Get<UiImage>()!.Color.A, 0.02f);
                if (frame == 124 && i == 0) Assert.InRange(toast.LocalPosition.Y, 95, 100);
            }
        }
        Assert.Equal([0.02f, 0.84f, 1.66f], begins, (a, b) => MathF.Abs(a - b) < 0.03f);
        Assert.Equal([2.5f, 2.5f, 2.5f],
            ends.Zip(begins, static (end, begin) => end - begin), (a, b) => MathF.Abs(a - b) < 0.05f);
        QuickTips.ShowRedQuickTips("四");
        StepFrames(2);
        // Still five children: the new text has taken over the object of the first toast.
        Assert.Equal((5, "四"), (layer.ChildCount, layer.Child(2).Find("Context")!.Get<UiText>()!.Text));
    }

    [Fact]
    public void A_toast_grows_with_its_text_up_to_its_maximum_width()
    {
        var toast = new SceneObject("Toast");
        toast.Add<UiRect>();
        var background = AddImage(toast, "BG").Rect;
        var text = new SceneObject("Context", toast).Add<UiText>();
        text.FontSize = 20;
        var element = new QuickTipsElement(800, 30);
        element.InitData(toast);
        element.Adapt(new string('石', 10));
        Assert.Equal((new Vector2(360, 80), new Vector2(360, 80)), (text.Rect.Size, background.Size));
        element.Adapt(new string('石', 30));
        // The text would be wider than 800, so a line break goes into the text itself after 27
        // characters, and the height grows from 80 to 100.
        Assert.Equal((new Vector2(800, 100), 27), (background.Size, text.Text.IndexOf('\n')));
    }
}
