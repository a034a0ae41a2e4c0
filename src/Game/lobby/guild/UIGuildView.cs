namespace Quorvex.Game;

/// <summary>A guild in a list. A tap opens it.</summary>
public sealed class UIGuildView : Component
{
    [Slot] private UIGuildMark _Mark;
    [Slot] private Label _Name, _Person, _Trophies;

    public int ID { get; private set; }

    public void Assign(AutoGen.GuildView gView)
    {
        ID = gView.GuildID;
        _Mark.Assign(gView.IconBackground, gView.Icon);
        (_Name.Text, _Trophies.Text, _Person.Text) = (gView.Name, Text.Of($"{gView.Trophy:N0}"), $"{gView.MemCount}/{gView.MemLimit}");
    }

    public void OnGUIClick()
    {
        if (ID != 0)
            UILobby.Instance?.ShowGuildActivityWindow(ID);
    }
}
