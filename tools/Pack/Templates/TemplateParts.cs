using System.Text.Json;
using System.Text.Json.Nodes;
using Pack.Bundles;
using Pack.Texts;

namespace Pack.Templates;

/// <summary>
/// The parts that panels share, from "content/parts.json": an object that is "like" a part takes over everything from that part,
/// except what it defines itself.
/// </summary>
internal sealed class TemplateParts(JsonObject parts)
{
    /// <summary>Parts may consist of other parts; this limits the depth.</summary>
    private const int MostSteps = 16;

    private static readonly JsonDocumentOptions Options =
        new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The path of the object that was completed last, for errors.</summary>
    public string Current { get; private set; } = "";

    public IEnumerable<string> Names => parts.Select(static part => part.Key);

    public static TemplateParts Read(string file) => new(Parse(file));

    /// <summary>The text of a template as it is in the file.</summary>
    public static JsonObject Parse(string file)
    {
        var text = ContentFiles.ReadJson(file, Options) as JsonObject
            ?? throw new InvalidDataException($"{Path.GetFileName(file)}: the file must contain an object in braces.");
        CheckNames(file);
        return text;
    }

    /// <summary>The text with all of its parts filled in.</summary>
    public JsonElement Complete(JsonObject text) => Complete(text, $"{text["name"]}", 0).Deserialize<JsonElement>();

    /// <summary>Of two values with one name, the first would be lost.</summary>
    private static void CheckNames(string file)
    {
        var bytes = File.ReadAllBytes(file);
        var reader = new Utf8JsonReader(bytes, new JsonReaderOptions
        {
            CommentHandling = Options.CommentHandling,
            AllowTrailingCommas = Options.AllowTrailingCommas,
        });
        var open = new Stack<HashSet<string>>();
        while (reader.Read())
        {
            if (reader.TokenType == JsonTokenType.StartObject) open.Push([]);
            if (reader.TokenType == JsonTokenType.EndObject) open.Pop();
            if (reader.TokenType != JsonTokenType.PropertyName || open.Peek().Add(reader.GetString()!)) continue;
            var line = bytes.AsSpan(0, (int)reader.TokenStartIndex).Count((byte)'\n') + 1;
            throw new InvalidDataException($"{Path.GetFileName(file)}, line {line}: \"{reader.GetString()}\" occurs twice "
                + "in the same braces: rename or delete one.");
        }
    }

    private JsonObject Complete(JsonObject o, string path, int steps)
    {
        Current = path;
        if (Take(o, "like") is { } like)
        {
            if (parts[like.ToString()] is not JsonObject part)
                throw new InvalidDataException($"there is no part \"{like}\"{Meanings.SuggestSimilar(like.ToString(), Names)}.");
            if (steps > MostSteps)
                throw new InvalidDataException($"the part \"{like}\" is \"like\" itself, directly or through other parts.");
            var whole = Complete((JsonObject)part.DeepClone(), path, steps + 1);
            Lay(o, whole);
            (o, Current) = (whole, path);
        }
        if (Take(o, "text") is { } text)
        {
            var label = TextOf(o)
                ?? throw new InvalidDataException("the field \"text\" needs a UiText here or in a child \"Text\".");
            label["Text"] = text;
        }
        if (o["children"] is JsonArray children)
            for (var i = 0; i < children.Count; i++)
            {
                Current = path;
                var child = children[i] as JsonObject
                    ?? throw new InvalidDataException("each of its children must be an object.");
                children[i] = null;
                children[i] = Complete(child, $"{path}/{child["name"]}", steps);
            }
        return o;
    }

    /// <summary>
    /// Merges one object into another: fields replace fields, and children are merged with those of the same name.
    /// </summary>
    private static void Lay(JsonObject over, JsonObject under)
    {
        foreach (var (name, value) in over)
        {
            switch (value)
            {
                case JsonObject fields when under[name] is JsonObject known: Lay(fields, known); break;
                case JsonArray children when name == "children" && under[name] is JsonArray known:
                    foreach (var child in children.OfType<JsonObject>())
                    {
                        if (Find(known, child["name"]?.ToString()) is { } same) Lay(child, same);
                        else known.Add(child.DeepClone());
                    }
                    break;
                default: under[name] = value?.DeepClone(); break;
            }
        }
    }

    private static JsonObject? Find(JsonArray children, string? name) =>
        children.OfType<JsonObject>().FirstOrDefault(child => child["name"]?.ToString() == name);

    /// <summary>The object's own text, or that of its child "Text".</summary>
    private static JsonNode? TextOf(JsonObject o) => o["components"]?["UiText"]
        ?? (o["children"] is JsonArray children ? Find(children, "Text")?["components"]?["UiText"] : null);

    private static JsonNode? Take(JsonObject o, string name)
    {
        var value = o[name];
        o.Remove(name);
        return value;
    }
}
