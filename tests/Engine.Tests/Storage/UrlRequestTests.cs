using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Engine.Tests.Storage;

public sealed class UrlRequestTests : WorldTest
{
    [Fact]
    public async Task Files_come_from_an_FTP_server_with_name_and_password()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var serving = Task.Run(() => Serve(server, "patch"u8.ToArray()));
        var port = ((IPEndPoint)server.LocalEndpoint).Port;
        using var request = new UrlRequest($"ftp://tester:secret@127.0.0.1:{port}/Debug/list.txt");
        Assert.False(request.IsDone);
        StepUntilDone(request);
        Assert.Equal((null, "patch"), (request.Error, request.Text));
        Assert.Contains("PASS secret", await serving);
    }

    [Fact]
    public void A_download_fails_if_the_FTP_server_stops_sending()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var end = new ManualResetEventSlim();
        _ = Task.Run(() => Serve(server, "pat"u8.ToArray(), end.Wait));
        var port = ((IPEndPoint)server.LocalEndpoint).Port;
        using var request = new UrlRequest($"ftp://127.0.0.1:{port}/list.txt", silenceLimit: 0.3f);
        StepUntilDone(request);
        end.Set();
        Assert.NotNull(request.Failure);
    }

    [Fact]
    public void A_file_address_may_name_a_drive()
    {
        Assert.Equal("c:/game/list.txt", UrlRequest.ToPath("file:///c:/game/list.txt"));
        Assert.Equal("/game/list.txt", UrlRequest.ToPath("file:///game/list.txt"));
    }

    [Theory]
    [InlineData("Content-Length: 5", 5, null, "patch")]
    [InlineData("Content-Length: 500", 500, typeof(HttpIOException), "")]
    [InlineData("Content-Length: 5", 4, typeof(InvalidDataException), "")]
    [InlineData("Connection: close", 4, typeof(InvalidDataException), "")]
    public async Task An_answer_shorter_than_announced_or_longer_than_allowed_is_a_failure(
        string header, int limit, Type? failure, string text)
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var serving = Task.Run(() => Answer(server, "200 OK\r\n" + header));
        using var request = new UrlRequest($"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/", sizeLimit: limit);
        StepUntilDone(request);
        Assert.Equal((failure, text), (request.Failure?.GetType(), request.Text));
        await serving;
    }

    [Theory]
    [InlineData("416 Range Not Satisfiable\r\nContent-Range: bytes */0\r\nContent-Length: 0")]
    [InlineData("206 Partial Content\r\nContent-Range: bytes 0-4/9\r\nContent-Length: 5")]
    public async Task A_file_of_which_something_is_missing_is_a_failure(string header)
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var serving = Task.Run(() => Answer(server, header));
        var file = Path.Combine(Path.GetTempPath(), Path.GetRandomFileName());
        using var request = new UrlRequest($"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/", file);
        StepUntilDone(request);
        UrlRequest.Forget(file);
        Assert.NotNull(request.Failure);
        await serving;
    }

    [Fact]
    public async Task A_server_on_this_machine_is_asked_without_the_proxy()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var serving = Task.Run(() => Answer(server, "200 OK\r\nContent-Length: 5"));
        var proxyBefore = HttpClient.DefaultProxy;
        HttpClient.DefaultProxy = new WebProxy("http://127.0.0.1:1");
        using var request = new UrlRequest($"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/");
        StepUntilDone(request);
        HttpClient.DefaultProxy = proxyBefore;
        Assert.Equal((null, "patch"), (request.Error, request.Text));
        await serving;
    }

    [Fact]
    public async Task A_very_slow_answer_fails_at_the_time_limit()
    {
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var serving = Task.Run(async () =>
        {
            using var client = await server.AcceptTcpClientAsync();
            await client.GetStream().WriteAsync("HTTP/1.1 200 OK\r\n\r\n"u8.ToArray());
            while (true)
            {
                await client.GetStream().WriteAsync("a"u8.ToArray());
                await Task.Delay(10);
            }
        });
        using var request = new UrlRequest($"http://127.0.0.1:{((IPEndPoint)server.LocalEndpoint).Port}/", timeLimit: 0.3f);
        StepUntilDone(request);
        Assert.IsType<TimeoutException>(request.Failure);
        await Assert.ThrowsAnyAsync<IOException>(() => serving);
    }

    private static void StepUntilDone(UrlRequest request)
    {
        for (var i = 0; i < 2000 && !request.IsDone; i++)
        {
            StepFrames(1);
            Thread.Sleep(1);
        }
    }

    private static void Answer(TcpListener server, string header)
    {
        using var client = server.AcceptTcpClient();
        using var reader = new StreamReader(client.GetStream());
        while (reader.ReadLine() is { Length: > 0 }) { }
        client.GetStream().Write(Encoding.ASCII.GetBytes($"HTTP/1.1 {header}\r\n\r\npatch"));
    }

    /// <summary>Serves one download and returns the client's commands.</summary>
    private static List<string> Serve(TcpListener server, byte[] content, Action? beforeEnd = null)
    {
        using var client = server.AcceptTcpClient();
        using var reader = new StreamReader(client.GetStream());
        using var writer = new StreamWriter(client.GetStream()) { NewLine = "\r\n", AutoFlush = true };
        using var data = new TcpListener(IPAddress.Loopback, 0);
        data.Start();
        var port = ((IPEndPoint)data.LocalEndpoint).Port;
        var commands = new List<string>();
        writer.WriteLine("220 ready");
        while (reader.ReadLine() is { } line)
        {
            commands.Add(line);
            writer.WriteLine(line.Split(' ')[0] switch
            {
                "USER" => "331 and the password?",
                "PASS" => "230 welcome",
                "PWD" => "257 \"/\"",
                "CWD" => "250 there",
                "PASV" => $"227 Entering Passive Mode (127,0,0,1,{port >> 8},{port & 255})",
                "EPSV" => $"229 Entering Extended Passive Mode (|||{port}|)",
                "RETR" => "150 here it comes",
                "QUIT" => "221 bye",
                _ => "200 fine",
            });
            if (!line.StartsWith("RETR")) continue;
            using (var receiver = data.AcceptTcpClient())
            {
                receiver.GetStream().Write(content);
                beforeEnd?.Invoke();
            }
            writer.WriteLine("226 done");
        }
        return commands;
    }
}
