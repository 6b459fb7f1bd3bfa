/*
 * Opens panels through SceneHost.Visit and checks their layout and their reactions to messages and
 * taps. The scripts behind the panels are reached through Run, which executes Lua in the main
 * state; Hear builds on it to send an event, and Say on Hear to fill the chat. Several tests
 * replace a Lua function or global by a stub that records calls, then act, and read the record
 * with a second Run. Where a message changes the scene, World.StepUnseen lets it settle before the
 * result is read. FindFaults does the measuring for the layout test.
 */
using System.Text;
using Tours.Scenes;

namespace Tours;

/// <summary>Opens every panel alone, keeps its picture and looks for texts that don't fit and controls out of reach.</summary>
public class PanelTours
{
    /// <summary>
    /// Lua source for the arguments of send, to be pasted in by Hear; the tests rely on team 5 and
    /// on the sender's id 7.
    /// </summary>
    private const string Invitation =
        "'m_team_invite_notice_toc', { team_id = 5, invite_info = { inviter_id = '7', inviter_name = '牧云生' } }";

    /// <summary>
    /// Every scene registered there becomes a test case by itself, named by its key.
    /// </summary>
    public static TheoryData<string> Panels => [.. PanelScene.Scenes.Select(static scene => scene.Key)];

    [Theory]
    [MemberData(nameof(Panels))]
    public void Texts_fit_and_controls_can_be_reached_on_every_screen(string panel)
    {
        var faults = SceneHost.Visit(panel, () =>
        {
            SceneHost.Picture(panel, 4);
            // FindFaults is lazy, so its results are collected at once, before the screen changes
            // its size.
            List<string> found = [.. FindFaults()];
            Screen.Resize(1624, 750);
            found.AddRange(FindFaults().Select(static fault => fault + " on a wide screen"));
            // The screen's size is static state that would stay changed for whatever runs next.
            Screen.Resize(SceneHost.WindowSize.Width, SceneHost.WindowSize.Height);
            return found;
        });
        Assert.Empty(faults);
    }

    [Fact]
    public void Earlier_lines_of_a_full_chat_stay_in_place_while_the_player_reads_them()
    {
        var (before, after) = SceneHost.Visit("ChatPanel", static () =>
        {
            Say(50);
            var log = World.Find("ChatPanel/Window/Log")!.Get<UiScrollView>()!;
            log.Position = new Vector2(0, 0.5f);
            World.StepUnseen();
            // One of the earlier lines serves as a mark; its place must stay the same although
            // five more lines come in.
            var line = log.Content!.Object.Child(25);
            var place = line.Position;
            Say(5);
            return (place, line.Position);
        });
        Assert.Equal(before.Y, after.Y, 0.1f);
    }

    [Fact]
    public void A_chat_that_is_left_scrolled_back_returns_to_its_end_before_it_grows_too_long()
    {
        var most = SceneHost.Visit("ChatPanel", static () =>
        {
            Say(50);
            var log = World.Find("ChatPanel/Window/Log")!.Get<UiScrollView>()!;
            // The far end from the latest lines, which stand at 0.
            log.Position = Vector2.One;
            var rows = 0;
            for (var i = 0; i < 50; i++)
            {
                Say(10);
                rows = Math.Max(rows, log.Content!.Object.Children.Length);
            }
            return rows;
        });
        // 550 lines are sent in all. The largest count must reach 100, so lines are not dropped
        // too early, and stay within 450, so they are dropped at all.
        Assert.InRange(most, 100, 450);
    }

    [Fact]
    public void A_chat_that_makes_room_for_a_talk_shows_the_latest_lines_afterwards()
    {
        var place = SceneHost.Visit("ChatPanel", static () =>
        {
            Say(30);
            Run("require('town.Overlay').show(false)");
            // These lines come in while the chat makes room, and it has to stand at their end once
            // it is back.
            Say(5);
            Run("require('town.Overlay').show(true)");
            for (var i = 0; i < 10; i++) World.StepUnseen();
            return World.Find("ChatPanel/Window/Log")!.Get<UiScrollView>()!.Position;
        });
        Assert.Equal(0, place.Y, 0.001f);
    }

