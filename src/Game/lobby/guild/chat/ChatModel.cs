using AutoGen;
using static Quorvex.KSGuildChatCenter;

namespace Quorvex.Game;

public enum ChatModelStatus
{
    /// <summary>It was there when the list was first filled.</summary>
    Initial,
    New,

    /// <summary>It is done and goes.</summary>
    Expired,
}

/// <summary>A message of the chat with what must outlive its row.</summary>
public class ChatModel(CGuildChatBase val, ChatModelStatus status)
{
    public ChatModelStatus Status { get; set; } = status;

    /// <summary>How large its row is; below 1 while it goes.</summary>
    public float Size { get; set; } = 1;

    /// <summary>Its battle can be seen no more.</summary>
    public bool IsGone { get; set; }

    /// <summary>It has not arrived yet.</summary>
    public bool HasPendingVisualSizeChange { get; set; } = true;

    public CGuildChatBase Value { get; private set; } = val;

    /// <summary>Takes over what has changed in the same message.</summary>
    public void Update(CGuildChatBase val) => Value = val;

    public static ChatModel CreateModel(CGuildChatBase chat, ChatModelStatus status) =>
        chat is CGuildChatDonate asked ? new ChatDonateModel(asked, status) : new ChatModel(chat, status);
}

/// <summary>A request for cards. The count on the screen follows slowly, and taps are collected before they are sent.</summary>
public sealed class ChatDonateModel(CGuildChatDonate asked, ChatModelStatus status)
    : ChatModel(asked, asked.Number >= asked.NumberMax ? ChatModelStatus.Expired : status)
{
    /// <summary>The count last shown.</summary>
    public int LastNumber { get; set; } = asked.Number;

    /// <summary>Copies that the player has given by taps and that <see cref="Asked"/> does not count yet.</summary>
    public int DonateClickCount { get; set; }

    public CGuildChatDonate Asked => (CGuildChatDonate)Value;

    /// <summary>The player's copies of the card; none where he does not know it.</summary>
    public CardEntity? Own => KSCardDataCenter.GetHoldCard(Asked.CardID, QXClient.Account);
}
