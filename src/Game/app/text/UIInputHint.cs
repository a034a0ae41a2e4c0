namespace Quorvex.Game;

/// <summary>Shows a text of the game in the empty field on its node.</summary>
public sealed class UIInputHint : UILocalizationText
{
    protected override void Refresh()
    {
        if (StringID != 0)
            Node.Get<TextInput>()!.Hint = QXLocalization.Get(StringID);
    }
}
