/*
 * Times the same small calls in two Lua hosts, the engine's and NLua, in both directions. For
 * calls from scripts into C#, each snippet is wrapped in a Lua loop, so entering the script counts
 * once for all its calls. For calls into scripts, the loop is in C#. NLua's time in the same run
 * sets the aim for ours, so the aims hold on slow and fast machines alike.
 */
using System.Runtime.InteropServices;
using System.Text;
using Engine;
using Engine.Generated;

namespace Bench;

/// <summary>Calls between scripts and core, compared with the same calls through NLua.</summary>
internal static partial class ScriptBench
{
    private const int Calls = 100_000;
    /// <summary>
    /// The RTLD_NOW of dlopen: all functions are bound at loading. Bound at their first use, they
    /// could end up in the other library.
    /// </summary>
    private const int BindAllNow = 2;

    /// <summary>
    /// Snippets for the body of Loop, so they may use its i, scale and sum. NLua runs the general
    /// one.
    /// </summary>
    private static readonly (string What, string General, string Fast)[] Members =
    [
        ("A method with two numbers", "scale:Add(i, 2)", "scale:FastAdd(i, 2)"),
        ("A method with a text", "scale:Label('Btn_Close')", "scale:FastLabel('Btn_Close')"),
        ("A property", "sum = sum + scale.Weight", "sum = sum + scale.FastWeight"),
    ];

    public static void Run(Figures figures)
    {
        // Both Lua libraries have functions of the same names, so NLua's must be bound before ours is loaded.
        var library = Directory.GetFiles(AppContext.BaseDirectory, "liblua54.so", SearchOption.AllDirectories)
            .First(static path => path.Contains(RuntimeInformation.RuntimeIdentifier));
        OpenLibrary(library, BindAllNow);
        using var other = new NLua.Lua();
        other["scale"] = new Scale();
        using var ours = new LuaState(static _ => null);
        ours.Use(BenchScripts.All);
        // Both hosts have a global of this name, so one snippet fits both.
        ours.Run("scale = Scale()"u8, "bench");

        foreach (var (what, general, fast) in Members)
        {
            // The times are in the order general, fast, NLua. If NLua takes 500 ns, the aims are
            // 50 ns for a general call and 10 ns for a fast one.
            var times = Figures.Compare(21, Ours(ours, general), Ours(ours, fast), Other(other, general));
            figures.Add($"{what}, general call", Nanoseconds(times[0]), "ns", Nanoseconds(times[2]) / 10);
            figures.Add($"{what}, fast call", Nanoseconds(times[1]), "ns", Nanoseconds(times[2]) / 50);
            figures.Add($"{what}, through NLua", Nanoseconds(times[2]), "ns");
        }
        MeasureCallsToScripts(figures, ours, other);
    }

    private static void MeasureCallsToScripts(Figures figures, LuaState ours, NLua.Lua other)
    {
        const string code = "function add(a, b, c, d) return a + b + c + d end";
        ours.Run(Encoding.UTF8.GetBytes(code + " return add"), "bench");
        var function = (LuaFunction)ours.Run("return add"u8, "bench")[0]!;
        other.DoString(code);
        var otherFunction = other.GetFunction("add");
        // Ours and NLua's, first through a function held in a variable and then looked up by name
        // in each call. In the order of the list: 0 ours held, 1 ours by name, 2 NLua held, 3 NLua
        // by name.
        var times = Figures.Compare(
            21,
            () => { for (var i = 0; i < Calls; i++) function.Call(i, 2, 3, 4); },
            () => { for (var i = 0; i < Calls; i++) ours.TryCall("add", [i, 2, 3, 4], out _); },
            () => { for (var i = 0; i < Calls; i++) otherFunction.Call(i, 2, 3, 4); },
            () => { for (var i = 0; i < Calls; i++) ((NLua.LuaFunction)other["add"]).Call(i, 2, 3, 4); });
        figures.Add("A script function with four arguments", Nanoseconds(times[0]), "ns", Nanoseconds(times[2]) / 10);
        figures.Add("  through NLua", Nanoseconds(times[2]), "ns");
        figures.Add("  by its name, with its result", Nanoseconds(times[1]), "ns");
        figures.Add("  by its name through NLua", Nanoseconds(times[3]), "ns");
    }

    [LibraryImport("libc", EntryPoint = "dlopen", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenLibrary(string name, int mode);

    /// <summary>
    /// Running the text only creates the loop function; the timed action calls it, so compiling is
    /// not part of the time.
    /// </summary>
    private static Action Ours(LuaState state, string call)
    {
        var loop = (LuaFunction)state.Run(Encoding.UTF8.GetBytes($"return {Loop(call)}"), "bench")[0]!;
        return loop.Call;
    }

    private static Action Other(NLua.Lua state, string call)
    {
        var loop = (NLua.LuaFunction)state.DoString($"return {Loop(call)}")[0];
        return () => loop.Call();
    }

    /// <summary>
    /// The local copy of scale saves a search among the globals in each turn. Returning sum gives
    /// the property reads a result.
    /// </summary>
    private static string Loop(string call) =>
        $"function() local scale, sum = scale, 0 for i = 1, {Calls} do {call} end return sum end";

    /// <summary>
    /// From the time of a whole loop to that of one call: 5 ms are 5,000,000 ns, by 100,000 calls
    /// 50 ns. The loop's own cost is included on both sides.
    /// </summary>
    private static double Nanoseconds(double milliseconds) => milliseconds * 1e6 / Calls;
}
