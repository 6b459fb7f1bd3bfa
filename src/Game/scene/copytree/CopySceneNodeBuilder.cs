/*
 * Builds BTNode trees; CopySceneCtrl.Run gets its root from buildByJson.
 */
namespace CopyScene;

public sealed class CopySceneNodeBuilder : TreeBuilder<BTNode>;
