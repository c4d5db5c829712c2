namespace Vantorel;

/// <summary>Says once in the log that the game cannot do something yet, where nothing happens instead.</summary>
static class NotYet
{
    /// <param name="what">A sentence without its end, such as "The shop does not open".</param>
    public static void Say(string what) => wzLog.InfoOnce(nameof(NotYet), what + " yet.");
}
