namespace Game.Tests.Scenes;

public sealed class PlacesTests : ScriptHostTest
{
    [Fact]
    public void Every_place_that_the_sample_game_offers_can_be_entered()
    {
        // Every way of getting somewhere, by message, fight, map change, story or movie, leads to
        // the same counter, so the test need not know which one a place uses.
        Start("""
            arrivals = 0
            local function arrive() arrivals = arrivals + 1 end
            package.loaded['fight.Fight'], package.loaded['network.Network'] = { enter = arrive }, { send = arrive }
            ScenesManager, StoryFightManager = { Instance = { ChangeMap = arrive, ChangeMap1 = arrive } }, { Instance = { StartFight = arrive } }
            MCStoryCtrl, MovieManager = { instance = { AddOnFinish = function() end, PlayStory = arrive } }, { Instance = { PlayMovie = arrive } }
            ScenesManager.Instance.GetCurrentSceneID = function() return 1001 end
            package.loaded['town.Overlay'] = { show = function() end }
            TimerForLua = function() return { BeginTimerDelay = function() end } end
            Places = require 'town.Places'
            """, SampleScripts);
        // With an empty list the loop below would find nothing wrong, so this must hold first.
        Assert.Equal(true, Value("#Places > 0"));
        // The result is the name of the first place whose go reached none of the counted calls, or
        // nil if all did. A failure thus names the place.
        Assert.Null(Value("""
            (function()
              for _, place in ipairs(Places) do
                local before = arrivals
                place.go()
                if arrivals == before then return place.name end
              end
            end)()
            """));
    }

    [Fact]
    public void The_first_entity_is_the_world_boss_and_its_hp_come_from_the_server()
    {
        Start("""
            local nothing = function() end
            TimerForLua = function() return { BeginTimerBeat = nothing, StopTimer = nothing } end
            package.loaded['fight.Fight'] = { tell = function(words, outcome) told = outcome .. ' ' .. words end }
            package.loaded['network.Network'], package.loaded['base.Panels'] = { send = nothing }, { show = nothing, close = nothing }
            Events = require 'base.Events'
            require 'places.WorldBoss'
            local function beast() return { MaxHp = 1000, SetCurrHpValue = function(self, value) self.Hp = value end } end
            lion, stump = beast(), beast()
            Events.send(CoreEvent.WORLD_BOSS_ENTITY_BORN, lion)
            Events.send(CoreEvent.WORLD_BOSS_ENTITY_BORN, stump)
            Events.send('m_world_boss_hp_sync_toc', { boss_hp = 15000, boss_max_hp = 60000 })
            Events.send('m_fight_result_toc', {})
            -- The player logs in again, and fights once more.
            Events.send(CoreEvent.LOGIN_RESET_LOGIN)
            second = beast()
            Events.send(CoreEvent.WORLD_BOSS_ENTITY_BORN, second)
            """, SampleScripts);
        // The server's 15000 of 60000 is a quarter, which makes 250 of the beast's own 1000. The
        // stump comes second and keeps no value. After the new login the first entity counts as
        // the boss again, and it gets the 250 without another message from the server.
        Assert.Equal((250, null, 250), (Value("lion.Hp"), Value("stump.Hp"), Value("second.Hp")));
        // The outcome says that time is up, and the words give the share still left, 15000 / 60000
        // = 25 %.
        Assert.Equal("时辰到 石狮王还剩25%的力气，歇口气再来", Value("told"));
    }

    [Fact]
    public void Only_a_victory_in_the_court_counts_as_progress()
    {
        Start("""
            local nothing = function() end
            marks, TimerForLua = 0, function() return { StopTimer = nothing } end
            package.loaded['base.Progress'] = { has = nothing, mark = function() marks = marks + 1 end }
            package.loaded['network.Network'] = { send = nothing }
            package.loaded['base.Panels'] = { show = nothing, close = nothing }
            Events, Fight = require 'base.Events', require 'fight.Fight'
            function finish(isWon)
              Events.send('m_fight_result_toc', { victory_camp = isWon and 1 or 2, self_camp = 1 })
              Events.send(CoreEvent.FIGHT_EXIT)
            end
            """, SampleScripts);
        // The victory comes after the lost fight was left and without a new enter, so it belongs
        // to no court fight and must not count. The function is wrapped and called because Value
        // takes an expression.
        Value("(function() Fight.enter(Fight.SOLO, Fight.COURT) finish(false) finish(true) end)()");
        Assert.Equal(0, Value("marks"));
        Value("(function() Fight.enter(Fight.SOLO, Fight.COURT) finish(true) end)()");
        Assert.Equal(1, Value("marks"));
    }

    [Fact]
    public void A_thing_that_is_clicked_again_and_again_is_gathered_once()
    {
        // The beats of all timers are collected and called by hand. StopTimer does nothing here,
        // so beats go on after the gathering is done, and the script itself must keep from sending
        // twice.
        Start("""
            local nothing = function() end
            sent, beats, isThere = 0, {}, true
            TimerForLua = function() return { BeginTimerBeat = function(_, _, beat) beats[#beats + 1] = beat end, StopTimer = nothing } end
            ScenesManager = { Instance = { ShowSlider = nothing, HideSlider = nothing } }
            function ScenesManager.Instance:GetNpcEntityByConfigId() return isThere or nil end
            package.loaded['network.Network'] = { send = function() sent = sent + 1 end }
            Events = require 'base.Events'
            require 'town.Clicks'
            function gather()
              Events.send(CoreEvent.C2L_CLICK_COLLECT, 7)
              Events.send(CoreEvent.C2L_CLICK_COLLECT, 7)
              for i = 1, 15 do
                for _, beat in ipairs(beats) do beat() end
              end
              beats = {}
            end
            """, SampleScripts);
        Value("gather()");
        Assert.Equal(1, Value("sent"));
        // Now the thing cannot be found any more, so the count must stay at the 1 from before.
        Value("(function() isThere = false gather() end)()");
        Assert.Equal(1, Value("sent"));
    }
}
