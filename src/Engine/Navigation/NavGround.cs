namespace Engine;

/// <summary>Provides the scene's navigation mesh.</summary>
public sealed partial class NavGround : Component
{
    private static NavGround? current;

    private NavMesh? whole, open;
    private int shut;

    /// <summary>
    /// The mesh of the current scene without the fields of closed doors; a new object after each change of a door.
    /// </summary>
    public static NavMesh? Current => current?.Open;

    [Stored] public NavMesh? Mesh { get; set; }

    private NavMesh? Open
    {
        get
        {
            if (Mesh.IfExists() is not { } mesh) return null;
            if (NavDoor.Shut == 0) return mesh;
            if (mesh != whole || NavDoor.Shut != shut) (whole, shut, open) = (mesh, NavDoor.Shut, mesh.Without(NavDoor.Shut));
            return open;
        }
    }

    protected override void OnEnable() => current = this;

    protected override void OnDisable()
    {
        if (current == this) current = null;
    }
}
