namespace Quorvex.Game;

/// <summary>What the player reads when the server says no.</summary>
/// <param name="Request">Its number is told where nothing better is known.</param>
/// <param name="TextOf">The text for an answer; 0 for those without one.</param>
/// <param name="Floats">That text only floats by.</param>
public sealed record Refusal(ClientErrors Request, Func<ErrorCode, int>? TextOf = null, bool Floats = false)
{
    public static implicit operator Refusal(ClientErrors request) => new(request);

    public void Tell(ErrorCode error)
    {
        var text = TextOf?.Invoke(error) ?? 0;
        if (text == 0) UIMessage.Tell(KSGlobalString.SVError(Request));
        else if (Floats) UIMessage.Hint(text, error);
        else UIMessage.Tell(text, error);
    }
}
