/*
 * Declares sample buffs and tree nodes whose attributes, names and initializers give lookups by
 * kind or by class name something to find. They cover a type with several kinds, a derived type
 * with its own kind, a node with children, and two nodes that share a short name in different
 * namespaces.
 */
namespace Game.Tests
{
    /// <summary>
    /// C# allows these casts whether or not the enum has names for the numbers.
    /// </summary>
    [BuffKind((BuffTypeEnum)901, (BuffTypeEnum)902)]
    public class SampleBuff : BuffBase;

    [BuffKind((BuffTypeEnum)903)]
    public sealed class StrongerSampleBuff : SampleBuff;
}

namespace BT
{
    public sealed class SampleGroup : BTNode, ITreeParent<BTNode>
    {
        public readonly List<BTNode> childs = [];

        public void addChild(BTNode node) => childs.Add(node);
    }

    public sealed class SampleAction : BTNode
    {
        public enum Mode
        {
            Near,
            Far,
        }

        public bool isTrue = true;
        public Mode mode;
        public float range;
        public string title = "none";
        public System.Numerics.Vector3 place;
        public object? rest;

        /// <summary>
        /// The parameters bear the names of the public fields, except `unseen`. That one ends in a
        /// property with a private setter, so its value shows that the initializer really ran.
        /// </summary>
        public void SampleActionInit(
            bool isTrue, Mode mode, float range, string title, System.Numerics.Vector3 place, object? rest, int unseen)
        {
            (this.isTrue, this.mode, this.range, this.title, this.place, this.rest) = (isTrue, mode, range, title, place, rest);
            Unseen = unseen;
        }

        public int Unseen { get; private set; }
    }
}

namespace CopyScene
{
    /// <summary>Its initializer is named after another class, so nothing calls it.</summary>
    public sealed class SampleAction : BTNode
    {
        public int count;

        public void OtherActionInit(int count) => this.count = count;
    }
}
