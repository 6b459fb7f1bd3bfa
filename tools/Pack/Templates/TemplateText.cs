/*
 * Builds a tree of SceneObjects from a template's JSON in two passes. TemplateParts first fills in
 * the shared parts; then ReadObject creates the objects and their components recursively and
 * queues one action for each component. Read runs these actions when the tree is complete: each
 * one fills its component through JsonFields, which calls Resolve for links. Both passes keep the
 * place up to date, and Read puts it before the message of an exception.
 */
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Nodes;
using Engine;
using Pack.Bundles;
using Pack.Texts;

namespace Pack.Templates;

/// <summary>Reads an object tree from its text; "content/README.md" describes the format.</summary>
internal sealed class TemplateText
{
    private readonly string file;
    private readonly OtherBundles others;

    /// <summary>References may point to objects further down, so fields are set only when the whole tree exists.</summary>
    private readonly List<Action> waiting = [];

    /// <summary>Describes the object that is being read, for error messages.</summary>
    private Func<string> place;

    /// <summary>
    /// Until the first object is read, the place is the path that the parts are completing, so
    /// errors in "like" or "text" are located too.
    /// </summary>
    private TemplateText(string file, TemplateParts parts, OtherBundles others) =>
        (this.file, this.others, place) = (file, others, () => parts.Current);

    /// <summary>
    /// Every error in the text becomes an <see cref="InvalidDataException"/> that names file, object and field.
    /// </summary>
    public static Template Read(string file, TemplateParts parts, OtherBundles others) =>
        Read(Path.GetFileName(file), TemplateParts.Parse(file), parts, others);

    /// <summary>
    /// Reads each part by itself, so that its errors are reported once, and not for every template that uses it.
    /// </summary>
    public static TemplateParts ReadParts(string file)
    {
        var parts = TemplateParts.Read(file);
        // For a part "Button" this reads {"name": "Button", "like": "Button"}. The template is
        // discarded; only an exception has an effect.
        foreach (var name in parts.Names)
            Read(Path.GetFileName(file), new JsonObject { ["name"] = name, ["like"] = name }, parts, new OtherBundles());
        return parts;
    }

    private static Template Read(string file, JsonObject text, TemplateParts parts, OtherBundles others)
    {
        var reader = new TemplateText(file, parts, others);
        try
        {
            var root = reader.ReadObject(parts.Complete(text), null, "");
            foreach (var fill in reader.waiting) fill();
            return new Template(root) { Name = Path.GetFileNameWithoutExtension(file) };
        }
        catch (Exception exception) when (exception is not OutOfMemoryException)
        {
            throw new InvalidDataException($"{file}, {reader.place()}: {exception.Message}", exception);
        }
    }

    private SceneObject ReadObject(JsonElement json, SceneObject? parent, string parentPath)
    {
        var name = json.TryGetProperty("name", out var given) ? given.GetString()!
            : throw new InvalidDataException("the field \"name\" of an object is missing.");
        var path = parentPath + name;
        // A child copies the layer that its parent has at this moment. Properties are applied in
        // the order of the text, so "layer" must stand before "children" to be passed on.
        var o = parent is null ? SceneObject.CreateStored(name) : new SceneObject(name, parent) { Layer = parent.Layer };
        foreach (var property in json.EnumerateObject())
        {
            // A function, so that the message is put together only when an error needs it.
            place = () => $"{path}, {property.Name}";
            var value = property.Value;
            switch (property.Name)
            {
                case "name": break;
                case "layer": o.Layer = ReadLayer(value); break;
                case "tag": o.Tag = value.GetString()!; break;
                case "active": o.Active = (bool)JsonFields.ReadValue(value, typeof(bool)); break;
                case "position": o.LocalPosition = ReadVector(value); break;
                case "angles": o.LocalAngles = ReadVector(value); break;
                case "scale": o.LocalScale = ReadVector(value); break;
                case "components":
                    foreach (var component in value.EnumerateObject()) AddComponent(o, path, component);
                    break;
                case "children":
                    foreach (var child in value.EnumerateArray()) ReadObject(child, o, path + "/");
                    break;
                default: throw new InvalidDataException("there is no such field.");
            }
        }
        return o;
    }

    private void AddComponent(SceneObject o, string path, JsonProperty text)
    {
        var kind = ComponentKind.Find(text.Name) ?? throw new InvalidDataException(
            $"there is no component \"{text.Name}\"{Meanings.SuggestSimilar(text.Name, ComponentKind.Names)}.");
        // The component is added at once, although its fields are still unset, so that links from
        // any other component can find it in the second pass.
        var component = o.Add(kind);
        waiting.Add(() =>
        {
            var fields = new JsonFields(text.Value, (address, type) => Resolve(address, type, o));
            place = () => $"{path}, {text.Name}.{fields.Current}";
            component.VisitStored(fields);
            // Must follow the visit, which is what notes the names that the component has.
            fields.CheckAllUsed();
        });
    }

    private Destroyable Resolve(string address, Type type, SceneObject from)
    {
        // An address without "#" belongs to another bundle. Within the tree, "#" is the root,
        // "#Body/Text" is searched from the root, and "#./Text" from the object whose component
        // holds the link.
        if (!address.StartsWith('#')) return others.At(address, type, $"{file}, {place()}");
        var target = address.Length == 1 ? from.Root
            : address.StartsWith("#./") ? from.Find(address.AsSpan(3)) : from.Root.Find(address.AsSpan(1));
        if (target is null) throw new InvalidDataException($"there is no \"{address}\".");
        // The object itself is preferred if the field's type accepts it; otherwise the first of
        // its components that fits is taken.
        if (type.IsInstanceOfType(target)) return target;
        foreach (var component in target.Components)
            if (type.IsInstanceOfType(component)) return component;
        throw new InvalidDataException($"\"{address}\" has no {type.Name}.");
    }

    private static int ReadLayer(JsonElement json)
    {
        // A layer is given by number or by name; a negative result of either is reported as
        // unknown.
        var layer = json.ValueKind == JsonValueKind.Number ? json.GetInt32() : Layers.Find(json.GetString()!);
        return layer >= 0 ? layer : throw new InvalidDataException($"there is no layer \"{json}\".");
    }

    /// <summary>
    /// Needs a list of exactly three numbers; the cast holds because ReadValue either returns the
    /// requested type or throws.
    /// </summary>
    private static Vector3 ReadVector(JsonElement json) => (Vector3)JsonFields.ReadValue(json, typeof(Vector3));
}
