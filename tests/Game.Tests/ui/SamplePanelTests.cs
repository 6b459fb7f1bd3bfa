/*
 * Runs the sample scripts against small worlds built in code and checks what players would see of
 * them. A test prepares objects, templates and tables, passes a starting script to Start, then
 * drives it with Value, which evaluates a Lua expression, and with StepFrames, which lets time
 * pass. Where a game object would be in the way, the script sets a table of its own under the same
 * global name before it requires the modules. AssertFails and AssertClosed expect the scripts to
 * have a global Panels with BagPanel registered as 1.
 */
namespace Game.Tests.Ui;

/// <summary>The scripts that all panels of the sample game use.</summary>
public sealed class SamplePanelTests : ScriptHostTest
{
    /// <summary>
    /// The package path of BagPanel. HeldTemplates asks for the same panel by its asset name, so
    /// the two have to change together.
    /// </summary>
    private const string Key = "prefab/ui/modulepanel/bagpanel.bdlpack";

    private static int HeldTemplates =>
        ResourceManager.Instance.GetAssetReferencedCount(AssetType.UIPrefab, "Prefab/UI/ModulePanel/BagPanel");

    public SamplePanelTests() => new SceneObject("Timer").Add<GlobalTimer>();

    [Fact]
    public void A_panel_that_fails_to_open_leaves_nothing_behind_and_can_open_later()
    {
        ViewTree.UIRootCanvas = new SceneObject("UIRootCanvas").Add<Canvas>().Object;
        var stored = new SceneObject("BagPanel");
        stored.Add<UiRect>();
        new SceneObject("BtnClose", stored).Add<UiRect>().Object.Add<UiButton>();
        var template = new Template(stored) { Name = "BagPanel" };
        stored.DestroyNow();
        Start("""
            local Panel = require 'base.Panel'
            Panels = require 'base.Panels'
            local Bag = Panel.class 'BagPanel'
            function Bag:opened()
              self:onClick('BtnClose', self[action])
              self:hear('BAG_EMPTY', self.close)
              self:hear('BAG_EMPTY', function() self:find 'BtnClose' end)
            end
            Panels.register(1, Bag)
            """, SampleScripts);
        // The package is there but damaged, so the template can't be loaded. Adding it again under
        // the same key puts an intact one in its place.
        Package.Add(Key, template).Damage(Key);
        AssertFails("no template BagPanel");
        Package.Add(Key, template);
        // The global action is still nil, so self[action] gives onClick no function and the panel
        // fails after its objects have been made.
        AssertFails("nothing to do for BtnClose");

        // Value takes expressions, and rawset makes one of an assignment. From now on self[action]
        // is the panel's own close method.
        Value("rawset(_G, 'action', 'close')");
        Value("Panels.show(1)");
        // Exactly one: the two failed attempts have not kept a reference.
        Assert.Equal(1, HeldTemplates);
        World.Find("BagPanel/BtnClose")!.Get<UiButton>()!.Click();
        AssertClosed();

        // The failures above may have logged errors, so only new ones count. The first listener to
        // BAG_EMPTY closes the panel; the second would look for a button in a closed panel and
        // must no longer be called.
        var errors = LoggedErrors.Count();
        Value("Panels.show(1)");
        Value("require('base.Events').send('BAG_EMPTY')");
        AssertClosed();
        Assert.Equal(errors, LoggedErrors.Count());
    }

    [Theory]
    [InlineData("Events.on('m_fight_go_toc', print)", "m_fight_go_toc goes to the core alone")]
    [InlineData("Events.on('m_chat_wisper_toc', print)", "there is no message m_chat_wisper_toc")]
    [InlineData("Events.on('BAG_CHANGED', heard)", "no listener to BAG_CHANGED")]
    [InlineData("Panels.show 'widget'", "there is no panel widget")]
    public void What_cannot_be_heard_or_shown_is_an_error_at_the_line_that_wants_it(string code, string expected)
    {
        // The code stands in the second line of the script, and the expected message begins with
        // that place. So the error has to blame the caller, not the line in the module that raises
        // it. The name heard is not defined and passes nil as the listener.
        Start($"""
            Panels, Events = require 'base.Panels', require 'base.Events'
            problem = select(2, pcall(function() {code} end))
            """, SampleScripts);
        Assert.StartsWith("GameApp.lua:2: " + expected, (string)Value("problem")!);
    }

