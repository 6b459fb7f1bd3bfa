/*
 * Runs the game's update against a local web server, from the version check to the point where
 * `DllLoader` is added. The constructor lays out an installed and a served version in a temporary
 * folder. `Start` builds a new `UpdateControl` whose callbacks record state, tips and size; tests
 * step the world until the state they want and then call the method behind the player's button.
 * `Update` does this once from beginning to end. Folders, flags and bundle lists are static, so
 * they carry over from one start to the next unless a test or `Start` resets them.
 */
using System.IO.Compression;
using Engine.Generated;
using GameUpdate;
using SampleServer;

namespace Game.Tests.Shell;

/// <summary>Runs updates with the sample server, and presses the player's buttons in between.</summary>
public sealed class UpdateTests : GameTest
{
    private readonly string folder = Directory.CreateTempSubdirectory("update").FullName;
    /// <summary>
    /// The folders are static, so the former values are kept for `Dispose`.
    /// </summary>
    private readonly (string Package, string Persistent) foldersBefore = (AppFolders.Package, AppFolders.Persistent);
    private readonly WebServer web;
    /// <summary>
    /// Tips pile up over several starts; the last one is what the player sees now.
    /// </summary>
    private readonly List<string> tips = [];
    private UpdateControl control = null!;
    private (UpdateWorkState, UpdateWorkExceptionState) state;
    /// <summary>
    /// The number of bytes that the update last announced for download.
    /// </summary>
    private long size;

    public UpdateTests()
    {
        AssetKind.Register([.. EngineAssets.All, .. GameAssets.All]);
        (AppFolders.Package, AppFolders.Persistent) = (Path.Combine(folder, "installed"), Path.Combine(folder, "device"));
        Directory.CreateDirectory(AppFolders.Persistent);
        // Against the installed version, the served one changes `a`, keeps `b`, drops `c` and adds
        // `d`. An update from scratch thus needs `a` and `d` only.
        PackedVersion.Write(AppFolders.Package, "1.0.0.1", ("a", "old"), ("b", "same"), ("c", "gone soon"));
        PackedVersion.Write(Served, "1.0.0.2", ("a", "new"), ("b", "same"), ("d", new string('d', 5000)));
        Preferences.Open(null);
        // Port 0 lets the system pick a free port, which `web.Port` then tells.
        web = new WebServer(0, () => "", "", Served);
        (GameDefine.UpdateResUrl, GameDefine.IsOpenUpdate) = ($"http://127.0.0.1:{web.Port}/patch/", 2);
    }

    private string Served => Path.Combine(folder, "served");

    private string ServedList => Path.Combine(Served, "assetbundles", "filelist.txt");

    /// <summary>Whether the update has added `DllLoader`, which would start the game in the next frame.</summary>
    private bool HasStartedGame => control.Object.Get<DllLoader>() is not null;

    public override void Dispose()
    {
        // The world goes before the server and the folder that its components use.
        base.Dispose();
        web.Dispose();
        Device.FileOpener = null;
        ResURL.localMd5Dic.Clear();
        ResURL.upgradeMd5Dic.Clear();
        (AppFolders.Package, AppFolders.Persistent) = foldersBefore;
        Directory.Delete(folder, recursive: true);
    }

    [Fact]
    public void An_interrupted_update_is_continued_and_later_ones_delete_old_files()
    {
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.UpdateResReady);
        var whole = size;
        // At this speed `a` arrives soon, while the 5000 characters of `d` take long enough to be
        // interrupted.
        web.Patches!.BytesPerSecond = 2000;
        control.StartDownLoadRes();
        StepUntil(() => File.Exists(Upgraded("a")) && tips[^1].StartsWith("下载中"));
        // Stands for the process being killed in the middle of the download.
        World.Reset();
        Assert.False(File.Exists(Upgraded("d")));
        // A full disk leaves such an incomplete file.
        File.WriteAllText(Upgraded("d"), "ddd");

