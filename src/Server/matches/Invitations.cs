using AutoGen;

namespace Quorvex.Server;

/// <summary>
/// Matches for which one player asks another. Nobody is in two invitations, and each ends with the connection of either side.
/// A player who has only been asked is free to do something else: that is a no.
/// Simulated players answer after a while, and now and then one of them asks for another go.
/// </summary>
internal sealed class Invitations(MatchHost host)
{
    /// <summary>For people, who need as long at any pace.</summary>
    private const int Patience = 60_000;

    private const int BeginWait = 1500, QuickestAnswer = 2000, SlowestAnswer = 5000;
    private const int RevengeWait = 20_000, RevengePatience = 30_000, RevengeTrophies = 100, Day = 86_400;
    private const string LastRevenge = "Revenge";

    private readonly List<Invitation> open = [];
    private readonly Dictionary<Player, long> revenges = [];

    /// <summary>When something happens by itself.</summary>
    public long Due => Math.Min(
        open.Count == 0 ? long.MaxValue : open.Min(invitation => invitation.Due),
        revenges.Count == 0 ? long.MaxValue : revenges.Values.Min());

    /// <summary>Whether the player has something better to do than to be asked.</summary>
    public bool IsBusy(Player player) => IsEngaged(player) || Of(player) is not null;

    /// <summary>Whether he waits for a match, or plays one.</summary>
    public bool IsEngaged(Player player) =>
        host.Queue.Has(player) || host.With(player) is not null || (Of(player) is { } invitation && (invitation.IsAccepted || invitation.Host == player));

    /// <summary>Asks the guest, and waits for a while, also for one who is not here.</summary>
    /// <param name="isThere">Simulated players who are not never answer.</param>
    public void Invite(Player from, Player guest, EGameType type, bool isThere)
    {
        var invitation = new Invitation(from, guest, type);
        open.Add(invitation);
        if (guest.IsSimulated && isThere)
            Plan(invitation, Random.Shared.Next(QuickestAnswer, SlowestAnswer), Random.Shared.Next(4) > 0 ? Accept : Decline);
        else
        {
            Plan(invitation, Patience * host.Pace, Withdraw);
            Ask(invitation);
        }
    }

    /// <summary>Asks again whoever comes into the lobby. False when nobody waits for him.</summary>
    public bool Remind(Player player)
    {
        // The opponent of the last match may have a wish of his own.
        if (player.Account.Trophy >= RevengeTrophies) revenges[player] = host.Now + RevengeWait;
        if (open.Find(invitation => invitation.Guest == player && !invitation.IsAccepted) is not { } waiting) return false;
        if (!waiting.Host.IsSimulated) Plan(waiting, Patience * host.Pace, Withdraw);
        Ask(waiting);
        return true;
    }

    /// <summary>Two have agreed in a room of their guild.</summary>
    public void Agree(Player one, Player other, EGameType type)
    {
        Decline(one);
        Decline(other);
        var invitation = new Invitation(one, other, type) { IsAccepted = true };
        open.Add(invitation);
        Plan(invitation, BeginWait, Begin);
    }

    /// <summary>The guest says yes. False when nobody has asked him.</summary>
    public bool Accept(Player guest) => End(invitation => invitation.Guest == guest && !invitation.IsAccepted, Accept);

    /// <summary>The guest says no.</summary>
    public bool Decline(Player guest) => End(invitation => invitation.Guest == guest && !invitation.IsAccepted, Decline);

    /// <summary>The host thinks better of it.</summary>
    public bool Withdraw(Player from) => End(invitation => invitation.Host == from && !invitation.IsAccepted, Withdraw);

    /// <summary>One of the two no longer waits for the match that both have agreed on.</summary>
    public void Desert(Player player)
    {
        if (Of(player) is not { } invitation) return;
        open.Remove(invitation);
        Refuse(invitation.Other(player), ErrorCode.ERROR_MATCH_INVITE_NOT_FOUND);
    }

    /// <summary>The player's connection has gone.</summary>
    public void Leave(Player player)
    {
        revenges.Remove(player);
        if (Of(player) is not { } invitation) return;
        if (invitation.IsAccepted) Desert(player);
        else Withdraw(invitation);
    }

