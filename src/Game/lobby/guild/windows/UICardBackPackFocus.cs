namespace Quorvex.Game;

/// <summary>Lifts the chosen card out of its row: tells about it, or asks for it.</summary>
public sealed class UICardBackPackFocus : Component
{
    private const float ScrollTime = 0.15f, Margin = 40;

    [Slot] private Button _Button1, _Button2;
    [Slot] private UiNode _Frame, _Root;
    [Slot] private GoodsPicture m_Picture;
    [Slot] private ScrollView m_ScrollView;

    private UICardBackPackCard? _Focus;

    public UICardBackPackCard? Focus
    {
        get => _Focus;
        set
        {
            if (_Focus == value)
                return;
            _Focus = value;
            Refresh();
        }
    }

    public void ResetData() => Focus = null;

    protected override void OnCreate()
    {
        _Button1.Click.Add(OnClickButton1);
        _Button2.Click.Add(OnClickButton2);
    }

    private void Refresh()
    {
        Node.Active = _Focus is not null;
        if (_Focus is null)
            return;
        m_Picture.Show(new CoreID(AutoGen.Card.Category, _Focus.Entity.Template));
        ((UiNode)Node).Position = new(KSGameTools.GetRelativePosition((UiNode)_Focus.Node, _Root), 0);
        m_ScrollView.Show(_Frame, new(0, Margin), ScrollTime);
    }

    private void OnClickButton1()
    {
        if (_Focus is { } card && UICard.Find(card.Entity.Template) is { } view)
            UILobby.Instance?.ShowCardInfo(view, showBottomToolbar: false);
        Focus = null;
    }

    private void OnClickButton2()
    {
        if (_Focus is { } card && UILobby.Instance?.GuildDonateRequest(card.Entity.SerialNumber) == true)
            UIWindowManager.FindWindow<UICardBackPack>()?.OnGUIClose();
    }
}