        web.Patches.BytesPerSecond = 0;
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.UpdateResReady);
        // The finished `a` is no longer counted. The three bytes lying under the name of `d` do
        // not have the listed length, so `d` counts in full.
        Assert.Equal(whole - new FileInfo(Upgraded("a")).Length, size);
        control.StartDownLoadRes();
        StepUntil(() => HasStartedGame);
        Assert.Equal(("1.0.0.2", "new", "same", 5000),
            (VersionManager.curVersion.ToString(), Read("a"), Read("b"), Read("d").Length));
        // The unchanged `b` was not downloaded and is still read from the installation.
        Assert.StartsWith(AppFolders.Package, ResURL.GetABFullPath("b.bdlpack", false, true));

        // `Upgraded` looks names up in the served list, so the old paths must be taken before the
        // next version replaces it.
        var (oldA, oldD) = (Upgraded("a"), Upgraded("d"));
        File.WriteAllText(oldD + ".new", "cut off");
        PackedVersion.Write(Served, "1.0.0.3f", ("a", "newest"), ("b", "same"));
        Update();
        Assert.Equal(("newest", "1.0.0.3f"), (Read("a"), File.ReadAllText(ResURL.upgradeVersionFileUrl)));
        // The bundles that the new list no longer names are gone, and so is the leftover of a
        // broken download.
        Assert.False(File.Exists(oldA) || File.Exists(oldD) || File.Exists(oldD + ".new"));

        // Nothing is new, but a file is missing.
        File.Delete(Upgraded("a"));
        // The version is current, yet `Update` gets to the download step, because the missing file
        // is noticed at the start.
        Update();
        Assert.Equal("newest", Read("a"));
        Start();
        StepUntil(() => HasStartedGame);
        // With nothing to fetch, the game starts straight from the check and the player is not
        // asked.
        Assert.Equal(UpdateWorkState.Check, state.Item1);
        Assert.DoesNotContain(LoggedErrors, static line => !line.Contains("movie"));
    }

    [Theory]
    [InlineData("<html>a.b.c.d</html>", null, UpdateWorkExceptionState.LoadRemoteVersion)]
    [InlineData("1.0.0", null, UpdateWorkExceptionState.LoadRemoteVersion)]
    [InlineData("1.0.0.2", "<html></html>", UpdateWorkExceptionState.LoadRemoteMd5File)]
    [InlineData("1.0.0.2", "a.bdlpack\ta_1.bdlpack\tmany\n", UpdateWorkExceptionState.LoadRemoteMd5File)]
    [InlineData("1.0.0.2", "a.bdlpack\ta_1.bdlpack\t-5\n", UpdateWorkExceptionState.LoadRemoteMd5File)]
    [InlineData("1.0.0.2", "assetbundles\tassetbundles_1\t7\nb.bdlpack\tb_", UpdateWorkExceptionState.LoadRemoteMd5File)]
    [InlineData("1.0.0.2", "a.bdlpack\t../../evil\t7\n", UpdateWorkExceptionState.LoadRemoteMd5File)]
    [InlineData("1.0.0.2", "a.bdlpack\t/tmp/evil\t7\n", UpdateWorkExceptionState.LoadRemoteMd5File)]
    [InlineData("1.0.0.2", "a.bdlpack\ta_1.bdlpack\t5\n", UpdateWorkExceptionState.LoadRemoteMd5File)]
    [InlineData("1.0.0.2", "a.bdlpack\tversion.txt\t7\nassetbundles\tassetbundles_1\t7\n", UpdateWorkExceptionState.DownLoadRes)]
    public void A_bad_answer_stops_the_update_and_changes_nothing(string version, string? list, UpdateWorkExceptionState failure)
    {
        File.WriteAllText(Path.Combine(Served, "version.txt"), version);
        if (list is not null) File.WriteAllText(ServedList, list);
        // The text has the 7 bytes that the lists with an outside path announce, so the size alone
        // would not give those rows away.
        File.WriteAllText(Path.Combine(Served, "evil"), "served!");
        var before = Files();
        Start();
        // The last case passes the check of the list and fails only in the download, so both
        // states end the wait.
        StepUntil(() => state.Item1 is UpdateWorkState.Exception or UpdateWorkState.UpdateResReady);
        if (state.Item1 == UpdateWorkState.UpdateResReady) control.StartDownLoadRes();
        StepUntil(() => state.Item1 == UpdateWorkState.Exception);
        Assert.Equal(failure, state.Item2);
        Assert.StartsWith("<color=#ff0000>", tips[^1]);
        // Compares names, not contents: no bundle, list or stray file may have been added or
        // removed.
        Assert.Equal(before, Files());
    }

    [Theory]
    [InlineData("version.txt", "1.x.0.2")]
    [InlineData("assetbundles/filelist.txt", "")]
    public void A_damaged_upgrade_counts_as_none(string file, string content)
    {
        Update();
        // Spoils one of the two text files of a finished upgrade and leaves its bundles as they
        // are.
        File.WriteAllText(ResURL.upgradeResUrl + file, content);
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.UpdateResReady);
        // The game falls back to the installed version, but the size is 0 because the downloaded
        // bundles are still good. The update only has to restore its own records.
        Assert.Equal(("1.0.0.1", 0), (VersionManager.curVersion.ToString(), size));
        control.StartDownLoadRes();
        StepUntil(() => HasStartedGame);
        Assert.Equal("new", Read("a"));
    }

    [Fact]
    public void A_bundle_with_wrong_content_is_refused_and_downloaded_again()
    {
        var bundle = Path.Combine(Served, "assetbundles", NameOf("a", File.ReadAllText(ServedList)));
        var content = File.ReadAllBytes(bundle);
        // Inverts the last byte and keeps the length, so only a check of the content can tell the
        // difference.
        File.WriteAllBytes(bundle, [.. content[..^1], (byte)~content[^1]]);
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.UpdateResReady);
        control.StartDownLoadRes();
        StepUntil(() => state == (UpdateWorkState.Exception, UpdateWorkExceptionState.DownLoadRes));
        File.WriteAllBytes(bundle, content);
        // The same button works again after the failure, without a new start.
        control.StartDownLoadRes();
        StepUntil(() => HasStartedGame);
        Assert.Equal("new", Read("a"));
    }

    [Fact]
    public void A_second_client_waits_for_the_first_ones_update_and_deletes_nothing_that_it_uses()
    {
        Update();
        var used = Upgraded("a");
        PackedVersion.Write(Served, "1.0.0.3", ("a", "newest"), ("b", "same"));
        // Plays a second client with two claims. The shared one on `use.claim` says that a client
        // is using the files, and the exclusive one on `update.claim` says that it is updating.
        using (ProcessClaim.TryTake(AppFolders.Persistent + "/use.claim", alone: false))
        {
            using (ProcessClaim.TryTake(AppFolders.Persistent + "/update.claim", alone: true))
            {
                Start();
                StepUntil(() => tips[^1].StartsWith("另一个客户端"));
                // The control must go on waiting as long as the claim is held, not just for one
                // frame.
                StepFrames(60);
                Assert.StartsWith("另一个客户端", tips[^1]);
            }
            // Releasing the claim is enough; the update moves on without a button.
            StepUntil(() => state.Item1 == UpdateWorkState.UpdateResReady);
            control.StartDownLoadRes();
            StepUntil(() => HasStartedGame);
            // The new version no longer needs the old bundle, which would normally be deleted, but
            // it stays while `use.claim` is held.
            Assert.Equal(("newest", true), (Read("a"), File.Exists(used)));

            // A new hash makes this look like another installation package. That resets the
            // version to the installed one, but the files in use must remain.
            GameDefine.VersionHash = "next";
            used = Upgraded("a");
            Start();
            StepUntil(() => state.Item1 == UpdateWorkState.UpdateResReady);
            Assert.Equal(("1.0.0.1", true), (VersionManager.curVersion.ToString(), File.Exists(used)));
        }

        // Another client has stored the package's hash after this one had read its preferences. The download still counts.
        CookieUtil.DelCookie("_version_hash");
        control.StartDownLoadRes();
        StepUntil(() => HasStartedGame);
        // A further start goes directly into the game and reads the new bundle, so the download
        // was not thrown away as belonging to another package.
        Start();
        StepUntil(() => HasStartedGame);
        Assert.Equal("newest", Read("a"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(-1)]
    public void A_downloaded_bundle_that_is_damaged_later_is_downloaded_again(int place)
    {
        Update();
        var content = File.ReadAllBytes(Upgraded("a"));
        // Flips the first or the last byte. The length stays the same, so the next start does not
        // notice and the game begins.
        content[place < 0 ? ^1 : 0] ^= 0xff;
        File.WriteAllBytes(Upgraded("a"), content);
        Start();
        StepUntil(() => HasStartedGame);
        // The name comes from the lists that the start has just loaded, so this has to follow it.
        var name = ResURL.GetMd5Path("a.bdlpack");
        var path = new AssetPathWrap
        {
            assetType = AssetType.Config,
            assetNameWithExtension = name,
            assetLoadPath = Upgraded("a"),
        };
        // Loading the bundle is what brings the damage to light. Only after that does `Update`
        // find something to download.
        new SceneObject("assets").Add<AssetManager>().LoadAsset(path, null);
        Update();
        Assert.Equal("new", Read("a"));
    }

    [Fact]
    public void An_answer_longer_than_the_list_says_is_cut_off()
    {
        var bundle = Path.Combine(Served, "assetbundles", NameOf("a", File.ReadAllText(ServedList)));
        // The list still gives the small size of the real bundle, so the client has to break off
        // long before 20 million bytes.
        File.WriteAllBytes(bundle, new byte[20_000_000]);
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.UpdateResReady);
        control.StartDownLoadRes();
        StepUntil(() => state == (UpdateWorkState.Exception, UpdateWorkExceptionState.DownLoadRes));
        Assert.Contains(LoggedErrors, static line => line.Contains("The server sends more than"));
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1_000_000)]
    public void The_name_of_a_bundle_may_contain_any_character(int bytesPerSecond)
    {
        web.Patches!.BytesPerSecond = bytesPerSecond;
        // In the address, `#` and `?` must not cut the name short and `%20` must not turn into a
        // space. The slash also puts the bundle in a subfolder.
        PackedVersion.Write(Served, "1.0.0.2", ("图/a#1 50%20?", "odd"));
        Update();
        Assert.Equal("odd", Read("图/a#1 50%20?"));
    }

    [Fact]
    public void A_second_client_may_write_the_same_files()
    {
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.UpdateResReady);
        // Nothing has been downloaded yet, so the folder has to be made by hand.
        Directory.CreateDirectory(ResURL.upgradeBundleUrl);
        // Holds the temporary file of `a` open without sharing. The client then has to download
        // under another temporary name.
        using var second = new FileStream(Upgraded("a") + ".new", FileMode.Create, FileAccess.Write, FileShare.None);
        control.StartDownLoadRes();
        StepUntil(() => HasStartedGame);
        Assert.Equal("new", Read("a"));
    }

    [Fact]
    public void Another_installation_package_deletes_earlier_downloads()
    {
        Update();
        GameDefine.VersionHash = "next";
        // The server offers the installed version, so the start downloads nothing and only the
        // clearing of the old files shows.
        File.WriteAllText(Path.Combine(Served, "version.txt"), "1.0.0.1");
        Start();
        StepUntil(() => HasStartedGame);
        Assert.Equal(("old", false), (Read("a"), Directory.Exists(ResURL.upgradeBundleUrl)));
    }

    [Fact]
    public void The_data_file_lies_under_its_plain_name_and_follows_updates()
    {
        // Its key has no extension, like that of the manifest.
        AddData(AppFolders.Package, "one");
        // With the served version equal to the installed one, the file can come only from the
        // package. The start copies it to the upgrade folder without the suffix.
        File.WriteAllText(Path.Combine(Served, "version.txt"), "1.0.0.1");
        Start();
        StepUntil(() => HasStartedGame);
        Assert.Equal("one", File.ReadAllText(ResURL.upgradeBundleUrl + "ozkdata"));

        File.WriteAllText(Path.Combine(Served, "version.txt"), "1.0.0.2");
        // The served text has another name and length, so the update sees it as changed and
        // replaces the plain copy.
        AddData(Served, "second");
        Update();
        Assert.Equal("second", File.ReadAllText(ResURL.upgradeBundleUrl + "ozkdata"));

        static void AddData(string package, string text)
        {
            File.WriteAllText(Path.Combine(package, "assetbundles", "ozkdata_" + text), text);
            // The length counts characters, which equals the bytes only for ASCII text like that
            // used here.
            File.AppendAllText(Path.Combine(package, "assetbundles", "filelist.txt"),
                $"ozkdata\tozkdata_{text}\t{text.Length}\n");
        }
    }

    [Fact]
    public void Only_a_readable_installation_package_is_opened_and_the_next_start_deletes_it()
    {
        var opened = new List<string>();
        Device.FileOpener = opened.Add;
        // A change in the second number calls for a whole installation package, whereas the other
        // tests change the last number and get bundles.
        File.WriteAllText(Path.Combine(Served, "version.txt"), "1.1.0.0");
        var package = Path.Combine(Directory.CreateDirectory(Path.Combine(Served, "patch")).FullName, "morv.apk");
        // An error page in place of the package is no readable archive, so it must not reach
        // `FileOpener`.
        File.WriteAllText(package, "<html>no such page</html>");
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.UpdateApkReady);
        control.StartDownLoadApk();
        StepUntil(() => state == (UpdateWorkState.Exception, UpdateWorkExceptionState.DownloadApk));

        File.Delete(package);
        // An archive with a single empty entry is enough to be accepted.
        using (var archive = ZipFile.Open(package, ZipArchiveMode.Create)) archive.CreateEntry("classes");
        control.StartDownLoadApk();
        StepUntil(() => opened.Count > 0);
        Assert.Equal([ResURL.upgradeBundleUrl + "morv.apk"], opened);
        Assert.Equal(File.ReadAllBytes(package), File.ReadAllBytes(opened[0]));

        // Another client that is updating may just have downloaded the package.
        World.Reset();
        // While another client holds the update claim, the start leaves the package alone; the
        // next start without it deletes the file in its first frame.
        using (ProcessClaim.TryTake(AppFolders.Persistent + "/update.claim", alone: true))
        {
            Start();
            StepFrames(1);
            Assert.True(File.Exists(opened[0]));
        }
        Start();
        StepFrames(1);
        Assert.False(File.Exists(opened[0]));
    }

    [Fact]
    public void An_unfinished_installation_package_of_another_version_is_not_continued()
    {
        Device.FileOpener = static _ => { };
        File.WriteAllText(Path.Combine(Served, "version.txt"), "1.2.0.0");
        var package = Path.Combine(Directory.CreateDirectory(Path.Combine(Served, "patch")).FullName, "morv.apk");
        using (var archive = ZipFile.Open(package, ZipArchiveMode.Create)) archive.CreateEntry("classes");
        var url = GameDefine.UpdateResUrl + "morv.apk";
        CookieUtil.SetStringCookie("program1.1.0.0", url);
        Directory.CreateDirectory(ResURL.upgradeBundleUrl);
        File.WriteAllText(ResURL.upgradeBundleUrl + "morv.apk", "older");
        // The server told neither tag nor date.
        File.WriteAllText(ResURL.upgradeBundleUrl + "morv.apk.source", $"{url}\n\n{new FileInfo(package).Length}\n");
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.UpdateApkReady);
        control.StartDownLoadApk();
        // This tip shows that the package was downloaded anew and accepted. The five old bytes at
        // its front would have spoilt the archive.
        StepUntil(() => tips[^1] == "正在运行升级程式...");
        Assert.DoesNotContain(LoggedErrors, static line => line.Contains("another part"));
    }

    [Fact]
    public void The_upgrade_folder_may_be_cleared_away()
    {
        File.WriteAllText(Path.Combine(Served, "version.txt"), "1.0.0.1");
        // The cookie names a package in a folder that does not exist. Deleting it must not log an
        // error, although the new hash also asks for clearing the folder.
        CookieUtil.SetStringCookie("DEL_DOWNED_APK_KEY", ResURL.upgradeBundleUrl + "morv.apk");
        GameDefine.VersionHash = "next";
        using var otherClient = ProcessClaim.TryTake(AppFolders.Persistent + "/use.claim", alone: false);
        Start();
        StepUntil(() => HasStartedGame);
        Assert.DoesNotContain(LoggedErrors, static line => !line.Contains("movie"));
    }

    [Fact]
    public void On_a_full_disk_the_player_is_told_to_make_room()
    {
        GameDefine.VersionHash = "next";
        // The file of this name that the client writes first is taken, and the other one lies on a full disk.
        var note = ResURL.upgradeResUrl + "package.txt";
        Directory.CreateDirectory(ResURL.upgradeResUrl);
        File.WriteAllText(note + ".new", "");
        // On Linux, writes to `/dev/full` fail for lack of space. The link bears the process
        // number, as the client's second choice of name does.
        File.CreateSymbolicLink($"{note}.{Environment.ProcessId}.new", "/dev/full");
        using var otherClient = ProcessClaim.TryTake(AppFolders.Persistent + "/use.claim", alone: false);
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.Exception);
        // The tip names the lack of space, not just a general failure.
        Assert.Contains("空间不足", tips[^1]);
    }

    [Fact]
    public void Without_updates_the_player_is_not_asked()
    {
        GameDefine.IsOpenUpdate = 0;
        // Nothing can be expected to answer at this address, so a request would show up as an
        // error or hold up the start.
        GameDefine.UpdateResUrl = "http://127.0.0.1:1/";
        Start();
        StepUntil(() => HasStartedGame);
        Assert.Equal("old", Read("a"));
        Assert.DoesNotContain(LoggedErrors, static line => !line.Contains("movie"));
    }

    /// <summary>
    /// A row holds key, stored name and size, separated by tabs. The stored name changes with the
    /// content; a key that is not listed throws.
    /// </summary>
    private static string NameOf(string key, string list) =>
        list.Split('\n').Select(static row => row.Split('\t')).First(row => row[0] == key + ".bdlpack")[1];

    /// <summary>
    /// Asks for the path as the game does, so it gets the downloaded bundle if there is one and the
    /// installed one otherwise. The text is taken before closing, which destroys the assets.
    /// </summary>
    private static string Read(string key)
    {
        using var file = File.OpenRead(ResURL.GetABFullPath(key + ".bdlpack", false, true));
        var bundle = Bundle.Open(file.Name);
        var text = ((BytesAsset)bundle.LoadAll()[0]).Text;
        bundle.Close(destroyAssets: true);
        return text;
    }

    /// <summary>The path to which a bundle of the served version is downloaded.</summary>
    private string Upgraded(string key) => ResURL.upgradeBundleUrl + NameOf(key, File.ReadAllText(ServedList));

    /// <summary>
    /// Claim files are left out because a start creates them. Sorting makes two listings
    /// comparable.
    /// </summary>
    private string[] Files() =>
        [.. Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Where(static file => !file.EndsWith(".claim")).Order()];

    /// <summary>Starts the update as a new process does.</summary>
    private void Start()
    {
        // Clears what a new process would not have: the old world, the claims of the upgrade
        // folder and the list of downloaded bundles. The installed version is then read again from
        // its file.
        World.Reset();
        UpgradeFolder.Release();
        ResURL.upgradeMd5Dic.Clear();
        VersionManager.localVersion = VersionManager.curVersion =
            GameVersion.Create(File.ReadAllText(ResURL.localVersionFileUrl));
        control = new SceneObject("UpdateControl").Add<UpdateControl>();
        control.SetTip = tips.Add;
        control.SetProgress = static share => Assert.InRange(share, 0, 1);
        control.SetUpdateSize = bytes => size = bytes;
        control.SetUpdateWorkState = (now, failure) => state = (now, failure);
        // Goes on at once when the local files have been analysed, with no splash screen to wait
        // for.
        control.FinishAnalyzeLocalRes = control.OnFinishSplash;
        // Resets the recorded state, or the next wait could be satisfied by the previous run.
        state = (UpdateWorkState.Splash, UpdateWorkExceptionState.None);
    }

    /// <summary>
    /// Needs something to download. With nothing to fetch, the control never reaches
    /// `UpdateResReady` and the first wait fails.
    /// </summary>
    private void Update()
    {
        Start();
        StepUntil(() => state.Item1 == UpdateWorkState.UpdateResReady);
        control.StartDownLoadRes();
        StepUntil(() => HasStartedGame);
    }
}
