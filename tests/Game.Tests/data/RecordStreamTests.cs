/*
 * Checks RecordStream, which reads lists of records from the platform's binary serialization
 * format, mostly on streams that RowStream has just written. The first tests compare what is read
 * with what was written, and once with the platform's NrbfDecoder. The others alter streams or
 * build them byte by byte behind Header, and expect InvalidDataException together with a limit on
 * the memory used. That memory is measured as the bytes allocated by the current thread, which
 * other threads do not disturb and a collection does not lower.
 */
using System.Collections;
using System.Formats.Nrbf;
using System.Text;
using DAruviva;
using Pack.Tables;
using NodeType = DAruviva.NodeType;

namespace Game.Tests.Data;

public sealed class RecordStreamTests
{
    /// <summary>
    /// The opening bytes shared by the streams built by hand; records follow it directly.
    /// </summary>
    private static readonly byte[] Header = Convert.FromHexString("0001000000FFFFFFFF0100000000000000");

    [Fact]
    public void Rows_are_read_as_they_were_written_and_as_the_platforms_own_decoder_reads_them()
    {
        const string shared = "石狮子";
        // Half of the rows share one string object, so the reader must also cope with a text that
        // occurs again. The first ID is -1, which covers a negative number.
        var rows = Enumerable.Range(0, 50).Select(i => new ConfigSerDataAudio
        {
            key = i.ToString(),
            ID = i - 1,
            Path = i % 2 == 0 ? shared : "audio/" + i,
            Volume = i / 3f,
        }).ToList();
        var stream = RowStream.Write(rows);
        var read = RecordStream.ReadList<ConfigSerDataAudio>(stream, new ConfigSerDataAudio().Kind);

        var list = (ClassRecord)NrbfDecoder.Decode(new MemoryStream(stream));
        // The list's inner array may be longer than the list, so the loop below goes by the number
        // of rows read.
        var others = ((SZArrayRecord<SerializationRecord>)list.GetArrayRecord("_items")!).GetArray();
        Assert.Equal(rows.Count, read.Length);
        for (var i = 0; i < read.Length; i++)
        {
            Assert.Equivalent(rows[i], read[i], strict: true);
            var other = (ClassRecord)others[i]!;
            Assert.Equal((other.GetInt32("ID"), other.GetString("Path"), other.GetSingle("Volume"), other.GetString("key")),
                (read[i].ID, read[i].Path, read[i].Volume, read[i].key));
        }
    }

