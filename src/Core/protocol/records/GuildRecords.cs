namespace Quorvex;

public sealed class KSGuildView : IWireRecord
{
    public AutoGen.GuildView View = new();

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref View);
    }
}

/// <summary>A guild with its members.</summary>
public sealed class KSGuildDetailView : IWireRecord
{
    public List<AutoGen.GuildUserView> UsersView = [];
    public AutoGen.GuildDetailView DetailView = new();

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref UsersView);
        io.F(ref DetailView);
    }
}

/// <summary>Cards that a member gave to the player.</summary>
public sealed class KSGuildDonateInfo : IWireRecord
{
    /// <summary>The donor.</summary>
    public int AccID;
    public string Name = "";
    public int CardID;
    public int Number;

    public void Fields<IO>(ref IO io) where IO : IFields, allows ref struct
    {
        io.F(ref AccID);
        io.F(ref Name);
        io.F(ref CardID);
        io.F(ref Number);
    }
}