    public void Work()
    {
        foreach (var invitation in open.ToArray())
            if (invitation.Due <= host.Now && open.Contains(invitation))
            {
                invitation.Due = long.MaxValue;
                invitation.Then(invitation);
            }
        foreach (var (player, due) in revenges.ToArray())
            if (due <= host.Now) AskForRevenge(player);
    }

    private Invitation? Of(Player player) => open.Find(invitation => invitation.Host == player || invitation.Guest == player);

    private static bool IsHere(Player player) => player.IsSimulated || player.Sessions.Count > 0;

    private bool End(Predicate<Invitation> which, Action<Invitation> how)
    {
        if (open.Find(which) is not { } found) return false;
        how(found);
        return true;
    }

    private void Plan(Invitation invitation, int after, Action<Invitation> then) => (invitation.Due, invitation.Then) = (host.Now + after, then);

    private void Accept(Invitation invitation)
    {
        invitation.IsAccepted = true;
        Tell(invitation, session => Down.NetMatchInvitedAck.Send(session.Net, ErrorCode.SUCCEED, invitation.Type));
        Plan(invitation, BeginWait, Begin);
    }

    private void Decline(Invitation invitation)
    {
        open.Remove(invitation);
        Tell(invitation, static session => Down.NetMatchInvitedCancelAck.Send(session.Net, ErrorCode.SUCCEED));
    }

    private void Withdraw(Invitation invitation)
    {
        open.Remove(invitation);
        Tell(invitation, static session => Down.NetMatchInviteCancelAck.Send(session.Net, ErrorCode.SUCCEED));
    }

    /// <summary>Both wait for a call, so one comes in any case.</summary>
    private void Begin(Invitation invitation)
    {
        open.Remove(invitation);
        Player[] both = [invitation.Host, invitation.Guest];
        if (Array.TrueForAll(both, player => Entrant.DeckOf(player) is not null && host.Of(player) is null && IsHere(player)))
        {
            host.Begin((MatchType)(int)invitation.Type, invitation.Host, invitation.Guest);
            return;
        }
        foreach (var player in both)
            Refuse(player, ErrorCode.ERROR_INVALID_DECK_NOT_ENOUGH_CARD);
    }

    private void AskForRevenge(Player player)
    {
        revenges.Remove(player);
        var yesterday = Lookups.UnixNow - Day;
        if (IsBusy(player) || !IsHere(player) || Memo.Read<long>(player, LastRevenge) > yesterday || host.Records.LastRival(player, yesterday) is not { } rival
            || !rival.IsSimulated || IsBusy(rival)) return;
        Memo.Write(host.World, player, LastRevenge, Lookups.UnixNow);
        var invitation = new Invitation(rival, player, EGameType.NonMatchGame);
        open.Add(invitation);
        Plan(invitation, RevengePatience, Withdraw);
        Ask(invitation);
    }

    private static void Ask(Invitation invitation)
    {
        var (from, deck) = (invitation.Host, Entrant.DeckOf(invitation.Host));
        foreach (var session in invitation.Guest.Sessions)
            Down.NetMatchInviteNotifyAck.Send(
                session.Net, ErrorCode.SUCCEED, invitation.Type, from.ID, from.Account.PlayerName, EAccountStatus.Online, deck?.Race ?? 0,
                [.. from.Held<CardEntity>(deck?.CardList).Select(card => card.Template)]);
    }

    private static void Tell(Invitation invitation, Action<Session> say)
    {
        foreach (var session in invitation.Host.Sessions.Concat(invitation.Guest.Sessions))
            say(session);
    }

    /// <summary>Ends the wait for a match that does not come about.</summary>
    private static void Refuse(Player player, ErrorCode code)
    {
        foreach (var session in player.Sessions)
            Down.NetMatchedAck.Send(session.Net, new("", 0, ResponseCode: code));
    }

    private sealed class Invitation(Player host, Player guest, EGameType type)
    {
        public Player Host => host;
        public Player Guest => guest;
        public EGameType Type => type;
        public bool IsAccepted { get; set; }

        /// <summary>What happens by itself, and when.</summary>
        public long Due { get; set; } = long.MaxValue;
        public Action<Invitation> Then { get; set; } = static _ => { };

        public Player Other(Player player) => player == host ? guest : host;
    }
}