    [Fact]
    public void The_chat_stays_at_its_end_while_many_lines_come_in_at_once()
    {
        var place = SceneHost.Visit("ChatPanel", static () =>
        {
            for (var i = 0; i < 80; i++)
            {
                Hear("'m_chat_receive_chat_toc', { channel = 2, from = '2', name = '柳娘', content = '放灯了' }");
                // Slow frames too, in which short timers run out at once.
                World.StepUnseen(i % 2 == 0 ? 0.02f : 0.1f);
            }
            for (var i = 0; i < 10; i++) World.StepUnseen();
            return World.Find("ChatPanel/Window/Log")!.Get<UiScrollView>()!.Position.Y;
        });
        Assert.Equal(0, place, 0.001f);
    }

    /// <summary>The chat is open to players in their trial fight too, who have no hero in the town yet.</summary>
    [Fact]
    public void The_chat_tells_a_player_without_a_hero_that_there_is_no_weapon_to_show() =>
        Assert.Equal("先佩上一件赢来的兵器", SceneHost.Visit("ChatPanel", static () =>
        {
            // Takes away the own hero and replaces the toast function by one that keeps the text
            // in a global, which the last Run reads.
            Run("toast = '' require('town.Crowd').own = nil require('common.Toasts').show = function(text) toast = text end");
            Player.Press(World.Find("ChatPanel/Window/Faces/BtnShow")!);
            return $"{Run("return toast")[0]}";
        }));

    /// <summary>So that a tap on the row counts, and reaches the same member.</summary>
    [Fact]
    public void The_row_of_a_member_stays_while_others_join_and_leave_the_team()
    {
        var (stays, listed) = SceneHost.Visit("TeamPanel", static () =>
        {
            var row = World.FindAll<UiText>().Last(static text => text.Text == "钓鱼郎").Object;
            // Role 7 is reported twice, first without a team, then in team 3, the change that
            // makes it a member. The two others, with team 0, must not be listed.
            foreach (var (id, name, team) in new[] { ("9", "路人", 0), ("1", "卖伞的阿婆", 0), ("7", "牧云生", 0), ("7", "牧云生", 3) })
                Hear($"'m_map_update_role_toc', {{ role_id = '{id}', role = {{ role_id = '{id}', role_name = '{name}', hero_type = 10002, team_id = {team} }} }}");
            // A member who arrives just before the server's answer.
            Hear("'m_map_enter_toc', { other_roles = { { role_id = '6', role_name = '红伞', hero_type = 10002, team_id = 3 } } }");
            // Role 8 carries its name and type here, since no earlier message of this test told of
            // it; the others come with their id alone.
            Hear("'m_team_refresh_info_toc', { team_info = { members = { { role_id = '10001' }, { role_id = '2' }, { role_id = '3' }, "
                + "{ role_id = '6' }, { role_id = '7' }, { role_id = '8', role_name = '别处的侠客', hero_type = 10002 } } } }");
            World.StepUnseen();
            // Rows that are switched off stay among the children and don't count.
            var rows = World.Find("TeamPanel/Window/Members")!.Children.ToArray().Where(static row => row.Active);
            return (row.Exists(), rows.Select(static row => row.Find("TxtName")!.Get<UiText>()!.Text).Order().ToArray());
        });
        Assert.True(stays);
        // Both sides are sorted, so the order of the rows is left open.
        Assert.Equal(new[] { "云游客沈青锋", "夜渡客", "牧云生", "红伞", "别处的侠客", "钓鱼郎" }.Order(), listed);
    }

