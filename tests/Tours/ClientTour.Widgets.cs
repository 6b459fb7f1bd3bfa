/*
 * Holds two plays through the town's panels: one tries the widgets and then uses them for points,
 * ranks, chat, settings and the bag, the other turns the figures of the hero and the pets and
 * watches skills. The steps of the first hand panels on: SpendPoints leaves the role panel open,
 * from which FindOwnRank opens the ranks, and ChooseSettings closes the chat that ChatWithMarks
 * leaves. PressText finds controls by their words, and Drag and CentreOf turn rectangles into
 * finger moves. Results are read from texts, managers, pixels and the requests that the server
 * received.
 */
using SampleServer;
using Tours.Scenes;

namespace Tours;

public sealed partial class ClientTour
{
    [Fact]
    public void A_player_tries_every_widget_and_uses_them_in_the_towns_panels()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            TryWidgets();
            SpendPoints(server);
            FindOwnRank();
            ChatWithMarks();
            ChooseSettings();
            CheckBag(server);
        });
    }

    /// <summary>The panels show the hero as in the town, and the pets. A finger turns the figures.</summary>
    [Fact]
    public void A_player_turns_the_hero_and_the_pets_in_their_panels()
    {
        Play(static server =>
        {
            LogIn();
            AwaitTown();
            Player.Press("MainPanel/BtnCard");
            // The chart grows from its centre.
            var inChart = World.Find("RolePanel/Window/Chart/Now")!.Position + new Vector3(0, 16, 0);
            // The colour 16 above the chart's centre is kept from the first picture. A different
            // colour in the later one shows that the chart has grown over this point.
            var atFirst = SceneHost.Picture("figure-opened").At(inChart);
            var hero = AwaitFigure("RolePanel/Window/Hero");
            Assert.NotEqual(atFirst, SceneHost.Picture("figure-hero", 60).At(inChart));
            Turn("RolePanel/Window/Hero", hero);
            SceneHost.Picture("figure-turned", 5);
            Player.Press("RolePanel/Window/BtnPet");
            // The stand from the role panel is still referenced here, which shows that the figure
            // goes away when the pets open.
            Assert.False(hero.Exists());
            Player.Await(static () => World.Find("PetPanel/Window/BtnFollow") is not null, "the pets");
            var pet = AwaitFigure("PetPanel/Window/Pet");
            Turn("PetPanel/Window/Pet", pet);
            SceneHost.Picture("figure-pet", 60);
            Player.Press("PetPanel/Window/BtnFollow");
            Player.Await(static () => Player.TextOf("PetPanel/Window/BtnFollow/Text") == "跟我来", "the pet's rest");
            Player.Press(World.FindAll<UiText>().Single(static text => text.Text == "青牛").Object.Parent!);
            SceneHost.Picture("figure-ox", 60);
            // The second click of a double click does not send the mount away again.
            Player.Press("PetPanel/Window/BtnFollow");
            Player.Press("PetPanel/Window/BtnFollow");
            Player.Await(static () => Player.TextOf("PetPanel/Window/BtnFollow/Text") == "下来走", "the mount");
            SceneHost.Picture("figure-mount", 60);
            // Two presses came one right after the other, yet the server must have got one
            // request.
            Assert.Equal(1, CountReceived<m_horse_select_horse_tos>(server));
            Player.Press("PetPanel/Window/BtnClose");
            SceneHost.Picture("figure-rider", 60);
            WatchSkills();
            RemoveShownThings();
        });

        static SceneObject AwaitFigure(string place)
        {
            var stand = Player.Await(place + "/Stage/Stand");
            // The stand is there before its figure; a skinned renderer below it tells that the
            // model has come.
            Player.Await(() => stand.GetBelow<SkinnedRenderer>() is not null, "the figure");
            return stand;
        }

        // A finger that goes 60 to the left must turn the figure by 60, give or take 1, so one
        // unit of way is one degree. Abs accepts either direction. The drag starts 100 away from
        // the centre in Y.
        static void Turn(string place, SceneObject stand)
        {
            var before = stand.Angles.Y;
            Drag(World.Find(place)!, -60, new Vector2(0, 100));
            Assert.Equal(60, Math.Abs(stand.Angles.Y - before), 1f);
        }
    }

    /// <summary>The hero in the panel casts the chosen skill again and again.</summary>
    private static void WatchSkills()
    {
        Player.Press("MainPanel/BtnCard");
        Player.Press("RolePanel/Window/BtnSkill");
        var rows = Player.Await("SkillPanel/Window/Skills/Content");
        Player.Press(rows.Child(2));
        var stand = World.Find("SkillPanel/Window/Stage/Hero/Stage/Stand")!;
        Player.Await(() => stand.GetBelow<SkinnedRenderer>() is { Enabled: true }, "the hero");
        // Beside the place of the straw man that the skills aim at.
        var name = stand.Children.ToArray().Single(static child => child.Name != "Target").Name;
        var hero = EntityManager.Instance.GetUpdateEntity(long.Parse(name))!;
        // Nothing is pressed between the rounds, so the second one proves that the skill repeats
        // by itself. Waiting for the end in between keeps one cast from being counted twice.
        for (var i = 0; i < 2; i++)
        {
            Player.AwaitUnseen(() => hero.GetCurrentSkill() is { skillId: 1002, isExecuting: true }, "the skill");
            if (i == 0) SceneHost.Picture("figure-skill", 30);
            Player.AwaitUnseen(() => hero.GetCurrentSkill() is not { isExecuting: true }, "the skill's end");
        }
        Player.Press("SkillPanel/Window/BtnClose");
        Assert.False(stand.Exists());
    }

    /// <summary>The bag stands it when the thing that it shows is used up.</summary>
    private static void RemoveShownThings()
    {
        // The bag opens with thing 103 alone, then gets a list without it and is told of the
        // change while it is open. The card must move on to thing 1, whose name is checked below.
        LuaScrManager.Instance.GetMainState()!.Run("""
            local Panels, PanelIds, Events, Bag = require 'base.Panels', require 'base.PanelIds', require 'base.Events', require 'hero.Bag'
            Bag.things = { { type_id = 103, num = 1 } }
            Panels.show(PanelIds.BAG_PANEL)
            Bag.things = { { type_id = 1, num = 5 } }
            Events.send(Events.BAG_CHANGED)
            """u8.ToArray(), "tour");
        Assert.Equal("铜钱", Player.TextOf("BagPanel/Window/Card/TxtName"));
        Player.Press("BagPanel/Window/BtnClose");
    }

    private static void TryWidgets()
    {
        const string Window = "WidgetPanel/Window/";
        Player.Press("MainPanel/Buttons/BtnGallery");
        Player.Press("GalleryPanel/Window/BtnMore");
        SceneHost.Picture("widgets-panel", 20);
        PressText("渡口");
        SceneHost.Picture("widgets-menu", 10);
        PressText("石亭");
        AssertSaid("菜单 渡口\n选了 石亭");
        Player.Press(World.FindAll<UiText>().Single(static text => text.Text == "[断水剑]").Object);
        AssertSaid("剑光如水，出鞘带风。");
        PressText("报名");
        AssertSaid("报名 lamp");
        Player.Press(Window + "Strip/BtnLater");
        Drag(World.Find(Window + "Range/Thumb1")!, 60);
        AssertSaid("最低 40");
        Drag(World.Find(Window + "Pages")!, -90);
        SceneHost.Picture("widgets-moved", 40);
        AssertSaid("第 2 件");
        // Touched by hand instead of by Press, because the finger has to stay down until the
        // button has called three times.
        Input.TouchAt(CentreOf(World.Find(Window + "BtnHold")!));
        Player.Await(static () => Player.TextOf(Window + "TxtLog").EndsWith("按住 3"), "the third call of a held button");
        Input.Lift();
        Player.Press(Window + "BtnPress");
        AssertSaid("按下\n松开");
        Player.Press(Window + "Drop/btn_drop");
        SceneHost.Picture("widgets-choice", 5);
        PressText("兵器");
        AssertSaid("筛选 1");
        SceneHost.Picture("widgets-used", 5);
        Player.Press(Window + "BtnClose");
        Assert.Null(World.Find("WidgetPanel"));

        // Compares just the end of the log, so older lines do no harm, but each check must follow
        // its action before something else is written.
        static void AssertSaid(string words) => Assert.EndsWith(words, Player.TextOf(Window + "TxtLog"));
    }

    private static void SpendPoints(GameServer server)
    {
        Player.Press("MainPanel/BtnCard");
        // Given again, the same thing becomes experience: here enough for a new level.
        server.Give(1, 1, 1, 1, 1, 1, 1);
        Player.Await(static () => Player.TextOf("RolePanel/Window/TxtFree") == "余 52 点", "the points of the new level");
        Assert.Equal("21级", Player.TextOf("MainPanel/BtnCard/TxtLevel"));
        SceneHost.Picture("widgets-role", 60);
        // Two drags and one press on the plus have to use up all 52 points. Taking one back with
        // the minus then makes the rest 1, which shows that the count follows both ways.
        Drag(World.Find("RolePanel/Window/Traits/Trait2/Slip")!, 300);
        Drag(World.Find("RolePanel/Window/Traits/Trait4/Slip")!, 300);
        Player.Press("RolePanel/Window/Traits/Trait1/Image1/Plus");
        SceneHost.Picture("widgets-spent", 10);
        Assert.Equal("余 0 点", Player.TextOf("RolePanel/Window/TxtFree"));
        Player.Press("RolePanel/Window/Traits/Trait2/Image2/Minus");
        Assert.Equal("余 1 点", Player.TextOf("RolePanel/Window/TxtFree"));
        Player.Press("RolePanel/Window/BtnKeep");
    }

    private static void FindOwnRank()
    {
        Player.Press("RolePanel/Window/BtnRank");
        Player.Await("RankPanel");
        // The own row must be missing first; otherwise finding it after the press would not show
        // that the button moved the list.
        Assert.DoesNotContain(World.FindAll<UiText>(), IsMe);
        Player.Press("RankPanel/Window/BtnMine");
        Assert.Contains(World.FindAll<UiText>(), IsMe);
        SceneHost.Picture("widgets-rank", 5);
        Player.Press("RankPanel/Window/BtnClose");

        // The hero's name may stand on other panels as well, so the object's name and its place
        // inside the rank panel are tested too.
        static bool IsMe(UiText text) =>
            text.Object.Name == "TxtName" && text.Text == "云游客1" && text.Object.IsInside(World.Find("RankPanel")!);
    }

    private static void ChatWithMarks()
    {
        Player.Press("MainPanel/Buttons/BtnChat");
        // The line holds a word to be masked and a mark for thing 103. They come back as separate
        // texts: the words as 谁说** and the mark as a link that starts with a bracket.
        Player.Write("ChatPanel/Window/InputWords", "谁说坏词[103.断水剑]");
        Player.Press("ChatPanel/Window/Faces/BtnLaugh");
        Player.Press("ChatPanel/Window/BtnSay");
        Player.Await(static () => World.FindAll<UiText>().Any(static text => text.Text == "谁说**"), "the masked words");
        SceneHost.Picture("widgets-chat", 10);
        // The tap counts although the chat is shown anew meanwhile, as for each new line.
        var link = World.FindAll<UiText>().Last(static text => text.Text.StartsWith('['));
        // Worked out before the chat is shown anew, since the finger goes down at this point and
        // is lifted only after the refresh.
        var place = link.Object.PointToWorld(new Vector3(link.Rect.Centre, 0));
        Input.TouchAt(new Vector2(place.X, place.Y));
        World.StepUnseen();
        CoreDispatcher.DispatchToLua("CHAT_CHANGED");
        World.StepUnseen();
        Input.Lift();
        Player.Await(static () => World.FindAll<UiText>().Any(static text => text.Text == "剑光如水，出鞘带风。"), "what the thing is");
        Assert.Contains(World.FindAll<UiImage>(),
            static image => image.Sprite?.Name == "emoji_laugh" && image.Object.Name == "Image");

        // A line of 121 characters is long enough for the server to refuse it.
        Player.Write("ChatPanel/Window/InputWords", new string('湖', 121));
        Player.Press("ChatPanel/Window/BtnSay");
        Player.Await(static () => World.FindAll<UiText>().Any(static text => text.Text == "话太长了"), "why the server refuses it");
        SceneHost.Picture("widgets-chat-refused", 10);
    }

    private static void ChooseSettings()
    {
        const string Window = "SettingsPanel/Window/";
        // Closes the chat if it is still open, so the step also works when it is not.
        if (World.Find("ChatPanel") is not null) Player.Press("ChatPanel/Window/BtnClose");
        Player.Press("MainPanel/Buttons/BtnSettings");
        SceneHost.Picture("widgets-settings", 20);
        var (audio, quality) = (AudioManager.Instance, GameQualityManager.Instance);
        // The values at the start are checked first, so that each control below is known to change
        // something: music from on to off, shadows from 1 to 0, people from 20 to 0, effects from
        // 3 to 1.
        Assert.Equal((true, 1, 20, 3), (audio.MusicBgSet, quality.ShadowLevel, quality.EntityVisibleLimit, quality.EffectLevel));
        Player.Press(Window + "TogMusic");
        Player.Press(Window + "TogShadow");
        Drag(World.Find(Window + "SliderPeople/Handle")!, -400);
        Player.Press(Window + "DropEffects");
        SceneHost.Picture("widgets-settings-choice", 5);
        // The choices of this list lie under toggles, so the usual search for a label under a
        // button would pass them over.
        PressText("少", static label => label.GetAbove<UiToggle>() is not null);
        Assert.Equal((false, 0, 0, 1), (audio.MusicBgSet, quality.ShadowLevel, quality.EntityVisibleLimit, quality.EffectLevel));
        Player.Press(Window + "BtnClose");
    }

    /// <summary>The bag opens scrolled to the weapon that the hero wears.</summary>
    private static void CheckBag(GameServer server)
    {
        const string Things = "BagPanel/Window/Things/";
        server.Give(1, 2, 3, 101, 102, 103, 104, 201);
        Player.Press("MainPanel/Buttons/BtnBag");
        // Thing 201 is the last one given, and its entry shows that the bag has taken in the
        // server's gifts.
        Player.Await(Things + "Content/Tog201");
        SceneHost.Picture("widgets-bag", 40);
        Player.Press(Things + "Content/Tog104");
        Player.Press("BagPanel/Window/Card/BtnWear");
        Player.Await(static () => Player.TextOf("BagPanel/Window/Card/TxtWords").EndsWith("正佩在身上。"), "the new weapon");
        Player.Press("BagPanel/Window/BtnClose");
        Player.Press("MainPanel/Buttons/BtnBag");
        Player.Await(Things + "Content/Tog104");
        SceneHost.Picture("widgets-bag-again", 60);
        // The content's Y must lie between 10 and 100: below 10 the list would hardly have
        // scrolled to thing 104, above 100 it would have gone too far.
        Assert.InRange(World.Find(Things + "Content")!.Rect!.AnchoredPosition.Y, 10, 100);
        Player.Press("BagPanel/Window/BtnClose");
    }

    /// <summary>
    /// Presses the first label with exactly this text that passes the test; without a test of the
    /// caller's own, the label must lie under a button. First throws when none fits, so the text
    /// must already be shown.
    /// </summary>
    private static void PressText(string text, Func<SceneObject, bool>? isWanted = null) =>
        Player.Press(World.FindAll<UiText>().First(label => label.Text == text
            && (isWanted?.Invoke(label.Object) ?? label.Object.GetAbove<UiButton>() is not null)).Object);

    /// <summary>
    /// Moves a finger sideways in seven touches with a step of the world after each, so the widget
    /// sees a movement and not a jump. A way of 60 puts the finger at 0, 10, 20 and so on up to 60
    /// from the start; a negative way goes left. The offset shifts the start away from the centre.
    /// </summary>
    private static void Drag(SceneObject thing, float way, Vector2 beside = default)
    {
        var start = CentreOf(thing) + beside;
        for (var step = 0; step <= 6; step++)
        {
            Input.TouchAt(start + new Vector2(way * step / 6, 0));
            World.StepUnseen();
        }
        // The lift needs a step of its own, so that the widget has handled the release when the
        // caller checks it.
        Input.Lift();
        World.StepUnseen();
    }

    /// <summary>
    /// The rectangle's centre is local to the object, so it is turned into a world point, whose X
    /// and Y serve as the place of the touch. The object must have a rectangle.
    /// </summary>
    private static Vector2 CentreOf(SceneObject thing)
    {
        var centre = thing.PointToWorld(new Vector3(thing.Rect!.Centre, 0));
        return new Vector2(centre.X, centre.Y);
    }
}
