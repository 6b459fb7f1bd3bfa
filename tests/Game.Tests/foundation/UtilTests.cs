/*
 * Calls the helpers of `Util` and `UtilsExtends`, and the extension methods for numbers, vectors,
 * dictionaries and strings, with small inputs whose results can be worked out by hand. The tests
 * don't build on one another. Several pack their results into one tuple or array, so that a single
 * assertion compares them all. The base class supplies `LoggedErrors`, in which helpers that get
 * unusable input leave a message.
 */
namespace Game.Tests.Foundation;

public sealed class UtilTests : GameTest
{
    /// <summary>
    /// The line runs from the origin to (10, 0, 0), so the result is 10 * y cut to a whole number:
    /// y = 2 gives 20, and 0.05 gives 0 instead of 0.5. A point on the line but beyond its end
    /// gives -1, which the fourth row keeps apart from 0. The z of the point has no influence.
    /// </summary>
    [Theory]
    [InlineData(5, 0.05f, 0, 0)]
    [InlineData(5, 2, 0, 20)]
    [InlineData(5, -2, 0, -20)]
    [InlineData(20, 0, 0, -1)]
    [InlineData(5, 0, 7, 0)]
    public void Sides_of_a_line_are_whole_numbers(float x, float y, float z, int side) =>
        Assert.Equal(side, Util.ChkWhichSide(Vector3.Zero, new Vector3(10, 0, 0), new Vector3(x, y, z)));

    [Theory]
    [InlineData(3, 3, true)]
    [InlineData(0, 5, true)]
    [InlineData(6, 6, false)]
    [InlineData(20, 0, false)]
    [InlineData(-3, 3, false)]
    public void Triangles_contain_points_whatever_the_order_of_their_corners(float x, float y, bool contains)
    {
        // The point lies at z = 5 and the triangle at z = 0, so only x and y may count. Points on
        // an edge, such as (0, 5), are inside.
        var (a, b, c, p) = (Vector3.Zero, new Vector3(10, 0, 0), new Vector3(0, 10, 0), new Vector3(x, y, 5));
        Assert.Equal((contains, contains), (Util.InTriangle(a, b, c, p), Util.InTriangle(c, b, a, p)));
    }

    /// <summary>
    /// `DownNum` cuts off the fraction: -1.5 becomes -1, where rounding down would give -2.
    /// </summary>
    [Theory]
    [InlineData(-1.5, -1, -1)]
    [InlineData(2, 2, 2)]
    [InlineData(2.01, 3, 2)]
    public void Numbers_round_up_and_towards_zero(float number, int up, int down) =>
        Assert.Equal((up, down), (Util.UpNum(number), Util.DownNum(number)));

    /// <summary>
    /// From 10000 on, the text has one decimal and the count is rounded to whole units: 14999 is
    /// 1.4999 units, hence "1.5万" but 1. Smaller and negative numbers stay as they are.
    /// </summary>
    [Theory]
    [InlineData(9999, "9999", 9999)]
    [InlineData(10000, "1.0万", 1)]
    [InlineData(10500, "1.1万", 1)]
    [InlineData(14999, "1.5万", 1)]
    [InlineData(15000, "1.5万", 2)]
    [InlineData(-20000, "-20000", -20000)]
    [InlineData(int.MaxValue, "214748.4万", 214748)]
    public void Large_numbers_count_in_ten_thousands(int number, string text, int count) =>
        Assert.Equal((text, count), (((float)number).NumberCoverter(), number.NumberToCoverter()));

    [Fact]
    public void Vectors_as_text()
    {
        Assert.Equal("0.0,1.5,0.0", new Vector3(0, 1.5f, 0).Vec3ToStr(false));
        // With `true`, y is left out and the others keep up to seven digits instead of one
        // decimal.
        Assert.Equal("-0.1,0.3333333", new Vector3(-0.1f, 1.5f, 1 / 3f).Vec3ToStr(true));
    }

