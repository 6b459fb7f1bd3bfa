/*
 * Checks the text helpers for joining, formatting, paths, escapes and parsing. The expected
 * numbers follow the game's own rules, which differ in places from what .NET writes by default and
 * do not depend on the device's culture. SafeFormat never passes a faulty format on as an
 * exception: it logs it and returns an empty text, which the test reads back through Logged.
 */
using System.Globalization;

namespace Game.Tests.Foundation;

public sealed class StringUtilsTests : GameTest
{
    [Fact]
    public void Combines_parts_without_mixing_calls()
    {
        Assert.Equal("config/name", StringUtils.CombineString("config", "/", null, "name"));
        Assert.Equal("a7 0.3", StringUtils.CombineString("a", 7, ' ', 0.1f + 0.2f));
    }

    /// <summary>
    /// Halves round away from zero on the shortest decimal form: 1.005f is stored slightly below
    /// 1.005 and still gives 1.01. Floats show 7 digits and doubles 15, so 0.1 + 0.2 is 0.3. A
    /// result of zero has no minus sign, and "#" writes nothing for it.
    /// </summary>
    [Theory]
    [InlineData("{0}|{1:D2}|{0:f2}", new object[] { 1.005f, 5 }, "1.005|05|1.01")]
    [InlineData("{0:f0} {1:f0} {2:f0}", new object[] { 2.5, 0.5f, -0.4 }, "3 1 0")]
    [InlineData("{0} {1} {2} {3}", new object[] { 1e20f, 12345678f, 0.1 + 0.2, -0f }, "1E+20 1.234568E+07 0.3 0")]
    [InlineData("{0:0.00} {1:X2} {2} {3:f1}", new object[] { 0.125, 10, true, 1e30 }, "0.13 0A True 1000000000000000019884624838656.0")]
    [InlineData("{0:#.##}|{1:#}|{2:#.##}", new object[] { 0f, 0.0, 1.5f }, "||1.5")]
    public void Formats_numbers_as_the_game_writes_them(string format, object[] args, string expected)
    {
        var culture = CultureInfo.CurrentCulture;
        // This culture writes a decimal comma, so the dots in the results show that it is ignored.
        CultureInfo.CurrentCulture = new CultureInfo("") { NumberFormat = { NumberDecimalSeparator = "," } };
        try
        {
            Assert.Equal(expected, StringUtils.SafeFormat(format, args));
        }
        finally
        {
            CultureInfo.CurrentCulture = culture;
        }
    }

    [Fact]
    public void Faulty_format_is_logged_and_gives_nothing()
    {
        Assert.Equal("", StringUtils.SafeFormat("{1}", "only one"));
        Assert.Equal("", StringUtils.SafeFormat(null, 1));
        Assert.Equal("", StringUtils.SafeFormat("{0}", null));
        // Only the index without an argument is logged. The two calls with null give an empty text
        // in silence.
        Assert.Equal(LogKind.Exception, Assert.Single(Logged).Kind);
    }

    [Fact]
    public void Many_threads_format_at_once()
    {
        var texts = new string[10_000];
        // A buffer shared between threads would mix the texts. For i = 7 the result must be
        // "7:3.5".
        Parallel.For(0, texts.Length, i => texts[i] = StringUtils.SafeFormat("{0}:{1:f1}", i, i / 2f));
        Assert.All(texts, (text, i) => Assert.Equal($"{i}:{i / 2}.{i % 2 * 5}", text));
    }

    /// <summary>
    /// Megabytes are the largest unit, so 1.5 * 1024 MB is written as 1536.00 MB.
    /// </summary>
    [Theory]
    [InlineData(1023, "1023 B")]
    [InlineData(1536, "1.50 KB")]
    [InlineData(1048576, "1.00 MB")]
    [InlineData(1610612736, "1536.00 MB")]
    public void Memory_sizes(int size, string expected) => Assert.Equal(expected, StringUtils.FormatMemorySize(size));

    /// <summary>
    /// A file below the start folder keeps its forward slashes, while a path that climbs gets
    /// backslashes. "yy" begins with "y" but is another folder, so whole names must be compared.
    /// With another drive the target comes back unchanged.
    /// </summary>
    [Theory]
    [InlineData("c:/x/y", "c:/x/z/f.txt", @"..\z\f.txt")]
    [InlineData("c:/x/y", "c:/x/y/z/f.txt", "z/f.txt")]
    [InlineData("c:/x/y/", "c:/x/y/f.txt", "f.txt")]
    [InlineData("c:/x/y", "c:/x/yy/f.txt", @"..\yy\f.txt")]
    [InlineData("c:/x", "d:/x/f.txt", "d:/x/f.txt")]
    [InlineData("c:/x", "c:/x", "")]
    public void Relative_paths(string from, string to, string expected) =>
        Assert.Equal(expected, StringUtils.MakeRelativePath(from, to));

    [Fact]
    public void Splits_paths()
    {
        // Only the last dot starts the extension, and the path keeps its closing slash.
        StringUtils.SplitFullFilename(@"a\b/c.tar.gz", out var name, out var extension, out var path);
        Assert.Equal(("c.tar", "gz", "a/b/"), (name, extension, path));
        Assert.Equal(("", "a/b/", "a/b"),
            (StringUtils.StandardisePath(""), StringUtils.StandardisePath(@"a\b"),
                StringUtils.StandardisePathWithoutSlash(@"a\b\\")));
    }

    [Fact]
    public void Escapes_read_back()
    {
        const string text = "\a\b\t\n\v\f\r\"'\\ 中x";
        Assert.Equal(@"\a\b\t\n\v\f\r\""\'\\ 中x", StringUtils.EncodeEscape(text));
        Assert.Equal(text, StringUtils.DecodeEscape(StringUtils.EncodeEscape(text)));
        // An unknown escape and a lone backslash at the end stay as they are.
        Assert.Equal(@"\s\", StringUtils.DecodeEscape(@"\s\"));
        Assert.Equal(@"\u41\u4e2d", StringUtils.WordToUnicode("A中"));
        Assert.Equal("A中", StringUtils.UnicodeToWord(@"\u41\u4e2d\uxyz\u41"));
        Assert.Equal("中文a", StringUtils.DecodeFromUtf8(StringUtils.EncodeToUtf8("中文a")));
        // 400 of these characters take 1200 bytes in UTF-8, which is refused with an exception
        // instead of being cut.
        Assert.Throws<ArgumentException>(() => StringUtils.EncodeToUtf8(new string('中', 400)));
    }

    [Fact]
    public void Counts_bytes_and_reads_pairs()
    {
        // A Chinese character counts as 2, so the sum is 2 + 2 + 1. In UTF-8 it would be 7.
        Assert.Equal(5, StringUtils.ByteLength("中文a"));
        Assert.Equal("900150983CD24FB0D6963F7D28E17F72", StringUtils.ConvertToMd5("abc"));
        Assert.Equal(new Dictionary<int, int> { [1] = 10, [2] = -20 }, StringUtils.StringToIntDic("{{1,10},{2,-20}}"));
        // Three numbers in one group do not make a pair.
        Assert.Throws<FormatException>(() => StringUtils.StringToIntDic("{1,2,3}"));
    }
}
