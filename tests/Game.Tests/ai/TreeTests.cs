/*
 * Tests how composite nodes run their children and how BTNodeStore hands out, takes back and
 * rebuilds trees. The trees are built from JSON whose leaves are TestNodes, which answer from a
 * fixed string and add their titles to the static text Runs. That text shows which children ran
 * and in which order. As it is shared, the constructor empties it before each test.
 */
using BT;

namespace Game.Tests.Ai
{
    public sealed class TreeTests : GameTest
    {
        private readonly AICtrl agent = new();

        public TreeTests() => TestNode.Runs = "";

        /// <summary>
        /// `answers` has a word for each child, a, b and c: "RS" stands for Running, then Success. `runs` names the children that
        /// each run of the parent runs.
        /// </summary>
        [Theory]
        [InlineData("SelectorNode", "", "F", "")]
        [InlineData("SelectorNode", "F RS S", "RSR", "ab b ab")]
        [InlineData("SelectorNode", "F F", "FF", "ab ab")]
        [InlineData("SequenceNode", "", "S", "")]
        [InlineData("SequenceNode", "S RF S", "RFR", "ab b ab")]
        [InlineData("SequenceNode", "S S", "SS", "ab ab")]
        [InlineData("PlanNode 2", "", "SSFF", "   ")]
        [InlineData("PlanNode 0", "S", "F", "")]
        [InlineData("PlanNode 1", "FRS S", "FRSF", "a a ab ")]
        [InlineData("PlanNode -1", "S", "SSSS", "a a a a")]
        [InlineData("RandomNode", "", "F", "")]
        [InlineData("RandomNode", "RFS", "RFS", "a a a")]
        public void A_composite_node_runs_its_children_by_their_results(
            string parent, string answers, string expected, string runs)
        {
            var root = Build(parent, answers);

            // Select is lazy, so the nodes run only when the first assertion joins the results.
            // Runs therefore has to be checked after it.
            var results = expected.Select((_, i) =>
            {
                // A space separates the runs. For "F RS S" a selector runs a and b, then resumes
                // at the running b, then begins again at a: "ab b ab".
                if (i > 0) TestNode.Runs += ' ';
                return root.RunNode(agent).ToString()[0];
            });
            Assert.Equal(expected, string.Concat(results));
            // For "PlanNode 1" with "FRS S", a fails, then runs, then succeeds and lets b succeed
            // too. That uses up the one success, so the fourth run fails without a child and
            // leaves just the space.
            Assert.Equal(runs, TestNode.Runs);
        }

        [Fact]
        public void A_random_node_always_tries_its_last_child_last()
        {
            RandomSource.Seed(1);
            var root = Build("RandomNode", "F F F");

            for (var i = 0; i < 50; i++)
            {
                TestNode.Runs += ' ';
                root.RunNode(agent);
            }

            // With c always last, the other two have two possible orders. Fifty runs from a fixed
            // seed have to show both, and sorting makes their first appearance irrelevant.
            Assert.Equal(["abc", "bac"], TestNode.Runs.Split(' ', StringSplitOptions.RemoveEmptyEntries).Distinct().Order());
        }

        [Fact]
        public void Nested_random_nodes_keep_their_candidates_apart()
        {
            var text = """
                {"type": "RandomNode", "childs": [
                  {"type": "RandomNode", "childs": [{"type": "TestNode", "args": ["a", "F"]}, {"type": "TestNode", "args": ["b", "F"]}]},
                  {"type": "TestNode", "args": ["c", "F"]}]}
                """;

            // Both random nodes have two children, and the last is tried last, so the order is
            // fixed without a seed: the inner node with a and b, then c. Shared candidates would
            // mix them up.
            var root = Read(text).Clone();
            root.RunNode(agent);

            Assert.Equal("abc", TestNode.Runs);
        }

