/*
 * Checks how `ResourceManager` loads, counts and unloads bundles and how `ResURL` finds their
 * files. The loading tests fill a `PackageFolder` with small bundles, request them and compare
 * counts, load states and the strings that callbacks put into `answers`. A request raises the
 * count of its bundle and of bundles that it needs, and an unload lowers them; a count of -1 means
 * that the bundle is not loaded. Requests for `UIPrefab` are answered within the call, whereas a
 * sound that is not loaded yet needs frames, which the tests step.
 */
using System.Runtime.CompilerServices;

namespace Game.Tests;

public sealed class AssetTests : GameTest
{
    private readonly PackageFolder package = new();
    private readonly List<string> answers = [];

    private static ResourceManager Resources => ResourceManager.Instance;

    public override void Dispose()
    {
        // The base class cleans up first, while the files of the package are still there.
        base.Dispose();
        package.Dispose();
    }

    [Fact]
    public void A_panel_keeps_the_bundles_that_it_needs_until_it_is_unloaded()
    {
        var sprite = new Sprite(new Texture(1, 1, new byte[4]) { Name = "picture" }) { Name = "button" };
        package.Add("ui/sprites/common.bdlpack", sprite, sprite.Texture)
            .Add("shader.bdlpack", new BytesAsset("shader", [1]))
            .Add("prefab/model/hero.bdlpack", new BytesAsset("hero", [1]));
        var stored = new SceneObject("panel");
        stored.Add<UiImage>().Sprite = sprite;
        string[] needs = ["ui/sprites/common.bdlpack", "shader.bdlpack", "prefab/model/hero.bdlpack"];
        package.Add("prefab/ui/bag.bdlpack", [new Template(stored) { Name = "panel" }], needs)
            .Add("prefab/ui/shop.bdlpack", [new Template(stored) { Name = "panel" }], needs);

        var (template, shown) = OpenAndClose();
        Assert.Equal((-1, -1), (CountOf(AssetType.UIPrefab, "Prefab/UI/Bag"), CountOf(AssetType.UISprite, "UI/Sprites/Common")));
        Assert.False(shown.Exists());
        StepFrames(2);
        // Loading a new engine scene sweeps unused assets; the template, referenced only weakly by
        // now, must go with them.
        Resources.PreLoadingScene(needLoadScene: true);
        Assert.False(template.TryGetTarget(out _));
        Assert.Empty(LoggedErrors);
    }

    /// <summary>
    /// Kept out of line so that no local or temporary of the test holds the template; otherwise the
    /// weak reference could still find it.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static (WeakReference<Template>, Sprite) OpenAndClose()
    {
        Template? template = null;
        Resources.LoadAsset<Template>(AssetType.UIPrefab, "Prefab/UI/Bag", loaded => template = loaded);
        Resources.LoadAsset(AssetType.UIPrefab, "Prefab/UI/Bag", null);
        // The main asset is a `Template`, not a `Sprite`, so the callback gets null, but the load
        // counts all the same.
        Resources.LoadAsset<Sprite>(AssetType.UIPrefab, "Prefab/UI/Shop", Assert.Null);
        // Two loads of Bag and one of Shop make 3 for the sprites and the shader. The model is
        // among the needs too, yet is not loaded along with a panel.
        Assert.Equal((2, 3, 3, -1),
            (CountOf(AssetType.UIPrefab, "Prefab/UI/Bag"), CountOf(AssetType.UISprite, "UI/Sprites/Common"),
                CountOf(AssetType.Shader, "Shader"), CountOf(AssetType.Model, "Prefab/Model/Hero")));
        Assert.Same(template, Resources.GetLoadedAsset<Template>(AssetType.UIPrefab, "Prefab/UI/Bag"));

        var panel = template!.Copy();
        var sprite = panel.Get<UiImage>()!.Sprite!;
        Assert.Same(Resources.GetLoadedSprite<Sprite>("UI/Sprites/Common", "button"), sprite);
        panel.Destroy();
        Resources.UnloadAsset(AssetType.UIPrefab, "Prefab/UI/Shop");
        Resources.UnloadAsset(AssetType.UIPrefab, "Prefab/UI/Bag");
        Assert.True(sprite.Exists());
        Resources.UnloadAsset(AssetType.UIPrefab, "Prefab/UI/Bag");
        return (new WeakReference<Template>(template), sprite);
    }

