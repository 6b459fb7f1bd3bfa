namespace BT;

/// <summary>
/// A node of an AI's behaviour tree. Any class in this namespace that derives from it can be used in the texts of trees: by its
/// name, with the arguments of its method "(name)Init".
/// </summary>
[Listed]
public abstract class BTNode
{
    public const string INIT_NAME = "Init";

    /// <summary>The node's name in tools.</summary>
    public string tips = "";

    /// <summary>Whether the node was added while the tree ran; a reset removes it.</summary>
    public bool _isRunTimeNode;

    protected State _state;

    public enum State
    {
        NONE,
        RUNNING,
        SUCCESS,
        FAIL,
    }

    /// <summary><see cref="State.RUNNING"/> between two steps of one run, else <see cref="State.NONE"/>.</summary>
    public State state
    {
        get => _state;
        set => _state = value;
    }

    public static Type? getReflectType(string clsName) => ClassList<BTNode>.Find(clsName)?.Type;

    public virtual string GetNodeName() => GetType().Name;

    /// <summary>Ends the node's run. What may happen only once in its owner's life stays done.</summary>
    public virtual void reset() => _state = State.NONE;

    /// <summary>Resets the node of a used tree to the state of a new clone.</summary>
    public virtual void Renew() => reset();

    /// <summary>Runs one step of the node.</summary>
    public virtual State RunNode(AICtrl input)
    {
        // A node may remove its owner from the scene; the rest of the tree then does nothing.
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

    /// <summary>A copy that shares the objects in its fields.</summary>
    public virtual BTNode Clone() => (BTNode)MemberwiseClone();
}