    [Fact]
    public void Names_of_players_reach_panels_without_markup()
    {
        Start("Crowd, Events = require 'town.Crowd', require 'base.Events'", SampleScripts);
        Value("Events.send('m_map_enter_toc', "
            + "{ return_self = false, other_roles = { { role_id = '7', role_name = '<size=300>大侠' } } })");
        // Only the opening bracket is exchanged for its full-width form; without it the rest is no
        // tag.
        Assert.Equal("＜size=300>大侠", Value("Crowd.find('7').role_name"));
    }

    /// <summary>Line breaks would cover the picture with speech bubbles and toasts.</summary>
    [Fact]
    public void What_others_say_stays_on_one_line()
    {
        SetTable(new ConfigSerDataWordFilter { key = "1", ID = 1 });
        Start("Events, Chat = require 'base.Events', require 'town.Chat'", SampleScripts);
        // The verbatim string leaves the \n to Lua, which turns them into line breaks. Each break
        // becomes one space, so the two in the words leave two spaces.
        Value(@"Events.send('m_chat_receive_chat_toc', { from = '7', name = '小\n满', content = '来\n\n吗？', channel = 2 })");
        Assert.Equal("小 满：来  吗？", Value("Chat.lines[1].name .. '：' .. Chat.lines[1].words"));
    }

    /// <summary>The server knows nothing of the loading, and does not repeat the jump.</summary>
    [Fact]
    public void Jumps_count_also_while_the_town_loads()
    {
        Start("""
            Crowd, Events = require 'town.Crowd', require 'base.Events'
            Crowd.own = { role_id = '0', role_name = '小乙' }
            """, SampleScripts);
        // The hero has data in the model, but no scene has been entered; the jumps of both players
        // below arrive in this state.
        CityModel.Instance.TocSelfEnter(new SceneLuaToCs());
        Value("Events.send('m_map_enter_toc', { return_self = false, other_roles = { { role_id = '7', role_name = '小满' } } })");
        foreach (var id in new[] { 0, 7 }) Value($"Events.send('m_map_fly2_toc', {{ role_id = '{id}', x = 5, y = 0, z = 6 }})");
        Assert.Equal("5", Value("tostring(Crowd.find('7').pos.tx)"));
        Assert.Equal(new Vector3(5, 0, 6), CityModel.Instance.SelfData!.pos);
    }

    /// <summary>The server knows neither water nor walls.</summary>
    [Fact]
    public void Players_who_are_brought_beside_their_captain_stand_on_the_ground()
    {
        Start("""
            SceneType = { City = 1 }
            ScenesManager = { Instance = { IsLoading = false, currSceneType = SceneType.City } }
            places = {}
            local function put(_, record) places[#places + 1] = record.pos.x .. ' ' .. record.pos.z end
            CityModel = { Instance = { TocPlayerEnter = put, TocMapFlyTo = put, TocSelfUpdate = function() end } }
            MoveManager = { GetNearWalkablePoint = function(pos) return Vector3(pos.x, 0, 1) end }
            Events, Crowd = require 'base.Events', require 'town.Crowd'
            Events.send('m_map_enter_toc', { return_self = false,
              other_roles = { { role_id = '7', role_name = '小满', pos = { tx = 7, ty = 0, tz = -1 } } } })
            Events.send('m_map_fly2_toc', { role_id = '7', x = 8, y = 0, z = -1 })
            Crowd.others = {}
            for x, z in pairs { -1, 1 } do
              Crowd.own = { role_id = '0', role_name = '小乙', pos = { tx = x, ty = 0, tz = z } }
              Events.send 'SCENE_ENTER_SCENE'
            end
            """, SampleScripts);
        // The second arrival of the hero was on the ground.
        Assert.Equal("7 1, 8 1, 1 1", Value("table.concat(places, ', ')"));
    }

