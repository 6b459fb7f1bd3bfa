namespace CopyScene;

/// <summary>A node of the tree that controls a copy scene. Classes join like those of an AI's tree.</summary>
[Listed]
public abstract class BTNode
{
    public const string INIT_NAME = "Init";

    /// <summary>The node's name in tools.</summary>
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

    /// <summary>Starts the node and runs its first step.</summary>
    public virtual void execute(CopySceneCtrl agent) { }

    /// <summary>Runs the next step of a pending node.</summary>
    public virtual void PendingCheck(CopySceneCtrl agent) { }

    public void finish(CopySceneCtrl agent, State state) => this.state = state;
}
