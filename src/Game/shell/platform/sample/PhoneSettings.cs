using System.Text.Json;

/// <summary>The answers of the sample phone and its channel.</summary>
/// <param name="AnswerSeconds">Seconds until an answer.</param>
/// <param name="Answers">The results of operations that answer at once.</param>
public sealed record PhoneSettings(
    float AnswerSeconds, Dictionary<string, JsonElement> Answers, VoiceSettings Voice, ChannelSettings Channel)
{
    public static PhoneSettings Read(string path) =>
        JsonSerializer.Deserialize<PhoneSettings>(File.ReadAllBytes(path), JsonSerializerOptions.Web)
        ?? throw new InvalidDataException($"{path} is empty.");
}
