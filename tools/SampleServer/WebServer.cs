using System.Net;
using System.Security.Cryptography;
using System.Text;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.FileProviders;
using Microsoft.Extensions.Hosting;

namespace SampleServer;

/// <summary>What the client fetches over HTTP: the server list, and the files of a packaged game, also as updates.</summary>
public sealed class WebServer : IDisposable
{
    /// <summary>The addresses of a list that is open to all, and of one that asks for a signature.</summary>
    public const string OpenList = "/serverlist", SignedList = "/serverlist.php";

    private readonly WebApplication application;
    private readonly string signingKey;

    /// <param name="list">The text of the server list, made anew for every request.</param>
    /// <param name="fileRoot">The folder of the packaged game.</param>
    public WebServer(int port, Func<string> list, string signingKey, string? fileRoot = null)
    {
        this.signingKey = signingKey;
        var builder = WebApplication.CreateEmptyBuilder(new WebApplicationOptions());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options => options.Listen(IPAddress.Loopback, port));
        builder.Services.AddSingleton<IHostLifetime, ProgramLifetime>();
        application = builder.Build();
        if (fileRoot is not null)
        {
            Patches = new PatchServer(fileRoot);
            application.Use(Patches.Answer);
            application.UseStaticFiles(new StaticFileOptions
            {
                FileProvider = new PhysicalFileProvider(Path.GetFullPath(fileRoot)),
                ServeUnknownFileTypes = true,
            });
        }
        application.Run(context => Answer(context, list));
        Task.Run(() => application.StartAsync()).Wait();
        var addresses = application.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses;
        Port = new Uri(addresses.First()).Port;
    }

    public int Port { get; }

    /// <summary>Null when there are no files to hand out.</summary>
    public PatchServer? Patches { get; }

    public void Dispose() => Task.Run(() => application.DisposeAsync().AsTask()).Wait();

    private Task Answer(HttpContext context, Func<string> list)
    {
        var path = context.Request.Path.Value;
        if (path != OpenList && path != SignedList) context.Response.StatusCode = StatusCodes.Status404NotFound;
        else if (path == SignedList && !IsSigned(context.Request.Query))
            context.Response.StatusCode = StatusCodes.Status403Forbidden;
        else
        {
            var text = Encoding.UTF8.GetBytes(list());
            context.Response.ContentType = "application/json; charset=utf-8";
            context.Response.ContentLength = text.Length;
            return context.Response.Body.WriteAsync(text).AsTask();
        }
        return Task.CompletedTask;
    }

    private bool IsSigned(IQueryCollection query)
    {
        var signed = $"{query["account"]}{query["channel"]}{query["time"]}{signingKey}";
        return query["sign"] == Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(signed)));
    }

    /// <summary>Leaves the signals alone, which must end the whole program and not the web server in it.</summary>
    private sealed class ProgramLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancellationToken) => Task.CompletedTask;

        public Task StopAsync(CancellationToken cancellationToken) => Task.CompletedTask;
    }
}
