using Quorvex.Battle;
using MatchType = Quorvex.MatchType;

namespace Server.Tests;

/// <summary>A player with the whole game, in an engine without a window.</summary>
public sealed class Gamer : IDisposable
{
    public Gamer(RunningServer server)
    {
        Client = new(server);
        QXModuleManager.Create();
        // By this another device finds the same player.
        (QXClient.mSocialtype, QXClient.mSocailid) = (SocialIDType.GooglePlayService, Client.Device);
        EnterLobby();
    }

    public Client Client { get; }

    /// <summary>Waits for the lobby, and logs in there.</summary>
    public void EnterLobby()
    {
        Client.Hurry(() => QXModuleManager.current is UILobby);
        Client.LogIn();
    }

    /// <summary>Finds a match, in which a computer plays the own seat.</summary>
    public QXBattle Play(MatchType type)
    {
        Client.Succeed(QXClient.MatchRequest(type));
        var (battle, own) = (EnterBattle(), QXBattle.Data.MainID);
        battle.Clock.Computers.Add(new(battle.Clock.Controls, own.Index, own.Opponent.Index, new(40, 100), 1));
        return battle;
    }

    public QXBattle EnterBattle()
    {
        Client.Hurry(() => QXBattle.Instance is { Sim.State: not State.WAIT_START });
        return QXBattle.Instance!;
    }

    public void Dispose() => Client.Dispose();
}
