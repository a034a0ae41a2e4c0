using System.Text.Json;

namespace Quorvex.Server;

/// <summary>Who is it? A device gets a code once and shows it at every log-in.</summary>
public sealed partial class Session
{
    private const uint NoDate = uint.MaxValue;
    private const int LongestName = 200;

    private string device = "";
    private int codesGiven;

    private void NetGetRCode(string device, string address, SocialIDType socialType, string socialID)
    {
        if (++codesGiven > Limits.CodesGiven || !IsDevice(device) || socialID.Length > LongestName)
        {
            Refuse(ErrorCode.ERROR_GET_RCODE_FAILED);
            return;
        }
        var social = socialID.Length == 0 ? null : $"{(int)socialType}:{socialID}";
        var owner = Known(Names.Social, social) ?? Known(Names.Device, device) ?? world.Idlers.Make(Now);
        world.Changes.Set(new(Names.Device, device, owner.ID));
        if (social is not null) world.Changes.Set(new(Names.Social, social, owner.ID));
        Down.NetGetRCodeAck.Send(Net, NewCode(device, owner), ErrorCode.SUCCEED, NoDate);
    }

    private void NetMemberLogin(ushort version, string text, string unused1, string unused2)
    {
        if (version != KSGlobalDefine.PROTOCOL_VERSION) Refuse(ErrorCode.ERROR_MEMBER_LOGIN_CLIENT_OUTDATED);
        else if (Read(text) is not { } facts || Owner(facts, "uid", "rcode") is null) Refuse(ErrorCode.ERROR_MEMBER_LOGIN_RCODE_FAIL);
        else Down.NetMemberLoginAck.Send(Net, ErrorCode.SUCCEED, Ports.Host, (ushort)world.Ports.Lobby, NoDate);
    }

    private void NetGetSocialInfo(ushort version, SocialIDType socialType, string socialID)
    {
        if (version != KSGlobalDefine.PROTOCOL_VERSION) Refuse(ErrorCode.ERROR_MEMBER_LOGIN_CLIENT_OUTDATED);
        else if (Known(Names.Social, $"{(int)socialType}:{socialID}") is not { } owner) Refuse(ErrorCode.ERROR_DATA_NOT_FOUND);
        else Down.NetGetSocialInfoAck.Send(Net, ErrorCode.SUCCEED, NoDate, owner.ID, owner.Account.Level, owner.Account.PlayerName);
    }

    private void NetLogin(RequestID id, int version, string text, string a, string b, string c, string d, string e, string f, string g, string h)
    {
        if (version != Rules.ABVersion) Refuse(ErrorCode.ERROR_ABVERSION_NOT_MATCHED);
        else if (Read(text) is not { } facts || Owner(facts, "deviceID", "RCode") is not { } owner) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (Known(Names.Suspended, $"{owner.ID}") is not null) Refuse(ErrorCode.ERROR_ACCOUNT_SUSPENDED);
        else if (Bind(owner, facts["deviceID"]))
        {
            if (Days.Today(Now) > owner.Account.CreateDate) world.Idlers.Keep(owner);
            Note(facts);
            Expect(facts.GetValueOrDefault("lost"));
            Down.NetUniversalRequestAck.Send(Net, id, ErrorCode.SUCCEED);
        }
    }

    /// <summary>
    /// Nothing else decides for whom this connection speaks. One device a player: an older connection of this one goes quietly, that
    /// of another one is told.
    /// </summary>
    /// <returns>False where this one is gone and the player is here on another: what it said comes late, and would end that one.</returns>
    private bool Bind(Player owner, string from)
    {
        var others = owner.Sessions.Where(other => other != this).ToArray();
        if (others.Length > 0 && !CTechnologyTCP.IsOpen(socket))
        {
            Close();
            return false;
        }
        foreach (var other in others)
        {
            if (other.device == from) other.Close();
            else other.Kick();
        }
        if (player != owner)
        {
            Release();
            world.Visitors.Admit(owner);
            player = owner;
            owner.Sessions.Add(this);
        }
        owner.Device = device = from;
        Upkeep.Run(owner, world, Now);
        return true;
    }

    /// <summary>Nothing of the player stays with this connection.</summary>
    private void Release()
    {
        match?.Leave(this);
        match = null;
        world.Matches.Queue.Leave(this);
        player?.Sessions.Remove(this);
        if (player is { Sessions.Count: 0 }) world.Matches.Invitations.Leave(player);
        player = null;
        mirror.Forget();
    }

    /// <summary>Keeps what the client tells of itself.</summary>
    private void Note(Dictionary<string, string> facts)
    {
        var account = Me.Account;
        account.LastDevice = facts.GetValueOrDefault("device", "");
        account.LastOsVersion = facts.GetValueOrDefault("osVersion", "");
        account.LastPlatform = facts.GetValueOrDefault("platform", "");
        account.LastIP = facts.GetValueOrDefault("ip", "");
        account.Location = facts.GetValueOrDefault("countryCode", "");
        account.Language = facts.GetValueOrDefault("language", "");
        account.BundleVersion = facts.GetValueOrDefault("bundleVersion", "");
        account.LastLoginDate = (int)Now;
    }

    /// <summary>Only its hash is kept. The codes that the device had before open nothing any longer.</summary>
    private string NewCode(string device, Player owner)
    {
        Forget(world.Names.Starting(Names.Code, device + ':'));
        var code = Secrets.New(32);
        world.Changes.Set(new(Names.Code, Hashed(device, code), owner.ID));
        return code;
    }

    private Player? Owner(Dictionary<string, string> facts, string device, string code) =>
        facts.TryGetValue(device, out var from) && facts.TryGetValue(code, out var shown) ? Known(Names.Code, Hashed(from, shown)) : null;

    private static string Hashed(string device, string code) => $"{device}:{Secrets.HashOf(code)}";

    private static Dictionary<string, string>? Read(string text)
    {
        try
        {
            return JsonSerializer.Deserialize<Dictionary<string, string>>(text);
        }
        catch (JsonException)
        {
            return null;
        }
    }

    /// <summary>A colon parts the device from its code.</summary>
    private static bool IsDevice(string name) => name.Length is > 0 and <= LongestName && !name.Contains(':');

    private Player? Known(string kind, string? name) =>
        name is not null && world.Names.Find(kind, name) is { } found && (found.Until == 0 || found.Until > Now) ? world.Find(found.Account) : null;
}
