namespace MORV.SceneExt;

/// <summary>Stores what a designer lays out in a scene in the text format that the game reads.</summary>
internal static class LaidOutText
{
    public static void Visit(StoredVisitor fields, Func<Dictionary<string, object?>> write, Action<JsonNode> read)
    {
        var text = fields.Sets ? null : Json.Serialize(write());
        fields.Text("Script", ref text);
        if (fields.Sets && text is not null) read(new JsonNode(Json.Deserialize(text)));
    }
}
