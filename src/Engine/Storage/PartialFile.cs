using System.Net;
using System.Net.Http.Headers;
using System.Text;

namespace Engine;

/// <summary>
/// A file that comes in over several tries. A note beside it holds the address and the server's version of what is there:
/// only the same is gone on with, anything else begins anew.
/// </summary>
internal sealed class PartialFile
{
    private readonly string path;
    private readonly string url;
    private readonly RangeConditionHeaderValue? version;

    public PartialFile(string path, string url)
    {
        (this.path, this.url) = (path, url);
        if (!File.Exists(path) || !File.Exists(NotePath)) return;
        if (File.ReadAllLines(NotePath) is not [var address, var known] || address != url) return;
        if (known.Length > 0 && !RangeConditionHeaderValue.TryParse(known, out version)) return;
        Length = new FileInfo(path).Length;
    }

    /// <summary>How much of it is there and stays.</summary>
    public long Length { get; private set; }

    private string NotePath => NoteOf(path);

    public static string NoteOf(string path) => path + ".source";

    public void AskForRest(HttpRequestMessage request)
    {
        if (Length == 0) return;
        request.Headers.Range = new RangeHeaderValue(Length, null);
        request.Headers.IfRange = version;
    }

    /// <summary>
    /// Whether the server has nothing to add. A range beyond the end of a file of another length means that this is not it.
    /// </summary>
    public bool IsWhole(HttpResponseMessage response)
    {
        if (response.StatusCode != HttpStatusCode.RequestedRangeNotSatisfiable) return false;
        if (response.Content.Headers.ContentRange?.Length == Length && IsSameVersion(response)) return true;
        File.Delete(NotePath);
        return false;
    }

    /// <summary>The file, at the place where the answer's content belongs.</summary>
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

    private bool IsSameVersion(HttpResponseMessage response) =>
        VersionOf(response) is var now && (now.Length == 0 || now == version?.ToString());

    /// <summary>A weak tag also covers files that differ a little, so nothing is kept of these.</summary>
    private void WriteNote(HttpResponseMessage response)
    {
        if (response.Headers.ETag is { IsWeak: true }) File.Delete(NotePath);
        else SafeFile.Write(NotePath, Encoding.UTF8.GetBytes($"{url}\n{VersionOf(response)}\n"));
    }
}
