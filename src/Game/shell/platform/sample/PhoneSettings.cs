using System.Text.Json;

/// <summary>How the sample's phone and channel answer.</summary>
/// <param name="AnswerSeconds">How long they take.</param>
/// <param name="Answers">By operation: what the activity answers at once.</param>
public sealed record PhoneSettings(
    float AnswerSeconds, Dictionary<string, JsonElement> Answers, VoiceSettings Voice, ChannelSettings Channel)
{
    public static PhoneSettings Read(string path) =>
        JsonSerializer.Deserialize<PhoneSettings>(File.ReadAllBytes(path), JsonSerializerOptions.Web)
        ?? throw new InvalidDataException($"{path} is empty.");
}
