/*
 * Takes a visitor through a tree of scene objects in the same order for reading and writing.
 * VisitShape goes depth first and lists the objects; if the visitor sets values, it also creates
 * them and their components. Only then are the components' fields visited, through TreeLinks,
 * which replaces a reference into the tree by positions in that list and on the object. Both
 * directions list the objects in the same order, so a position means the same in each.
 */
namespace Engine;

/// <summary>
/// Visits a whole object tree: first its structure (objects and the types of their components), then all fields, so that
/// references between its parts can be resolved.
/// </summary>
internal static class StoredTree
{
    private const int DeepestTree = 500;

    public static void Visit(StoredVisitor fields, ref SceneObject? root)
    {
        var objects = new List<SceneObject>();
        VisitShape(fields, ref root, null, objects, 0);
        var inside = new TreeLinks(fields, objects);
        // By now all objects of the tree and their components exist, so a field can refer to one
        // that comes later in the tree.
        foreach (var o in objects)
            foreach (var component in o.Components)
                component.VisitStored(inside);
    }

    private static void VisitShape(
        StoredVisitor fields, ref SceneObject? at, SceneObject? parent, List<SceneObject> objects, int depth)
    {
        var name = at?.Name;
        fields.Text("Name", ref name);
        if (fields.Sets) at = parent is null ? SceneObject.CreateStored(name ?? "") : new SceneObject(name ?? "", parent);
        objects.Add(at!);
        // These fields get the plain visitor, because the list of objects isn't complete yet and
        // links couldn't be numbered.
        at!.VisitOwnFields(fields);

        var kinds = fields.Sets ? null : at.Components.ToArray().Select(static c => c.Kind.Name).ToList();
        fields.List("Components", ref kinds, static (StoredVisitor f, ref string? kind) => f.Text("", ref kind));
        if (fields.Sets)
        {
            // The stored order must be kept, since links name a component by its index on the
            // object.
            foreach (var kind in kinds!)
                at.Add(ComponentKind.Find(kind) ?? throw new InvalidDataException($"There is no component class \"{kind}\"."));
        }

        var childCount = at.ChildCount;
        fields.Value("ChildCount", ref childCount);
        // The root is level 1, so an object on level 501 throws, when writing as well as when
        // reading. The count is checked before the loop creates any children.
        if (childCount is < 0 or > 100_000 || ++depth > DeepestTree)
            throw new InvalidDataException("The stored tree of objects is damaged.");
        for (var i = 0; i < childCount; i++)
        {
            var child = fields.Sets ? null : at.Child(i);
            VisitShape(fields, ref child, at, objects, depth);
        }
    }

    /// <summary>Converts references between parts of the tree to numbers; other values are passed on.</summary>
    private sealed class TreeLinks(StoredVisitor fields, List<SceneObject> objects) : StoredVisitor
    {
        public override bool Sets => fields.Sets;

        public override void Value<T>(string name, ref T value) => fields.Value(name, ref value);

        public override void Text(string name, ref string? text) => fields.Text(name, ref text);

        public override void Block<T>(string name, ref T[]? values) => fields.Block(name, ref values);

        public override void Link<T>(string name, ref T? target) where T : class
        {
            // x is 0 for null or an asset, otherwise the object's number plus one; y is the number of the component on it plus
            // one.
            var place = Sets ? default : PlaceOf(target);
            fields.Value(name, ref place);
            // For null or an asset, the wrapped visitor handles the link itself, directly after
            // the pair (0, 0).
            if (place.X == 0)
            {
                fields.Link(name, ref target);
                return;
            }
            // When writing, the pair is all that is stored for a link inside the tree.
            if (!Sets) return;
            if (place.X > objects.Count || place.Y > objects[place.X - 1].Components.Length)
                throw new InvalidDataException($"\"{name}\" refers to an object that the tree lacks.");
            var at = objects[place.X - 1];
            // The cast gives null if the part at that place isn't a T.
            target = (place.Y == 0 ? (Destroyable)at : at.Components[place.Y - 1]) as T;
        }

        protected override int EnterItems(string name, int count, bool isList) => fields.EnterItemsOf(name, count, isList);

        protected override void LeaveItems() => fields.LeaveItemsOf();

        private (int X, int Y) PlaceOf(Destroyable? target)
        {
            // A component is located through the object that it sits on. Null and assets have no
            // such owner and give (0, 0).
            var owner = target as SceneObject ?? (target as Component)?.Object;
            if (owner is null) return default;
            var index = objects.IndexOf(owner);
            if (index < 0)
                throw new InvalidOperationException($"The template refers to \"{owner.Name}\", which is not part of it.");
            // The root itself gives (1, 0), and its second component (1, 2).
            return (index + 1, target is Component component ? owner.Components.IndexOf(component) + 1 : 0);
        }
    }
}
