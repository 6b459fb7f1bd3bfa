using com.game.uiBase;
using GameLoad;
using Lui;

namespace Tours.Scenes;

/// <summary>The interface's templates one at a time, filled as the game fills them, under the real root canvas.</summary>
internal static class PanelScene
{
    private static readonly Dictionary<string, Action<SceneObject>> Panels = new()
    {
        ["Other/AlertBox"] = static box => Write(box, "Msg", "网络异常，与伺服器断开连接！"),
        ["ModulePanel/LoadingPanel"] = FillLoading,
        ["ModulePanel/LoginPanel"] = static panel =>
        {
            Write(panel, "BtnServer/TxtServer", "<color=#6E9F5A>●</color> 青石一区");
            Write(panel, "TxtVersion", "版本 1.2.0.6");
        },
        ["ModulePanel/ServerListPanel"] = FillServers,
        ["ModulePanel/ToastPanel"] = static panel =>
        {
            var toast = panel.Find("QuickTips")!;
            toast.Active = true;
            Write(toast, "Context", "青石镇的灯笼整夜不熄");
        },
        ["ModulePanel/MainPanel"] = static panel =>
        {
            Write(panel, "Card/TxtName", "云游客沈青锋");
            Write(panel, "Card/TxtLevel", "等级 12");
            Write(panel, "Card/TxtServer", "青石一区");
        },
        ["ModulePanel/TalkPanel"] = static panel =>
        {
            Write(panel, "Box/TxtName", "镇长");
            Write(panel, "Box/TxtWords", "年轻人，来得正好！镇外的竹院夜里总有响动，竹墩子都成了精，连门口的石狮子也不在原处了。你可敢去瞧瞧？");
            Repeat(panel, "Answers/BtnAnswer", "Text", "我去竹院看看", "我再想想");
        },
        ["ModulePanel/ResultPanel"] = static panel =>
        {
            Write(panel, "Box/TxtOutcome", "得胜");
            Write(panel, "Box/TxtWords", "收获");
            Repeat(panel, "Box/Awards/Award", "Text", "铜钱 ×62", "金疮药 ×1", "断水剑 ×1");
        },
        ["ModulePanel/PlacesPanel"] = static panel => Repeat(panel, "Window/Places/Content/BtnPlace", "TxtName", "青石镇", "渡口", "竹院", "切磋", "守擂"),
        ["ModulePanel/HeroPanel"] = static panel =>
        {
            Write(panel, "Heroes/TogHero1/TxtName", "青锋");
            Write(panel, "Heroes/TogHero1/TxtWords", "近身快剑，善破护甲");
            Write(panel, "Heroes/TogHero2/TxtName", "流火");
            Write(panel, "Heroes/TogHero2/TxtWords", "火术远攻，善困群敌");
        },
        ["ModulePanel/BagPanel"] = static panel =>
        {
            Repeat(panel, "Window/Things/Content/TogThing", "TxtCount", "62", "", "3", "", "");
            Write(panel, "Window/Card/TxtName", "断水剑");
            Write(panel, "Window/Card/TxtWords", "剑光如水，出鞘带风。");
            panel.Find("Window/Card/Icon")!.Active = panel.Find("Window/Card/BtnWear")!.Active = true;
        },
        ["ModulePanel/TeamPanel"] = static panel =>
        {
            panel.Find("Window/TxtEmpty")!.Active = false;
            Repeat(panel, "Window/Members/Member", "TxtName", "云游客1", "钓鱼郎");
        },
        ["ModulePanel/PetPanel"] = static panel =>
        {
            Repeat(panel, "Window/Pets/Content/TogPet", "Text", "灯笼狐", "雪灯狐");
            Write(panel, "Window/Card/TxtName", "灯笼狐");
            Write(panel, "Window/Card/TxtLevel", "20级");
            Write(panel, "Window/Card/TxtWords", "尾巴尖上一点灯火。夜里走路，跟着它就不会迷路。");
            panel.Find("Window/BtnFollow")!.Active = true;
        },
        ["ModulePanel/SettingsPanel"] = static panel =>
        {
            Write(panel, "Window/TxtVolume", "音量　60");
            Write(panel, "Window/TxtPeople", "同屏人数　20");
            panel.Find("Window/SliderVolume")!.Get<UiSlider>()!.Value = 0.6f;
            panel.Find("Window/SliderPeople")!.Get<UiSlider>()!.Value = 20;
        },
        ["ModulePanel/ChatPanel"] = FillChat,
        ["ModulePanel/RolePanel"] = FillRole,
        ["ModulePanel/RankPanel"] = FillRank,
        ["ModulePanel/OtherPanel"] = static panel => Write(panel, "Box/TxtName", "牧云生  24级"),
        ["ModulePanel/PausePanel"] = static _ => { },
        ["ModulePanel/NewcomerPanel"] = static panel =>
        {
            Write(panel, "Box/TxtTitle", "往事");
            Write(panel, "Box/TxtWords", "那年灯会，青锋与流火为一盏荷花灯动了手。\n点击技能出招，按住左下角的圆盘移动。");
        },
        ["ModulePanel/InfoPanel"] = static panel => Write(panel, "TxtFacts", "21:48  83%  33 毫秒"),
        ["ModulePanel/GalleryPanel"] = static panel =>
        {
            Write(panel, "Window/Stage/TxtLog", "点击了 BtnMain\n音量 60");
            panel.Find("Window/DropQuality")!.Get<UiDropDown>()!.Open();
        },
        ["ModulePanel/WidgetPanel"] = FillWidgets,
        ["ModulePanel/PhonePanel"] = static panel =>
        {
            Write(panel, "Window/Stage/TxtFacts", "21:48\n83%\n无线  -48 dBm\n33 毫秒\n移动\n3.2GB\n64GB / 128GB");
            Write(panel, "Window/Stage/TxtLog", "今晚去湖边看灯吗？（3秒）\n正在播放……\n播放完了\n分享成功");
        },
    };

