namespace Vantorel;

/// <summary>For testers: answers as a translator does. It knows no language, and says so.</summary>
static class PracticeTranslator
{
    /// <param name="request">"text", "target" and "id", the line's name on the reader's machine.</param>
    public static LinkMessage Answer(JsonMap request) => LinkMessage.Command(LinkCommands.TRANSLATED, new()
    {
        ["id"] = request.Get("id", ""),
        ["translation"] = $"[{request.Get("target", "")}, practice] {request.Get("text", "")}",
    });
}
