using System.Text.Json;

/// <summary>What this deployment agrees on with its servers.</summary>
/// <param name="SigningKey">Shared with the server that hands out the server list.</param>
/// <param name="FallbackHost">The host of the built-in server list.</param>
/// <param name="DevelopmentTokenPrefix">What the tokens of logins without a channel begin with.</param>
public sealed record ConnectionSettings(string SigningKey, string FallbackHost, string DevelopmentTokenPrefix)
{
    public static ConnectionSettings Current => field ??= Read(Path.Combine(AppContext.BaseDirectory, "settings", "connection.json"));

    public static ConnectionSettings Read(string path) =>
        JsonSerializer.Deserialize<ConnectionSettings>(File.ReadAllBytes(path), JsonSerializerOptions.Web)
        ?? throw new InvalidDataException($"{path} is empty.");
}
