namespace Quorvex.Battle;

/// <summary>
/// Walks the state of a battle. Every state class hands over, in its one Visit method, each field that a later frame can
/// read. The hash and the dump are two visitors of the same walk, so neither can miss what the other sees.
/// </summary>
public interface IStateVisitor
{
    void Value(string name, int value);
    void Value(string name, string? value);

    /// <summary>Opens an object or a list entry; the names up to <see cref="End"/> belong to it.</summary>
    void Begin(string name, int index = 0);
    void End();
}

/// <summary>The other kinds of fields, told by the ones above.</summary>
public static class StateFields
{
    extension<V>(ref V v) where V : struct, IStateVisitor
    {
        public void Value(string name, bool value) => v.Value(name, value ? 1 : 0);
        public void Value(string name, float value) => v.Value(name, BitConverter.SingleToInt32Bits(value));
        public void Value(string name, FInt32 value) => v.Value(name, value.RawValue);
        public void Value(string name, Byte2 value) => v.Value(name, value.x << 8 | value.y);
        public void Value(string name, QXBattlePlayerID value) => v.Value(name, value.Index);

        public void Value(string name, FVector3 value)
        {
            v.Value(name, value.x.RawValue);
            v.Value(name, value.y.RawValue);
            v.Value(name, value.z.RawValue);
        }

        /// <summary>A stored reference, as rules read it: a removed unit counts as none.</summary>
        public void Value(string name, KSQuorvexAI? unit) => v.Value(name, Live(unit)?.SID ?? -1);

        public void Values(string name, IReadOnlyList<KSQuorvexAI> units)
        {
            v.Value(name, units.Count);
            for (var i = 0; i < units.Count; i++)
                v.Value(name, units[i]);
        }

        public void Values(string name, List<FVector3> points)
        {
            v.Value(name, points.Count);
            for (var i = 0; i < points.Count; i++)
                v.Value(name, points[i]);
        }

        public void Values(string name, ReadOnlySpan<int> values)
        {
            for (var i = 0; i < values.Length; i++)
                v.Value(name, values[i]);
        }
    }
}
