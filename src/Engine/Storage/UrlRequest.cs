using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// Fetches an http or file address, or a plain path. It runs beside the main thread and is polled;
/// it never completes in the frame that starts it.
/// </summary>
public sealed class UrlRequest : IRequest, IDisposable
{
    private static readonly HttpClient Http = new() { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource cancel = new();
    private readonly int startFrame = Clock.FrameCount;
    private readonly Task<byte[]> task;
    private long received;
    private long expected;

    /// <summary>With a body it posts, else it gets. The time-out limits how long the server may stay silent.</summary>
    public UrlRequest(string url, byte[]? body = null, string bodyType = "application/x-www-form-urlencoded", float silenceLimit = 30)
    {
        Url = url;
        task = Task.Run(() => Fetch(body, bodyType, TimeSpan.FromSeconds(silenceLimit)));
    }

    public string Url { get; }

    public bool IsDone => task.IsCompleted && Clock.FrameCount != startFrame;

    /// <summary>0 to 1; stays 0 when the server does not say how much is to come.</summary>
    public float Progress => IsDone ? 1 : expected > 0 ? (float)Interlocked.Read(ref received) / expected : 0;

    public long ReceivedBytes => Interlocked.Read(ref received);

    /// <summary>Null when all went well, and before it is done.</summary>
    public string? Error => !IsDone ? null
        : task.IsCanceled ? "The server did not answer in time."
        : task.Exception?.InnerException?.Message;

    /// <summary>Empty before it is done and after a failure.</summary>
    public byte[] Bytes => IsDone && task.IsCompletedSuccessfully ? task.Result : [];

    public string Text => Encoding.UTF8.GetString(WithoutMark(Bytes));

    /// <summary>Gives up what is still under way.</summary>
    public void Dispose() => cancel.Cancel();

    /// <summary>The path that a file address or a plain path names; null for other addresses.</summary>
    public static string? ToPath(string url)
    {
        if (url.StartsWith("file://", StringComparison.OrdinalIgnoreCase)) return Uri.UnescapeDataString(url[7..]);
        return url.Contains("://") ? null : url;
    }

    private static ReadOnlySpan<byte> WithoutMark(ReadOnlySpan<byte> text) => text.StartsWith("\uFEFF"u8) ? text[3..] : text;

    private async Task<byte[]> Fetch(byte[]? body, string bodyType, TimeSpan silenceLimit)
    {
        if (ToPath(Url) is { } path)
        {
            var file = await File.ReadAllBytesAsync(path, cancel.Token);
            Interlocked.Exchange(ref received, file.Length);
            return file;
        }
        using var limit = CancellationTokenSource.CreateLinkedTokenSource(cancel.Token);
        limit.CancelAfter(silenceLimit);
        using var request = new HttpRequestMessage(body is null ? HttpMethod.Get : HttpMethod.Post, Url);
        if (body is not null)
            request.Content = new ByteArrayContent(body) { Headers = { ContentType = MediaTypeHeaderValue.Parse(bodyType) } };
        using var response = await Http.SendAsync(request, HttpCompletionOption.ResponseHeadersRead, limit.Token);
        response.EnsureSuccessStatusCode();
        expected = response.Content.Headers.ContentLength ?? 0;
        await using var stream = await response.Content.ReadAsStreamAsync(limit.Token);
        var content = new MemoryStream((int)Math.Clamp(expected, 0, 64 << 20));
        var chunk = new byte[64 * 1024];
        int count;
        while ((count = await stream.ReadAsync(chunk, limit.Token)) > 0)
        {
            content.Write(chunk, 0, count);
            Interlocked.Add(ref received, count);
            limit.CancelAfter(silenceLimit);
        }
        return content.ToArray();
    }
}
