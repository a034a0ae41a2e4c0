namespace Quorvex.Game;

/// <summary>A language that can be chosen.</summary>
public sealed class UILanguageOption : Component
{
    /// <summary>The column of the texts.</summary>
    [Slot] public string m_Key = "";
    [Slot] public Toggle m_Toggle;
    [Slot] public Label m_Text;
}