    /// <summary>The level of the fighter stands behind the name.</summary>
    [Fact]
    public void The_longest_name_fits_onto_the_card_of_each_fighter() =>
        Assert.All(SceneHost.Visit(PanelScene.OpenRoot, static () =>
        {
            var status = UtilsForUI.AddPanel(ViewTree.MainUICanvas, PanelScene.Copy("ModuleItem/FightStatusForPVE"));
            // Hidden cards are measured too, not just those the scene happens to show.
            var names = status.GetAllBelow<UiText>(hiddenToo: true).FindAll(static text => text.Object.Name == "Name");
            // Sets the longest name and returns both widths, as plain numbers that outlast the
            // scene.
            return names.ConvertAll(static name =>
            {
                name.Text = "慕容上官诸葛侯";
                return (name.PreferredWidth, name.Rect.Width);
            });
        }), static name => Assert.True(name.PreferredWidth <= name.Width, $"{name}"));

    [Fact]
    public void The_rows_of_a_full_team_end_above_the_button_for_leaving_it()
    {
        var (row, button) = SceneHost.Visit("TeamPanel", static () =>
        {
            var window = World.Find("TeamPanel/Window")!;
            // Corner 0 is the lower left, corner 2 the upper right: the lower edge of the last row
            // is compared with the upper edge of the button, and Y grows upwards.
            return (CornersOf(window.Find("Members")!.Children[^1])[0].Y, CornersOf(window.Find("BtnQuit")!)[2].Y);
        });
        Assert.True(row > button, $"{row} is not above {button}");

        static Vector3[] CornersOf(SceneObject thing)
        {
            var corners = new Vector3[4];
            thing.Rect!.GetWorldCorners(corners);
            return corners;
        }
    }

    [Fact]
    public void The_bag_stays_where_the_player_has_scrolled_to_while_things_come_in_and_a_tap_meanwhile_counts()
    {
        var (place, chosen) = SceneHost.Visit("BagPanel", static () =>
        {
            Own(30);
            var things = World.Find("BagPanel/Window/Things/Content")!.Rect!;
            // The list must have been scrolled away from zero by itself, or going back to zero
            // would test nothing.
            Assert.InRange(things.AnchoredPosition.Y, 200, 2000);
            things.AnchoredPosition = Vector2.Zero;
            var first = World.Find("BagPanel/Window/Things/Content/Tog1")!;
            var middle = first.PointToWorld(new Vector3(first.Rect!.Centre, 0));
            // The finger goes down before the new goods arrive and is lifted after, so the refresh
            // falls into the middle of the tap.
            Input.TouchAt(new Vector2(middle.X, middle.Y));
            World.StepUnseen();
            Own(31);
            Input.Lift();
            World.StepUnseen();
            return (things.AnchoredPosition.Y, Player.TextOf("BagPanel/Window/Card/TxtName"));
        });
        Assert.Equal(0, place, 0.1f);
        Assert.Equal("铜钱", chosen);

        static void Own(int things)
        {
            // The first 29 things are of type 1 and the rest of type 104: 30 gives one of these,
            // 31 gives two, and the first thing stays the same.
            Hear("'m_bag_get_bag_info_toc', { goods_list = (function() local all = {} "
                + $"for i = 1, {things} do all[i] = {{ type_id = i < 30 and 1 or 104, num = 1 }} end return all end)() }}");
            for (var i = 0; i < 40; i++) World.StepUnseen();
        }
    }

    /// <summary>A trial would take the name of the hero that is just entering the town.</summary>
    [Fact]
    public void No_trial_begins_once_a_hero_is_created()
    {
        Assert.Equal(0.0, SceneHost.Visit("HeroPanel", static () =>
        {
            // Counts the wishes for a trial in a global of the scripts, which is read at the end.
            Run("trials = 0 require('base.Events').on('TRIAL_WANTED', function() trials = trials + 1 end)");
            World.Find("HeroPanel/InputName")!.Get<UiInputField>()!.Text = "阿青";
            Player.Press(World.Find("HeroPanel/BtnEnter")!);
            Hear("'m_client_create_role_toc', { succ = true }");
            Player.Press(World.Find("HeroPanel/BtnTry")!);
            return Convert.ToDouble(Run("return trials")[0]);
        }));
    }

