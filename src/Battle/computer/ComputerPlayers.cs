using System.Globalization;

namespace Quorvex.Battle;

/// <summary>Finds out who the computer plays, and how well, where humans are missing.</summary>
public static class ComputerPlayers
{
    /// <summary>
    /// Makes the opponent of an offline battle one of those for the human's level, and tells how it plays. Where there is none
    /// for its race, it stays who it is.
    /// </summary>
    /// <param name="localize">Gives the text of an id, for the name.</param>
    /// <param name="choice">Dice that are not the battle's.</param>
    public static NpcSettings RebuildNPCPlayer(
        BattleContent content, QXBattleData data, Func<int, string> localize, KSRandom choice)
    {
        var (level, race) = (data.Players[0].Level, data.Players[1].Race);
        var nearest = content.TrainingAIs.Where(ai => ai.Race == (int)race && ai.PlayerLevel <= level)
            .GroupBy(ai => ai.PlayerLevel).MaxBy(group => group.Key)?.ToArray();
        if (nearest is null)
        {
            Log.Error($"[RebuildNPCPlayer] Cannt found Training AI Data. PlayerLevel[{level}] NPCRace[{race}]");
            return NpcSettings.Default;
        }
        var chosen = choice.NextItem(nearest);
        var player = QXBattleData.VirtualPlayer(chosen, localize(int.Parse(chosen.Name, CultureInfo.InvariantCulture)));
        for (var i = 0; i < player.Deck.Count; i++)
        {
            var card = player.Deck[i];
            if (content.Card(card.ID) is null) Log.Error($"RebuildNPCPlayer Race [{race}] Card ID [{card.ID}] Error");
            player.Deck[i] = card with { Level = Math.Max(card.Level, 1) };
        }
        data.ReplaceOpponent(content, player);
        return NpcSettings.Of(chosen);
    }

    /// <summary>The computer players of a battle, in the order in which they work. Make its controls first.</summary>
    /// <param name="settings">How the opponent plays; those of the tutorial have their own.</param>
    public static List<QXNPCAI> SettingNPCAI(IReadOnlyList<PlayerControl> seats, NpcSettings settings, int seed)
    {
        var data = seats[0].Sim.Data;
        if (data is { IsTraining: true, Is2v2: true })
            return
            [
                Against(1, 0, data.NpcTrainingAI),
                Against(2, 3, data.FriendTrainingAI),
                Against(3, 2, data.NpcFriendTrainingAI),
            ];
        if (data.IsTraining) settings = NpcSettings.Of(data.NpcTrainingAI);
        return [new(seats, data.MainID.Opponent.Index, data.MainID.Index, settings, seed)];

        QXNPCAI Against(int own, int opponent, AutoGen.TrainingAI? record) =>
            new(seats, own, opponent, NpcSettings.Of(record), unchecked(seed + own));
    }
}
