namespace MORV.EntityExt;

/// <summary>Puts a fighter under the computer's control.</summary>
public sealed class AICtrl
{
    /// <summary>The entity went while its tree ran.</summary>
    internal bool HasLeft { get; private set; }

    // Gap: the mind that drives the tree.
}