    [Fact]
    public void Background_loads_run_one_at_a_time_in_the_order_of_their_requests()
    {
        AddSounds("a", "b", "c");
        Request("a");
        Request("b");
        Request("c");
        // Joins the first request for a, so it is answered along with that one, ahead of b and c,
        // which were asked for earlier.
        Request("a", "a again");
        while (answers.Count < 4)
        {
            StepFrames(1);
            var started = new[] { "a", "b", "c" }.Count(name => StateOf(name) == LoadState.Loading);
            Assert.InRange(started, 0, 1);
            // Two answers mean that a is done; b is next in line, so c can't have begun.
            if (answers.Count == 2) Assert.Equal(0, Resources.GetLoadingAssetProgress(AssetType.Music, "Music/c"));
        }
        Assert.Equal(["a", "a again", "b", "c"], answers);
        Assert.Equal((2, 1f),
            (CountOf(AssetType.Music, "Music/a"), Resources.GetLoadingAssetProgress(AssetType.Music, "Music/a")));

        // A request for a loaded asset is answered at once.
        Request("a", "a at once");
        Assert.Equal("a at once", answers[^1]);
    }

    [Fact]
    public void A_request_that_is_released_while_it_loads_is_never_answered_and_delays_no_other()
    {
        AddSounds("a", "b");
        // Each round releases a one frame later than the last, to catch different stages of
        // loading, and the loop ends once a is loaded before its release.
        for (var frames = 0; ; frames++)
        {
            answers.Clear();
            Request("a", "released");
            Request("b");
            for (var i = 0; i < frames; i++)
            {
                StepFrames(1);
                Thread.Sleep(1);
            }
            if (StateOf("a") == LoadState.Loaded) break;
            Unload("a");
            Assert.Equal(LoadState.NoneForTest, StateOf("a"));
            Request("a", "asked for again");
            StepUntil(() => answers.Count == 2);
            // Extra frames give a stale answer to the released request time to show up.
            StepFrames(5);
            Assert.Equal(["asked for again", "b"], answers.Order());
            Assert.Equal(1, CountOf(AssetType.Music, "Music/a"));
            Unload("a");
            Unload("b");
        }
        Assert.Empty(LoggedErrors);
    }

    [Fact]
    public void Requests_for_a_bundle_that_a_callback_unloads_are_not_answered()
    {
        AddSounds("a");
        // Two loads less one unload leave a count of 1. This callback then takes it to 0, so the
        // second request is dropped before its turn.
        Resources.LoadAsset(AssetType.Music, "Music/a", () => Unload("a"));
        Request("a");
        Unload("a");
        StepUntil(() => StateOf("a") == LoadState.NoneForTest);
        Assert.Empty(answers);
    }

    [Fact]
    public void A_damaged_bundle_is_logged_and_the_queue_goes_on()
    {
        AddSounds("a", "b", "missing");
        package.Add("prefab/ui/bag.bdlpack", new BytesAsset("bag", [1]));
        package.Damage("music/a.bdlpack");
        package.Damage("prefab/ui/bag.bdlpack");
        File.Delete(package.PathOf("music/missing.bdlpack"));

        // A bundle that fails to load still answers, with a null asset.
        Resources.LoadAsset<BytesAsset>(AssetType.UIPrefab, "Prefab/UI/Bag", asset => answers.Add($"bag {asset is null}"));
        Resources.LoadAsset<BytesAsset>(AssetType.Music, "Music/a", asset => answers.Add($"a {asset is null}"));
        Request("missing");
        Request("b");
        StepUntil(() => answers.Count == 4);
        Assert.Equal(["bag True", "a True", "missing", "b"], answers);
        Assert.Collection(LoggedErrors,
            line => Assert.Contains("prefab/ui/bag_0a1b", line),
            line => Assert.Contains("music/a_0a1b", line),
            line => Assert.Contains("music/missing_0a1b", line));
    }