    [Fact]
    public void Streams_hold_the_highest_byte_first()
    {
        var stream = new MemoryStream([1, 2, 0xFF, 0xFE, 0, 0, 1, 0, 9]);
        Assert.Equal([0x0102, -2, 256], [Util.ReadInt16(stream), Util.ReadInt16(stream), Util.ReadInt32(stream)]);
        // One byte is left. `ReadInt32` puts it in the highest place and counts the missing three
        // as 0. After that each byte reads as -1, so `ReadInt16` gives -1 * 256 - 1 = -257.
        Assert.Equal([9 << 24, -1, -257], [Util.ReadInt32(stream), Util.ReadByte(stream), Util.ReadInt16(stream)]);
    }

    [Fact]
    public void Flat_arrays_hold_points_of_which_one_is_chosen_at_random()
    {
        // Seven numbers hold two whole points, and the seventh is ignored. With 100 draws it's
        // practically certain that both turn up.
        var drawn = Enumerable.Range(0, 100).Select(_ => Util.Float3ToVector3([1, 2, 3, 4, 5, 6, 7])).ToHashSet();
        Assert.Equal([new Vector3(1, 2, 3), new Vector3(4, 5, 6)], drawn.OrderBy(p => p.X));
        Assert.Equal(new Vector3(1, 2, 3), Util.Int3ToVector3([1, 2, 3, 4]));
        Assert.Equal((Vector3.Zero, Vector3.Zero), (Util.Float3ToVector3([1, 2]), Util.Int3ToVector3([])));
        Assert.Equal(["array length is less than 3", "array length is less than 3"], LoggedErrors);
    }

    [Fact]
    public void Arrays_grow_and_shrink_by_one()
    {
        Assert.Equal(new[] { 1, 2, 3 }, Util.ArrayResize(new[] { 1, 2 }, 0, 3));
        Assert.Equal(new[] { "a" }, Util.ArrayResize(new[] { "a", "b" }, 1, null));
        Assert.Equal(Array.Empty<int>(), Util.ArrayResize(Array.Empty<int>(), 2, null));
    }

    [Fact]
    public void Timestamps_sums_substrings_and_device_keys()
    {
        Clock.UtcSource = () => DateTimeOffset.UnixEpoch.AddSeconds(1234.9);
        Assert.Equal(1234, UtilsExtends.GetTimeStamp());
        Clock.UtcSource = null;

        var sums = new Dictionary<int, float>();
        sums.AccumulateValue(3, 2);
        sums.AccumulateValue(3, 0.5f);
        Assert.Equal(2.5f, sums[3]);
        // A missing key gives the default value, not an exception.
        Assert.Null(new Dictionary<long, string>().GetValue(7));
        Assert.Equal("cd", "abcde".GetSubString(2, 2));
        Assert.Matches("^[a-z]{7}[1-9][0-9]{0,2}$", Util.GetDeviceOnlyKey());
    }

    [Fact]
    public void Copies_take_public_fields_and_properties()
    {
        // The indexer sets `hidden` to 5. If the private field were copied, `copy[0]` would be 5
        // instead of 0.
        var copy = Util.Copy(new Sample { Number = 3, Text = "x", [0] = 5 }, typeof(Sample));
        Assert.Equal((3, "x", 0), (copy.Number, copy.Text, copy[0]));
    }

    [Fact]
    public void Folders_list_what_lies_directly_inside()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            var inner = folder.CreateSubdirectory("inner");
            File.WriteAllText(Path.Combine(inner.FullName, "deep.txt"), "");
            var file = Path.Combine(folder.FullName, "file.txt");
            File.WriteAllText(file, "");
            Assert.Equal([inner.FullName], Util.GetSubPath(folder.FullName));
            Assert.Equal([file], Util.GetSubFilePath(folder.FullName));
        }
        finally
        {
            folder.Delete(recursive: true);
        }
    }

    private sealed class Sample
    {
        public int Number;
        private int hidden;

        public string? Text { get; set; }

        public int this[int index]
        {
            get => hidden + index;
            set => hidden = value;
        }
    }
}
