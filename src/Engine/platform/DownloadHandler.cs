namespace Quorvex;

/// <summary>Takes an answer's body piece by piece, off the main thread, in a buffer of the caller.</summary>
public abstract class DownloadHandler(byte[] buffer)
{
    internal byte[] Buffer => buffer;

    /// <summary>Comes first; 0 when the server does not say.</summary>
    public virtual void ReceiveContentLength(long length) { }

    /// <summary>The next bytes stand at the start of the buffer. False aborts the request, which then reports an error.</summary>
    public abstract bool ReceiveData(byte[] data, int length);

    /// <summary>The whole body has come.</summary>
    public virtual void CompleteContent() { }
}