    [Fact]
    public void Without_its_first_object_a_bundle_has_no_main_asset()
    {
        package.Add("prefab/ui/bag.bdlpack", new BytesAsset("bag", [1]), new BytesAsset("more", [2]));
        var path = package.PathOf("prefab/ui/bag.bdlpack");
        var file = File.ReadAllBytes(path);
        // The packed entries end the file, so this flips the byte 5 places into the first of them:
        // with 40 packed bytes, `^35` is byte 5 counted from 0. Only the first object is damaged,
        // and the second stays readable.
        file[^(BundleFile.Read(file).Entries.Sum(static entry => entry.Packed.Length) - 5)] ^= 0xff;
        File.WriteAllBytes(path, file);
        Resources.LoadAsset<BytesAsset>(AssetType.UIPrefab, "Prefab/UI/Bag", asset => answers.Add(asset?.Name ?? "none"));
        Resources.LoadAssets<BytesAsset>(AssetType.UIPrefab, "Prefab/UI/Bag", assets => answers.Add(assets!.Single().Name));
        Assert.Equal(["none", "more"], answers);
    }

    [Fact]
    public void After_random_loads_and_unloads_all_counts_and_answers_are_right()
    {
        (AssetType Type, string Name, string[] Needs)[] bundles =
        [
            (AssetType.Shader, "shader", []),
            (AssetType.UISprite, "ui/sprites/a", []),
            (AssetType.ModelMat, "prefab/model/material/m_1", ["shader"]),
            (AssetType.Music, "music/a", []),
            (AssetType.UIPrefab, "prefab/ui/bag", ["shader", "ui/sprites/a"]),
            (AssetType.PrefabOther, "prefab/house", ["prefab/model/material/m_1", "ui/sprites/a"]),
        ];
        foreach (var (_, name, needs) in bundles)
            package.Add(name + ".bdlpack",
                [new BytesAsset(name, [1])], Array.ConvertAll(needs, static need => need + ".bdlpack"));
        package.Damage("ui/sprites/a.bdlpack");
        package.Damage("music/a.bdlpack");

        // The fixed seed gives the same steps on each run. `loads` counts the requests that are
        // not yet unloaded, and `waiting` holds the steps whose answers are still due.
        var random = new Random(4);
        var loads = bundles.ToDictionary(static bundle => bundle.Name, static _ => 0);
        var waiting = bundles.ToDictionary(static bundle => bundle.Name, static _ => new HashSet<int>());
        for (var step = 0; step < 3000; step++)
        {
            var (type, name, _) = bundles[random.Next(bundles.Length)];
            if (random.Next(3) == 0)
            {
                StepFrames(random.Next(4));
            }
            else if (loads[name] < random.Next(4))
            {
                // The callback needs a copy, since `step` is one variable for the whole loop and
                // has moved on when a late answer comes. The condition above can't hold at 3
                // loads, as `Next(4)` gives at most 3, so `loads` stays within 0 to 3.
                var id = step;
                loads[name]++;
                waiting[name].Add(id);
                // An id that is no longer waiting was dropped or already answered; its text then
                // spoils the final check.
                Resources.LoadAsset(type, name,
                    () => answers.Add(waiting[name].Remove(id) ? "expected" : $"{name} of step {id}"));
            }
            else if (loads[name] > 0)
            {
                var count = random.Next(1, loads[name] + 1);
                loads[name] -= count;
                Resources.UnloadAsset(type, name, count);
            }
            foreach (var bundle in bundles)
            {
                // Counts only direct needs: with 2 loads of the house and 1 of m_1, m_1 is held 3
                // times but shader once, by m_1.
                var held = loads[bundle.Name]
                    + bundles.Where(other => other.Needs.Contains(bundle.Name)).Sum(other => loads[other.Name]);
                Assert.Equal(held == 0 ? -1 : held, CountOf(bundle.Type, bundle.Name));
                // At 0 the bundle is gone, and its open requests must never be answered. After a
                // partial unload they stay due.
                if (held == 0) waiting[bundle.Name].Clear();
            }
        }
        StepUntil(() => waiting.Values.All(static ids => ids.Count == 0));
        Assert.Equal(["expected"], answers.Distinct());
    }

