using System.Globalization;

namespace Quorvex.Game;

/// <summary>Compares a value of the account, the preferences or the game's configuration.</summary>
public sealed class GuideTriggerCore : GuideTrigger
{
    public enum CoreSourceType { Account, Preferences, Schedule, GameConfig }

    public enum CoreCondition { HasKey, Equals, NotEquals, Contains, NotContains, LargeEquals, Large, LessEquals, Less }

    public enum CoreValueType { String, Number, Integer }

    public CoreSourceType Source;
    public CoreCondition Condition;
    public CoreValueType ValueType;

    /// <summary>The name of a field, or of a preference.</summary>
    public string Key = "";

    /// <summary>What it is compared with.</summary>
    public string Value = "";

    public override bool TestTriggered()
    {
        var value = Source switch
        {
            CoreSourceType.Account => QXClient.Account?.getAttribute(Key) ?? CoreValue.Null,
            CoreSourceType.GameConfig => KSGameConfigDataCenter.GConfig.getAttribute(Key),
            CoreSourceType.Schedule => ReadPreference(GuideTaskSchedule.kPrefix + Key),
            _ => ReadPreference(Key),
        };
        return ValueType switch
        {
            CoreValueType.Number => CheckNumber(value),
            CoreValueType.Integer => CheckInteger(value),
            _ => CheckString(value),
        };
    }

    private CoreValue ReadPreference(string key) => !Prefs.Has(key) ? CoreValue.Null : ValueType switch
    {
        CoreValueType.Integer => Prefs.Get(key, 0),
        CoreValueType.Number => (double)Prefs.Get(key, 0f),
        _ => Prefs.Get(key),
    };

    /// <summary>What is no text is never equal, and contains nothing.</summary>
    private bool CheckString(CoreValue value)
    {
        var text = value.type == CoreValue.Type.String ? value.ToString() : null;
        return Condition switch
        {
            CoreCondition.HasKey => !value.isNull,
            CoreCondition.Equals => text == Value,
            CoreCondition.NotEquals => text != Value,
            CoreCondition.Contains => text?.Contains(Value, StringComparison.Ordinal) == true,
            CoreCondition.NotContains => text?.Contains(Value, StringComparison.Ordinal) != true,
            _ => false,
        };
    }

    private bool CheckNumber(CoreValue value) => value.type is CoreValue.Type.Int or CoreValue.Type.UInt or CoreValue.Type.Real
        && double.TryParse(Value, CultureInfo.InvariantCulture, out var other) && Compare(value.ToReal(), other);

    private bool CheckInteger(CoreValue value) => value.type is CoreValue.Type.Int or CoreValue.Type.UInt
        && int.TryParse(Value, CultureInfo.InvariantCulture, out var other) && Compare(value.ToReal(), other);

    private bool Compare(double value, double other) => Condition switch
    {
        CoreCondition.Equals => value == other,
        CoreCondition.NotEquals => value != other,
        CoreCondition.LargeEquals => value >= other,
        CoreCondition.Large => value > other,
        CoreCondition.LessEquals => value <= other,
        CoreCondition.Less => value < other,
        _ => false,
    };
}
