namespace Quorvex.Game;

/// <summary>A card that can be asked for.</summary>
public sealed class UICardBackPackCard : Component
{
    [Slot] private GoodsPicture m_Picture;
    [Slot] private Label m_CountText;
    [Slot] private Image m_CountBar;

    private UICardBackPack window = null!;

    public AutoGen.CardEntity Entity { get; private set; } = null!;

    public void Assign(AutoGen.CardEntity entity, UICardBackPack window)
    {
        (Entity, this.window) = (entity, window);
        m_Picture.Show(new CoreID(AutoGen.Card.Category, entity.Template));
        var next = AutoGen.Card.Resolve(entity.Template)!.LookupNextNum(entity.Lv);
        m_CountText.Text = next is null ? Text.Of($"{entity.Count:N0}") : Text.Of($"{entity.Count:N0}/{next.Number:N0}");
        m_CountBar.Fill = next is null ? 1 : Math.Min(1, (float)entity.Count / next.Number);
    }

    public void OnPointerClick() => window.FocusObject.Focus = this;
}
