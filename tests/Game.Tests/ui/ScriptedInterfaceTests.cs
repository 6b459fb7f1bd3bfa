/*
 * Runs one script that builds a label, fills a list and calls helpers of UtilsForUI, then checks
 * the results from the core's side. The script leaves parts, bytes and missing global so that
 * Value can read them afterwards.
 */
namespace Game.Tests;

public sealed class ScriptedInterfaceTests : ScriptHostTest
{
    [Fact]
    public void Scripts_build_elements_and_read_them()
    {
        var panel = new SceneObject("Panel");
        var list = panel.Add<ElementList>();
        Start("""
            local panel = UtilsForUI.GetChildObjectInRoot('Panel')
            local label = UtilsForUI.AddChild(panel, SceneObject('Label'))
            local text = UtilsForUI.AddComponent(label, 'Text')
            text.Text, text.Style = '青石镇', FontStyle.Bold
            UtilsForUI.GetComponent(panel, 'ElementList').elementList = { label }
            parts = UtilsForUI.StringSplit('a,b,c', ',')
            bytes = UtilsForUI.GetTestData()
            missing = UtilsForUI.GetComponent(label, 'Button')
            """);
        Assert.Empty(LoggedErrors);
        // The first entry of the script's table becomes index 0 here.
        var text = UtilsForUI.GetElementComponent<UiText>(list, 0);
        Assert.Equal(("青石镇", FontStyle.Bold), (text?.Text, text?.Style));
        Assert.Equal("a b c", Value("table.concat(parts, ' ')"));
        Assert.Equal(("\u0001\u0002\u0003\u0004\u0005\u0006", null), (Value("bytes"), Value("missing")));
        // The length counts characters: these three take nine bytes in UTF-8.
        Assert.Equal(3, Value("UtilsForUI.GetStringLength('青石镇')"));
        Assert.Equal(30010, Value("ViewLayers.GuideBaseLayer"));
        Assert.Null(Value("ModulePanelID"));
    }
}
