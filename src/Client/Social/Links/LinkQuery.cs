using System.Text;

namespace Vantorel;

/// <summary>Reads what stands behind the question mark of a link.</summary>
public static class LinkQuery
{
    const string Data = "data", LaunchOptions = "launch_options", ExternalUid = "external_uid", Target = "target_url";

    const int LongestText = ProcessUrlAction.LongestText;

    /// <summary>What of a query may open an account, or say whose it is. It is reported nowhere.</summary>
    static readonly string[] Private = [Data, LaunchOptions, ExternalUid];

    public static string QueryOf(string link) => link.Split('#')[0].Split('?', 2) is [_, var query] ? query : "";

    /// <summary>Other programs wrap our links into their own. Returns the inner one, or the link itself.</summary>
    public static string TargetOf(string link)
    {
        var query = QueryOf(link) is { Length: > 0 } own ? own : link.Split('#', 2) is [_, var fragment] ? fragment : "";
        var target = After($"{Target}=") ?? (After("al_applink_data=") is { } json ? InJson(json) : null);
        return target != null && Uri.TryCreate(target, UriKind.Absolute, out _) ? target : link;

        string? After(string key) =>
            query.IndexOf(key, StringComparison.Ordinal) is >= 0 and var at ? Uri.UnescapeDataString(query[(at + key.Length)..]) : null;

        static string? InJson(string text) =>
            Json.TryRead<JsonMap>(text, static _ => wzLog.Info(nameof(LinkQuery), "Another program has wrapped a link in something unreadable"))
                ?.GetValueOrDefault(Target) as string;
    }

    /// <summary>The keys of a query, with those of the query that it may hold inside. The server hears of it. Too long a query has none.</summary>
    public static Dictionary<string, string> ParseQuery(string queryString)
    {
        var query = WebUtils.parse_query(queryString);
        foreach (var (key, value) in WebUtils.parse_query(query.GetValueOrDefault(LaunchOptions, "")))
            query[key] = value;
        query.Remove("");
        var told = WebUtils.toQueryString(query.Where(static pair => !Private.Contains(pair.Key)));
        if (told.Length > LongestText)
            return [];
        if (told != "")
        {
            new ProcessUrlAction(RulesContext.Client, full_url: "", told).Enqueue();
            LibProcessor.Instance.ProcessRequests(true);
        }
        return query;
    }

    /// <summary>Null without any.</summary>
    public static DataUrlParams? GetUrlDataParams(Dictionary<string, string> query)
    {
        if (query.GetValueOrDefault(Data) is not { Length: > 0 } code || Decode(code) is not { } bytes)
            return null;
        return SharedServices.Cipher.Decrypt(bytes) is { } text && Read<DataUrlParams>(text) is { inviter_uid: null or { Length: <= LongestText } } data
            ? data : null;
    }

    /// <summary>An account of another game that the link wants to tie to this player; null without one.</summary>
    public static ExternalUidParams? ExternalAccountIn(Dictionary<string, string> query) =>
        query.GetValueOrDefault(ExternalUid) is { Length: > 0 } code && Decode(code) is { } bytes
            && Read<ExternalUidParams>(bytes) is { uid.Length: <= LongestText, game.Length: <= LongestText, info.Length: <= LongestText } account
            ? account : null;

    static byte[]? Decode(string code) => CryptoUtils.ConvertFromBase64Safely(CryptoUtils.ConvertBase64FromUrlFriendly(code));

    // What the reader says may quote the link.
    static T? Read<T>(byte[] text) where T : class =>
        Json.TryRead<T>(Encoding.UTF8.GetString(text), static _ => wzLog.Warn(nameof(LinkQuery), "A part of a link is unreadable"));
}

/// <summary>What a link says in cipher.</summary>
public sealed class DataUrlParams
{
    /// <summary>Plays as somebody else.</summary>
    public string admin_uid = "";

    /// <summary>Plays on another server.</summary>
    public string server = "";

    // Links of different makers name it differently.
    public string replay_ident = "", battle_replay_ident = "";

    /// <summary>Who has invited the player to the game, by name.</summary>
    public string inviter_uid = "";

    public DataUrlParamsFlags? flags;

    public string Replay => !string.IsNullOrEmpty(replay_ident) ? replay_ident : battle_replay_ident ?? "";
}

/// <summary>What a link switches on for testers. Nothing is ever switched off.</summary>
public sealed class DataUrlParamsFlags
{
    public bool dip, stage_pay, mem_in_logs, all_logs_to_console, benchmark, unitsBenchmark;

    public bool Any => dip || stage_pay || mem_in_logs || all_logs_to_console || benchmark || unitsBenchmark;

    public override string ToString() =>
        $"[UrlParamsFlags] Dip: {dip}, StagePay: {stage_pay}, MemInLogs: {mem_in_logs}, AllLogsToConsole: {all_logs_to_console}, "
        + $"Benchmark: {benchmark}, UnitsBenchmark: {unitsBenchmark}";
}

/// <summary>An account of another game.</summary>
public sealed class ExternalUidParams
{
    public string uid = "", game = "", info = "";
}
