namespace BT;

/// <summary>
/// A node of an AI's behaviour tree. A class below it in this namespace can stand in the trees' texts as soon as it compiles: by its
/// name, with what its operation "(name)Init" takes.
/// </summary>
[Listed]
public abstract class BTNode
{
    public const string INIT_NAME = "Init";

    /// <summary>What the node is called in tools.</summary>
    public string tips = "";

    /// <summary>The node was added while the tree ran; a reset takes it out again.</summary>
    public bool _isRunTimeNode;

    protected State _state;

    public enum State
    {
        NONE,
        RUNNING,
        SUCCESS,
        FAIL,
    }

    /// <summary><see cref="State.RUNNING"/> between two runs that belong together, else <see cref="State.NONE"/>.</summary>
    public State state
    {
        get => _state;
        set => _state = value;
    }

    public static Type? getReflectType(string clsName) => ClassList<BTNode>.Find(clsName)?.Type;

    public virtual string GetNodeName() => GetType().Name;

    /// <summary>Ends what is under way. What happens only once in an owner's life stays done.</summary>
    public virtual void reset() => _state = State.NONE;

    /// <summary>Makes the node of a used tree as if it had just been cloned.</summary>
    public virtual void Renew() => reset();

    /// <summary>One step of the AI.</summary>
    public virtual State RunNode(AICtrl input)
    {
        // What a node does can end the owner's life: then nothing more happens in its name.
        if (input.HasLeft) return State.FAIL;
        if (_state == State.NONE)
        {
            OnEnter(input);
            _state = State.RUNNING;
        }
        var result = Excute(input);
        if (result == State.RUNNING) return result;
        OnExit(input);
        _state = State.NONE;
        return result;
    }

    public virtual void OnEnter(AICtrl agent) { }

    public virtual State Excute(AICtrl agent) => State.SUCCESS;

    public virtual void OnExit(AICtrl agent) { }

    /// <summary>A copy that shares what the fields refer to.</summary>
    public virtual BTNode Clone() => (BTNode)MemberwiseClone();
}
