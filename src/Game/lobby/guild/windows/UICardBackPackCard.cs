namespace Quorvex.Game;

/// <summary>A card that can be asked for.</summary>
public sealed class UICardBackPackCard : Component
{
    [Slot] private GoodsPicture m_Picture;
    [Slot] private Label m_CountText;

    private UICardBackPack window = null!;

    public AutoGen.CardEntity Entity { get; private set; } = null!;

    public void Assign(AutoGen.CardEntity entity, UICardBackPack window)
    {
        (Entity, this.window) = (entity, window);
        m_Picture.Show(new CoreID(AutoGen.Card.Category, entity.Template));
        m_CountText.Text = AutoGen.Card.Resolve(entity.Template)!.LookupNextNum(entity.Lv) is { } step ? $"{entity.Count:N0}/{step.Number:N0}" : $"{entity.Count:N0}";
    }

    public void OnPointerClick() => window.FocusObject.Focus = this;
}