    /// <summary>On each screen members follow in another order, and the server's steps don't count for them.</summary>
    [Fact]
    public void A_player_who_no_longer_follows_a_captain_walks_to_the_true_place()
    {
        Start("""
            SceneType = { City = 1 }
            local function nothing() end
            ScenesManager = { Instance = { IsLoading = false, currSceneType = SceneType.City, GetEntityWithLua = nothing } }
            goals = {}
            CityModel = { Instance = { TocPlayerEnter = nothing, TocPlayerUpdate = nothing,
              TocPlayerMove = function(_, record) goals[#goals + 1] = record.pos.x end } }
            Events, Crowd = require 'base.Events', require 'town.Crowd'
            Events.send('m_map_enter_toc', { return_self = false,
              other_roles = { { role_id = '7', role_name = '小满', team_id = 1, team_job = 2, team_state = 0 } } })
            function update(place, team, job, state)
              Events.send('m_map_update_role_toc', { role_id = '7', role = { role_id = '7', role_name = '小满',
                team_id = team, team_job = job, team_state = state, pos = { tx = place, ty = 0, tz = 0 } } })
            end
            """, SampleScripts);
        // Team, job and state.
        string[] updates = ["1, 2, 0", "1, 2, 2", "1, 2, 2", "1, 2, 0", "1, 1, 0", "1, 2, 0", "0, 0, 0", "0, 0, 0"];
        // The index serves as the place, so a goal tells which update caused it. Player 7 starts
        // as a follower. Update 1 changes the state and gives goal 1; update 2 changes nothing
        // more and gives none. After following again in 3, the new job in 4 gives goal 4. After 5,
        // leaving the team gives goal 6, and 7 repeats it without effect. So a walk starts only at
        // the change from following to not following.
        for (var i = 0; i < updates.Length; i++) Value($"update({i}, {updates[i]})");
        Assert.Equal("1 4 6", Value("table.concat(goals, ' ')"));
    }

    [Fact]
    public void Panels_show_the_players_own_hero_also_in_a_story_about_another()
    {
        // The hero of the account is 10002, while the entity in the scene is 10001 with skin 1001.
        // The expected 1003 can only come from the row of the account's hero. The entry in
        // package.loaded makes require return this small table instead of running the module
        // hero.Bag.
        Start("""
            package.loaded['hero.Bag'] = { findWorn = function() end }
            require('login.Player').hero = 10002
            LookDataForLua = function() return {} end
            local rows = { [10001] = { BodySkinId = 1001, BodyMatId = {} }, [10002] = { BodySkinId = 1003, BodyMatId = {} } }
            local data = { career = 10001, bodySkinId = 1001 }
            ScenesManager = { GetConfigChar = function(kind) return rows[kind] end, Instance = { entityRole = { entityData = data } } }
            """, SampleScripts);
        Assert.Equal(1003, Value("require('base.Figure').ownLook().bodySkinId"));
    }

