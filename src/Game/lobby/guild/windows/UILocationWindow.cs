namespace Quorvex.Game;

/// <summary>Chooses the region that a guild calls its home.</summary>
[Window("LOCATION_WINDOW")]
public sealed class UILocationWindow : UIAnimatedWindow
{
    [Slot] private Node _Root;
    [Slot] private Button _ItemObject;

    /// <summary>Its number and name.</summary>
    public Signal<(int id, string name)> OnValueChanged { get; } = new();

    public void OnGUIClose()
    {
        OnValueChanged.Clear();
        Close();
    }

    protected override void OnStart()
    {
        foreach (var region in CoreObjectProxyManager.Instance.getStaticCoreObjects<AutoGen.GuildLocation>())
        {
            var (id, name) = (region.SerialNumber, region.NameID is [var text, ..] ? QXLocalization.Get(text.ID) : "");
            var item = _ItemObject.Instantiate(_Root);
            item.Node.Child("Name")!.Get<Label>()!.Text = name;
            item.Node.Name = name;
            item.Click.Add(() =>
            {
                OnValueChanged.Raise((id, name));
                OnGUIClose();
            });
        }
    }
}
