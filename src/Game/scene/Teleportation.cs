namespace MORV.SceneExt;

/// <summary>Moves one object to another whenever a collider enters its box.</summary>
public sealed partial class Teleportation : Component
{
    /// <summary>Where the object is moved.</summary>
    [Stored] public SceneObject? tagobj;

    /// <summary>The object to move.</summary>
    [Stored] public SceneObject? posion;

    protected override void OnContactEnter(Collider other)
    {
        if (posion.Exists() && tagobj.Exists()) posion.Position = tagobj.Position;
    }
}