    /// <summary>The mark would hide by itself after six seconds.</summary>
    [Fact]
    public void The_login_shows_that_it_waits_for_as_long_as_the_server_is_sought()
    {
        ViewTree.UIRootCanvas = new SceneObject("UIRootCanvas").Add<Canvas>().Object;
        GameLayer.Configure();
        Package.AddTemplate("prefab/ui/modulepanel/loginpanel");
        Start("require('base.Panels').register(1, require 'login.LoginPanel')", SampleScripts);
        Value("require('base.Panels').show(1)");
        var mark = World.Find("LoginPanel")!.Find("Waiting")!;
        mark.Active = true;
        // Twenty seconds, far more than the six after which the mark would go by itself.
        StepFrames(60 * 20);
        Assert.True(mark.Active);
        LoginManager.Instance.isConnectSuccess = true;
        // The six seconds start with the connection, however long the mark has been visible
        // before; the extra frame lets the end of the time take effect.
        StepFrames(60 * 6 + 1);
        Assert.False(mark.Active);
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Toasts_do_not_overlap()
    {
        var stored = new SceneObject("ToastPanel");
        stored.Add<UiRect>();
        // The pattern for toasts is inactive, so its own text is not among those that Shown finds.
        var pattern = new SceneObject("QuickTips", stored) { Active = false };
        pattern.Add<UiRect>();
        new SceneObject("BG", pattern).Add<UiImage>();
        new SceneObject("Context", pattern).Add<UiText>();
        Package.Add("prefab/ui/modulepanel/toastpanel.bdlpack", new Template(stored) { Name = "ToastPanel" });
        stored.DestroyNow();
        ViewTree.QuickTipsCanvas = new SceneObject("QuickTipsCanvas").Add<Canvas>().Object;
        ViewTree.UICamera = new SceneObject("UICamera").Add<Camera>();
        Start("Toasts = require 'common.Toasts'", SampleScripts);
        // The repeated first message is dropped. The other waits its turn: after 80 frames one
        // toast is visible, after 95 there are two, and the older one has risen far enough to make
        // room.
        foreach (var text in (string[])["一", "一", "二"]) Value($"Toasts.show('{text}')");
        StepFrames(80);
        Assert.Equal(["一"], Shown().Select(TextOf));
        StepFrames(15);
        Assert.Equal(["一", "二"], Shown().Select(TextOf));
        Assert.True(Shown()[0].LocalPosition.Y - Shown()[1].LocalPosition.Y > 56);
        StepFrames(160);
        Assert.Empty(Shown());
        // A message counts as repeated only for a time: once its toast has gone, the same text
        // shows again.
        Value("Toasts.show('二')");
        Assert.Single(Shown());
        // 160 frames let the visible toasts run out, so that the next step starts with an empty
        // screen; the later waits of this length do the same.
        StepFrames(160);

        // A tall one has no room for another, and its upper edge rises no higher than that of a low one.
        foreach (var text in (string[])["长\\n长\\n长\\n长", "二"]) Value($"Toasts.show('{text}')");
        // Two low toasts were visible after 95 frames, but after 140 the tall one is still alone.
        StepFrames(140);
        var tall = Assert.Single(Shown());
        // The upper edge is the position plus half the height, so it has to lie between 96 and
        // 124.
        Assert.InRange(tall.LocalPosition.Y + tall.Find("BG")!.Rect!.Height / 2, 96, 96 + 56 / 2);
        StepFrames(160);

        // Above a window there is room for one toast.
        Value("rawset(require 'base.Panels', 'hasWindow', function() return true end)");
        foreach (var text in (string[])["三", "四"]) Value($"Toasts.show('{text}')");
        StepFrames(100);
        Assert.Equal(["三"], Shown().Select(TextOf));
        StepFrames(60);
        Assert.Equal(["四"], Shown().Select(TextOf));

        // Toasts wait for the end of what covers or hides them: a loading picture, a story.
        var picture = new SceneObject("LoadingPanel", ViewTree.LoadingMaskCanvas);
        // The picture comes up while the last toast is still visible; the wait lets that one end
        // before the new message arrives.
        StepFrames(160);
        Value("Toasts.show('五')");
        StepFrames(20);
        (picture.Active, ViewTree.UICamera.Object.Active) = (false, false);
        StepFrames(20);
        Assert.Empty(Shown());
        ViewTree.UICamera.Object.Active = true;
        StepFrames(20);
        Assert.Equal(["五"], Shown().Select(TextOf));

        // A message that comes again behind the next picture counts as a new one.
        picture.Active = true;
        StepFrames(160);
        Value("Toasts.show('五')");
        picture.Active = false;
        StepFrames(20);
        Assert.Equal(["五"], Shown().Select(TextOf));

        // However many whispers come in, the answer to the player's next action shows within a few seconds.
        StepFrames(160);
        // One at a time, a toast holds the place for more than 100 frames, as seen above, so 40
        // whispers would take over 4000. The answer has to be visible after 300, so it can't wait
        // behind all of them.
        for (var i = 0; i < 40; i++) Value($"Toasts.show('悄悄话{i}', true)");
        Value("Toasts.show('六')");
        StepFrames(300);
        Assert.Equal(["六"], Shown().Select(TextOf));

        // Buttons pressed in turns repeat their messages, which would hide the next ones for a minute.
        StepFrames(160);
        // The two texts alternate, so comparing a message with the one just before it would drop
        // none of the 40. Each may show once, and then the next message has its turn within 460
        // frames.
        for (var i = 0; i < 20; i++)
            foreach (var text in (string[])["冷却", "护甲"]) Value($"Toasts.show('{text}')");
        Value("Toasts.show('七')");
        StepFrames(460);
        Assert.Equal(["七"], Shown().Select(TextOf));

        // The next player must not read messages to the last one.
        Value("require('base.Events').send(CoreEvent.LOGIN_RESET_LOGIN)");
        Assert.Empty(Shown());
        // The event takes away the visible toast at once; the wait shows that no message was left
        // in the queue either.
        StepFrames(160);
        Assert.Empty(Shown());

        // Finds toasts by their texts and returns the parents. The check of the distance above
        // relies on the older toast coming first.
        static SceneObject[] Shown() => [.. World.FindAll<UiText>().Select(static text => text.Object.Parent!)];

        static string TextOf(SceneObject toast) => toast.Find("Context")!.Get<UiText>()!.Text;
    }

    /// <summary>While a hero is being chosen, the login's scene is there already and isn't entered again.</summary>
    [Fact]
    public void A_player_is_told_at_once_that_the_account_logged_in_elsewhere()
    {
        new SceneObject("Connection").Add<LoginControl>().Object.Add<NetAppLayer>();
        // Toasts.show is replaced before login.Session is loaded, so the module gets the
        // replacement even if it keeps the function while loading. No frame runs between the
        // message and the check, so the player is told without delay.
        Start("""
            require('common.Toasts').show = function(text) told = text end
            function LuaEventDispatch() end
            require 'login.Session'
            """, SampleScripts);
        Value("require('base.Events').send('m_client_close_toc', {})");
        Assert.Equal("这个账号在别处登录了", Value("told"));
    }

    /// <summary>Without some panels the player can't go on, and nothing else opens them again.</summary>
    [Fact]
    public void A_panel_that_fails_to_show_tries_again_and_closes_even_if_its_clean_up_fails()
    {
        AddEmptyPanel();
        // Each attempt adds its letter and fails while the string is too short. Opening fails at
        // "o" and succeeds at "oo"; showing fails at "oos" and succeeds at "ooss". A failed show
        // is thus repeated without opening the panel again, which would add another "o". The
        // clean-up function is kept before the first failure, so it raises its error both after
        // the failed opening and at the final close.
        Start("""
            local Panel = require 'base.Panel'
            Panels, tries = require 'base.Panels', ''
            local Bag = Panel.class 'BagPanel'
            local function try(step, least)
              tries = tries .. step
              if #tries < least then error('not yet') end
            end
            function Bag:opened()
              self:keep(function() error('not undone') end)
              try('o', 2)
            end
            function Bag:show(thing) try(thing, 4) end
            Panels.register(1, Bag)
            """, SampleScripts);
        Value("pcall(Panels.show, 1, 's')");
        AssertClosed();
        StepFrames(240);
        Assert.Equal("ooss", Value("tries"));
        Value("Panels.close(1)");
        AssertClosed();
    }

    [Fact]
    public void A_panel_may_close_itself_while_it_opens()
    {
        AddEmptyPanel();
        // The panel has no Window, so show would raise an error if it were still called after
        // opened has closed the panel. The result true of pcall rules that out.
        Start("""
            local Panel = require 'base.Panel'
            Panels = require 'base.Panels'
            local Bag = Panel.class 'BagPanel'
            function Bag:opened() self:close() end
            function Bag:show() self:find 'Window' end
            Panels.register(1, Bag)
            """, SampleScripts);
        Assert.Equal(true, Value("pcall(Panels.show, 1)"));
        AssertClosed();
    }

    [Fact]
    public void The_next_account_sees_neither_the_chat_nor_the_invitations_of_the_last_one()
    {
        SetTable(new ConfigSerDataWordFilter { key = "1", ID = 1 });
        // The object written takes its methods from OtherPanel but has its own versions of those
        // that touch the screen; setText stores the words under their path. The function answer
        // shows player 7 and returns the label of the invite button and the number of chat lines.
        // With the invitation of 7 pending the button accepts it; after the reset it offers to
        // invite, and the chat is empty.
        Start("""
            Events, Chat = require 'base.Events', require 'town.Chat'
            -- The panel about another player, reduced to the words that it writes.
            local written = setmetatable({}, require 'town.OtherPanel')
            function written:setText(path, words) self[path] = words end
            function written:part() end
            function written:find() return {} end
            function written:closeOnLeaving() end
            function answer()
              written:show '7'
              return written['Box/BtnInvite/Text'] .. ' ' .. #Chat.lines
            end
            local role = { role_id = '7', role_name = '小满', level = 1, hero_type = 10001, guild_id = '0', team_id = 0 }
            require('town.Crowd').own = role
            Events.send('m_map_enter_toc', { return_self = false, other_roles = { role } })
            Events.send('m_chat_receive_chat_toc', { from = '7', name = '小满', content = '来吗？', channel = 4 })
            Events.send('m_team_invite_notice_toc', { team_id = 1, invite_info = { inviter_id = '7', inviter_name = '小满' } })
            """, SampleScripts);
        Assert.Equal("答应入队 1", Value("answer()"));
        Value("Events.send(CoreEvent.LOGIN_RESET_LOGIN)");
        Assert.Equal("邀请入队 0", Value("answer()"));
    }

    [Fact]
    public void A_player_who_is_called_by_the_captain_follows_as_soon_as_the_screen_is_free()
    {
        Start("""
            ScenesManager, answers = { Instance = { IsInCity = false } }, 0
            require('network.Network').send = function() answers = answers + 1 end
            require 'town.TeamPanel'
            require('base.Events').send('m_team_call_back_notice_toc', {})
            """, SampleScripts);
        // While the hero is not in the city the call has to wait, not get lost. Once the city is
        // there, 200 frames bring exactly one answer, so the waiting ends with it.
        StepFrames(100);
        Assert.Equal("0", Value("tostring(answers)"));
        Value("rawset(ScenesManager.Instance, 'IsInCity', true)");
        StepFrames(200);
        Assert.Equal("1", Value("tostring(answers)"));
    }

    /// <summary>A talk can open below the hero's panel, when the hero has reached the speaker.</summary>
    [Fact]
    public void An_open_panel_does_not_show_the_figure_of_another_one()
    {
        var cameras = new List<Camera>();
        // Both stages are built at the same default place, so it is up to Figure.raise to move
        // them apart.
        foreach (var name in (string[])["Role", "Talk"])
        {
            var place = new SceneObject("Figure", new SceneObject(name));
            new SceneObject("Picture", place).Add<UiRawImage>();
            cameras.Add(new SceneObject("Stage", place).Add<Camera>());
            new SceneObject("Stand", cameras[^1].Object);
            (cameras[^1].IsOrthographic, cameras[^1].Far) = (true, 20);
        }
        Start("""
            local Figure, Panel = require 'base.Figure', require 'base.Panel'
            for _, name in ipairs { 'Role', 'Talk' } do
              local panel = Panel.class(name).new()
              panel.root = UtilsForUI.GetChildObjectInRoot(name)
              Figure.raise(panel, 'Figure', 250)
            end
            """, SampleScripts);
        // Read after raise, as the positions before it would say nothing. Each camera must see its
        // own stand and not the other.
        var stands = cameras.ConvertAll(static camera => camera.Object.Child(0).Position);
        Assert.Equal([true, false], stands.ConvertAll(stand => IsSeen(cameras[0], stand)));
        Assert.Equal([false, true], stands.ConvertAll(stand => IsSeen(cameras[1], stand)));

        // A point is seen if its depth lies between 0 and the far limit of 20 set above and it
        // falls within the screen.
        static bool IsSeen(Camera camera, Vector3 place) => camera.WorldToScreen(place) is { Z: > 0 and < 20 } at
            && at.X >= 0 && at.Y >= 0 && at.X <= Screen.Width && at.Y <= Screen.Height;
    }

    private static void AssertFails(string problem)
    {
        // The pcall turns the error into a second result, which is the message. A panel that fails
        // must also leave nothing open, hence the second check.
        Assert.Contains(problem, (string)Value("select(2, pcall(Panels.show, 1))")!);
        AssertClosed();
    }

    /// <summary>
    /// Stores a BagPanel without any children, for tests in which only the script of the panel
    /// matters, and sets up the canvas for it.
    /// </summary>
    private void AddEmptyPanel()
    {
        var stored = new SceneObject("BagPanel");
        stored.Add<UiRect>();
        Package.Add(Key, new Template(stored) { Name = "BagPanel" });
        stored.DestroyNow();
        ViewTree.UIRootCanvas = new SceneObject("UIRootCanvas").Add<Canvas>().Object;
    }

    private static void AssertClosed()
    {
        // A frame passes first, so that a close requested just before can finish. Then the object,
        // the reference to the template and the entry in Panels must all be gone.
        StepFrames(1);
        Assert.Equal((null, true, null), (World.Find("BagPanel"), HeldTemplates <= 0, Value("Panels.find(1)")));
    }
}