    [Fact]
    public void Every_row_class_keeps_all_its_columns()
    {
        // The classes are found by reflection, so a new row class is tested without a change here.
        // The minimums below make the test fail if classes or columns get lost.
        var classes = typeof(ConfigBase).Assembly.GetTypes().Where(t => t.IsSubclassOf(typeof(ConfigBase))).ToList();
        Assert.InRange(classes.Count, 65, int.MaxValue);
        Assert.InRange(classes.Sum(c => ((ConfigBase)Activator.CreateInstance(c)!).Kind.Columns.Length - 1), 668, int.MaxValue);
        foreach (var rowClass in classes)
        {
            var row = (ConfigBase)Activator.CreateInstance(rowClass)!;
            var number = 0;
            foreach (var field in rowClass.GetFields().Where(f => f.Name == "key" || row.Kind.Find(f.Name) >= 0))
            {
                number++;
                // Each field gets a value made from its own number, so that two columns read in
                // the wrong order would show: the third field gets 3, 1.5 or "文3", depending on
                // its type. Any type not listed is taken for a string array, and SetValue throws
                // if it is something else.
                field.SetValue(row, field.FieldType switch
                {
                    var t when t == typeof(int) => number,
                    var t when t == typeof(float) => number / 2f,
                    var t when t == typeof(string) => "文" + number,
                    var t when t == typeof(int[]) => new[] { number, -1 },
                    var t when t == typeof(float[]) => new[] { number / 4f },
                    _ => new[] { "一", number.ToString() },
                });
            }
            // The list must have the exact row class as its type argument, which is known only at
            // run time.
            var rows = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(rowClass))!;
            rows.Add(row);
            var read = RecordStream.ReadList<ConfigBase>(RowStream.Write(rows), row.Kind);
            Assert.Equivalent(row, Assert.Single(read), strict: true);
        }
    }

    /// <summary>
    /// The child list has room for 9 numbers but holds one, so the spare places must not be read as
    /// items. The second step leaves many properties unset, which must come back with their
    /// defaults.
    /// </summary>
    [Fact]
    public void Story_records_with_lists_enumerations_and_properties_are_read()
    {
        var steps = new List<MCNodeSerialize>
        {
            new() { title = "开始", isOn = true, pos = [1, 2, 3], child = new List<int>(9) { 2 } },
            new()
            {
                title = "走",
                mid = 2,
                mcType = NodeType.Move,
                parent = [1, 2],
                points = [[1, 2, 3], [4, 5, 6]],
                value2 = "0",
            },
        };
        var read = RecordStream.ReadList<MCNodeSerialize>(RowStream.Write(steps), MCNodeSerialize.Kind);
        Assert.Equivalent(steps, read, strict: true);
    }

    [Fact]
    public void Runs_of_empty_places_may_stand_in_any_array()
    {
        // The empty places behind the list's end, written as one run instead of one by one.
        var stream = RowStream.Write(
            new List<MCNodeSerialize> { new() { points = new List<float[]>(4) { new[] { 7f, 8, 9 } } } });
        // The list has room for 4 arrays and holds one, which leaves three empty places, each
        // written as a byte 10. LastIndexOf finds those at the end of the stream.
        var places = stream.AsSpan().LastIndexOf((byte[])[10, 10, 10]);
        // The run may have its length in one byte, as here, or in four, as in the next change.
        // Both stand for the same three places.
        byte[] changed = [.. stream[..places], 13, 3, .. stream[(places + 3)..]];
        Assert.Equal([7, 8, 9], Assert.Single(RecordStream.ReadList<MCNodeSerialize>(changed, MCNodeSerialize.Kind)).points[0]);
        changed = [.. stream[..places], 14, 3, 0, 0, 0, .. stream[(places + 3)..]];
        Assert.Equal([7, 8, 9], Assert.Single(RecordStream.ReadList<MCNodeSerialize>(changed, MCNodeSerialize.Kind)).points[0]);
        // A run of 4 behind one item makes 5 places in an array of 4, so it must be refused.
        changed = [.. stream[..places], 13, 4, .. stream[(places + 3)..]];
        Assert.Throws<InvalidDataException>(() => RecordStream.ReadList<MCNodeSerialize>(changed, MCNodeSerialize.Kind));
    }

    [Fact]
    public void Columns_may_be_missing_or_new_but_not_of_another_type()
    {
        var stream = RowStream.Write(new List<ConfigSerDataAudio> { new() { key = "1", ID = 1, Path = "p", Volume = 0.5f } });
        var name = typeof(ConfigSerDataAudio).FullName!;
        // The kind leaves out columns that the stream has, and asks for Added, which the stream
        // lacks. Neither is a fault.
        var read = RecordStream.ReadList<Other>(stream, new RecordKind(name, "Path:text Added:int", static () => new Other()));
        Assert.Equal("p", Assert.Single(read).Text);
        // Volume was written as a number and is asked for as text, which is refused instead of
        // converted.
        Assert.Throws<InvalidDataException>(() =>
            RecordStream.ReadList<Other>(stream, new RecordKind(name, "Volume:text", static () => new Other())));
        // Here the kind belongs to another class than the records in the stream.
        Assert.Throws<InvalidDataException>(() => RecordStream.ReadList<Other>(stream, MCNodeSerialize.Kind));
    }

    [Fact]
    public void Damaged_streams_throw_one_kind_of_exception_and_take_little_memory()
    {
        var stream = RowStream.Write(new List<ConfigSerDataScene>
        {
            new() { key = "1", ID = 1, SceneName = "青石镇", BornPos1 = [1, 2, 3], OnBar = [4] },
            new() { key = "2", ID = 2, SceneName = "竹院", BornPos2 = [5] },
        });
        var kind = new ConfigSerDataScene().Kind;
        // The fixed seed gives the same damage in each run, so a failure can be repeated.
        var random = new Random(5);
        var refused = 0;
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var round = 0; round < 20_000; round++)
        {
            // Each fourth round cuts the stream at a random place. Both branches make a copy, so
            // the damage never reaches `stream` itself.
            var damaged = round % 4 == 0 ? stream[..random.Next(stream.Length)] : [.. stream];
            // One to three bytes are overwritten. The length is checked because a cut can leave
            // nothing, and an empty array has no byte to hit.
            for (var hits = random.Next(1, 4); hits > 0 && damaged.Length > 0; hits--)
                damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
            try
            {
                RecordStream.ReadList<ConfigSerDataScene>(damaged, kind);
            }
            catch (InvalidDataException)
            {
                // Any other type of exception is not caught and fails the test.
                refused++;
            }
        }
        // The lower limit equals the number of cut streams, 20,000 / 4. Not all damage can be
        // noticed, since a changed digit or letter may still be a valid value.
        Assert.InRange(refused, 5_000, 20_000);
        // This is the average for a round, including the copy of the stream.
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / 20_000, 0, 200_000);
        Assert.Equal(2, RecordStream.ReadList<ConfigSerDataScene>(stream, kind).Length);
    }

    [Theory]
    [InlineData("an array of two thousand million empty places", "07 02000000 00 01000000 FFFFFF7F 02")]
    [InlineData("many arrays that together have too many", "10 02000000 80841E00 0E 80841E00")]
    [InlineData("a text longer than the stream", "06 02000000 FFFFFFFF07")]
    [InlineData("a number array longer than the stream", "0F 02000000 FFFFFF7F 08")]
    [InlineData("a class with two thousand million members", "04 02000000 01 41 FFFFFF7F")]
    [InlineData("records without data types", "02 02000000 01 41 00000000")]
    public void Streams_that_ask_for_too_much_memory_are_refused_at_once(string attack, string record)
    {
        // The record stands alone between the header and the closing byte 11, so the size it
        // claims has no data behind it.
        byte[] stream = [.. Header, .. Convert.FromHexString(record.Replace(" ", "")), 11];
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() => RecordStream.ReadList<ConfigSerDataAudio>(stream));
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 100_000, attack);
    }

    [Fact]
    public void Deep_nesting_too_many_places_and_wrong_list_sizes_are_refused()
    {
        // Each array has one place, and the next record fills it, which nests them 100,000 deep. A
        // reader that calls itself for each level could exhaust the stack, and that cannot be
        // caught.
        byte[] nested = [.. Header, .. Enumerable.Range(2, 100_000).SelectMany(id =>
            (byte[])[16, .. BitConverter.GetBytes(id), 1, 0, 0, 0])];
        Assert.Throws<InvalidDataException>(() => RecordStream.ReadList<ConfigSerDataAudio>(nested));

        // Each array fits by itself; together they would take 300 MB.
        byte[] many = [.. Header, .. Enumerable.Range(2, 2000).SelectMany(id =>
            (byte[])[16, .. BitConverter.GetBytes(id), .. BitConverter.GetBytes(20_000), 14, .. BitConverter.GetBytes(20_000)])];
        var before = GC.GetAllocatedBytesForCurrentThread();
        Assert.Throws<InvalidDataException>(() => RecordStream.ReadList<ConfigSerDataAudio>(many));
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 10_000_000);

        var stream = RowStream.Write(new List<ConfigSerDataAudio> { new() { key = "1" }, new() { key = "2" } });
        var kind = new ConfigSerDataAudio().Kind;
        // The list's size follows the reference to its array.
        var size = stream.AsSpan().IndexOf((byte[])[9, 3, 0, 0, 0, 2, 0, 0, 0]) + 5;
        // If the pattern were missing, IndexOf would give -1 and the sum 4, and the loop would
        // overwrite unrelated bytes.
        Assert.True(size > 5);
        // The list has 2 rows in an array of 4 places: -1 is no size, 3 would take in an empty
        // place, and 5 goes beyond the array.
        foreach (var wrong in new[] { -1, 3, 5 })
        {
            BitConverter.TryWriteBytes(stream.AsSpan(size), wrong);
            Assert.Throws<InvalidDataException>(() => RecordStream.ReadList<ConfigSerDataAudio>(stream, kind));
        }
    }

    [Fact]
    public void Ids_far_apart_and_lists_that_share_an_array_take_little_memory()
    {
        // Each text has the first id that doesn't fit into the table of objects, if the table doubles every time.
        AssertTakesLittleMemory([.. Header,
            .. Enumerable.Range(0, 20).SelectMany(i => (byte[])[6, .. BitConverter.GetBytes(72 << i), 0]), 11]);

        // A thousand lists share 20,000 numbers, and a thousand rows would each get a copy of them.
        byte[] numbers = [15, 2, 0, 0, 0, .. BitConverter.GetBytes(20_000), 8, .. new byte[80_000]];
        // The lists take the ids 3 to 1002 and the rows 2048 to 3047, so they do not collide; row
        // i refers to list 3 + i.
        byte[] list = [4, 3, 0, 0, 0, .. Text("System.Collections.Generic.List`1[["),
            2, 0, 0, 0, .. Text("_items"), .. Text("_size"), 7, 0, 8, 8];
        byte[] row = [4, 0, 8, 0, 0, .. Text("GameData.ConfigSerDataAI"), 1, 0, 0, 0, .. Text("IdleAction"), 2];
        AssertTakesLittleMemory([.. Header, .. numbers,
            .. Enumerable.Range(0, 1000).SelectMany(i => (byte[])[.. Like(list, i), 9, 2, 0, 0, 0,
                .. BitConverter.GetBytes(19_999)]),
            .. Enumerable.Range(0, 1000).SelectMany(i => (byte[])[.. Like(row, i), 9, .. BitConverter.GetBytes(3 + i)]), 11]);

        // One byte for the length is enough below 128 bytes, and counting characters is right only
        // for ASCII, which holds for the names used here.
        static byte[] Text(string text) => [(byte)text.Length, .. Encoding.UTF8.GetBytes(text)];

        // The first record describes its class in full. Later ones have a new id, the first id
        // plus i, and point back to the first id, whose four bytes are at 1 to 4.
        static byte[] Like(byte[] first, int i) =>
            i == 0 ? first : [1, .. BitConverter.GetBytes(BitConverter.ToInt32(first, 1) + i), .. first[1..5]];

        static void AssertTakesLittleMemory(byte[] stream)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Assert.Throws<InvalidDataException>(() => RecordStream.ReadList<ConfigSerDataAI>(stream, new ConfigSerDataAI().Kind));
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 2_000_000);
        }
    }

    private sealed class Other : StreamRecord
    {
        public string Text { get; private set; } = "";

        /// <summary>
        /// The cast also guards the test: if a number were ever passed for the missing column
        /// Added, it would throw.
        /// </summary>
        public override void Set(int column, object value) => Text = (string)value;
    }
}
