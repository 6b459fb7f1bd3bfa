using System.Net;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Net.Http.Headers;

namespace Game.Tests;

/// <summary>Serves the files of a test over loopback, whole or in parts, and records the requests.</summary>
internal sealed class FileServer : IDisposable
{
    private readonly WebApplication application;
    private readonly List<string> asked = [];
    private readonly List<string> received = [];

    public FileServer()
    {
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(static options => options.Listen(IPAddress.Loopback, 0));
        application = builder.Build();
        application.Run(Answer);
        Task.Run(() => application.StartAsync()).Wait();
        Root = application.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!
            .Addresses.First() + "/";
    }

    public string Root { get; }

    public byte[] Content { get; set; } = [];

    /// <summary>Texts by path. If there are any, all other paths are not found.</summary>
    public Dictionary<string, string> Files { get; } = [];

    public string? Tag { get; set; }

    public DateTimeOffset? Date { get; set; }

    /// <summary>How many of the next requests are refused.</summary>
    public int Refusals { get; set; }

    /// <summary>The number of bytes after which the server sends nothing more.</summary>
    public int StallsAfter { get; set; } = int.MaxValue;

    /// <summary>Whether the rest of a file is sent even if the client has the beginning of another version.</summary>
    public bool IgnoresVersions { get; set; }

    /// <summary>The requested paths, with the range of bytes if only a part was requested.</summary>
    public string[] Asked
    {
        get
        {
            lock (asked) return [.. asked];
        }
    }

    /// <summary>The content type and the content of each POST request.</summary>
    public string[] Received
    {
        get
        {
            lock (received) return [.. received];
        }
    }

    public void Dispose() => Task.Run(() => application.DisposeAsync().AsTask()).Wait();

    private async Task Answer(HttpContext http)
    {
        lock (asked) asked.Add($"{http.Request.Path} {http.Request.Headers.Range}".Trim());
        if (HttpMethods.IsPost(http.Request.Method))
        {
            var content = await new StreamReader(http.Request.Body).ReadToEndAsync();
            lock (received) received.Add($"{http.Request.ContentType}\n{content}");
        }
        if (Refusals-- > 0)
        {
            http.Response.StatusCode = StatusCodes.Status503ServiceUnavailable;
            return;
        }
        if (Files.Count > 0)
        {
            var found = Files.GetValueOrDefault(http.Request.Path.Value!);
            await (found is null ? Results.NotFound() : Results.Text(found)).ExecuteAsync(http);
            return;
        }
        if (IgnoresVersions) http.Request.Headers.Remove(HeaderNames.IfRange);
        var tag = Tag is null ? null : new EntityTagHeaderValue($"\"{Tag}\"");
        if (StallsAfter >= Content.Length)
        {
            await Results.Bytes(Content, enableRangeProcessing: true, lastModified: Date, entityTag: tag).ExecuteAsync(http);
            return;
        }
        http.Response.ContentLength = Content.Length;
        http.Response.GetTypedHeaders().ETag = tag;
        http.Response.GetTypedHeaders().LastModified = Date;
        await http.Response.Body.WriteAsync(Content.AsMemory(0, StallsAfter));
        await http.Response.Body.FlushAsync();
        await Task.Delay(Timeout.Infinite, http.RequestAborted).ContinueWith(static _ => { });
    }
}
