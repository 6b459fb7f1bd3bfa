using GameBase.UtilsExt;

namespace CopyScene;

/// <summary>A node of the tree that scripts a copy scene. Classes join as those of an AI's tree do.</summary>
[Listed]
public abstract class BTNode
{
    // Gap: the states of a node and how it runs.
}