    /// <summary>Its sound would follow that of the button that opened the panel.</summary>
    [Theory]
    [InlineData("PetPanel")]
    [InlineData("ServerListPanel")]
    [InlineData("SkillPanel")]
    public void What_a_panel_chooses_first_makes_no_sound(string panel) =>
        Assert.Equal(-1, SceneHost.Visit(panel, static () =>
            ResourceManager.Instance.GetAssetReferencedCount(AssetType.Music, "Music/ui_toggle")));

    [Fact]
    public void A_new_level_counts_and_is_heard_although_its_bar_is_not_there_yet()
    {
        Assert.Equal("21级", SceneHost.Visit("MainPanel", static () =>
        {
            // Closes the panel with the bar first, so the new level arrives without it.
            ViewTree.CloseView(ModulePanelID.EXP_PANEL);
            Hear("'m_hero_add_exp_toc', { new_level = 21, new_exp = 30 }");
            var sounds = AudioManager.Instance.GetAudioSource(AudioManager.AudioType.UISound);
            Player.Await(() => sounds.Clip?.Name == "level_up", "its sound");
            return Player.TextOf("MainPanel/BtnCard/TxtLevel");
        }));
    }

    [Fact]
    public void The_second_click_of_a_double_click_that_closes_a_panel_presses_nothing_behind_it()
    {
        Assert.Equal((0, 1), SceneHost.Visit("BagPanel", static () =>
        {
            var (close, clicks) = (World.Find("BagPanel/Window/BtnClose")!, 0);
            // A copy of the button takes the same place under the main canvas and counts its
            // clicks.
            var behind = close.Copy(ViewTree.MainUICanvas);
            behind.Position = close.Position;
            behind.Get<UiButton>()!.Clicked = () => clicks++;
            Player.Press(close);
            Player.Press(behind);
            // Taken before the wait: the immediate press must be swallowed, giving 0, while the
            // one thirty steps later counts, giving 1.
            var early = clicks;
            for (var i = 0; i < 30; i++) World.StepUnseen();
            Player.Press(behind);
            return (early, clicks);
        }));
    }

    /// <summary>A captain's first invitation founds the team. The card of the next player to invite stays open.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_player_who_joins_a_team_is_no_longer_asked_to_answer_an_invitation(bool isInvited) =>
        Assert.Equal(!isInvited, SceneHost.Visit("OtherPanel", () =>
        {
            if (isInvited) Hear(Invitation);
            // Without an invitation the panel shows another player's card, which this notice must
            // leave open.
            Hear("'m_team_notice_new_team_toc', {}");
            World.StepUnseen();
            return World.Find("OtherPanel") is not null;
        }));

    [Theory]
    [InlineData(5, true)]
    [InlineData(0, false)]
    public void An_invitation_closes_and_is_declined_when_its_sender_leaves_the_team(int team, bool stays) =>
        Assert.Equal((stays, stays ? null : false), SceneHost.Visit("OtherPanel", () =>
        {
            Hear(Invitation);
            // Records the answer in place of sending it; it stays nil, thus null here, as long as
            // nothing is declined.
            Run("answer = nil require('network.Network').send = function(_, message) answer = message.is_agree end");
            // Team 5 is the team of the invitation, so the card stays; 0 means the sender has left
            // it, so is_agree must come as false.
            Hear("'m_map_update_role_toc', { role_id = '7', role = { role_id = '7', role_name = '牧云生', hero_type = 10002, "
                + $"level = 24, team_id = {team} }} }}");
            World.StepUnseen();
            return (World.Find("OtherPanel") is not null, (bool?)Run("return answer")[0]);
        }));

