using System.Text.Json;

/// <summary>Addresses and logins of the developers' services.</summary>
public sealed class ServiceSettings
{
    public static ServiceSettings Current => field ??= Read(Path.Combine(AppContext.BaseDirectory, "settings", "services.json"));

    /// <summary>The client's id at the crash-report service.</summary>
    public required string CrashReportId { get; init; }

    public required string UploadServer { get; init; }

    public required string TrackingServer { get; init; }

    /// <summary>The file server with the debug patches.</summary>
    public required string DebugPatchHost { get; init; }

    public required string DebugPatchUser { get; init; }

    public required string DebugPatchPassword { get; init; }

    public static ServiceSettings Read(string path) =>
        JsonSerializer.Deserialize<ServiceSettings>(File.ReadAllBytes(path), JsonSerializerOptions.Web)
        ?? throw new InvalidDataException($"{path} is empty.");
}
