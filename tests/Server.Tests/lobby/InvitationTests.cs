using AutoGen;
using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>Friendly battles between two players, one of them with the real lobby.</summary>
public sealed class InvitationTests(RunningServer server)
{
    private const string Window = "INVITE_WINDOW";

    /// <param name="trouble">What happens to the server's word that it has invited him.</param>
    [Theory]
    [InlineData(Wire.Kind.After)]
    [InlineData(Wire.Kind.Before)]
    [InlineData(Wire.Kind.Late)]
    public void Whoever_accepts_plays_against_his_host(Wire.Kind trouble)
    {
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port);
        using var guest = Listen(gamer, new Rival(server), out var asked);
        if (trouble != Wire.Kind.After) wire.Break(trouble, Wire.Way.ToClient);
        UILobby.Instance!.InviteMatch(EGameType.NonMatchGame, guest.Account);
        Until(gamer, guest, () => asked.Count > 0);
        if (trouble == Wire.Kind.Late) gamer.Client.Skip(QXClient.CONNECTION_TIMEOUT + 1);
        Until(gamer, guest, static () => IsShown);
        Assert.Equal(gamer.Client.Account.ID.ID, asked[^1]);
        Up.NetMatchInvited.Send(guest.Net, KSGameConfigDataCenter.GConfig.ABVersion);
        Until(gamer, guest, static () => Scene.Find("GEN_MATCH_WINDOW")?.GetAllBelow<Label>().Any(static label => label.Node.IsActive && label.Text == QXClient.MatchInviteInfo.PlayerName) == true);
        Until(gamer, guest, () => guest.Matched is not null && QXBattle.Instance is not null && Plays(guest.Account));
        Assert.Equal([gamer.Client.Account.ID.ID, guest.Account], QXBattleData.Instance.Players.Take(2).Select(player => player.AccountID));
        // Cards are equal in such a match, so cores have to be.
        var level = KSGameConfigDataCenter.GConfig.CompetitionLV(KSGlobalEnum.CARD_RARITY.COMMON);
        Assert.Equal([level, level], QXBattleData.Instance.Players.Take(2).Select(player => player.Level));
    }

    [Theory]
    [InlineData(EGameType.NonMatchGame)]
    [InlineData(EGameType.NormalGame2v2)]
    public void Whoever_is_invited_accepts_in_the_window(EGameType type)
    {
        using var gamer = new Gamer(server);
        using var host = Listen(gamer, new Rival(server), out _);
        Up.NetMatchInvite.Send(host.Net, KSGameConfigDataCenter.GConfig.ABVersion, type, gamer.Client.Account.ID.ID);
        Until(gamer, host, () => IsShown);
        gamer.Rest();
        gamer.Tap("Accept");
        Until(gamer, host, () => host.Matched is not null && QXBattle.Instance is not null && Plays(host.Account));
        Assert.True(Plays(gamer.Client.Account.ID.ID));
        Assert.Equal((MatchType)(int)type, QXBattleData.Instance.MatchType);
    }

    /// <summary>The room for a mate of the guild holds the lobby's slot, which the answer needs.</summary>
    [Fact]
    public void Whoever_waits_for_a_mate_can_accept_somebody_else()
    {
        using var gamer = new Gamer(server, device: Errand.Equip(server, static _ => { }));
        using var host = Listen(gamer, new Rival(server), out _);
        var everywhere = CoreObjectProxyManager.Instance.getStaticCoreObjects<GuildLocation>().First().SerialNumber;
        gamer.Client.Succeed(QXClient.CreateGuild($"Room {host.Account}", "GF_1", "GB_1", "", EGuildAllowWay.ManualAllow, 0, everywhere));
        Assert.True(UILobby.Instance!.GuildMatchInvite(EGameType.NonMatchGame));
        Until(gamer, host, static () => UIWindowManager.TopWindow is UIGuildFriendlyWindow { isShown: true } && UILobby.Instance is { IsAsking: false });
        Up.NetMatchInvite.Send(host.Net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NonMatchGame, gamer.Client.Account.ID.ID);
        Until(gamer, host, () => IsShown);
        gamer.Rest();
        gamer.Tap("Accept");
        Until(gamer, host, () => host.Matched is not null && QXBattle.Instance is not null && Plays(host.Account));
    }

    /// <summary>Without him his room has gone: he would wait for nobody.</summary>
    [Fact]
    public void Whoever_waits_for_a_mate_waits_on_after_a_lost_connection()
    {
        using var gamer = new Gamer(server, device: Errand.Equip(server, static _ => { }));
        using var mate = new GuildMate(server);
        var everywhere = CoreObjectProxyManager.Instance.getStaticCoreObjects<GuildLocation>().First().SerialNumber;
        gamer.Client.Succeed(QXClient.CreateGuild($"Room {mate.ID}", "GF_1", "GB_1", "", EGuildAllowWay.AutoAllow, 0, everywhere));
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(static net => Up.NetGuildJoin.Send(net, 0, UIGuild.GuildID)));
        Assert.True(UILobby.Instance!.GuildMatchInvite(EGameType.NonMatchGame));
        gamer.Client.Until(IsOpen);
        CNetworkManager.Disconnect();
        Assert.True(SpinWait.SpinUntil(() => !IsOpen(), Client.Patience));
        gamer.Client.Until(IsOpen);
        Assert.Equal(ErrorCode.SUCCEED, mate.Ask(net => Up.NetGuildMatchInviteJoin.Send(net, KSGameConfigDataCenter.GConfig.ABVersion, gamer.Client.Account.ID.ID)));
        gamer.Client.Until(() => QXBattle.Instance is not null && Plays(mate.ID));

        bool IsOpen()
        {
            Assert.Equal(ErrorCode.SUCCEED, mate.Poll());
            return mate.Chat.OfType<KSGuildChatCenter.CGuildMatchInvite>().Any();
        }
    }

    /// <summary>Whichever invitation comes first counts, and the other host hears that his guest is busy.</summary>
    [Fact]
    public void Two_who_invite_each_other_at_once_get_one_invitation()
    {
        using var gamer = new Gamer(server);
        using var rival = Listen(gamer, new Rival(server), out var asked);
        Up.NetMatchInvite.Send(rival.Net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NonMatchGame, gamer.Client.Account.ID.ID);
        UILobby.Instance!.InviteMatch(EGameType.NonMatchGame, rival.Account);
        Until(gamer, rival, () => IsShown);
        gamer.Rest();
        if (asked.Count == 0) gamer.Tap("Accept");
        else Up.NetMatchInvited.Send(rival.Net, KSGameConfigDataCenter.GConfig.ABVersion);
        Until(gamer, rival, () => rival.Matched is not null && QXBattle.Instance is not null);
    }

    [Fact]
    public void Whoever_is_only_asked_can_ask_somebody_else()
    {
        using var gamer = new Gamer(server);
        using Rival asking = Listen(gamer, new Rival(server), out _), friend = Listen(gamer, new Rival(server), out var asked), stranger = new(server);
        var isRefused = false;
        asking.Net.Receive(Down.NetMatchInvitedCancelAck, (ErrorCode _) => { isRefused = true; });
        Invite(stranger);
        Assert.False(IsShown);
        Invite(asking);
        Until(gamer, asking, () => IsShown);
        gamer.Client.Succeed(QXClient.MatchInvite(EGameType.NonMatchGame, friend.Account));
        Until(gamer, friend, () => asked.Count > 0);
        asking.Until(() => isRefused);

        void Invite(Rival rival)
        {
            Up.NetMatchInvite.Send(rival.Net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NonMatchGame, gamer.Client.Account.ID.ID);
            rival.Catch();
        }
    }

    [Fact]
    public void Both_hear_of_a_no()
    {
        using var gamer = new Gamer(server);
        using var rival = Listen(gamer, new Rival(server), out var asked);
        var answers = 0;
        rival.Net.Receive(Down.NetMatchInvitedCancelAck, (ErrorCode _) => { answers++; });
        UILobby.Instance!.InviteMatch(EGameType.NonMatchGame, rival.Account);
        Until(gamer, rival, () => asked.Count > 0);
        Up.NetMatchInvitedCancel.Send(rival.Net);

        // At once the other way round: the window asks, and closing it is a no.
        Up.NetMatchInvite.Send(rival.Net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NonMatchGame, gamer.Client.Account.ID.ID);
        Until(gamer, rival, () => IsShown && Scene.Find("Decline") is { IsActive: true });
        gamer.Rest();
        gamer.Tap("Decline");
        Until(gamer, rival, () => answers == 2 && !IsShown);
        gamer.Client.Until(() => UILobby.Instance.DoWork(Array.Empty<object>().GetEnumerator()));

        asked.Clear();
        UILobby.Instance.InviteMatch(EGameType.NonMatchGame, rival.Account);
        Until(gamer, rival, () => asked.Count > 0);
        Up.NetMatchInvitedCancel.Send(rival.Net);
        Until(gamer, rival, () => gamer.Text("Hints/Hint") == QXLocalization.Get(KSGlobalString.MATCH_WAIT_MATCHED_CANCEL));
    }

    [Fact]
    public void Whoever_turns_to_something_else_has_said_no_for_good()
    {
        using var gamer = new Gamer(server);
        using var rival = Listen(gamer, new Rival(server), out _);
        Up.NetMatchInvite.Send(rival.Net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NonMatchGame, gamer.Client.Account.ID.ID);
        Until(gamer, rival, () => IsShown);
        gamer.Open<UISettingWindow>(UILobby.Instance!.ShowSettingWindow).Close();
        Assert.False(IsShown);
        Assert.Equal(0, UIWindowManager.Count);
    }

    [Fact]
    public void Whoever_gives_up_or_goes_away_lets_the_other_go()
    {
        using var gamer = new Gamer(server);
        using (var rival = Listen(gamer, new Rival(server), out _))
        {
            foreach (var isTakenBack in (bool[])[true, false])
            {
                Up.NetMatchInvite.Send(rival.Net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NormalGame2v2, gamer.Client.Account.ID.ID);
                Until(gamer, rival, () => IsShown);
                if (!isTakenBack) continue;
                Up.NetMatchInviteCancel.Send(rival.Net);
                Until(gamer, rival, () => !IsShown);
            }
        }
        gamer.Client.Until(() => !IsShown);
        UILobby.Instance!.InviteMatch(EGameType.NonMatchGame, gamer.Client.Account.ID.ID);
        gamer.Client.Until(() => UILobby.Instance.DoWork(Array.Empty<object>().GetEnumerator()));
        Assert.False(IsShown);
    }

    /// <summary>The lobby mends its connection by itself, and then asks who has invited him.</summary>
    [Fact]
    public void What_a_lost_connection_ends_is_over_and_what_is_asked_meanwhile_is_not()
    {
        using var wire = new Wire(server.LobbyPort);
        using var gamer = new Gamer(server, wire.Port);
        using var friend = Listen(gamer, new Rival(server), out var asked);
        Up.NetMatchInvite.Send(friend.Net, KSGameConfigDataCenter.GConfig.ABVersion, EGameType.NonMatchGame, gamer.Client.Account.ID.ID);
        Until(gamer, friend, () => IsShown);
        // The first way back ends within the log-in. Nobody is there to tap an error away.
        wire.Break(Wire.Kind.Before, Wire.Way.ToClient, after: 1);
        CNetworkManager.Disconnect();
        Until(gamer, friend, () => !IsShown);

        wire.Break(Wire.Kind.Late, Wire.Way.ToClient);
        CNetworkManager.Disconnect();
        gamer.Client.Hurry(() => wire.IsHolding); // a second time he does not come back at once
        UILobby.Instance!.InviteMatch(EGameType.NonMatchGame, friend.Account);
        wire.Release();
        Until(gamer, friend, () => asked.Count > 0 && IsShown && !UILobby.Instance.IsAsking);
        Up.NetMatchInvited.Send(friend.Net, KSGameConfigDataCenter.GConfig.ABVersion);
        Until(gamer, friend, () => friend.Matched is not null && QXBattle.Instance is not null && Plays(friend.Account));
    }

    private static bool IsShown => UIWindowManager.FindWindow<UIInviteWindow>(Window) is { isShown: true };

    /// <summary>Only friends ask each other.</summary>
    private static Rival Listen(Gamer gamer, Rival rival, out List<int> asked)
    {
        Up.NetRecommendSet.Send(rival.Net, gamer.Client.Account.ID.ID, "");
        rival.Catch();
        var hosts = asked = [];
        rival.Net.Receive(Down.NetMatchInviteNotifyAck, (ErrorCode _, EGameType _, int host, string _, EAccountStatus _, int _, List<int> _) => hosts.Add(host));
        return rival;
    }

    private static void Until(Gamer gamer, Rival rival, Func<bool> condition) => gamer.Client.Until(() =>
    {
        rival.Work();
        return condition();
    });

    private static bool Plays(int account) => QXBattleData.Instance.Players.Any(player => player.AccountID == account);
}
