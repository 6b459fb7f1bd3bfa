/*
 * Builds a complete multipart/form-data body in memory: the file first, then the fields path and
 * repo, then the closing boundary. The public constructor makes the boundary and reads the file,
 * and the private one joins the bytes. Written completes when the body has been copied to the
 * request's stream.
 */
using System.Net;
using System.Net.Http.Headers;
using System.Text;

/// <summary>A form with a file and some texts, which reports when it has been sent.</summary>
internal sealed class UploadBody : ByteArrayContent
{
    private readonly TaskCompletionSource written = new();

    public UploadBody(string sourceFile, string targetPath, string repo) : this(
        "----" + Clock.UtcNow.ToLocalTime().Ticks.ToString("x"),
        Path.GetFileName(sourceFile), File.ReadAllBytes(sourceFile), targetPath, repo)
    { }

    /// <summary>
    /// The boundary comes in as a parameter because the body and the content type must carry the
    /// same one.
    /// </summary>
    private UploadBody(string boundary, string fileName, byte[] file, string targetPath, string repo) : base(
    [
        .. Encoding.ASCII.GetBytes(
            $"--{boundary}\r\nContent-Disposition: form-data; name=\"uploadfile\"; filename=\"{fileName}\"\r\n"
            + "Content-Type: application/octet-stream\r\n\r\n"),
        .. file,
        .. Encoding.ASCII.GetBytes(
            "\r\n" + Field(boundary, "path", targetPath) + Field(boundary, "repo", repo) + $"--{boundary}--\r\n"),
    ]) => Headers.ContentType = MediaTypeHeaderValue.Parse("multipart/form-data; boundary=" + boundary);

    public Task Written => written.Task;

    protected override async Task SerializeToStreamAsync(Stream stream, TransportContext? context)
    {
        await base.SerializeToStreamAsync(stream, context);
        // Not reached if the copying throws: Written then stays incomplete, so whoever waits for
        // it must watch the request too.
        written.TrySetResult();
    }

    private static string Field(string boundary, string name, string value) =>
        $"--{boundary}\r\nContent-Disposition: form-data; name=\"{name}\"\r\n\r\n{value}\r\n";
}