    [Theory]
    [InlineData(750)]
    [InlineData(1000)]
    public void The_toast_about_an_invitation_covers_neither_the_name_nor_the_buttons_of_its_card(int screenHeight) =>
        Assert.True(SceneHost.Visit("OtherPanel", () =>
        {
            Screen.Resize(SceneHost.WindowSize.Width, screenHeight);
            Hear(Invitation);
            World.StepUnseen();
            // The lower edge of the toast has to lie above the upper edge of the card.
            var isAbove = EdgeOf("QuickTips/BG", -1) > EdgeOf("OtherPanel/Box", 1);
            Screen.Resize(SceneHost.WindowSize.Width, SceneHost.WindowSize.Height);
            return isAbove;

            static float EdgeOf(string path, int side)
            {
                // A side of 1 gives the upper edge and -1 the lower: half the height is added to
                // or taken from the centre's Y.
                var rect = World.Find(path)!.Rect!;
                return rect.Object.PointToWorld(new Vector3(rect.Centre + new Vector2(0, side * rect.Height / 2), 0)).Y;
            }
        }));

    [Fact]
    public void An_invitation_in_a_fight_does_not_cover_the_enemies_before_the_hero() =>
        Assert.True(SceneHost.Visit("OtherPanel", static () =>
        {
            // The scripts have to see a fight as the current scene by the time the invitation
            // arrives, so this comes first.
            Run("ScenesManager = { Instance = { currSceneType = SceneType.Fight } }");
            Hear(Invitation);
            World.StepUnseen();
            return World.Find("OtherPanel/Box")!.Position.Y < Screen.Height / 2;
        }));

    /// <summary>The toad is lower than a person. Without being lifted, it would hide behind the box.</summary>
    [Fact]
    public void A_low_speaker_still_looks_over_the_box_after_the_window_was_resized()
    {
        var (before, after) = SceneHost.Visit("TalkPanel", static () =>
        {
            Run("require('base.Panels').show(10035, 37)");
            var stand = World.Find("TalkPanel/Speaker/Stage/Stand")!;
            var before = stand.LocalPosition.Y;
            // Goes to half the size and back, so that both heights are read at the same size.
            Screen.Resize(SceneHost.WindowSize.Width / 2, SceneHost.WindowSize.Height / 2);
            for (var i = 0; i < 30; i++) World.StepUnseen();
            Screen.Resize(SceneHost.WindowSize.Width, SceneHost.WindowSize.Height);
            return (before, stand.LocalPosition.Y);
        });
        Assert.Equal(before, after, 0.001f);
    }

    [Theory]
    [InlineData("'m_map_role_quit_toc', { role_id = '7' }")]
    [InlineData("CoreEvent.SCENE_START_CHANGE_SCENE")]
    [InlineData("CoreEvent.C2L_GUIDE_START_ENTER_FIGHT")]
    public void An_invitation_stays_open_when_its_sender_or_the_guest_goes_on_to_a_fight(string message) =>
        Assert.True(SceneHost.Visit("OtherPanel", () =>
        {
            Hear(Invitation);
            Hear(message);
            World.StepUnseen();
            return World.Find("OtherPanel") is not null;
        }));

    [Fact]
    public void The_card_of_another_player_shows_the_level_that_comes_meanwhile_and_no_longer_invites_a_companion() =>
        Assert.Equal(("牧云生  25级", false), SceneHost.Visit("OtherPanel", static () =>
        {
            // Frees role 7 of its team and opens its card anew, which then must offer the invite
            // button that has to vanish later.
            Run("require('town.Crowd').others['7'].team_id = 0 require('base.Panels').show(10031, 7)");
            Assert.NotNull(World.Find("OtherPanel/Box/BtnInvite"));
            Hear("'m_map_update_role_toc', { role_id = '7', role = { role_id = '7', role_name = '牧云生', hero_type = 10002, "
                + "level = 25, team_id = 3, team_job = 2 } }");
            World.StepUnseen();
            return (Player.TextOf("OtherPanel/Box/TxtName"), World.Find("OtherPanel/Box/BtnInvite") is not null);
        }));

