namespace Vantorel;

/// <summary>Why a command was not done.</summary>
/// <param name="Code">For the client's log and its screens.</param>
/// <param name="InGoodFaith">
/// It can happen to an honest player, who is told and goes on. Otherwise client and server disagree about the world, and the client begins anew.
/// </param>
/// <param name="Message">The key of a text for the player; none where the screen that asked knows what to say.</param>
sealed record Refusal(string Code, bool InGoodFaith = false, string? Message = null)
{
    public static readonly Refusal NotServed = new("not on this server", InGoodFaith: true);

    /// <param name="text">The key of what the player reads.</param>
    public static Refusal Told(string text) => new(text, InGoodFaith: true, Message: text);

    /// <param name="command">The number of the command that was not done.</param>
    public SyncData.SystemResponse.Errors ToError(int command) => new()
    {
        command = command,
        code = Code,
        notify_only = InGoodFaith,
        ignore = InGoodFaith,
        show_message = Message != null,
        message_code = Message,
    };
}
