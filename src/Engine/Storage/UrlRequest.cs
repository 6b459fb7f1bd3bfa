using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// Fetches an http, ftp or file address, or a plain path, into memory or into a file. It runs beside the main thread and is
/// polled; it never completes in the frame that starts it.
/// </summary>
public sealed class UrlRequest : IRequest, IDisposable
{
    private const long MostInMemory = 16 << 20;
    private const long MostInFile = 8L << 30;

    private static readonly HttpClient Http = new() { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource cancel = new();
    private readonly int startFrame = Clock.FrameCount;
    private readonly Task<byte[]> task;
    private readonly bool keepsConnection = true;
    private readonly long sizeLimit;
    private long received;
    private long expected;
    private long kept;

    /// <summary>
    /// With a body it posts, else it gets. The limits say how long the server may stay silent, how much it may send, and how long
    /// the whole answer may take.
    /// </summary>
    public UrlRequest(
        string url, byte[]? body = null, string bodyType = "application/x-www-form-urlencoded", float silenceLimit = 30,
        bool keepsConnection = true, long sizeLimit = MostInMemory, float? timeLimit = null)
    {
        Url = url;
        this.sizeLimit = sizeLimit;
        this.keepsConnection = keepsConnection;
        if (timeLimit is { } seconds) cancel.CancelAfter(TimeSpan.FromSeconds(seconds));
        task = Task.Run(() => Fetch(body, bodyType, TimeSpan.FromSeconds(silenceLimit)));
    }

    /// <summary>
    /// Fetches an http address into a file and goes on where an earlier try ended, as long as address and version are the same.
    /// The file is taken until the request is done, also when it was disposed.
    /// </summary>
    public UrlRequest(string url, string intoFile, float silenceLimit = 30)
    {
        Url = url;
        sizeLimit = MostInFile;
        task = Task.Run(() => Fetch(null, "", TimeSpan.FromSeconds(silenceLimit), new PartialFile(intoFile, url)));
    }

    public string Url { get; }

    public bool IsDone => task.IsCompleted && Clock.FrameCount != startFrame;

    /// <summary>0 to 1; stays 0 when the server does not say how much is to come.</summary>
    public float Progress => IsDone ? 1
        : Interlocked.Read(ref expected) is > 0 and var all ? (float)(KeptBytes + ReceivedBytes) / (KeptBytes + all) : 0;

    public long ReceivedBytes => Interlocked.Read(ref received);

    /// <summary>How much of the file an earlier try had brought.</summary>
    public long KeptBytes => Interlocked.Read(ref kept);

    /// <summary>Null when all went well, and before it is done.</summary>
    public Exception? Failure => !IsDone ? null
        : task.IsCanceled ? new TimeoutException("The server did not answer in time.")
        : task.Exception?.InnerException;

    public string? Error => Failure?.Message;

    /// <summary>Empty before it is done, after a failure, and when a file took them.</summary>
    public byte[] Bytes => IsDone && task.IsCompletedSuccessfully ? task.Result : [];

    public string Text => Encoding.UTF8.GetString(WithoutMark(Bytes));

    /// <summary>Deletes a file that a request has fetched, and what is kept to go on with it.</summary>
    public static void Forget(string intoFile)
    {
        File.Delete(PartialFile.NoteOf(intoFile));
        File.Delete(intoFile);
    }

    /// <summary>Gives up what is still under way.</summary>
    public void Dispose() => cancel.Cancel();

    /// <summary>The path that a file address or a plain path names, as it stands; null for other addresses.</summary>
    public static string? ToPath(string url)
    {
        if (!url.StartsWith("file://", StringComparison.OrdinalIgnoreCase)) return url.Contains("://") ? null : url;
        // "file:///c:/x" is "c:/x".
        return url[7..] is ['/', _, ':', '/', ..] path ? path[1..] : url[7..];
    }

    private static ReadOnlySpan<byte> WithoutMark(ReadOnlySpan<byte> text) => text.StartsWith("\uFEFF"u8) ? text[3..] : text;

    private async Task<byte[]> Fetch(byte[]? body, string bodyType, TimeSpan silenceLimit, PartialFile? file = null)
    {
        if (file is null && ToPath(Url) is { } path)
        {
            var bytes = await File.ReadAllBytesAsync(path, cancel.Token);
            Interlocked.Exchange(ref received, bytes.Length);
            return bytes;
        }
        if (file is null && Url.StartsWith("ftp://", StringComparison.OrdinalIgnoreCase)) return await FetchByFtp(silenceLimit);
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel.Token);
        limit.CancelAfter(silenceLimit);
        using var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, Url);
        if (body is not null)
            request.Content = new ByteArrayContent(body) { Headers = { ContentType = MediaTypeHeaderValue.Parse(bodyType) } };
        if (!keepsConnection) request.Headers.ConnectionClose = true;
        file?.AskForRest(request);
        using var response = await Http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, limit.Token);
        if (file is not null && file.IsWhole(response))
        {
            Interlocked.Exchange(ref kept, file.Length);
            return [];
        }
        response.EnsureSuccessStatusCode();
        var length = response.Content.Headers.ContentLength ?? 0;
        await using Stream content = file is null ? new MemoryStream((int)Math.Clamp(length, 0, 64 << 20)) : file.Open(response);
        Interlocked.Exchange(ref kept, file?.Length ?? 0);
        Interlocked.Exchange(ref expected, length);
        if (length > sizeLimit) throw TooLong(content);
        await using var stream = await response.Content.ReadAsStreamAsync(limit.Token);
        await Receive(stream, content, limit, silenceLimit);
        return content is MemoryStream memory ? memory.ToArray() : [];
    }

    /// <summary>Name and password may stand in the address. Nothing else in the runtime speaks this protocol.</summary>
    private async Task<byte[]> FetchByFtp(TimeSpan silenceLimit)
    {
#pragma warning disable SYSLIB0014
        var request = (FtpWebRequest)WebRequest.Create(Url);
#pragma warning restore SYSLIB0014
        request.KeepAlive = false;
        request.ReadWriteTimeout = (int)silenceLimit.TotalMilliseconds;
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel.Token);
        limit.CancelAfter(silenceLimit);
        using var stop = limit.Token.Register(request.Abort);
        using var response = await request.GetResponseAsync().WaitAsync(limit.Token);
        await using var stream = response.GetResponseStream();
        var content = new MemoryStream();
        await Receive(stream, content, limit, silenceLimit);
        return content.ToArray();
    }

    /// <summary>Every chunk gives the server as much time again.</summary>
    private async Task Receive(Stream stream, Stream content, CancellationTokenSource limit, TimeSpan silenceLimit)
    {
        var chunk = new byte[64 * 1024];
        int count;
        while ((count = await stream.ReadAsync(chunk, limit.Token)) > 0)
        {
            if (content.Length + count > sizeLimit) throw TooLong(content);
            content.Write(chunk, 0, count);
            Interlocked.Add(ref received, count);
            limit.CancelAfter(silenceLimit);
        }
    }

    /// <summary>What came so far is no part of anything either.</summary>
    private InvalidDataException TooLong(Stream content)
    {
        content.SetLength(0);
        return new InvalidDataException($"The server sends more than {sizeLimit} bytes.");
    }
}