    /// <summary>Refused for ever, the player would have to close the game.</summary>
    [Fact]
    public void A_player_whose_account_got_its_hero_from_another_client_logs_in_anew() =>
        Assert.Equal("1", SceneHost.Visit("HeroPanel", static () =>
        {
            // Puts a counter in the place of the login manager that the scripts see, so the return
            // is counted and not carried out.
            Run("returns = 0 LoginManager = { Instance = { ReturnLogin = function() returns = returns + 1 end } }");
            Hear("'m_client_create_role_toc', { succ = false }");
            return $"{Run("return returns")[0]}";
        }));

    [Fact]
    public void A_double_click_sends_only_one_member_out_of_the_team()
    {
        Assert.Equal("1", SceneHost.Visit("TeamPanel", static () =>
        {
            // Assigning nil adds nothing to a Lua table, so messages without a member_id are not
            // counted.
            Run("sent = {} require('network.Network').send = function(_, wish) sent[#sent + 1] = wish and wish.member_id end");
            var button = World.FindAll<UiButton>().First(static button => button.Object.Name == "BtnKick").Object;
            // The place is kept from before the first tap, so the second goes to the same point
            // even if the rows have moved.
            var place = button.PointToWorld(new Vector3(button.Rect!.Centre, 0));
            for (var i = 0; i < 2; i++)
            {
                Input.Tap(new Vector2(place.X, place.Y));
                for (var frame = 0; frame < 3; frame++) World.StepUnseen();
                Hear("'m_map_update_role_toc', { role_id = sent[1], role = { role_id = sent[1], role_name = '', team_id = 0 } }");
                for (var frame = 0; frame < 3; frame++) World.StepUnseen();
            }
            return $"{Run("return #sent")[0]}";
        }));
    }

    /// <summary>Sends an event to the scripts, as the server does.</summary>
    private static void Say(int lines)
    {
        for (var i = 0; i < lines; i++)
            Hear("'m_chat_receive_chat_toc', { channel = 2, from = '2', name = '柳娘', content = '放灯了' }");
        for (var i = 0; i < 10; i++) World.StepUnseen();
    }

    /// <summary>
    /// The message is Lua code for the argument list, so a constant of CoreEvent works as well as a
    /// quoted name with a table.
    /// </summary>
    private static void Hear(string message) => Run($"require('base.Events').send({message})");

    /// <summary>
    /// Runs in the main state, so globals set by one call can be read by the next within a scene;
    /// UTF-8 keeps the Chinese names whole.
    /// </summary>
    private static object?[] Run(string code) => LuaScrManager.Instance.GetMainState()!.Run(Encoding.UTF8.GetBytes(code), "tour");

    private static IEnumerable<string> FindFaults()
    {
        foreach (var text in World.FindAll<UiText>())
        {
            // One unit of tolerance: a text of height 30 fits into a rect of 29.5.
            var room = text.Rect.Size + Vector2.One;
            // Wrapping text is judged by its height alone; a text that does not wrap can also be
            // too wide.
            if (text.PreferredHeight > room.Y || (!text.Wraps && text.PreferredWidth > room.X))
                yield return $"{PathOf(text.Object)}: \"{text.Text}\" does not fit";
        }
        var corners = new Vector3[4];
        // The player can scroll to the end of a long list.
        foreach (var control in World.FindAll<UiControl>().Where(static control => !IsInList(control.Object)))
        {
            // Fills the shared array anew for each control: 0 is the lower left corner, 2 the
            // upper right.
            control.Object.Rect!.GetWorldCorners(corners);
            if (corners[0].X < 0 || corners[0].Y < 0 || corners[2].X > Screen.Width || corners[2].Y > Screen.Height)
                yield return $"{PathOf(control.Object)} reaches over the screen's edge";
        }
    }

    /// <summary>
    /// Climbs from the object itself towards the root, until a scroll view is found.
    /// </summary>
    private static bool IsInList(SceneObject? o) => o is not null && (o.Get<UiScrollView>() is not null || IsInList(o.Parent));

    private static string PathOf(SceneObject o) => o.Parent is null ? o.Name : $"{PathOf(o.Parent)}/{o.Name}";
}
