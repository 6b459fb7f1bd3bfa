using System.Text.Json;

/// <summary>Values that this client and its servers must agree on.</summary>
/// <param name="SigningKey">The key shared with the server that provides the server list.</param>
/// <param name="FallbackHost">The host of the built-in server list.</param>
/// <param name="DevelopmentTokenPrefix">The beginning of tokens for logins without a channel.</param>
public sealed record ConnectionSettings(string SigningKey, string FallbackHost, string DevelopmentTokenPrefix)
{
    public static ConnectionSettings Current =>
        field ??= Read(Path.Combine(AppContext.BaseDirectory, "settings", "connection.json"));

    public static ConnectionSettings Read(string path) =>
        JsonSerializer.Deserialize<ConnectionSettings>(File.ReadAllBytes(path), JsonSerializerOptions.Web)
        ?? throw new InvalidDataException($"{path} is empty.");
}
