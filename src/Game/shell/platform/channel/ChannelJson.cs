using System.Globalization;
using System.Text.Json;
using JsonNode = System.Text.Json.Nodes.JsonNode;
using JsonValue = System.Text.Json.Nodes.JsonValue;
using JsonObject = System.Text.Json.Nodes.JsonObject;

/// <summary>The JSON texts that channel and scripts exchange. A missing required value throws.</summary>
internal static class ChannelJson
{
    public static JsonObject Parse(string text) =>
        JsonNode.Parse(text) as JsonObject ?? throw new FormatException("The text holds no JSON object.");

    public static int CodeOf(JsonObject answer) => Int(answer, "resultCode");

    public static int Int(JsonObject json, string key) =>
        json[key] is JsonValue value && value.TryGetValue(out int number) ? number : throw Lacks(json, key, "whole number");

    public static string Text(JsonObject json, string key) => TextOr(json, key, null) ?? throw Lacks(json, key, "text");

    /// <summary>The text under a key; `missing` if it is absent or no text.</summary>
    public static string? TextOr(JsonObject json, string key, string? missing) =>
        json[key] is JsonValue value && value.TryGetValue(out string? text) ? text : missing;

    /// <summary>The value under a key as text, whatever its type.</summary>
    public static string AnyText(JsonObject json, string key, string missing) =>
        json[key] is not { } value ? missing
            : value.GetValueKind() == JsonValueKind.String ? value.GetValue<string>()
            : value.ToJsonString();

    public static int AnyInt(JsonObject json, string key, int missing) =>
        int.TryParse(AnyText(json, key, ""), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)
            ? number : missing;

    private static FormatException Lacks(JsonObject json, string key, string kind) =>
        new(json.ContainsKey(key) ? $"\"{key}\" is no {kind}." : $"\"{key}\" is missing.");
}
