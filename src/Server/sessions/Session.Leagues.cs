using System.Text.Json;

namespace Quorvex.Server;

/// <summary>Leagues: to found one, to join it, and to take its prize.</summary>
public sealed partial class Session
{
    private const int MostGroups = 6;

    private Leagues Leagues => new(world);

    private void NetLeagueCreate(string title, string description, string groupNames, uint preparing, uint duration, uint scale, string password)
    {
        var book = new LeagueBook { Title = title, Host = Me.ID, Founded = Now, Scale = (int)scale };
        var isRight = title.Length <= Rules.LeagueMaxTitleLength && PublicText.IsDecentName(title) && scale < LeagueTable.Numbers(Rules.LeagueRegistrationFeeList).Count
            && TryChange(book, EditLeagueInfoFlag.Flag_Desc | EditLeagueInfoFlag.Flag_GroupNames | EditLeagueInfoFlag.Flag_PrepareTime
                | EditLeagueInfoFlag.Flag_Duration | EditLeagueInfoFlag.Flag_Password, description, groupNames, preparing, duration, password);
        if (Me.Account.LeagueID < 0 || Me.Account.HighestTrophy < Rules.EnableLeague) Refuse(ErrorCode.ERROR_NOT_QUALIFIED);
        else if (!isRight) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (Leagues.IsCrowded) Refuse(ErrorCode.ERROR_SERVICE_UNAVAILABLE);
        else if (!Rewards.TryPayDiamonds(LeagueTable.Choice(Rules.LeagueHostFeeList, book.Scale))) Refuse(ErrorCode.ERROR_SHORT_OF_RESOURCE);
        else
        {
            (Me.Account.LeagueID, Me.Account.LeagueSubGroup) = (Leagues.Found(book), -1);
            Down.NetLeagueCreateAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    private void NetLeagueQuery(string keyword, int number)
    {
        var found = number != 0 ? Leagues.Find(number) is { } league ? [league] : [] : keyword.Trim().Length > 0 ? Leagues.Called(keyword) : Leagues.Recommended(Me);
        Down.NetLeagueQueryAck.Send(Net, [.. found.Select(league => league.View(Me))], ErrorCode.SUCCEED, Sync());
    }

    private void NetLeaguePlayerQuery(int number, uint offset, uint count)
    {
        if (Leagues.Find(number) is not { } league)
        {
            Refuse(ErrorCode.ERROR_INVALID_PARAMS);
            return;
        }
        var page = league.Members.Select((member, place) => Views.Member(member.Player, number, member.Group, place + 1, member.Score))
            .Skip((int)Math.Min(offset, int.MaxValue)).Take((int)Math.Min(count, Rules.LeagueMaxParticipants));
        Down.NetLeaguePlayerQueryAck.Send(Net, [.. page.Select(view => new KSLeaguePlayerView { View = view })], ErrorCode.SUCCEED, Sync());
    }

    private void NetLeagueJoin(int number, uint group, string password)
    {
        var account = Me.Account;
        var (book, league) = (Leagues.Book(number), Leagues.Find(number));
        var isHost = book?.Host == Me.ID;
        if (account.LeagueID < 0 && (account.LeagueID != number || account.LeagueSubGroup >= 0)) Refuse(ErrorCode.ERROR_NOT_QUALIFIED);
        else if (account.HighestTrophy < Rules.EnableLeague) Refuse(ErrorCode.ERROR_NOT_QUALIFIED);
        else if (book is null || league is null || group >= book.Groups.Length) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (!isHost && book.Password != password) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (league.HasFinished || league.IsFull((int)group)) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (!isHost && !Rewards.TryPayGold(league.Fee)) Refuse(ErrorCode.ERROR_SHORT_OF_RESOURCE);
        else
        {
            book.People[Me.ID] = new() { Group = (int)group, Joined = Now };
            Leagues.Change(number, book);
            (account.LeagueID, account.LeagueSubGroup) = (number, (int)group);
            account.LeagueJoinCount++;
            Down.NetLeagueJoinAck.Send(Net, ErrorCode.SUCCEED, Sync());
        }
    }

    /// <param name="redeem">Else he only wants to know.</param>
    private void NetLeagueGetReward(bool redeem)
    {
        var (account, number) = (Me.Account, Me.Account.LeagueID);
        if (Leagues.Book(number) is not { } book || !book.People.TryGetValue(Me.ID, out var entry) || entry.IsPaid)
        {
            // It was forgotten, or has ended before its founder chose a group.
            if (number < 0 && Leagues.Find(number) is null or { HasFinished: true }) Leagues.Leave(account);
            Refuse(ErrorCode.ERROR_UNAUTHORIZED);
            return;
        }
        var league = Leagues.Find(number)!;
        var result = league.HasFinished ? league.Result(Me) : default;
        if (redeem && !league.HasFinished)
        {
            Refuse(ErrorCode.ERROR_OUT_OF_DATE);
            return;
        }
        if (redeem)
        {
            entry.IsPaid = true;
            Leagues.Change(number, book);
            var gold = result.Prize + result.GroupPrize;
            Rewards.Give(Goods.GoldID, gold);
            Leagues.Leave(account, gold);
        }
        Down.NetLeagueGetRewardAck.Send(Net, result.Rank, result.Prize, result.GroupPrize, ErrorCode.SUCCEED, Sync());
    }

    private void NetLeagueEditInfo(byte flags, string description, string groupNames, uint preparing, uint duration, string password)
    {
        var number = Me.Account.LeagueID;
        if (Leagues.Book(number) is not { } book || book.Host != Me.ID) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (book.Start <= Now) Refuse(ErrorCode.ERROR_OUT_OF_DATE);
        else if (!TryChange(book, (EditLeagueInfoFlag)flags, description, groupNames, preparing, duration, password)) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else
        {
            Leagues.Change(number, book);
            Down.NetLeagueEditInfoAck.Send(Net, ErrorCode.SUCCEED);
        }
    }

    private void NetLeagueQueryPrizeDetail(int number)
    {
        if (Leagues.Find(number) is not { } league)
        {
            Refuse(ErrorCode.ERROR_INVALID_PARAMS);
            return;
        }
        var detail = JsonSerializer.Serialize(new
        {
            rank = league.Prizes.Select(prize => prize.From == prize.To ? $"{prize.From}" : $"{prize.From}-{prize.To}"),
            prize = league.Prizes.Select(prize => prize.Prize),
        });
        Down.NetLeagueQueryPrizeDetailAck.Send(Net, league.Members.Count, league.Pot, league.GroupPrize, detail, ErrorCode.SUCCEED);
    }

    /// <summary>Takes over what the flags name. False for anything that the windows do not offer.</summary>
    private static bool TryChange(LeagueBook book, EditLeagueInfoFlag flags, string description, string groupNames, uint preparing, uint duration, string password)
    {
        if (flags.HasFlag(EditLeagueInfoFlag.Flag_Desc))
        {
            if (description.Length > Rules.LeagueMaxDescLength || !PublicText.IsDecent(description)) return false;
            book.Description = description;
        }
        if (flags.HasFlag(EditLeagueInfoFlag.Flag_GroupNames))
        {
            if (Groups(groupNames) is not { } groups || book.People.Values.Any(entry => entry.Group >= groups.Length)) return false;
            book.Groups = groups;
        }
        if (flags.HasFlag(EditLeagueInfoFlag.Flag_PrepareTime))
        {
            if (preparing > int.MaxValue || !LeagueTable.Numbers(Rules.LeaguePreparingTimeList).Contains((int)preparing)) return false;
            // Its host cannot put it off for ever.
            book.Start = Math.Min(Now + preparing, book.Founded + LeagueTable.Numbers(Rules.LeaguePreparingTimeList).Max());
        }
        if (flags.HasFlag(EditLeagueInfoFlag.Flag_Duration))
        {
            if (duration >= LeagueTable.Numbers(Rules.LeagueDurationList).Count) return false;
            book.Duration = LeagueTable.Choice(Rules.LeagueDurationList, (int)duration);
        }
        if (flags.HasFlag(EditLeagueInfoFlag.Flag_Password))
        {
            if (password.Length > Rules.LeagueMaxPasswordLength) return false;
            book.Password = password;
        }
        return true;
    }

    /// <summary>One to six different names; none for anything else.</summary>
    private static string[]? Groups(string names)
    {
        try
        {
            return JsonSerializer.Deserialize<string[]>(names) is { Length: >= 1 and <= MostGroups } groups && groups.Distinct().Count() == groups.Length
                && Array.TrueForAll(groups, static name => name?.Length <= Rules.LeagueMaxGroupNameLength && PublicText.IsDecentName(name)) ? groups : null;
        }
        catch (JsonException)
        {
            return null;
        }
    }
}
