/*
 * Calls the functions of `LuaExtendLib` from script code and compares what comes back. One test
 * fills text placeholders from Lua tables, the other loads a panel template from a test package
 * and unloads it again.
 */
namespace Game.Tests;

public sealed class ScriptLibraryTests : ScriptHostTest
{
    [Theory]
    [InlineData("'{0}的{1}', {'小狐', 3}", "小狐的3")]
    [InlineData("'{0}', nil", "{0}")]
    [InlineData("'{0}', {2.5}", "2.5")]
    [InlineData("'{0}成', {0.07 * 100}", "7成")]
    public void Texts_are_filled_from_tables(string arguments, string expected)
    {
        // Placeholders count from 0 although Lua tables count from 1, so `{1}` with a single value
        // throws. The product `0.07 * 100` is slightly more than 7 as a double and still has to
        // read as 7.
        Start("");
        Assert.Equal(expected, Value($"LuaExtendLib.StringFormat({arguments})"));
        Assert.Throws<LuaException>(static () => Value("LuaExtendLib.StringFormat('{1}', {1})"));
    }

    [Fact]
    public void Panels_are_loaded_within_the_call_and_can_be_released()
    {
        Package.Add("prefab/ui/modulepanel/bagpanel.bdlpack",
            new Template(SceneObject.CreateStored("BagPanel")) { Name = "BagPanel" });
        // `open` returns what the callback stored during the call. If loading finished only in a
        // later frame, `got` would still be nil.
        Start("""
            function open(load, name)
              local got
              LuaExtendLib[load](name, function(template) got = template end)
              return got and got:Copy(nil).Name
            end
            """);
        const string asset = "Prefab/UI/ModulePanel/BagPanel";
        Assert.Equal("BagPanel", Value("open('DownLoadPanel', 'BagPanel')"));
        Assert.Equal("BagPanel", Value($"open('DownLoadResourcesForLua', '{asset}')"));
        Assert.Null(Value("open('DownLoadResourcesForLua', '')"));
        Assert.Equal(true, Value($"LuaExtendLib.DownLoadUnitForLua('{asset}') ~= nil"));
        // The `or` makes the second call only if the first returns nil or false.
        Value($"LuaExtendLib.UnloadAsset('{asset}') or LuaExtendLib.UnloadAsset('{asset}')");
        // The asset is looked up again only after a frame has passed.
        StepFrames(1);
        Assert.Equal(false, Value($"LuaExtendLib.DownLoadUnitForLua('{asset}') ~= nil"));
    }
}
