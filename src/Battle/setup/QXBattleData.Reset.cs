using System.Globalization;

namespace Quorvex.Battle;

public partial class QXBattleData
{
    private static readonly int[] DummyCards =
        [100210100, 100210200, 100210300, 100210400, 100210500, 100220100, 100220200, 100230100];

    /// <summary>An offline battle against a dummy of that race.</summary>
    public void ResetSingle(BattleContent content, int seed, QXNetPlayerData localPlayer, KSGlobalEnum.RACE_TYPE opponentRace)
    {
        Reset(Mode.Single, 2, seed);
        Fill(Players[0], localPlayer, content);
        Fill(Players[1], new() { Name = "AI", Level = 1, Race = opponentRace, Deck = [.. DummyCards.Select(id => new QXNetCardData(id, 1, false))] }, content);
        ResetDeckMap(content, Random);
    }

    /// <summary>Puts another opponent into an offline battle and deals anew from the same seed, as a replay will.</summary>
    public void ReplaceOpponent(BattleContent content, QXNetPlayerData opponent)
    {
        Fill(Players[1], opponent, content);
        Random = new(Random.seed);
        ResetDeckMap(content, Random);
    }

    /// <summary>A battle of the tutorial: decks as the opponent records have them, dealt without dice.</summary>
    /// <param name="localPlayer">Plays where the script names nobody for seat 0.</param>
    /// <param name="localize">Gives the text of an id, for the names.</param>
    public void BuildTraining(
        BattleContent content, TrainingPlayers training, QXNetPlayerData localPlayer, Func<int, string> localize)
    {
        Reset(Mode.Training, training.Is2v2 ? QXBattlePlayerID.MaxPlayers : 2, 0);
        GenerationSpeed = new(training.GenerationSpeed);
        if (training.PlayerID == 0) Fill(Players[0], localPlayer, content);
        Virtual(0, training.PlayerID);
        NpcTrainingAI = Virtual(1, training.NpcID);
        FriendTrainingAI = training.Is2v2 ? Virtual(2, training.FriendID) : null;
        NpcFriendTrainingAI = training.Is2v2 ? Virtual(3, training.NpcFriendID) : null;
        ResetDeckMap(content, null);

        AutoGen.TrainingAI? Virtual(int seat, int id)
        {
            var record = content.TrainingAIs.FirstOrDefault(ai => ai.SerialNumber == id);
            if (record is not null) GenerateVirtualPlayer(content, record, localize(int.Parse(record.Name, CultureInfo.InvariantCulture)), Players[seat]);
            return record;
        }
    }

    /// <summary>A match or a replay, from what the server or the record says of it.</summary>
    /// <param name="playMode"><see cref="Mode.Multiple"/> or <see cref="Mode.Replay"/>.</param>
    public void Reset(
        BattleContent content, Mode playMode, int playerCount, int matchId, MatchType matchType, int randomSeed,
        QXNetPlayerDataPack players, QXBattlePlayerID view)
    {
        if (playerCount is not (2 or QXBattlePlayerID.MaxPlayers) || players.Players.Count < playerCount)
            throw new InvalidDataException($"a match of {playerCount} players with {players.Players.Count} of them");
        var attribute = PlayAttribute;
        Reset(playMode, playerCount, randomSeed);
        if (playMode == Mode.Multiple) PlayAttribute = attribute;
        (MatchID, MatchType, MainID) = (matchId, matchType, view);
        for (var seat = 0; seat < playerCount; seat++)
        {
            Fill(Players[seat], players.Players[seat], content);
            if (playMode == Mode.Multiple) Players[seat].AccountID = players.Players[seat].AccID;
        }
        ResetDeckMap(content, Random);
    }

    /// <summary>The replay of a record; its turns go to the turn manager.</summary>
    public void Reset(BattleContent content, GameRecord record, QXBattlePlayerID view) =>
        Reset(content, Mode.Replay, record.PlayerCount, record.MatchID, record.MatchType, record.RandomSeed, record.Players, view);

    /// <summary>The match with its turns so far. Battles of the tutorial deal without dice, so no record gives them again.</summary>
    public GameRecord ToRecord(List<KSLSActionList> turns) => new()
    {
        PlayerCount = PlayerCount,
        MatchID = MatchID,
        MatchType = MatchType,
        RandomSeed = Random.seed,
        Players = new() { Players = [.. Players.Take(PlayerCount).Select(player => player.Entry)] },
        Turns = turns,
    };

    /// <summary>Gives a seat a player made from an opponent record.</summary>
    public static void GenerateVirtualPlayer(BattleContent content, AutoGen.TrainingAI record, string name, Player player) =>
        Fill(player, VirtualPlayer(record, name), content);

    /// <summary>The player of an opponent record, as records of matches hold players.</summary>
    public static QXNetPlayerData VirtualPlayer(AutoGen.TrainingAI record, string name) => new()
    {
        Name = name,
        Level = record.AIPlayerLevel,
        Race = (KSGlobalEnum.RACE_TYPE)record.Race,
        Deck =
        [
            .. new QXNetCardData[]
            {
                new(record.Card1, record.Card1Level, record.SK1Eanble != 0), new(record.Card2, record.Card2Level, record.SK2Eanble != 0),
                new(record.Card3, record.Card3Level, record.SK3Eanble != 0), new(record.Card4, record.Card4Level, record.SK4Eanble != 0),
                new(record.Card5, record.Card5Level, record.SK5Eanble != 0), new(record.Card6, record.Card6Level, record.SK6Eanble != 0),
                new(record.Card7, record.Card7Level, record.SK7Eanble != 0), new(record.Card8, record.Card8Level, record.SK8Eanble != 0),
            }.Where(card => card.ID != 0),
        ],
    };

    /// <summary>Takes the player's data into his seat. Cards that the content lacks are left out.</summary>
    public static void Fill(Player player, QXNetPlayerData from, BattleContent content)
    {
        player.Entry = from;
        player.DeckCards = [.. from.Deck.Select(card => Card.Create(content, card.ID, card.Level, card.SP)).OfType<Card>()];
    }

    private void Reset(Mode mode, int playerCount, int seed)
    {
        (PlayMode, PlayAttribute) = (mode, Attribute.None);
        (MatchID, MatchType, MainID) = (0, MatchType.Unknown, default);
        PlayerCount = (byte)playerCount;
        for (var seat = 0; seat < playerCount; seat++)
            Players[seat] = new(new(seat));
        Goals.AsSpan().Clear();
        (FriendTrainingAI, NpcTrainingAI, NpcFriendTrainingAI) = (null, null, null);
        (Random, GenerationSpeed) = (new(seed), FInt32.One);
        ClearResults();
    }

    /// <summary>Forgets what a derived class keeps of the battle before.</summary>
    protected virtual void ClearResults() { }
}

/// <summary>Who plays in a battle of the tutorial, by opponent records; 0 for none.</summary>
/// <param name="GenerationSpeed">See <see cref="QXBattleData.GenerationSpeed"/>.</param>
public sealed record TrainingPlayers(int PlayerID, int NpcID, int FriendID, int NpcFriendID, float GenerationSpeed)
{
    public bool Is2v2 => FriendID != 0 && NpcFriendID != 0;
}
