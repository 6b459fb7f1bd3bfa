/*
 * Compares two readers by starting this same program again for each import. Run is the entry for
 * both sides: the parent writes the tables to a temporary folder and calls Measure, which sets an
 * environment variable, and the child sees that variable, runs Import and prints one line with
 * time and peak memory. Parent and child both find the row classes through RowClasses, and a
 * table's file name is the name of its class.
 */
using System.Collections;
using System.Diagnostics;
using System.Formats.Nrbf;
using System.Globalization;
using GameData;
using Pack.Tables;

namespace Bench;

/// <summary>
/// Imports tables of 100,000 rows as the client does at its start, beside the platform's reader of the same format. Both begin
/// cold, since the game imports each table once: every import runs in a process of its own.
/// </summary>
internal static class DataBench
{
    /// <summary>
    /// Holds one letter for the reader, "o" for our own or "p" for the platform's, followed by the
    /// folder.
    /// </summary>
    private const string TaskVariable = "BENCH_IMPORT";
    private const int Rounds = 5;
    private const int SkillRows = 14_000;
    private const int OtherRows = 86_000;

    public static void Run(Figures figures)
    {
        // Only a child has the variable. It must return here, or it would write tables and start
        // children itself.
        if (Environment.GetEnvironmentVariable(TaskVariable) is { } task)
        {
            // "o/tmp/tables1" means our own reader and the folder "/tmp/tables1".
            Import(task[..1] == "o", task[1..]);
            return;
        }
        var folder = Directory.CreateTempSubdirectory("tables").FullName;
        try
        {
            WriteTables(folder);
            var own = new List<(double Time, double Memory)>();
            var others = new List<(double Time, double Memory)>();
            for (var round = 0; round < Rounds; round++)
            {
                // The readers take turns, so a slow spell of the machine falls on both and not on
                // one alone.
                own.Add(Measure("o" + folder));
                others.Add(Measure("p" + folder));
            }
            var ownTime = Figures.Median(own.Select(static r => r.Time));
            var ownMemory = Figures.Median(own.Select(static r => r.Memory));
            var otherTime = Figures.Median(others.Select(static r => r.Time));
            var otherMemory = Figures.Median(others.Select(static r => r.Memory));
            figures.Add("Import of 65 tables with 100,000 rows, fresh process", ownTime, "ms");
            figures.Add("  the same rows mapped from System.Formats.Nrbf", otherTime, "ms");
            // 100 ms against 400 ms gives 0.25.
            figures.Add("  our time as a share of it", ownTime / otherTime, "", 0.25);
            figures.Add("  peak memory", ownMemory, "MB");
            figures.Add("  peak memory with System.Formats.Nrbf", otherMemory, "MB");
        }
        finally
        {
            // Runs also when a child fails and Measure throws.
            Directory.Delete(folder, recursive: true);
        }
    }

    private static (double, double) Measure(string task)
    {
        var start = OwnProcess.Of("data");
        start.RedirectStandardOutput = true;
        start.Environment[TaskVariable] = task;
        using var process = Process.Start(start)!;
        // The output is read to its end before the wait, since a child blocked on a full pipe
        // would never exit. The first line holds two numbers with a space between. If a child dies
        // without printing, the text is empty and double.Parse throws.
        var answer = process.StandardOutput.ReadToEnd().Split('\n')[0].Split(' ');
        process.WaitForExit();
        return (double.Parse(answer[0], CultureInfo.InvariantCulture), double.Parse(answer[1], CultureInfo.InvariantCulture));
    }

    private static void Import(bool isOwn, string folder)
    {
        // An instance of each class is made only to ask it for its Kind.
        var kinds = RowClasses().ToDictionary(type => type.Name, type => ((ConfigBase)Activator.CreateInstance(type)!).Kind);
        var files = Directory.GetFiles(folder);
        // Files are read before the clock starts, so the time covers decoding and not the disk.
        var streams = Array.ConvertAll(files, file => (kinds[Path.GetFileName(file)], File.ReadAllBytes(file)));
        // Keeps all rows reachable, so that they count towards the peak memory as they would in a
        // running client.
        var tables = new List<ConfigBase[]>();
        var start = Stopwatch.GetTimestamp();
        foreach (var (kind, stream) in streams)
            tables.Add(isOwn ? RecordStream.ReadList<ConfigBase>(stream, kind) : MapFromPlatform(stream, kind));
        var time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        // A reader that drops rows would look fast, so the sum must be exactly 100,000.
        if (tables.Sum(rows => rows.Length) != SkillRows + OtherRows) throw new InvalidDataException("Rows are missing.");
        using var self = Process.GetCurrentProcess();
        // The invariant culture keeps the decimal point that Measure expects, whatever the
        // system's language.
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{time} {self.PeakWorkingSet64 / 1048576.0}"));
    }

