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
if (chosen.FirstOrDefault(name => !benches.ContainsKey(name)) is { } unknown)
{
    Console.Error.WriteLine($"There is no bench \"{unknown}\". There are: {string.Join(", ", benches.Keys)}.");
    return 2;
}
var figures = new Figures();
foreach (var name in chosen) benches[name](figures);
return figures.AllMet ? 0 : 1;
