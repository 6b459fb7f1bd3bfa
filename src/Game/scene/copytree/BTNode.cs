namespace CopyScene;

/// <summary>A node of the tree that scripts a copy scene. Classes join as those of an AI's tree do.</summary>
[Listed]
public abstract class BTNode
{
    public const string INIT_NAME = "Init";

    /// <summary>What the node is called in tools.</summary>
    public string tips = "";

    /// <summary>The node was added while the tree ran; a reset takes it out again.</summary>
    public bool _isRunTimeNode;

    public enum State
    {
        INIT,
        PENDING,
        FINISH,
        FAIL,
    }

    public State state { get; set; }

    public static Type? getReflectType(string className) => ClassList<BTNode>.Find(className)?.Type;

    public virtual void reset() => state = State.INIT;

    /// <summary>One step, begun anew.</summary>
    public virtual void execute(CopySceneCtrl agent) { }

    /// <summary>One step of what is still under way.</summary>
    public virtual void PendingCheck(CopySceneCtrl agent) { }

    public void finish(CopySceneCtrl agent, State state) => this.state = state;
}
