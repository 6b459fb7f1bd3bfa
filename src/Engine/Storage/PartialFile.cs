using System.Globalization;
using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// A file that is downloaded in several attempts. A second file next to it holds the address, the server's version of the
/// content, and its full length: if all are unchanged, the download continues, otherwise it starts again.
/// </summary>
internal sealed class PartialFile
{
    private readonly string path;
    private readonly string url;
    private readonly RangeConditionHeaderValue? version;

    /// <summary>The only sign of another version if the server sends neither tag nor date; empty if it is unknown.</summary>
    private readonly string fullLength = "";

    public PartialFile(string path, string url)
    {
        (this.path, this.url) = (path, url);
        if (!File.Exists(path) || !File.Exists(NotePath)) return;
        if (File.ReadAllLines(NotePath) is not [var address, var known, var full] || address != url) return;
        if (known.Length > 0 && !RangeConditionHeaderValue.TryParse(known, out version)) return;
        (Length, fullLength) = (new FileInfo(path).Length, full);
    }

    /// <summary>The number of existing bytes that are kept.</summary>
    public long Length { get; private set; }

    private string NotePath => NoteOf(path);

    public static string NoteOf(string path) => path + ".source";

    public void RequestRest(HttpRequestMessage request)
    {
        if (Length == 0) return;
        request.Headers.Range = new RangeHeaderValue(Length, null);
        request.Headers.IfRange = version;
    }

    /// <summary>
    /// Whether the file is complete. If a requested range is beyond the end of a file with another length, it isn't the same
    /// file.
    /// </summary>
    public bool IsWhole(HttpResponseMessage response)
    {
        if (Length == 0 || response.StatusCode != HttpStatusCode.RequestedRangeNotSatisfiable) return false;
        if (response.Content.Headers.ContentRange?.Length == Length && IsSameVersion(response)) return true;
        File.Delete(NotePath);
        return false;
    }

    /// <summary>Opens the file at the position for the answer's content.</summary>
    public FileStream Open(HttpResponseMessage response)
    {
        if (response.StatusCode != HttpStatusCode.PartialContent)
        {
            Length = 0;
        }
        else if (response.Content.Headers.ContentRange?.From != Length || !IsSameVersion(response))
        {
            File.Delete(NotePath);
            throw new IOException("The server sent another part than it was asked for.");
        }
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        var file = new FileStream(path, FileMode.OpenOrCreate, FileAccess.Write, FileShare.None, bufferSize: 0);
        file.SetLength(Length);
        file.Position = Length;
        if (Length == 0) WriteNote(response);
        return file;
    }

    private static string VersionOf(HttpResponseMessage response) =>
        response.Headers.ETag?.ToString() ?? response.Content.Headers.LastModified?.ToString("r") ?? "";

    private bool IsSameVersion(HttpResponseMessage response)
    {
        var (now, full) = (VersionOf(response), response.Content.Headers.ContentRange?.Length);
        return (now.Length == 0 || now == version?.ToString())
            && (full is null || fullLength.Length == 0 || fullLength == TextOf(full));
    }

    private static string TextOf(long? length) => length?.ToString(CultureInfo.InvariantCulture) ?? "";

    /// <summary>Nothing is kept for a weak tag, which is also valid for slightly different files.</summary>
    private void WriteNote(HttpResponseMessage response)
    {
        if (response.Headers.ETag is { IsWeak: true }) File.Delete(NotePath);
        else SafeFile.Write(NotePath, Encoding.UTF8.GetBytes(
            $"{url}\n{VersionOf(response)}\n{TextOf(response.Content.Headers.ContentLength)}\n"));
    }
}
