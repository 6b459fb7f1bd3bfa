/*
 * Gives tests a running script host whose scripts are plain strings. `Start` packs them into a
 * bundle in the test's own package folder and initialises the host, after which `Value` evaluates
 * expressions in the same script state. Events and `Value` calls therefore see the globals that
 * the entry script has left.
 */
using System.Text;
using Pack.Bundles;

namespace Game.Tests;

/// <summary>Starts the real script host with scripts that a test gives it.</summary>
public abstract class ScriptHostTest : GameTest
{
    private protected PackageFolder Package { get; } = new();

    protected static LuaScrManager Host => LuaScrManager.Instance;

    public override void Dispose()
    {
        Package.Dispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <param name="main">The entry script.</param>
    protected void Start(string main, params (string Name, string Code)[] others)
    {
        // The first argument becomes `GameApp.lua`, the entry script. The package must be in place
        // before `Host.Init`, which runs it.
        var scripts = others.Prepend(("GameApp.lua", main));
        Package.Add("luas64.bdlpack", [.. scripts.Select(static s => new BytesAsset(s.Item1, Encoding.UTF8.GetBytes(s.Item2)))]);
        Host.Init();
    }

    /// <summary>All scripts of the sample game but the entry script. Only those that a test requires run.</summary>
    protected static (string Name, string Code)[] SampleScripts
    {
        get
        {
            // Climbs from the folder of the test binaries until a parent contains
            // `content/scripts`.
            var at = new DirectoryInfo(AppContext.BaseDirectory);
            while (!Directory.Exists(Path.Combine(at!.FullName, "content", "scripts"))) at = at.Parent;
            return
            [
                ("Messages.lua", Encoding.UTF8.GetString(ContentFiles.Messages().Bytes)),
                ("Goods.lua", Encoding.UTF8.GetString(ContentFiles.Goods(Path.Combine(at.FullName, "content")).Bytes)),
                .. Directory.EnumerateFiles(Path.Combine(at.FullName, "content", "scripts"), "*.lua", SearchOption.AllDirectories)
                    .Where(static file => Path.GetFileName(file) != "GameApp.lua")
                    .Select(static file => (Path.GetFileName(file), File.ReadAllText(file))),
            ];
        }
    }

    /// <summary>
    /// Yields the first result, or null if there is none. The code follows `return`, so statements
    /// have to be wrapped as `(function() ... end)()`.
    /// </summary>
    protected static object? Value(string expression) =>
        Host.GetMainState()!.Run(Encoding.UTF8.GetBytes("return " + expression), "test") is [var first, ..] ? first : null;
}
