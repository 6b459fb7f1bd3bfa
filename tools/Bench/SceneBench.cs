/*
 * Measures how long a chapter takes to check conditions that are not met. In a fight set up by
 * StageBench it adds the monsters, kills the first half, builds the chapter from generated JSON
 * and times its update alone. Afterwards it makes sure that no node has finished, because a
 * finished one would no longer be the waiting node the figure speaks of.
 */
using GameBase.UtilsExt;
using MORV.SceneExt;

namespace Bench;

/// <summary>A chapter whose nodes all wait for conditions on a thousand monsters, half of them dead.</summary>
internal static class SceneBench
{
    private const int Nodes = 20;
    private const int Monsters = 1000;
    private const int Frames = 600;
    private const int Sprout = 1001;

    public static void Run(Figures figures) => StageBench.InFight(() => Measure(figures));

    private static void Measure(Figures figures)
    {
        var fight = (SceneFight)ScenesManager.Instance.currentScene!;
        for (var i = 0; i < Monsters; i++)
        {
            // Groups are 101, 201 and so on up to 2001: monster 21 gets (1 + 1) * 100 + 1 = 201.
            // Each group has 50 monsters, and killing the first 500 leaves 25 alive in each.
            var data = ScenesManager.GetSceneEntityConfig(Sprout)!;
            (data.configId, data.groupID) = (Sprout, (i % Nodes + 1) * 100 + 1);
            (data.modelId, data.modelEffect, data.bornParam) = (0, null, null);
            var monster = fight.AddEntity(data)!;
            if (i < Monsters / 2) monster.Kill();
        }

        var chapter = new ChapterRoot();
        var nodes = string.Join(',', Enumerable.Range(1, Nodes).Select(Node));
        chapter.DeSerialize(new JsonNode(Json.Deserialize($"{{ \"nodes\": [{nodes}] }}")));
        var garbage = 0L;
        var times = Figures.Compare(Frames, () =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            chapter.OnUpdate(1 / 60f);
            // Overwritten in each round, so the figure is that of the last update, when one-time
            // allocations are over.
            garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        });
        // The index counts from 0 but the nodes from 1, hence the one added in the message.
        var done = chapter.nodes.FindIndex(static node => node.conditionFinish);
        if (done >= 0)
            throw new InvalidOperationException($"Node {done + 1} does not wait, though its condition is never met.");
        figures.Add($"{Nodes} nodes watch {Monsters} monsters, a frame", times[0], "ms", 0.3);
        figures.Add("  garbage a frame", garbage, "bytes", 0);
    }

    /// <summary>The nodes wait in turn for few monsters left, few of one group left, one nearly dead, or all dead.</summary>
    private static string Node(int number) => (number % 4) switch
    {
        0 => NodeWith("""{ "conditionType": 3, "count": 5 }"""),
        1 => NodeWith($$"""{ "conditionType": 3, "count": 5, "groupID": {{number}} }"""),
        2 => NodeWith(Entities(1, """ "changeType": 2, "hpCompareType": 3, "hpReferenceType": 1, "hpValue": 30 """)),
        _ => NodeWith(Entities(Monsters, """ "changeType": 1 """)),
    };

    private static string NodeWith(string condition) => $$"""{ "necessityConditions": [{{condition}}] }""";

    /// <summary>
    /// With two dollar signs, double braces insert a value and single ones are JSON. The num is how
    /// many monsters must fulfil the item: 1 for nearly dead, 1000 for all dead.
    /// </summary>
    private static string Entities(int num, string item) =>
        $$"""{ "conditionType": 1, "loopCount": -1, "entityType": 7, "campMask": 4, "powerMask": -1, "num": {{num}}, "necessityDatas": [{ {{item}} }] }""";
}
