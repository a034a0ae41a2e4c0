namespace Quorvex.Game;

/// <summary>A text with places for constants and for tuning values of the game.</summary>
public sealed class UILocalizationFormatText : UILocalizationText
{
    [Slot] private Parameter[] m_Parameters = [];

    public enum ParameterType { GameConfig, Const }

    public sealed class Parameter
    {
        public ParameterType Type;

        /// <summary>The constant itself, or a field of the game's configuration.</summary>
        public string Key = "";
    }

    protected override void Refresh()
    {
        var format = QXLocalization.Get(StringID);
        SetText(m_Parameters.Length == 0 ? format : Text.Format(format, Array.ConvertAll<Parameter, object?>(m_Parameters, Value)));
    }

    private static object Value(Parameter parameter) => parameter.Type == ParameterType.Const
        ? parameter.Key
        : KSGameConfigDataCenter.GConfig.getAttribute(parameter.Key).ToString();
}
