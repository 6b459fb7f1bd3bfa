using System.Text.Json;

/// <summary>Where the developers' services are, and what opens them.</summary>
public sealed class ServiceSettings
{
    public static ServiceSettings Current => field ??= Read(Path.Combine(AppContext.BaseDirectory, "settings", "services.json"));

    /// <summary>The client's number with the crash-report service.</summary>
    public required string CrashReportId { get; init; }

    public required string UploadServer { get; init; }

    public required string TrackingServer { get; init; }

    /// <summary>The file server that holds the debug patches.</summary>
    public required string DebugPatchHost { get; init; }

    public required string DebugPatchUser { get; init; }

    public required string DebugPatchPassword { get; init; }

    public static ServiceSettings Read(string path) =>
        JsonSerializer.Deserialize<ServiceSettings>(File.ReadAllBytes(path), JsonSerializerOptions.Web)
        ?? throw new InvalidDataException($"{path} is empty.");
}