    private static readonly (string Name, string Text)[] Notices =
    [
        ("灯会开张", "<color=#D9B66A>湖畔灯会</color>\n\n今夜起，青石镇湖畔放灯三日。\n从码头领一盏莲花灯，写上心愿，放进湖里；灯漂到石亭的人，镇长另有谢礼。\n\n"
            + "时间：每日戌时至子时\n地点：湖畔码头"),
        ("更新说明", ""), ("系统公告", ""),
    ];

    /// <summary>What the first screen shows one after the other, before any bundle is there.</summary>
    private static readonly Dictionary<string, Action<SceneObject>> FirstScreen = new()
    {
        ["FirstSplash"] = static panel => Show(panel, "Splash"),
        ["FirstNotices"] = static panel => Show(panel, "Background", "Notice", "Update/Main"),
        ["FirstDownload"] = static panel => Show(panel, "Background", "Notice", "Update/Tip", "Update/Progress"),
        ["NoticesInGame"] = static panel =>
        {
            Show(panel, "Notice", "Update/Main");
            panel.Find("Notice/Board/Close")!.Active = true;
            Write(panel, "Update/Main/Text", "关闭");
        },
        ["FirstAlert"] = static panel => Show(panel, "Background", "Notice", "Update/Main", "Update/Tip", "Alert"),
    };

    /// <summary>A scene for each panel, by the template's own name, and for each state of the first screen.</summary>
    public static IEnumerable<KeyValuePair<string, Action>> Scenes =>
    [
        .. Panels.Select(static panel => KeyValuePair.Create(Path.GetFileName(panel.Key), () => Build(panel.Key, panel.Value))),
        .. FirstScreen.Select(static state => KeyValuePair.Create(state.Key, () => BuildFirst(state.Value))),
    ];

    /// <summary>The real root canvas over the scene of the login.</summary>
    public static void OpenRoot()
    {
        SampleGame.Open();
        SceneObject? lake = null;
        ResourceManager.Instance.LoadAsset<SceneAsset>(AssetType.Scene, "Scenes/SceneLogin", scene => lake = scene!.Content!.Copy());
        while (lake is null) World.StepUnseen();
        ViewTree.Init(Copy("ModulePanel/UIRootCanvas"));
    }

    private static void Build(string panel, Action<SceneObject> fill)
    {
        OpenRoot();
        fill(UtilsForUI.AddPanel(ViewTree.FirstUICanvas, Copy(panel)));
    }

    private static void BuildFirst(Action<SceneObject> fill)
    {
        OpenRoot();
        UtilsForUI.AddPanel(ViewTree.FirstUICanvas, Copy("ModulePanel/LoginPanel"));
        var panel = BuiltIn.Load<Template>("Prefab/UI/UpdateWork/UpdateWorkPanel2")!.Copy();
        // It would ask for notices and choose a state by itself.
        panel.Get<UpdateWorkPanel2>()!.Enabled = false;
        panel.Find("Notice/Board/Close")!.Active = false;
        foreach (var title in new[] { "Title1", "Title2" }) panel.Find("Notice/" + title)!.Rect!.Width = Screen.Width / 2 - 60;
        foreach (var (name, text) in Notices)
        {
            var tab = AddRow(panel, "Notice/Board/Tabs/Content/Tab");
            Write(tab, "Text", name);
            tab.Get<UiToggle>()!.IsOn = text.Length > 0;
            if (text.Length > 0) Write(panel, "Notice/Board/View/Content/Text", text);
        }
        panel.Find("Notice/Board/Tabs/Content")!.Rect!.Size = new Vector2(210, Notices.Length * 91);
        panel.Find("Update/Progress")!.Get<UiSlider>()!.Value = 0.42f;
        Write(panel, "Update/Main/Text", "更新3.6M");
        Write(panel, "Update/Tip", "下载中1.5MB/3.6MB");
        Write(panel, "Alert/Box/Text", "您网络已断开，请检查网络！");
        fill(panel);
    }

