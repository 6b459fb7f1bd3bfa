using System.Numerics;
using System.Text.Json;
using Engine;
using Pack.Bundles;

namespace Pack.Templates;

/// <summary>
/// Reads an object tree as people write it: an object has a "name", perhaps "layer", "tag", "active", "position", "angles", "scale",
/// its "components" by class name, and "children". A reference is "#Path/Below/Root" or the address of an asset.
/// </summary>
internal static class TemplateText
{
    private static readonly string[] OwnNames = ["name", "layer", "tag", "active", "position", "angles", "scale", "components", "children"];

    private static readonly JsonDocumentOptions Options =
        new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    public static Template Read(string file, OtherBundles others)
    {
        using var text = JsonDocument.Parse(File.ReadAllBytes(file), Options);
        return new Template(Read(text.RootElement, others)) { Name = Path.GetFileNameWithoutExtension(file) };
    }

    public static SceneObject Read(JsonElement json, OtherBundles others)
    {
        var waiting = new List<Action>();
        var root = ReadObject(json, null, others, waiting);
        // References may point to objects further down, so the fields wait until the whole tree stands.
        foreach (var fill in waiting) fill();
        return root;
    }

    private static SceneObject ReadObject(JsonElement json, SceneObject? parent, OtherBundles others, List<Action> waiting)
    {
        var name = json.GetProperty("name").GetString()!;
        foreach (var property in json.EnumerateObject())
            if (!OwnNames.Contains(property.Name)) throw new InvalidDataException($"\"{name}\" has no field \"{property.Name}\".");
        var o = parent is null ? SceneObject.CreateStored(name) : new SceneObject(name, parent);
        if (json.TryGetProperty("layer", out var layer))
        {
            o.Layer = layer.ValueKind == JsonValueKind.Number ? layer.GetInt32() : Layers.Find(layer.GetString()!);
            if (o.Layer < 0) throw new InvalidDataException($"\"{name}\" is on the layer \"{layer}\", which does not exist.");
        }
        if (json.TryGetProperty("tag", out var tag)) o.Tag = tag.GetString()!;
        if (json.TryGetProperty("active", out var active)) o.Active = active.GetBoolean();
        if (json.TryGetProperty("position", out var position)) o.LocalPosition = ReadVector(position);
        if (json.TryGetProperty("angles", out var angles)) o.LocalAngles = ReadVector(angles);
        if (json.TryGetProperty("scale", out var scale)) o.LocalScale = ReadVector(scale);
        if (json.TryGetProperty("components", out var components))
        {
            foreach (var entry in components.EnumerateObject())
            {
                var kind = ComponentKind.Find(entry.Name)
                    ?? throw new InvalidDataException($"\"{name}\" wants a component \"{entry.Name}\", which does not exist.");
                var component = o.Add(kind);
                waiting.Add(() =>
                {
                    var fields = new JsonFields(entry.Value, (address, type) => Resolve(address, type, o, others));
                    component.VisitStored(fields);
                    fields.CheckAllUsed($"{entry.Name} of \"{name}\"");
                });
            }
        }
        if (json.TryGetProperty("children", out var children))
            foreach (var child in children.EnumerateArray()) ReadObject(child, o, others, waiting);
        return o;
    }

    private static Destroyable Resolve(string address, Type type, SceneObject from, OtherBundles others)
    {
        if (!address.StartsWith('#')) return others.At(address, type);
        var target = address.Length == 1 ? from.Root : from.Root.Find(address.AsSpan(1));
        if (target is null) throw new InvalidDataException($"\"{from.Name}\" refers to \"{address}\", which is not there.");
        if (type == typeof(SceneObject)) return target;
        foreach (var component in target.Components)
            if (type.IsInstanceOfType(component)) return component;
        throw new InvalidDataException($"\"{address}\" has no {type.Name}, which \"{from.Name}\" refers to.");
    }

    private static Vector3 ReadVector(JsonElement json) => new(json[0].GetSingle(), json[1].GetSingle(), json[2].GetSingle());
}
