/*
 * Serves a temporary folder through a WebServer and checks how it answers requests for part of a
 * file. The entity tag from a whole download is sent back with a range request, once unchanged and
 * once replaced by another tag. A last request tries to reach a file next to the served folder.
 */
using System.Net;
using System.Net.Http.Headers;
using SampleServer;

namespace Game.Tests.Net;

public sealed class WebServerTests
{
    [Fact]
    public async Task An_interrupted_download_is_continued_only_if_the_file_is_unchanged()
    {
        var folder = Directory.CreateTempSubdirectory().FullName;
        Directory.CreateDirectory(Path.Combine(folder, "patch"));
        // Lies beside "patch", the folder that is served, so no request may return it.
        await File.WriteAllTextAsync(Path.Combine(folder, "secret"), "secret");
        await File.WriteAllTextAsync(Path.Combine(folder, "patch", "a b.bin"), "0123456789");
        using var web = new WebServer(0, () => "", "", Path.Combine(folder, "patch"));
        using var client = new HttpClient(new HttpClientHandler { UseProxy = false })
        {
            BaseAddress = new Uri($"http://127.0.0.1:{web.Port}"),
        };

        var whole = await client.GetAsync("a%20b.bin");
        Assert.Equal((HttpStatusCode.PartialContent, "456789"), await Rest(whole.Headers.ETag!));
        Assert.Equal((HttpStatusCode.OK, "0123456789"), await Rest(new EntityTagHeaderValue("\"older\"")));
        // The escaped path decodes to "../secret".
        Assert.Equal(HttpStatusCode.NotFound, (await client.GetAsync("%2e%2e%2fsecret")).StatusCode);
        Directory.Delete(folder, recursive: true);

        async Task<(HttpStatusCode, string)> Rest(EntityTagHeaderValue tag)
        {
            using var request = new HttpRequestMessage(HttpMethod.Get, "a%20b.bin");
            // Asks for everything from byte 4 on: "456789" out of "0123456789".
            request.Headers.Range = new RangeHeaderValue(4, null);
            // If-Range makes the range conditional: a matching tag yields the rest with status
            // 206, any other the whole file with 200.
            request.Headers.IfRange = new RangeConditionHeaderValue(tag);
            var answer = await client.SendAsync(request);
            return (answer.StatusCode, await answer.Content.ReadAsStringAsync());
        }
    }
}