    /// <summary>Shows these parts and hides the others that a state may hide.</summary>
    private static void Show(SceneObject panel, params string[] parts)
    {
        foreach (var part in new[] { "Splash", "Background", "Notice", "Update/Main", "Update/Tip", "Update/Progress", "Alert" })
            panel.Find(part)!.Active = parts.Contains(part);
    }

    /// <summary>As the panel's own code sizes and fills it.</summary>
    private static void FillLoading(SceneObject panel)
    {
        var back = panel.Find("Center/Bg")!.Rect!;
        back.Size = new Vector2(Screen.Width, Screen.Width / 1.779f);
        var bar = back.Object.Find("ProgressBar")!;
        bar.Get<UiImage>()!.FillAmount = 0.62f;
        bar.Find("ProgressLight")!.Rect!.AnchoredPosition = new Vector2(bar.Rect!.Width * 0.62f, 0);
        Write(panel, "Center/TxtTip", "翻滚可以躲开石狮子的扑击。");
    }

    private static void FillServers(SceneObject panel)
    {
        foreach (var zone in new[] { "江湖一区", "江湖二区", "我的角色" })
            Write(AddRow(panel, "Window/Zones/Content/TogZone"), "Text", zone);
        panel.Find("Window/Zones/Content")!.Child(1).Get<UiToggle>()!.IsOn = true;
        string[] states =
        [
            "<color=#6E9F5A>●</color> 畅通", "<color=#D9B66A>●</color> 繁忙", "<color=#C8553D>●</color> 爆满",
            "<color=#8B9299>●</color> 维护",
        ];
        string[] names = ["青石镇", "湖畔灯火", "竹院听风", "石狮守夜", "柳岸", "渡口", "茶摊旧事"];
        for (var i = 0; i < names.Length; i++)
        {
            var row = AddRow(panel, "Window/Servers/Content/BtnServer");
            Write(row, "TxtName", names[i]);
            Write(row, "TxtState", states[i % 4]);
        }
    }

    private static void FillChat(SceneObject panel)
    {
        ShowEmojis();
        var (words, gold) = (Color.Parse("#F4EEDD"), Color.Parse("#D9B66A"));
        foreach (var name in new[] { "牧云生", "云游客1", "钓鱼郎" })
        {
            var text = AddRow(panel, "Window/Log/Content/Line").Get<LRichText>()!;
            text.insertText(name + "　", gold, 20, "");
            text.insertText("渡口今晚放灯，谁去？我在石桥边上等你们，带上 lamp oil 和", words, 20, "");
            text.insertHyperLink("[断水剑]", gold, 20, "103");
            text.insertImage("emoji_smile", 28, 28, words, false, "");
            text.reloadData();
        }
    }

    /// <summary>As the sprites' own service does once the tables are there.</summary>
    private static void ShowEmojis()
    {
        var resources = ResourceManager.Instance;
        LRichText.GetSpriteSizeFunc = static _ => new Vector2(32);
        LRichText.SetSpriteAction = (image, name, _) =>
        {
            var atlas = resources.GetAssetName(AssetType.UISprite, name.StartsWith("emoji") ? "emoji" : "common");
            resources.LoadSprite<Sprite>(atlas, name, sprite => image.Sprite = sprite);
        };
    }