        [Fact]
        public void A_returned_tree_is_handed_out_again_as_new()
        {
            AddText(7, """{"type": "PlanNode", "args": [1], "childs": [{"type": "TestNode", "args": ["a", "RS"]}]}""");
            var store = new BTNodeStore();
            var (first, second) = (store.Load(7)!, store.Load(7)!);
            Assert.NotSame(first, second);
            // The children have to be separate objects too, or else one user's run would change
            // the other's tree.
            Assert.NotSame(((ComponentNode)first).Childs[0], ((ComponentNode)second).Childs[0]);

            // The child runs and then succeeds, which uses up the plan's single success, so the
            // third run fails.
            Assert.Equal("RSF", string.Concat(Enumerable.Range(0, 3).Select(_ => first.RunNode(agent).ToString()[0])));
            first.reset();
            // reset leaves the plan used up; it takes the way through the store to make the tree
            // new.
            Assert.Equal(BTNode.State.FAIL, first.RunNode(agent));

            store.Reclaim(7, first);
            Assert.Equal(1, store.CacheBalance);
            Assert.Same(first, store.Load(7));
            // The same object begins with RUNNING again, so its count was cleared between return
            // and reuse.
            Assert.Equal((0, BTNode.State.RUNNING), (store.CacheBalance, first.RunNode(agent)));
        }

        [Theory]
        [InlineData("")]
        [InlineData("{\"type\"")]
        [InlineData("""{"type": "NoSuchNode"}""")]
        public void A_tree_that_cannot_be_built_is_tried_once(string text)
        {
            AddText(8, text);
            var store = new BTNodeStore();

            Assert.Null(store.Load(8));
            // The second attempt must not log anything, which shows that the failure is
            // remembered.
            var errors = LoggedErrors.Count();
            Assert.Null(store.Load(8));
            Assert.Equal(errors, LoggedErrors.Count());

            AddText(8, """{"type": "SequenceNode"}""");
            // Dispose makes the store forget the failure, so the corrected text is read.
            store.Dispose();
            Assert.IsType<SequenceNode>(store.Load(8));
        }

        /// <summary>
        /// "PlanNode 2" gives the type and its argument. Each word of `answers` becomes a child
        /// titled a, b, c by its position, so an empty text gives no children.
        /// </summary>
        private static BTNode Build(string parent, string answers)
        {
            var words = parent.Split(' ');
            var children = answers.Split(' ', StringSplitOptions.RemoveEmptyEntries)
                .Select(static (text, i) => $$"""{"type": "TestNode", "args": ["{{(char)('a' + i)}}", "{{text}}"]}""");
            return Read($$"""{"type": "{{words[0]}}", "args": [{{string.Join("", words[1..])}}], "childs": [{{string.Join(',', children)}}]}""");
        }

        private static BTNode Read(string text) => BTNodeBuilder.buildByJson(new JsonNode(Json.Deserialize(text)))!;

        private static void AddText(int id, string text)
        {
            var name = $"AIConfs_{id}";
            // The same id can be added twice in one test, so the old text has to go first.
            ConfigManager.Instance.ForgetConfig(name);
            ConfigManager.Instance.AddConfigText(name, new BytesAsset(name, System.Text.Encoding.UTF8.GetBytes(text)));
        }
    }
}

namespace BT
{
    /// <summary>Returns the results in `answers` in turn, over and over, and adds its title to <see cref="Runs"/>.</summary>
    public sealed class TestNode : ActionNode
    {
        private string answers = "";
        private string title = "";
        private int next;

        public static string Runs { get; set; } = "";

        /// <summary>
        /// Receives the two args from the JSON, the title first.
        /// </summary>
        public void TestNodeInit(string title, string answers) => (this.title, this.answers) = (title, answers);

        /// <summary>
        /// Starts the answers from the beginning, as a tree used anew has to.
        /// </summary>
        public override void Renew()
        {
            base.Renew();
            next = 0;
        }

        public override State Excute(AICtrl agent)
        {
            Runs += title;
            // The index wraps round: with "RS" the third call gives R again. `answers` must have
            // at least one letter, since the remainder by a length of zero throws.
            return answers[next++ % answers.Length] switch
            {
                'R' => State.RUNNING,
                'S' => State.SUCCESS,
                _ => State.FAIL,
            };
        }
    }
}
