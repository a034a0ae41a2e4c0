namespace Quorvex;

public sealed class KSMailContent : IWireRecord
{
    public List<MailContent> Contents = [];

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.Lax(ref Contents);
    }
}

public sealed class MailContent : IWireRecord
{
    public ulong MailID;

    /// <summary>Unix seconds.</summary>
    public uint Timestamp;
    public string Title = "";
    public string Message = "";
    public KSMailAttachment Attachments = new();
    public EMailType Type;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref MailID);
        io.F(ref Timestamp);
        io.F(ref Title);
        io.F(ref Message);
        io.F(ref Attachments);
        io.F(ref Type);
    }
}

public sealed class KSMailAttachment : IWireRecord
{
    public List<MailAttachment> Attachment = [];

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.Lax(ref Attachment);
    }
}

public struct MailAttachment : IWireRecord
{
    public CoreID CID;
    public int Number;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref CID);
        io.F(ref Number);
    }
}
