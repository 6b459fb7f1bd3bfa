/*
 * Makes an object with the given or a default name, then adds a component for each type that
 * follows in the arguments.
 */
namespace GameCore.PoolExt;

/// <summary>Creates scene objects from a name and the classes of their components.</summary>
public sealed class SceneObjectFactory : ObjectFactory<SceneObject>
{
    private const string DefaultName = "SceneObject";

    public override SceneObject Create(params object?[]? args)
    {
        if (args is null or []) return new SceneObject(DefaultName);
        // The types are looked up before the object is made, so an unknown one throws without
        // leaving a half-built object behind.
        var kinds = Array.ConvertAll(args[1..], static type => KindOf((Type)type!));
        var made = new SceneObject((string?)args[0] ?? DefaultName);
        foreach (var kind in kinds) made.Add(kind);
        return made;
    }

    public override void Destroy(SceneObject? obj) => obj?.Destroy();

    private static ComponentKind KindOf(Type type) =>
        ComponentKind.Find(type.FullName!) ?? throw new ArgumentException($"There is no component class \"{type.Name}\".");
}
