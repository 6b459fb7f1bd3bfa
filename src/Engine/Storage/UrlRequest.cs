using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// Reads an http, ftp or file address, or a plain path, into memory or into a file. It runs in the background and must be polled;
/// it is never done in the frame in which it starts.
/// </summary>
public sealed class UrlRequest : IRequest, IDisposable
{
    private const long MostInMemory = 256 << 20;
    private const long MostInFile = 8L << 30;

    private static readonly HttpClient Http =
        new(new HttpClientHandler { Proxy = new SystemProxy() }) { Timeout = Timeout.InfiniteTimeSpan };

    private static readonly MediaTypeHeaderValue FormType = new("application/x-www-form-urlencoded");

    private readonly CancellationTokenSource cancel = new();
    private readonly int startFrame = Clock.FrameCount;
    private readonly Task<byte[]> task;
    private readonly bool keepsConnection = true;
    private readonly long sizeLimit;
    private long received;
    private long expected;
    private long kept;

    /// <summary>
    /// Sends a POST request if there is a body, otherwise GET. The limits are for the time without data, the size of the answer,
    /// and the total time.
    /// </summary>
    public UrlRequest(
        string url, byte[]? body = null, float silenceLimit = 30, bool keepsConnection = true,
        long sizeLimit = MostInMemory, float? timeLimit = null)
    {
        Url = url;
        this.sizeLimit = sizeLimit;
        this.keepsConnection = keepsConnection;
        if (timeLimit is { } seconds) cancel.CancelAfter(TimeSpan.FromSeconds(seconds));
        task = Task.Run(() => Fetch(body, TimeSpan.FromSeconds(silenceLimit)));
    }

    /// <summary>
    /// Downloads an http address into a file, and continues an earlier attempt if address and version are unchanged. The file is
    /// in use until the request is done, even after `Dispose`.
    /// </summary>
    public UrlRequest(string url, string intoFile, float silenceLimit = 30)
    {
        Url = url;
        sizeLimit = MostInFile;
        task = Task.Run(() => Fetch(null, TimeSpan.FromSeconds(silenceLimit), new PartialFile(intoFile, url)));
    }

    public string Url { get; }

    public bool IsDone => task.IsCompleted && Clock.FrameCount != startFrame;

    /// <summary>0 to 1; it stays 0 if the server doesn't send the size.</summary>
    public float Progress => IsDone ? 1
        : Interlocked.Read(ref expected) is > 0 and var all ? (float)(KeptBytes + ReceivedBytes) / (KeptBytes + all) : 0;

    public long ReceivedBytes => Interlocked.Read(ref received);

    /// <summary>The number of bytes from earlier attempts.</summary>
    public long KeptBytes => Interlocked.Read(ref kept);

    /// <summary>Null if the request has succeeded or isn't done.</summary>
    public Exception? Failure => !IsDone ? null
        : task.IsCanceled ? new TimeoutException("The server did not answer in time.")
        : task.Exception?.InnerException;

    public string? Error => Failure?.Message;

    /// <summary>Empty before the request is done, after a failure, and for a download into a file.</summary>
    public byte[] Bytes => IsDone && task.IsCompletedSuccessfully ? task.Result : [];

    public string Text => Encoding.UTF8.GetString(WithoutMark(Bytes));

    /// <summary>Deletes a downloaded file, if it exists, and the data with which its download could continue.</summary>
    public static void Forget(string intoFile)
    {
        // Deleting a missing file fails if its folder is missing, too.
        foreach (var path in (ReadOnlySpan<string>)[PartialFile.NoteOf(intoFile), intoFile])
            if (File.Exists(path)) File.Delete(path);
    }

    /// <summary>Stops the request.</summary>
    public void Dispose() => cancel.Cancel();

    /// <summary>The path in a file address, or a plain path, unchanged; null for other addresses.</summary>
    public static string? ToPath(string url)
    {
        if (!url.StartsWith("file://", StringComparison.OrdinalIgnoreCase)) return url.Contains("://") ? null : url;
        // "file:///c:/x" stands for "c:/x".
        return url[7..] is ['/', _, ':', '/', ..] path ? path[1..] : url[7..];
    }

    private static ReadOnlySpan<byte> WithoutMark(ReadOnlySpan<byte> text) => text.StartsWith("\uFEFF"u8) ? text[3..] : text;

    private async Task<byte[]> Fetch(byte[]? body, TimeSpan silenceLimit, PartialFile? file = null)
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
            request.Content = new ByteArrayContent(body) { Headers = { ContentType = FormType } };
        if (!keepsConnection) request.Headers.ConnectionClose = true;
        file?.RequestRest(request);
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
        // Servers may send less than the requested rest; the next attempt continues behind it.
        if (response.StatusCode == HttpStatusCode.PartialContent
            && response.Content.Headers.ContentRange?.Length is { } whole && whole != content.Length)
            throw new IOException($"The server sent a part that ends after {content.Length} of {whole} bytes.");
        return content is MemoryStream memory ? memory.ToArray() : [];
    }

    /// <summary>
    /// The address may contain name and password. This class of the runtime is obsolete, but the only one for FTP.
    /// </summary>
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

    /// <summary>Reads the answer; every block of data restarts the time limit.</summary>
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

    /// <summary>Removes the data that was received so far, which is useless.</summary>
    private InvalidDataException TooLong(Stream content)
    {
        content.SetLength(0);
        return new InvalidDataException($"The server sends more than {sizeLimit} bytes.");
    }
}
