namespace Game.Tests.Scenes;

public sealed class PlacesTests : ScriptHostTest
{
    [Fact]
    public void Every_place_that_the_sample_game_offers_can_be_gone_to()
    {
        Start("""
            arrivals = 0
            local function arrive() arrivals = arrivals + 1 end
            package.loaded['fight.Fight'], package.loaded['network.Network'] = { enter = arrive }, { send = arrive }
            ScenesManager, StoryFightManager = { Instance = { ChangeMap = arrive, ChangeMap1 = arrive } }, { Instance = { StartFight = arrive } }
            MCStoryCtrl, MovieManager = { instance = { PlayStory = arrive } }, { Instance = { PlayMovie = arrive } }
            ScenesManager.Instance.GetCurrentSceneID = function() return 1001 end
            Places = require 'town.Places'
            """, SampleScript("town/Places"), SampleScript("town/Zones"), SampleScript("places/Bars"), SampleScript("places/DragonHunt"),
            SampleScript("places/GuildWar"), SampleScript("places/Tower"), SampleScript("login/Player"), SampleScript("base/Events"), SampleScript("Messages"));
        Value("(function() for _, place in ipairs(Places) do place.go() end end)()");
        Assert.Equal(true, Value("#Places > 0 and arrivals == #Places"));
    }
}
