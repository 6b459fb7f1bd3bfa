/*
 * Behaviour trees written as JSON are run here against a test field, to check when their nodes
 * wait, succeed or add monsters. The constructor ties the tree to the field, Run loads a text into
 * it, and Step moves the game and the tree on together. The results are read from the monsters in
 * the shared EntityManager and from the tree's own queries.
 */
using CopyScene;

namespace Game.Tests.Scenes;

public sealed class CopySceneTests : Entities.FieldTest
{
    private readonly CopySceneCtrl tree = new();

    public CopySceneTests() => tree.OnInitialize(Field);

    public override void Dispose()
    {
        tree.OnDispose();
        base.Dispose();
        GC.SuppressFinalize(this);
    }

    private static List<EntityBase> Monsters =>
        EntityManager.Instance.GetAllEntity().FindAll(static entity => entity is EntityMonster);

    private void Run(string text) => tree.Run(new JsonNode(Json.Deserialize(text)));

    /// <summary>
    /// The tree is updated by hand after each frame of 0.1 s. Rounding keeps a quotient just below
    /// a whole number from losing a step in the cast: 1.8 s gives 18 steps.
    /// </summary>
    private void Step(float seconds)
    {
        for (var i = 0; i < (int)MathF.Round(seconds / 0.1f); i++)
        {
            StepFrames(1, 0.1f);
            tree.OnUpdate(0.1f);
        }
    }

    [Fact]
    public void A_sequence_waits_for_its_time_and_adds_its_monster_once()
    {
        Run("""{ "type": "SequenceNode", "childs": [{ "type": "TimeNode", "args": [2000] }, { "type": "MonsterNode", "args": [0, 5, "1|0|2"] }, { "type": "Nonsense" }] }""");
        // An unknown node type logs one error, and the nodes before it still run.
        Assert.Contains("class not found:CopyScene.Nonsense", Assert.Single(LoggedErrors));
        Step(1.8f);
        Assert.Empty(Monsters);
        // This makes 2.8 s in all, well past the 2000 ms of the TimeNode, so a sequence that added
        // its monster on each update would show several.
        Step(1);
        Assert.Equal(new(1, 0, 2), Assert.Single(Monsters).position with { Y = 0 });
        Assert.False(tree.CheckEntityMonsterDead(5));
        Monsters[0].Kill();
        Assert.Equal((true, 0), (tree.CheckEntityMonsterDead(5), tree.GetEntityMonsterHP(5)));
    }

    [Fact]
    public void A_selector_runs_the_first_child_that_succeeds()
    {
        Run("""
            {
              "type": "GroupNode",
              "childs": [
                {
                  "type": "SelectorNode",
                  "childs": [{ "type": "TimeNode", "args": [90000] }, { "type": "BoxColliderNode", "args": ["1|0|2|3|4|5"] }, { "type": "MonsterNode", "args": [0, 1, ""] }]
                },
                { "type": "SequenceNode", "childs": [{ "type": "RootCountNode", "args": ["1|2", 1] }, { "type": "MonsterNode", "args": [0, 2, ""] }] },
                { "type": "DramaNode", "args": [1] }
              ]
            }
            """);
        Step(0.1f);
        var box = World.Find("CopyScene/TrapBox")!;
        Assert.Equal((new(1, 0, 2), new(3, 4, 5)), (box.Position, box.Get<BoxCollider>()!.Size));
        var monster = Assert.Single(Monsters);
        // From here on the box counts as entered. The living monster must stay the only one until
        // it is killed.
        tree.inTrapBox = box;
        Step(0.3f);
        Assert.Same(monster, Assert.Single(Monsters));
        monster.Kill();
        Step(0.2f);
        Assert.Single(Monsters, static monster => !monster.IsDead);
    }
}
