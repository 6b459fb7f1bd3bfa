using GameBase.UtilsExt;

namespace BT;

/// <summary>
/// A node of an AI's behaviour tree. A class below it in this namespace can stand in the trees' texts as soon as it compiles: by its
/// name, with what its operation "(name)Init" takes.
/// </summary>
[Listed]
public abstract class BTNode
{
    // Gap: the states of a node and how it runs.
}
