namespace Quorvex.Game;

/// <summary>Every text that is typed passes through here before its field shows it.</summary>
public sealed class QXInputFieldLocalizedFilter : Component
{
    public static string OnUpdateLabel(string text) => QXLocalization.FixDynamic(text);

    protected override void OnCreate() => Node.Get<TextInput>()?.Filter = OnUpdateLabel;
}
