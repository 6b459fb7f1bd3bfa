using Microsoft.AspNetCore.Http;

namespace SampleServer;

/// <summary>
/// The patch server: it hands out the package at hand as the newest version, for clients that come with an older one. What the
/// package keeps in "patch" lies beside the versions.
/// </summary>
public sealed class PatchServer(string package)
{
    public const string Root = "/patch";

    private const string Bundles = "/assetbundles";
    private const string VersionFile = "/version.txt";
    private const int PaceSteps = 20;

    /// <summary>The speed of bundles; 0 sets no limit. A slow update can be watched.</summary>
    public int BytesPerSecond { get; set; }

    /// <summary>Rewrites the request to the package's file, or sends the file here when `BytesPerSecond` slows it.</summary>
    public Task Answer(HttpContext context, RequestDelegate next)
    {
        if (!context.Request.Path.StartsWithSegments(Root, out var asked)) return next(context);
        var version = "/" + File.ReadAllText(package + VersionFile).Trim().Replace("f", "");
        var isBundle = asked.StartsWithSegments(version + Bundles, out var name);
        if (isBundle) context.Request.Path = new PathString(Bundles + name.Value);
        else if (asked == VersionFile) context.Request.Path = VersionFile;
        return isBundle && BytesPerSecond > 0 ? SendSlowly(context, name.Value!) : next(context);
    }

    private async Task SendSlowly(HttpContext context, string name)
    {
        var path = Path.GetFullPath(package + Bundles + name);
        if (!path.StartsWith(Path.GetFullPath(package + Bundles) + "/", StringComparison.Ordinal) || !File.Exists(path))
        {
            context.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        var bytes = await File.ReadAllBytesAsync(path, context.RequestAborted);
        context.Response.ContentLength = bytes.Length;
        var step = Math.Max(BytesPerSecond / PaceSteps, 1);
        for (var at = 0; at < bytes.Length; at += step)
        {
            await context.Response.Body.WriteAsync(bytes.AsMemory(at, Math.Min(step, bytes.Length - at)), context.RequestAborted);
            await Task.Delay(1000 / PaceSteps, context.RequestAborted);
        }
    }
}
