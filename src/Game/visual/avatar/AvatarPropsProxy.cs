namespace MORV.AvatarExt;

/// <summary>Refers to the parts of a model, so that they needn't be searched by name.</summary>
public partial class AvatarPropsProxy : Component
{
    [Stored] public Animator? Animator { get; set; }

    [Stored] public SceneRenderer? Renderer { get; set; }

    [Stored] public int PointCount { get; set; }

    /// <summary>The points for effects and riders, indexed by the numbers in tables and skills; some are null.</summary>
    [Stored] public List<SceneObject?> Points { get; set; } = [];

    [Stored] public List<SceneObject?> Bones { get; set; } = [];

    /// <summary>The names of the bones, in the order of <see cref="Bones"/>.</summary>
    [Stored] public List<string> BonesName { get; set; } = [];
}