    [Fact]
    public void An_exception_in_a_callback_delays_no_other_request()
    {
        AddSounds("a", "b");
        Resources.LoadAsset(AssetType.Music, "Music/a", () => throw new InvalidOperationException("requester"));
        Request("a");
        Request("b");
        StepUntil(() => answers.Count == 2);
        // A single error is logged, and the second request for a is answered although the callback
        // before it threw.
        Assert.Contains("requester", Assert.Single(LoggedErrors));
    }

    [Fact]
    public void Unloading_more_than_was_loaded_is_logged_and_unloads_everything()
    {
        AddSounds("a");
        Request("a");
        Request("a");
        // Only 2 loads exist, so asking for 3 is logged and the bundle goes entirely, which is why
        // the next unload finds nothing.
        Resources.UnloadAsset(AssetType.Music, "Music/a", 3);
        Resources.UnloadAsset(AssetType.Music, "Music/a");
        Assert.Throws<ArgumentException>(() => Request("unknown"));
        Assert.Collection(LoggedErrors,
            line => Assert.EndsWith("Try unload more asset :2/2,music/a_0a1b.bdlpack", line),
            line => Assert.EndsWith("Try unload inexistent asset :music/a_0a1b.bdlpack", line),
            line => Assert.Equal("Asset Missing：music/unknown.bdlpack", line));
    }

    [Fact]
    public void A_scene_replaces_the_current_one_unless_it_is_released_before()
    {
        foreach (var name in new[] { "town", "court" })
        {
            var root = new SceneObject("root");
            _ = new SceneObject("house of " + name, root);
            var content = new Template(root) { Name = "content" };
            package.Add($"scenes/{name}.bdlpack", new SceneAsset(name, content), content);
            // Left alive, this root would let `World.Find` see the house before its scene is
            // loaded.
            root.DestroyNow();
        }
        LoadScene("town");
        StepUntil(() => answers.Count == 1);
        Assert.NotNull(World.Find("house of town"));

        // Each round waits one frame more before the release. Until the court is shown, releasing
        // it must leave the town in place.
        for (var frames = 0; ; frames++)
        {
            LoadScene("court");
            StepFrames(frames);
            if (World.Find("house of court") is not null) break;
            Resources.UnloadAsset(AssetType.Scene, "Scenes/court");
            StepFrames(5);
            Thread.Sleep(1);
            Assert.NotNull(World.Find("house of town"));
        }
        Assert.Null(World.Find("house of town"));
        Assert.Empty(LoggedErrors);

        void LoadScene(string name) => Resources.LoadScene("Scenes/" + name, name, () => answers.Add(name));
    }

    [Fact]
    public void Unused_assets_are_unloaded_with_a_new_engine_scene_or_after_six_changes_within_one()
    {
        GameLogManager.Instance.IsEnableLog = true;
        int[] sweeps = [.. new[] { false, false, true, false, false, false, false, false, false }.Select(needsScene =>
        {
            Resources.PreLoadingScene(needsScene);
            return Logged.Count(line => line.Text.EndsWith("Unload unused assets", StringComparison.Ordinal));
        })];
        // The third change loads an engine scene and sweeps. That starts the count anew, so the
        // sixth change after it brings the next sweep, and the two before it don't matter. The
        // numbers are running totals, as the log is not cleared.
        Assert.Equal([0, 0, 1, 1, 1, 1, 1, 1, 2], sweeps);
    }

