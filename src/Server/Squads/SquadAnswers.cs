namespace Vantorel;

/// <summary>What players hear of squads: their own, others', and those that they might join.</summary>
sealed class SquadAnswers(SquadRows rows, Askings askings, FolkSquads folk, ConfigConstants constants)
{
    const int MostFound = 30, MostSuggested = 20;

    /// <summary>In one answer, which would take long to write otherwise, while all others wait.</summary>
    const int MostAtOnce = 100;

    static readonly Refusal Gone = Refusal.Told("squad_gone"), TooMany = new("too many at once", InGoodFaith: true);

    /// <summary>Goes with every answer: without it the player's machine believes that they have no squad. Whoever waits at a door has none.</summary>
    public void AddOwn(Account account, SyncData answer)
    {
        if (rows.OfMember(account.Id) is not { } squad)
            return;
        answer.system!.squad_id = squad.id;
        answer.squad = squad;
        squad.apprentices_counter = rows.SeatsOf(squad.id).Count(other => !other.IsAboard);
    }

    public Refusal? CheckAbout(CommandCall call) => IsAboutOwn(call) || rows.Find(call.Parameters.Get("squad_id", 0)) != null ? null : Gone;

    /// <summary>Tells everything about a squad. What its members have asked for and sent is their own affair.</summary>
    public void TellAbout(CommandCall call)
    {
        if (call.Answer.squads?.Count >= MostAtOnce)
        {
            call.Complaint = TooMany;
            return;
        }
        var own = rows.SeatOf(call.Account.Id) is { IsAboard: true } seat ? seat.Squad : 0;
        if (rows.InfoOf(IsAboutOwn(call) ? own : call.Parameters.Get("squad_id", 0)) is not { } info)
            return;
        info.members = [.. rows.MembersOf(info.id, Askings.WeekOf(call.Account.Rules.ServerTimeSec))];
        if (info.id == own)
            info.onlines = askings.OnlinesOf(info.id);
        (call.Answer.squads ??= [])[$"{info.id}"] = info;
    }

    public void TellFound(CommandCall call)
    {
        folk.Welcome();
        var text = call.Parameters.Get("name_search", "").Trim();
        call.Answer.squad_search_results = text == "" ? [] : [.. rows.Search(text, MostFound)];
    }

    public void TellSuggested(CommandCall call)
    {
        folk.Welcome();
        var account = call.Account;
        call.Answer.squad_search_results_random =
            [.. rows.WouldTake(account.Id, account.Fame, constants.squad_max_members, MostSuggested, account.Rules.ServerTimeSec)];
    }

    static bool IsAboutOwn(CommandCall call) => call.Parameters.Get("our", false) && call.Parameters.Get("squad_id", 0) == 0;
}
