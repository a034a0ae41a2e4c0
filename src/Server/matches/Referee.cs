using Quorvex.Battle;

namespace Quorvex.Server;

/// <summary>
/// Plays a match along from its first turn on, and lets only such actions into it as the game's own hand allows. So no client is
/// believed, and whoever takes part has the same battle.
/// </summary>
internal sealed class Referee : IBattleLog
{
    private readonly PlayableCells[][] cells; // by seat and rule
    private readonly int[,] besidePlays; // by seat and kind
    private bool isRefusing;

    /// <param name="record">The match so far.</param>
    public Referee(BattleContent content, Battle.GameRecord record)
    {
        var data = new QXBattleData();
        data.Reset(content, record, default);
        Sim = new(content, data, this);
        besidePlays = new int[record.PlayerCount, Limits.BesidePlays.Length];
        cells =
        [
            .. Enumerable.Range(0, record.PlayerCount).Select(seat => Enumerable.Range(0, (int)KSGlobalEnum.CARD_DEPLOY_RULE.MAX)
                .Select(rule => new PlayableCells(Sim, new(seat), (KSGlobalEnum.CARD_DEPLOY_RULE)rule)).ToArray()),
        ];
        Sim.PlaceCores();
        Sim.Begin();
        foreach (var turn in record.Turns.TakeWhile(_ => Sim.State != State.FINISH))
        {
            BeginTurn();
            for (var i = 0; i < turn.Count; i++)
                Run(turn[i]);
            Sim.PlayTurn(KSLSActionList.Empty);
        }
    }

    public BattleSim Sim { get; }

    /// <summary>Looks where cards may go now.</summary>
    public void BeginTurn()
    {
        foreach (var rules in cells)
            foreach (var zone in rules)
                zone.Turn();
    }

    /// <summary>
    /// Runs an action, and gives the form in which clients get it; none when it is left out. A play that is not allowed goes to them
    /// with a card that does not exist: that gives the player his card back.
    /// </summary>
    public KSLSAction? Admit(KSLSAction own)
    {
        var action = IsPlay(own) && !IsAllowed(own) ? Refuse(own) : own;
        if (action is not { } admitted || (!IsAllowedPlay(admitted) && besidePlays[own.PlayerID.Index, KindOf(admitted)] >= Limits.BesidePlays[KindOf(admitted)])) return null;
        Run(admitted);
        return admitted;
    }

    /// <summary>What a refused play makes the battle report is no news.</summary>
    void IBattleLog.Write(string line)
    {
        if (!isRefusing) Log.Warning(line);
    }

    private void Run(KSLSAction action)
    {
        var isAllowedPlay = IsAllowedPlay(action);
        if (!isAllowedPlay) besidePlays[action.PlayerID.Index, KindOf(action)]++;
        isRefusing = IsPlay(action) && !isAllowedPlay;
        Sim.RunTurn(new([action]));
        isRefusing = false;
    }

    /// <summary>By its place in <see cref="Limits.BesidePlays"/>.</summary>
    private static int KindOf(KSLSAction action) => action.ActionType switch
    {
        KSLSAction.CardShowDeployHint => 0,
        KSLSAction.SelectCard => 1,
        KSLSAction.Emote => 2,
        _ => 3,
    };

    private static bool IsPlay(KSLSAction action) => action.ActionType is KSLSAction.CardDeploy or KSLSAction.CardCast or KSLSAction.RaceCast;

    /// <summary>By the form in which clients get it.</summary>
    private bool IsAllowedPlay(KSLSAction action) => IsPlay(action) && (!action.HasCard || CardOf(action) is not null);

    private QXBattleData.Card? CardOf(KSLSAction action) => Sim.Data.GetCardWithAction(action.PlayerID.Index, action.CasterCard);

    /// <summary>The other side of a card that has none. A deck without such a card cannot be answered.</summary>
    private KSLSAction? Refuse(KSLSAction play)
    {
        var deck = Sim.Data.Players[play.PlayerID.Index].DeckCards;
        for (byte i = 0; i < deck.Count; i++)
            if (deck[i].SPCard is null) return play with { HasCard = true, CasterCard = new(SP: true, i) };
        return null;
    }

    /// <summary>The same that <see cref="PlayerControl"/> allows.</summary>
    private bool IsAllowed(KSLSAction play)
    {
        var (seat, card) = (play.PlayerID.Index, CardOf(play));
        var hand = Sim.Cards.GetPlayerCards(seat);
        if (play.ActionType == KSLSAction.RaceCast) return hand is { RaceCard: { IsReady: true } race, AmbushCard: null } && Sim.Data.Players[seat].Race switch
        {
            KSGlobalEnum.RACE_TYPE.HUMAN => play.HasCard && card is not null && hand.HandCards.Contains(card) && CanPay(seat, card),
            KSGlobalEnum.RACE_TYPE.DEVIL => !play.HasCard && IsOpen(play, race.Card, null),
            _ => !play.HasCard,
        };
        if (card is null || hand[play.CardIndex] != card || !CanPay(seat, card)) return false;
        return card.Def.Type == KSGlobalEnum.CARD_TYPE.COMMON_SKILL
            ? play.ActionType == KSLSAction.CardCast && Sim.Grid.Contains(play.GridIndex.x, play.GridIndex.y)
            : play.ActionType == KSLSAction.CardDeploy && IsOpen(play, card, Sim.Content.Unit(card.Def.CallID));
    }

    /// <summary>A card that has become dearer on its way costs what it did.</summary>
    private bool CanPay(int seat, QXBattleData.Card card) => Sim.Crystals.CurrCost(seat) >= Math.Min(card.Cost, card.OriginalCost);

    private bool IsOpen(KSLSAction play, QXBattleData.Card card, UnitDef? unit) =>
        cells[play.PlayerID.Index][(int)card.Def.DeployRule].Hold(unit?.Template.Grid, play.GridIndex);
}

/// <summary>Takes what the content reports to the server's log.</summary>
internal sealed class BattleErrors : IBattleLog
{
    public static BattleErrors Instance { get; } = new();

    public void Write(string line) => Log.Warning(line);
}
