using Engine;

namespace MORV.SceneExt;

/// <summary>One kind of scene, entered and left many times.</summary>
[ForScripts]
public class SceneBase;
