using System.Globalization;

namespace Quorvex.Battle;

/// <summary>
/// The set-up of a battle and what comes of it: players, decks, dice and goals. Everybody who makes it from the same
/// input and then draws from its generator gets the same battle. The client derives its own from it.
/// </summary>
public partial class QXBattleData
{
    public enum Mode { Single, Multiple, Replay, Training }

    [Flags]
    public enum Attribute { None = 0, ConnectionResume = 1, Watch = 2, Double = 4 }

    public Mode PlayMode { get; set; }
    public Attribute PlayAttribute { get; set; }
    public int MatchID { get; set; }
    public MatchType MatchType { get; set; }

    /// <summary>The seat seen from here. No rule reads it.</summary>
    [View] public QXBattlePlayerID MainID { get; set; }
    public byte PlayerCount { get; set; } = 2;

    /// <summary>By seat; the first <see cref="PlayerCount"/> are used.</summary>
    public Player[] Players { get; } = [.. Enumerable.Range(0, QXBattlePlayerID.MaxPlayers).Select(seat => new Player(new(seat)))];

    /// <summary>The dice of this battle. The number and order of draws is part of what all clients share.</summary>
    public KSRandom Random { get; internal set; } = new(0);

    /// <summary>The opponent records of a training battle, for its computer players.</summary>
    [View] public AutoGen.TrainingAI? FriendTrainingAI { get; private set; }
    [View] public AutoGen.TrainingAI? NpcTrainingAI { get; private set; }
    [View] public AutoGen.TrainingAI? NpcFriendTrainingAI { get; private set; }

    /// <summary>By side.</summary>
    public int[] Goals { get; } = new int[2];
    public int MainGoal => Goals[MainID.Side];
    public int RivalGoal => Goals[MainID.Side ^ 1];

    /// <summary>A factor on the time that a crystal takes.</summary>
    public FInt32 GenerationSpeed { get; private set; } = FInt32.One;

    public bool IsWatch => PlayMode == Mode.Multiple && PlayAttribute.HasFlag(Attribute.Watch);
    public bool IsMatch => PlayMode == Mode.Multiple && !IsWatch;
    public bool IsReplay => PlayMode == Mode.Replay;
    public bool IsTraining => PlayMode == Mode.Training;
    public bool IsSingle => PlayMode is Mode.Single or Mode.Training;
    public bool IsProtectedMatch => IsMatch && MatchType == MatchType.ProtectedNormalGame;
    public bool IsLeagueMatch => IsMatch && MatchType == MatchType.LeagueGame;
    public bool IsAffectTrophy => IsMatch && MatchType is (MatchType.NormalGame or MatchType.ProtectedNormalGame);

    /// <summary>The match is under way already, or the tutorial has an opening of its own.</summary>
    public bool SkipOpening => IsTraining || (PlayMode == Mode.Multiple && (PlayAttribute & (Attribute.ConnectionResume | Attribute.Watch)) != 0);

    public int MainSide => MainID.Side;
    public int OppSide => MainID.Side ^ 1;
    public Player LocalPlayer => Players[MainID.Index];

    /// <summary>The first player of the other side.</summary>
    public Player OpponentPlayer => Players[OppSide];
    public bool Is2v2 => PlayerCount == QXBattlePlayerID.MaxPlayers;

    /// <summary>The ids of a text that lists them between spaces; -1 for an entry that is no number.</summary>
    public static int[] SplitID(string text) => Array.ConvertAll(
        text.Split(' ', StringSplitOptions.RemoveEmptyEntries),
        part => int.TryParse(part, NumberStyles.Integer, CultureInfo.InvariantCulture, out var id) ? id : -1);

    /// <summary>Rolls a chance in units of 1/10000. What is certain either way draws nothing.</summary>
    public bool NextProb(int prob) => prob > 0 && (prob >= 10000 || Random.Range(0, 10000) < prob);

    public void Shuffle<T>(IList<T> list)
    {
        for (var n = list.Count; n > 1;)
        {
            var k = Random.Next(n--);
            (list[k], list[n]) = (list[n], list[k]);
        }
    }

    internal void Visit<V>(ref V v) where V : struct, IStateVisitor
    {
        v.Values(nameof(Random), Random.Table);
        v.Value(nameof(Random), Random.Place);
        v.Value(nameof(Goals), Goals[0]);
        v.Value(nameof(Goals), Goals[1]);
        for (var seat = 0; seat < PlayerCount; seat++)
        {
            v.Begin(nameof(Players), seat);
            Players[seat].Visit(ref v);
            v.End();
        }
    }
}
