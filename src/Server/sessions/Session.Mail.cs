using AutoGen;

namespace Quorvex.Server;

/// <summary>The mailbox, and codes that fill it.</summary>
public sealed partial class Session
{
    private Mailbox Mailbox => new(world, Me);

    private void NetMailCount(int account)
    {
        if (account == Me.ID) Down.NetMailCountAck.Send(Net, ErrorCode.SUCCEED, account, (ushort)Mailbox.News, (ushort)Mailbox.Letters.Count);
        else Refuse(ErrorCode.ERROR_UNAUTHORIZED);
    }

    private void NetMailList(int account, ushort offset, ushort count, bool ascending)
    {
        if (account != Me.ID)
        {
            Refuse(ErrorCode.ERROR_UNAUTHORIZED);
            return;
        }
        Mailbox.See();
        var letters = ascending ? Mailbox.Letters.Reverse() : Mailbox.Letters;
        Down.NetMailListAck.Send(Net, ErrorCode.SUCCEED, account, new()
        {
            Contents =
            [
                .. letters.Skip(offset).Take(count).Select(letter => new MailContent
                {
                    MailID = letter.Number,
                    Timestamp = letter.Seconds,
                    Title = letter.Title,
                    Message = letter.Text,
                    Attachments = letter.Attachment,
                    Type = letter.Type,
                }),
            ],
        });
    }

    /// <summary>Takes the gifts out, and the mail away.</summary>
    private void NetMailReceive(int account, ulong number)
    {
        if (account != Me.ID) Refuse(ErrorCode.ERROR_UNAUTHORIZED);
        else if (Mailbox.Letters.FirstOrDefault(letter => letter.Number == number) is not { } letter) Refuse(ErrorCode.ERROR_DATA_NOT_FOUND);
        else
        {
            Mailbox.Remove(number);
            foreach (var gift in letter.Attachment.Attachment)
                if (gift.CID.Category != ChestConfig.Category) Rewards.Give(gift.CID, gift.Number);
                else if (ChestConfig.Resolve(gift.CID.ID) is { } chest) Show(Rewards.Open(chest, gift.Number));
            Down.NetMailReceiveAck.Send(Net, ErrorCode.SUCCEED, account, letter.Attachment, Sync());
        }
    }

    private void NetRedeemCode(string code) => Refuse(world.GiftCodes.Redeem(Me, code));
}
