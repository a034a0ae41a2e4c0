namespace Quorvex.Game;

/// <summary>
/// Writes a download into a file as it comes. What an earlier try has left there is continued, if the server sends just the
/// rest; anything but a file is refused.
/// </summary>
internal sealed class DownloadHandlerStream : DownloadHandler, IDisposable
{
    private const int Whole = 200, Rest = 206;

    private readonly string path;
    private readonly long begun;
    private FileStream? file;
    private long received;

    /// <param name="isAnew">What is there stays only until the whole file begins to come.</param>
    public DownloadHandlerStream(string address, string path, byte[] buffer, bool isAnew) : base(buffer)
    {
        this.path = path;
        begun = !isAnew && File.Exists(path) ? new FileInfo(path).Length : 0;
        Request = new("GET", address) { Download = this };
        if (begun > 0)
            Request.Headers["Range"] = $"bytes={begun}-";
    }

    public HttpRequest Request { get; }

    /// <summary>The server has answered, but with neither the rest of what is there nor the whole file.</summary>
    public bool IsRestRefused => begun > 0 && Request.Status != 0 && file is null;

    /// <summary>Bytes so far; while it stands still, nothing comes.</summary>
    public long Received => Interlocked.Read(ref received);

    public override void ReceiveContentLength(long length)
    {
        var isRest = Request.Status == Rest && begun > 0 && Request.Header("Content-Range")?.StartsWith($"bytes {begun}-", StringComparison.Ordinal) == true;
        if (isRest || Request.Status == Whole)
            file = new(path, isRest ? FileMode.Append : FileMode.Create);
    }

    public override bool ReceiveData(byte[] data, int length)
    {
        file?.Write(data, 0, length);
        Interlocked.Add(ref received, length);
        return file is not null;
    }

    /// <summary>The manifest that names the file must not reach the disk before it.</summary>
    public override void CompleteContent() => file?.Flush(flushToDisk: true);

    /// <summary>After this the file can be read.</summary>
    public void Dispose()
    {
        Request.Dispose();
        file?.Dispose();
    }
}