    private static void FillWidgets(SceneObject panel)
    {
        ShowEmojis();
        var (words, red) = (Color.Parse("#F4EEDD"), Color.Parse("#C8553D"));
        var text = panel.Find("Window/Words")!.Get<LRichText>()!;
        text.insertText("湖畔灯会今晚开张，", words, 20, "");
        text.insertElement("人人有灯", red, 32, false, true, red, "");
        text.insertImage("emoji_smile", 28, 28, words, false, "");
        text.insertText("。从码头 boat house 领一盏", words, 20, "");
        text.insertGif("lantern", 8, "");
        text.insertText("，写上心愿。彩头是", words, 20, "");
        text.insertHyperLink("[断水剑]", Color.Parse("#D9B66A"), 20, "103");
        text.insertNewline(1);
        text.insertButton("button_jade", 96, 36, "报名", 20, words, "lamp,1");
        text.insertElement("先到先得", words, 20, true, false, words, "");
        text.reloadData();
        RichText.funLoadSprite = (image, name) => LRichText.SetSpriteAction!(image, name, false);
        panel.Find("Window/Notice")!.Get<RichText>()!.Text = "一盏<quad name=coin size=24 width=1 height=1 />五十，<a href=dock>到码头去买</a>";
        panel.Find("Window/Range")!.Add<BiSlider>().Init(0, 100, 5, 20, 75, null, null);
        Write(panel, "Window/TxtLow", "20");
        Write(panel, "Window/TxtHigh", "75");
        panel.Find("Window/Number")!.Add<SliderText>().SetValue(5);
        var strip = panel.Find("Window/Strip")!.Add<FixScrollRect>();
        (strip.btnLeft, strip.btnRight) = (strip.Object.Find("BtnLater")!.Get<UiButton>(), strip.Object.Find("BtnEarlier")!.Get<UiButton>());
        var pages = panel.Find("Window/Pages")!.Get<CenterOnChild>()!;
        pages.CheckChildCount();
        pages.SetPageIndex(2);
        var menu = panel.Find("Window/Menu/Scroll")!.Get<SmartMenu>()!;
        foreach (var name in new[] { "青石镇", "渡口", "竹院" }) menu.AddMenu(name);
        for (var i = 0; i < 3; i++)
        {
            menu.AddSubMenu(i, "前院");
            menu.AddSubMenu(i, "后院");
            menu.SetMenuActive(i, false);
        }
        menu.OnClickMenu(1);
        var drop = panel.Find("Window/Drop")!.Add<DropDown2>();
        drop.Init();
        foreach (var name in new[] { "全部", "兵器", "杂物" }) drop.AddButton(name);
        drop.value = 1;
        drop.SetIndexRed(2, true);
        Write(panel, "Window/TxtLog", "菜单 渡口\n按住 3");
    }

    private static void FillRole(SceneObject panel)
    {
        float[] all = [1, 1, 1, 1, 1, 1], now = [0.5f, 0.7f, 0.4f, 0.6f, 0.45f, 0.6f];
        panel.Find("Window/Chart")!.Get<UIHexagramWidget>()!.SetPropList(all, false);
        panel.Find("Window/Chart/Now")!.Get<UIHexagramWidget>()!.SetPropList(now, false);
        for (var i = 1; i <= 5; i++)
        {
            var slider = panel.Find($"Window/Traits/Trait{i}")!.Add<MultiMapSlider>();
            slider.Init(20, 4 * i, 12, 60, 1, null);
            slider.UpdateValueForLua(3);
        }
        Write(panel, "Window/TxtFree", "余 12 点");
    }

    private static void FillRank(SceneObject panel)
    {
        var view = panel.Find("Window/Table/View")!.Get<LTableView>()!;
        view.onDataSourceAdapterHandler = (cell, index) =>
        {
            cell ??= new LTableViewCell { node = AddRow(panel, "Window/Table/Row") };
            Write(cell.node!, "TxtPlace", $"{index + 1}");
            cell.node!.Find("TxtName")!.Get<ReplaceOverlengthWithText>()!.SetText(index % 3 == 2 ? "慕容渡口老船夫家的小徒弟" : "沈青竹");
            Write(cell.node, "TxtScore", $"{3012 - index * 3} 筹");
            return cell;
        };
        view.cellsCount = 1000;
        view.reloadData();
    }

    private static SceneObject AddRow(SceneObject panel, string template)
    {
        var hidden = panel.Find(template)!;
        var row = hidden.Copy(hidden.Parent);
        row.Active = true;
        return row;
    }

    /// <summary>A copy of a template below "Prefab/UI".</summary>
    public static SceneObject Copy(string panel)
    {
        SceneObject? copy = null;
        ResourceManager.Instance.LoadAsset<Template>(AssetType.UIPrefab, "Prefab/UI/" + panel, template => copy = template!.Copy());
        return copy!;
    }

    /// <summary>Copies a hidden row for each text, as the scripts do.</summary>
    private static void Repeat(SceneObject panel, string row, string label, params string[] texts)
    {
        foreach (var text in texts)
        {
            var pattern = panel.Find(row)!;
            var copy = pattern.Copy(pattern.Parent);
            copy.Active = true;
            Write(copy, label, text);
        }
    }

    private static void Write(SceneObject panel, string path, string text) => panel.Find(path)!.Get<UiText>()!.Text = text;
}
