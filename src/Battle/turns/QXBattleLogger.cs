namespace Quorvex.Battle;

/// <summary>Writes a battle's lines to a writer, for developers who look into one.</summary>
public sealed class QXBattleLogger(TextWriter to) : IBattleLog
{
    public void Write(string line) => to.WriteLine(line);
}
