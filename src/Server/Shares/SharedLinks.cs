using System.Buffers.Text;
using System.Globalization;
using System.Security.Cryptography;

namespace Vantorel;

/// <summary>
/// Makes links that lead into the game, and says where they lead. What a link says of people and squads is looked up here, never taken from whoever
/// shares it.
/// </summary>
sealed class SharedLinks(SharedLinkRows rows, BattleRows battles, SquadRows squads, Accounts accounts, Func<int> now)
{
    const int BytesOfCode = 16;

    const int DaysOfLink = 30, DaysOfInvitation = 7;

    // The keys of texts
    const string Gone = "shs_link_leads_nowhere", Refused = "shs_no_link";

    /// <summary>All screens that share.</summary>
    static readonly HashSet<string> Sources =
        ["battle_result_replay", "battle_log_replay", "tv_replay", "top_squads", "top_players", "join_squad", "gc_share_ingame"];

    /// <summary>What a request may say. Names, the squad's word and the message are the client's own affair.</summary>
    static readonly HashSet<string> Known =
        ["pid", "c", "af_name", "af_squad", "af_squad_invite", "af_ident", "squad_id", "squad_name", "message"];

    /// <param name="request">See <see cref="GamePaths.CREATE_LINK"/>.</param>
    public JsonMap Make(Account account, JsonMap request)
    {
        if (request.Get("query", "") != "" || Json.TryRead<JsonMap>(request.Get("info", ""))?.Map("af") is not { } wanted || !wanted.Keys.All(Known.Contains)
            || wanted.GetValueOrDefault("pid") is not string source || !Sources.Contains(source))
            return Error(Refused);
        var (replay, squad, days) = (wanted.GetValueOrDefault("af_ident") as string ?? "", 0, DaysOfLink);
        var battle = battles.FindIdent(replay, account)?.Id ?? 0;
        if (replay != "" && battle == 0)
            return Error(Refused);
        if (wanted.ContainsKey("af_squad_invite"))
        {
            (squad, days) = (wanted.GetValueOrDefault("squad_id") as int? ?? 0, DaysOfInvitation);
            if (replay != "" || !MayInvite(account.Id, squad))
                return Error(Refused);
        }
        var code = Base64Url.EncodeToString(RandomNumberGenerator.GetBytes(BytesOfCode));
        rows.Add(new(code, account.Id, now(), now() + days * DateTimeUtils.SecondsOfDay, source, replay, battle, squad));
        return new() { ["short_url"] = GameLink.Make(code) };
    }

    /// <param name="request">See <see cref="GamePaths.LINK_DATA"/>.</param>
    public JsonMap Find(JsonMap request)
    {
        if (rows.Find(request.Get("code", ""), now()) is not { } link || accounts.NameOf(link.Account) is not { } name)
            return Error(Gone);
        var parameters = new JsonMap { ["af_id"] = link.Code, ["pid"] = link.Source, ["af_name"] = name };
        // Whoever has the link may see it, under the name that nobody guesses.
        if (link.Replay != "")
            parameters["af_ident"] = battles.Find(link.Battle)?.IdentOfRoom ?? link.Replay;
        if (link.Squad != 0)
        {
            if (squads.Find(link.Squad) is not { } squad)
                return Error(Gone);
            parameters["af_squad"] = squad.Name;
            parameters["squad_id"] = StringUtils.TextForm(squad.Id);
            parameters["af_squad_invite"] = link.Code;
        }
        return new()
        {
            ["created_at"] = DateTimeOffset.FromUnixTimeSeconds(link.Made).ToString("u", CultureInfo.InvariantCulture),
            ["query"] = "",
            ["info"] = new JsonMap { ["af"] = parameters },
        };
    }

    /// <summary>Whether an invitation to that squad is true, and whoever has written it could do so today.</summary>
    public bool Invites(string invitation, int squad) =>
        rows.Find(invitation, now()) is { } link && link.Squad == squad && squad != 0 && MayInvite(link.Account, squad);

    bool MayInvite(int account, int squad) =>
        squads.SeatOf(account) is { IsAboard: true } seat && seat.Squad == squad && squads.Find(squad) is { } papers
        && SquadRights.MayInvite(seat.Role, papers.Type);

    static JsonMap Error(string text) => new() { ["error"] = text };
}
