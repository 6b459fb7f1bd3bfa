namespace Engine;

/// <summary>Brings the scene its navigation mesh.</summary>
public sealed partial class NavGround : Component
{
    [Stored] public NavMesh? Mesh { get; set; }

    /// <summary>The mesh of the current scene.</summary>
    public static NavMesh? Current { get; private set; }

    protected override void OnEnable() => Current = Mesh;

    protected override void OnDisable()
    {
        if (Current == Mesh) Current = null;
    }
}
