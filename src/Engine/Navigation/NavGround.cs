namespace Engine;

/// <summary>Brings the scene its navigation mesh.</summary>
public sealed partial class NavGround : Component
{
    private static NavGround? current;

    /// <summary>The mesh of the current scene.</summary>
    public static NavMesh? Current => current?.Mesh.IfExists();

    [Stored] public NavMesh? Mesh { get; set; }

    protected override void OnEnable() => current = this;

    protected override void OnDisable()
    {
        if (current == this) current = null;
    }
}
