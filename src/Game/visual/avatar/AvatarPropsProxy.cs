namespace MORV.AvatarExt;

/// <summary>The parts of a figure, which saves searching its tree by name.</summary>
public partial class AvatarPropsProxy : Component
{
    [Stored] public Animator? Animator { get; set; }

    [Stored] public SceneRenderer? Renderer { get; set; }

    [Stored] public int PointCount { get; set; }

    /// <summary>Where effects and riders are attached, by the numbers of tables and skills; some are empty.</summary>
    [Stored] public List<SceneObject?> Points { get; set; } = [];

    [Stored] public List<SceneObject?> Bones { get; set; } = [];

    /// <summary>Names the bone in the same place of <see cref="Bones"/>.</summary>
    [Stored] public List<string> BonesName { get; set; } = [];
}
