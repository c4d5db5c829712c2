namespace Vantorel;

/// <summary>Links that lead into the game.</summary>
public static class URLSchemeManager
{
    /// <summary>Makes what a link says of a replay.</summary>
    /// <param name="cb">Gets it.</param>
    public static void GeneratyReplayQuery(string replayIdent, Action<string> cb) => cb(ReplayQuery.Write(replayIdent, SharedServices.Cipher));
}