    [Fact]
    public void A_file_in_the_upgrade_list_replaces_the_installed_one_if_its_name_differs()
    {
        // The line with two fields is skipped, and the repeated key is logged and keeps its first
        // file, a_1.
        ResURL.ReadFileList("a.bdlpack\ta_1.bdlpack\t5\nb.bdlpack\tb_1.bdlpack\t5\r\nshort\tline\na.bdlpack\ta_9.bdlpack\t5\n",
            ResURL.localMd5Dic);
        ResURL.ReadFileList("a.bdlpack\ta_1.bdlpack\t5\nb.bdlpack\tb_2.bdlpack\t5\nnew.bdlpack\tnew_2.bdlpack\t5\n",
            ResURL.upgradeMd5Dic);
        Assert.Contains(Logged, line => line.Text == "MD5列表键值重复:a.bdlpack");

        var (installed, upgraded) = (AppFolders.Package + "/assetbundles/", AppFolders.Persistent + "/Upgrade/assetbundles/");
        // File a has the same name in both lists and stays the installed one; b differs and comes
        // from the upgrade folder, as does new, which only the upgrade list has.
        Assert.Equal(installed + "a_1.bdlpack", ResURL.GetABFullPath("a_1.bdlpack", false, false));
        Assert.Equal(upgraded + "b_2.bdlpack", ResURL.GetABFullPath("b_2.bdlpack", false, false));
        Assert.Equal("file://" + upgraded + "new_2.bdlpack", ResURL.GetABFullPath("new.bdlpack", true, true));
        Assert.Equal(installed, ResURL.GetABFullPath("", false, false));
        Assert.Throws<ArgumentException>(() => ResURL.GetABFullPath("unknown.bdlpack", true, true));
    }

    /// <summary>
    /// Only the part after the last underscore goes, so `main_ui` keeps its own underscore, and an
    /// extension stays.
    /// </summary>
    [Theory]
    [InlineData("ui/sprites/main_ui_0a.bdlpack", "ui/sprites/main_ui.bdlpack")]
    [InlineData("assetbundles_0a", "assetbundles")]
    public void The_key_of_a_bundle_is_its_name_without_the_tag(string tagged, string key) =>
        Assert.Equal(key, ResURL.RemoveMd5(tagged));

    /// <summary>
    /// Parent folders, rooted paths, drive letters and an empty name are refused. The bad line
    /// costs one logged error, and the line after it is still read.
    /// </summary>
    [Theory]
    [InlineData("../game.txt")]
    [InlineData("ui/../../game.txt")]
    [InlineData("ui\\..\\..\\game.txt")]
    [InlineData("/etc/passwd")]
    [InlineData("c:/windows/x")]
    [InlineData("")]
    public void A_file_list_cannot_name_files_outside_its_folder(string name)
    {
        ResURL.ReadFileList($"bad\t{name}\t5\ngood\tgood_1\t5\n", ResURL.localMd5Dic);
        Assert.Equal(["good"], ResURL.localMd5Dic.Keys);
        Assert.Single(LoggedErrors);
    }

    [Fact]
    public void The_name_of_an_asset_depends_on_its_type()
    {
        Assert.Equal("Prefab/Model/Skin/s_1001", Resources.GetAssetName(AssetType.ModelSkin, 1001));
        Assert.Equal("Prefab/Model/Skin/s_1001", Resources.GetAssetName(AssetType.ModelSkin, "1001"));
        Assert.Equal("Font/SysFont/MainFont", Resources.GetAssetName(AssetType.FontSystem, "MainFont"));
        Assert.Equal("Shader", Resources.GetAssetName(AssetType.Shader, "Shader"));
        Assert.Equal("", Resources.GetAssetName((AssetType)21, "x"));
    }

    private static int CountOf(AssetType type, string name) => Resources.GetAssetReferencedCount(type, name);

    private static LoadState StateOf(string sound) => Resources.GetAssetLoadState(AssetType.Music, "Music/" + sound);

    private static void Unload(string sound) => Resources.UnloadAsset(AssetType.Music, "Music/" + sound);

    /// <summary>
    /// The bundles are stored as `music/...` but asked for as `Music/...`, so these tests also rely
    /// on names being matched without regard to case.
    /// </summary>
    private void AddSounds(params string[] names)
    {
        foreach (var name in names)
            package.Add($"music/{name}.bdlpack", new BytesAsset(name, new byte[1000]), new BytesAsset("more", [1]));
    }

    /// <summary>
    /// Each call takes a load of its own, to be given back with `Unload`; the answer defaults to
    /// the name of the sound.
    /// </summary>
    private void Request(string sound, string? answer = null) =>
        Resources.LoadAsset(AssetType.Music, "Music/" + sound, () => answers.Add(answer ?? sound));
}
