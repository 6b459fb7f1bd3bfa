/*
 * Runs benches by name. A single one runs right here and its exit code is 0 if all aims were met,
 * else 1; several are each started as a child of this program, which then takes the path for a
 * single one. An unknown name gives 2.
 */
using System.Diagnostics;
using Bench;

var benches = new Dictionary<string, Action<Figures>>
{
    ["ai"] = AiBench.Run,
    ["buffs"] = BuffsBench.Run,
    ["data"] = DataBench.Run,
    ["endurance"] = EnduranceBench.Run,
    ["engine"] = EngineBench.Run,
    ["entities"] = EntityBench.Run,
    ["fight"] = FightBench.Run,
    ["foundation"] = FoundationBench.Run,
    ["frames"] = FramesBench.Run,
    ["hits"] = HitsBench.Run,
    ["hud"] = HudBench.Run,
    ["interface"] = InterfaceBench.Run,
    ["scenes"] = SceneBench.Run,
    ["scripts"] = ScriptBench.Run,
    ["skills"] = SkillsBench.Run,
    ["stage"] = StageBench.Run,
    ["start"] = StartBench.Run,
    ["toolkit"] = ToolkitBench.Run,
    ["visual"] = VisualBench.Run,
    ["wire"] = WireBench.Run,
};

string[] chosen = args.Length == 0 ? [.. benches.Keys.Where(static name => name != "endurance")] : args;
// All names are checked before anything runs, so a typing error doesn't surface halfway.
if (chosen.FirstOrDefault(name => !benches.ContainsKey(name)) is { } unknown)
{
    Console.Error.WriteLine($"There is no bench \"{unknown}\". There are: {string.Join(", ", benches.Keys)}.");
    return 2;
}
if (chosen.Length == 1)
{
    var figures = new Figures();
    benches[chosen[0]](figures);
    return figures.AllMet ? 0 : 1;
}
// Each in its own process, since what one bench leaves behind would count in the next.
var result = 0;
foreach (var name in chosen)
{
    using var process = Process.Start(OwnProcess.Of(name))!;
    process.WaitForExit();
    // The worst code wins, and the remaining benches still run.
    result = Math.Max(result, process.ExitCode);
}
return result;
