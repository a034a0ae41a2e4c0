using System.Security.Cryptography;

namespace Quorvex.Server;

/// <summary>Moves a player to another device. The code is good once; afterwards the old device knows him no longer.</summary>
public sealed partial class Session
{
    private const int CodeLetters = 10;

    private int codesTried;

    private void NetApplyAccountTransfer(List<byte> account, List<byte> code, List<byte> unused)
    {
        if (!Rules.AccountTransferEnable) Refuse(ErrorCode.ERROR_SERVICE_UNAVAILABLE);
        else if (Cipher.Unscramble(account) != $"{Me.ID}" ||
            Known(Names.Code, Hashed(device, Cipher.Unscramble(code))) != Me) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else
        {
            Forget(world.Names.Of(Names.Transfer, Me.ID));
            var letters = RandomNumberGenerator.GetString("ABCDEFGHJKLMNPQRSTUVWXYZ", CodeLetters);
            world.Changes.Set(new(Names.Transfer, Secrets.HashOf(letters), Me.ID, Now + Rules.AccountTransferTTL));
            Down.NetApplyAccountTransferAck.Send(Net, ErrorCode.SUCCEED, (uint)Rules.AccountTransferTTL, Cipher.Scramble(letters));
        }
    }

    private void NetBindAccountTransferCode(string code, PlatformType platform, string device, SocialIDType socialType, string socialID)
    {
        if (++codesTried > Limits.CodesTried) Refuse(ErrorCode.ERROR_NOT_QUALIFIED);
        else if (!IsDevice(device) || socialID.Length > LongestName) Refuse(ErrorCode.ERROR_INVALID_PARAMS);
        else if (Known(Names.Transfer, Secrets.HashOf(code.Trim().ToUpperInvariant())) is not { } owner) Refuse(ErrorCode.ERROR_DATA_NOT_FOUND);
        else
        {
            Forget(world.Names.Of(Names.Transfer, owner.ID));
            Forget(world.Names.Of(Names.Code, owner.ID));
            Forget(world.Names.Of(Names.Device, owner.ID));
            foreach (var other in owner.Sessions.Where(other => other != this).ToArray())
                other.Kick();
            world.Changes.Set(new(Names.Device, device, owner.ID));
            if (socialID.Length > 0)
            {
                Forget(world.Names.Of(Names.Social, owner.ID));
                world.Changes.Set(new(Names.Social, $"{(int)socialType}:{socialID}", owner.ID));
            }
            Down.NetBindAccountTransferCodeAck.Send(
                Net, ErrorCode.SUCCEED, Cipher.Scramble($"{owner.ID}"), Cipher.Scramble(NewCode(device, owner)));
        }
    }

    /// <summary>Tells the player that another device has taken over.</summary>
    private void Kick()
    {
        Down.NetUserKickAck.Send(Net);
        Close();
    }

    private void Forget(List<Name> names) => names.ForEach(world.Changes.Remove);
}
