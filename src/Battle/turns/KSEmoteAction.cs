namespace Quorvex.Battle;

/// <summary>A player shows an emote. Its id is an index plus a class.</summary>
public static class KSEmoteAction
{
    public enum EmoteClass { Emoji = 0, Text = 256, SubscribedEmoji = 512 }

    public static KSLSAction Create(QXBattlePlayerID playerId, int index, EmoteClass emoteClass) =>
        new() { ActionType = KSLSAction.Emote, PlayerID = playerId, Caster = (short)(index + (int)emoteClass) };

    public static int IndexOfEmote(int caster) => caster & 0xFF;
    public static EmoteClass KlassOfEmote(int caster) => (EmoteClass)(caster & 0xFF00);

    internal static void Do(BattleSim sim, KSLSAction action) => sim.View.Emote(action.PlayerID.Index, action.Caster);
}
