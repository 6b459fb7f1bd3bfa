/*
 * Each test covers one small helper by itself. Preferences, RandGen and the URLXXXX tables are
 * static, so the tests set them before use, and those for cookies and bundles also put them back.
 * The random sequences and the encrypted text are fixed values: a change that alters them breaks
 * agreement with data made elsewhere.
 */
namespace Game.Tests.Foundation;

/// <summary>Rows of cells, colours, cookies, shared collections, random sequences, addresses and encrypted texts.</summary>
public sealed class SmallUtilitiesTests : GameTest
{
    [Fact]
    public void Reads_rows_of_cells()
    {
        var text = new CTextParser("a\t\"x\"\"\ty\"skipped\tc\r\n\t\n\"end\"");
        // Inside quotes a doubled quote stands for one and a tab belongs to the cell. What follows
        // the closing quote up to the next tab is dropped.
        Assert.Equal(["a", "x\"\ty", "c"], text.ReadTabRows('\t'));
        Assert.Equal(["", ""], text.ReadTabRows('\t'));
        // ToString gives the part not yet read, with its quotes untouched.
        Assert.Equal("\"end\"", text.ToString());
        // A last row without a line break gives null but is still used up. Reading on at the end
        // gives one empty cell.
        Assert.Null(text.ReadTabRows('\t'));
        Assert.True(text.IsEnd);
        Assert.Equal([""], text.ReadTabRows('\t'));
    }

    [Fact]
    public void Expands_colours()
    {
        var colours = ColorUtils.Instance;
        // The number after #L takes both digits, so #L12 is colour 12 and not colour 1 followed by
        // a "2".
        Assert.Equal("<color=#FFFFFF>一</color><color=#FF0000>二</color>", colours.GetColorString("#L1一#R#L12二#R"));
        Assert.Equal("#FFFFFFFF", colours.ColorToString(colours.GetQualityColor(7)));
        Assert.Equal("#088EFFFF", colours.ColorToString(colours.GetQualityColor(2)));
    }

    [Fact]
    public void Cookies_outlive_the_run()
    {
        var file = Path.GetTempFileName();
        try
        {
            Preferences.Open(file);
            CookieUtil.SetIntCookie("i", 3);
            CookieUtil.SetFloatCookie("f", 0.1f);
            CookieUtil.SetStringCookie("s", "中");
            // Scripts may store nil, even twice.
            CookieUtil.SetStringCookie("gone", null!);
            CookieUtil.SetStringCookie("gone", null!);
            CookieUtil.DelCookie("gone");
            // Opening the file again shows that the values were written to it and not just held in
            // memory.
            Preferences.Open(file);
            Assert.Equal((3, 0.1f, "中", false),
                (CookieUtil.GetIntCookie("i"), CookieUtil.GetFloatCookie("f"),
                    CookieUtil.GetStringCookie("s"), CookieUtil.HasCookie("gone")));
            // A missing number reads as the lowest value of its type, so it can be told from a
            // stored 0.
            Assert.Equal((int.MinValue, float.MinValue, ""),
                (CookieUtil.GetIntCookie("none"), CookieUtil.GetFloatCookie("none"), CookieUtil.GetStringCookie("none")));
        }
        finally
        {
            // Lets go of the file before it is deleted, also when an assertion failed.
            Preferences.Open(null);
            File.Delete(file);
        }
    }

    [Fact]
    public void Shares_scratch_lists_and_guards_dictionaries()
    {
        // There is one list for each element type, shared by whoever asks, so its contents do not
        // outlast the next user.
        Assert.Same(ListHelper<int>.DefaultList, ListHelper<int>.DefaultList);
        Assert.NotSame(ListHelper<int>.DefaultList, (object)ListHelper<long>.DefaultList);

        var inner = new Dictionary<int, int> { [1] = 2 };
        var view = new ReadOnlyDictionary<int, int>(inner);
        Assert.Equal(2, view[1]);
        foreach (var change in (Action[])[() => view.Add(3, 4), () => view.Remove(1), () => view[1] = 0, view.Clear])
        {
            Assert.Equal("This dictionary is read-only", Assert.Throws<NotSupportedException>(change).Message);
        }
        Assert.Equal([new(1, 2)], inner);
    }

    [Fact]
    public void Random_sequences_are_those_of_the_server()
    {
        var random = new MORVRandom();
        Assert.Equal([60, 34, 38, 20, 26], Enumerable.Range(0, 5).Select(_ => random.Rand(100)));
        // This state repeats the sequence of a new generator. The draws 60, 34 and 38 below 100
        // become 6, 3 and 3 below 10, so a draw is scaled to the limit; a remainder would give 0,
        // 4 and 8.
        random.mRand = 123;
        Assert.Equal([6, 3, 3, 2, 2], Enumerable.Range(0, 5).Select(_ => random.Rand(10)));
        Assert.Equal((5, -6), (new MORVRandom().Rand(3, 7), new MORVRandom().Rand(-10)));

        // A range without a choice gives its start and uses up no draw, which keeps both sides in
        // step.
        var state = random.mRand;
        Assert.Equal((0, 5), (random.Rand(0), random.Rand(5, 5)));
        Assert.Equal(state, random.mRand);

        RandGen.mRand = 123;
        // RandGen differs here: Rand(5, 5) uses up the first draw, 60, so the next one is 34.
        Assert.Equal((5, 34), (RandGen.Rand(5, 5), RandGen.Rand(100)));
    }

    [Fact]
    public void Encrypts_texts()
    {
        var tool = DataEncryption.Instance;
        var empty = tool.EncryptionContent("", tool.strkeyValue);
        // 24 characters are one block of 16 bytes in Base64, so even a text without characters
        // fills a block.
        Assert.Equal((24, ""), (empty.Length, tool.DecipheringContent(empty, tool.strkeyValue)));
        // Encrypted without this class.
        const string known = "Qm7qI6x4SeKbLyyDnMXMhA==";
        Assert.Equal(known, tool.EncryptionContent("中文", "0123456789abcdef"));
        Assert.Equal("中文", tool.DecipheringContent(known, "0123456789abcdef"));
        Assert.ThrowsAny<Exception>(() => tool.EncryptionContent("x", "short"));
    }

    [Fact]
    public void Chooses_the_updated_bundle()
    {
        Assert.Equal(URLXXXX.localBundleUrl + "a", URLXXXX.GetRealResUrl("a"));
        // The second entries, "1" and "2", differ, so the cached copy is chosen. Without entries
        // the local bundle is used.
        URLXXXX.localMd5Dic["a"] = ["a", "1"];
        URLXXXX.localCachMd5Dic["a"] = ["a", "2"];
        Assert.Equal("file:///" + URLXXXX.localBundleCachePath + "a", URLXXXX.GetRealResUrl("a"));
        URLXXXX.localMd5Dic.Clear();
        URLXXXX.localCachMd5Dic.Clear();
    }
}