    /// <summary>
    /// Reads the stream as a serialized List and copies each record into a row, column by column,
    /// so that both readers end with the same kind of objects.
    /// </summary>
    private static ConfigBase[] MapFromPlatform(byte[] stream, RecordKind kind)
    {
        var list = (ClassRecord)NrbfDecoder.Decode(new MemoryStream(stream));
        var records = ((SZArrayRecord<SerializationRecord>)list.GetArrayRecord("_items")!).GetArray();
        // The backing array of a List may be longer than its content, so _size and not the array's
        // length sets the number of rows.
        var rows = new ConfigBase[list.GetInt32("_size")];
        for (var r = 0; r < rows.Length; r++)
        {
            var record = (ClassRecord)records[r]!;
            var row = rows[r] = (ConfigBase)kind.Create();
            for (var i = 0; i < kind.Columns.Length; i++)
            {
                var (name, type) = kind.Columns[i];
                switch (type)
                {
                    case "int": row.Set(i, record.GetInt32(name)); break;
                    case "float": row.Set(i, record.GetSingle(name)); break;
                    case "text": row.Set(i, record.GetString(name)!); break;
                    case "int[]": row.Set(i, ((SZArrayRecord<int>)record.GetArrayRecord(name)!).GetArray()); break;
                    case "float[]": row.Set(i, ((SZArrayRecord<float>)record.GetArrayRecord(name)!).GetArray()); break;
                    // Any type not named above is read as an array of strings, as MakeRow writes
                    // it.
                    default: row.Set(i, ((SZArrayRecord<string>)record.GetArrayRecord(name)!).GetArray()); break;
                }
            }
        }
        return rows;
    }

    private static void WriteTables(string folder)
    {
        // The fixed seed gives the same values on each run with the same classes.
        var random = new Random(1);
        var classes = RowClasses().ToList();
        var rest = OtherRows;
        for (var c = 0; c < classes.Count; c++)
        {
            var isSkill = classes[c] == typeof(ConfigSerDataSkill);
            // Counts the classes still to be served, this one included. Each takes its share of
            // what is left, so rounding loses nothing: 10 rows for three classes become 3, 3 and
            // 4. It can be 0 only at the skill class, which does not divide by it.
            var left = classes.Skip(c).Count(type => type != typeof(ConfigSerDataSkill));
            var count = isSkill ? SkillRows : rest / left;
            if (!isSkill) rest -= count;
            // The list is built with the exact row class as its element type, which is known only
            // at run time.
            var rows = (IList)Activator.CreateInstance(typeof(List<>).MakeGenericType(classes[c]))!;
            for (var i = 0; i < count; i++) rows.Add(MakeRow(classes[c], i, random));
            File.WriteAllBytes(Path.Combine(folder, classes[c].Name), RowStream.Write(rows));
        }
    }

    /// <summary>
    /// Fills each column by its type. About a third of the texts are empty, and about half of the
    /// arrays; the others have three elements.
    /// </summary>
    private static ConfigBase MakeRow(Type rowClass, int number, Random random)
    {
        var row = (ConfigBase)Activator.CreateInstance(rowClass)!;
        var columns = row.Kind.Columns;
        for (var i = 0; i < columns.Length; i++)
        {
            switch (columns[i].Type)
            {
                case "int": row.Set(i, random.Next(10_000)); break;
                case "float": row.Set(i, random.NextSingle()); break;
                case "text": row.Set(i, random.Next(3) == 0 ? "" : "青石镇" + random.Next(1000)); break;
                case "int[]": row.Set(i, List(random.Next)); break;
                case "float[]": row.Set(i, List(random.NextSingle)); break;
                default: row.Set(i, List(() => random.Next(100) + ",1")); break;
            }
        }
        row.key = number.ToString(CultureInfo.InvariantCulture);
        return row;

        T[] List<T>(Func<T> next) => random.Next(2) == 0 ? ShardArray<T>.Empty : [next(), next(), next()];
    }

    /// <summary>
    /// The base class itself is not among them. Each class needs a constructor without parameters,
    /// since rows are made by Activator.
    /// </summary>
    private static IEnumerable<Type> RowClasses() =>
        typeof(ConfigBase).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(ConfigBase)));
}
