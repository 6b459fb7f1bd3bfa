using GameBase.UtilsExt;

namespace BT;

public sealed class BTNodeBuilder : TreeBuilder<BTNode>;
