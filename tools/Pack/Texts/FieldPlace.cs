using System.Text.Json;

namespace Pack.Texts;

/// <summary>A value in a text and the path to it, such as "1001/combos[0]/children[1]".</summary>
internal readonly record struct FieldPlace(JsonElement Json, string Path);
