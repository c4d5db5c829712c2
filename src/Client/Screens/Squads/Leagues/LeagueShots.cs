/*
 * Sets up a made-up league and opens its page for three pictures, one for each league status used
 * here. Each shot calls LeagueExample.Open, which runs Fill and then starts a LeagueInfoTool
 * without view or proxy. Fill overwrites the shared client model and the state in LeagueHelper, so
 * whatever was there before is replaced.
 */
namespace Vantorel;

/// <summary>A squad on the third evening of its week, just ahead of the folk.</summary>
sealed class LeagueShot : ScreenShot
{
    public override string Name => "screen-league";

    protected override void Show() => LeagueExample.Open(LeagueStatus.Participating);
}

/// <summary>A squad that waits for Monday.</summary>
sealed class LeagueAppliedShot : ScreenShot
{
    public override string Name => "screen-league-applied";

    protected override void Show() => LeagueExample.Open(LeagueStatus.ApplicationForNextSeason);
}

/// <summary>A squad that has never sailed in a league.</summary>
sealed class LeagueOutsideShot : ScreenShot
{
    public override string Name => "screen-league-outside";

    protected override void Show() => LeagueExample.Open(LeagueStatus.NotParticipating);
}

/// <summary>A league, for pictures and tests.</summary>
static class LeagueExample
{
    const int Ours = 7, Day = 86400;

    static readonly string[] Names = ["Red Gannets", "Early Kettles (bots)", "Wind Otters", "Late Biscuits (bots)"];

    /// <summary>Opens the tab in a window of its own.</summary>
    public static void Open(LeagueStatus status)
    {
        // The data must be in place first, because the tool's page reads LeagueHelper as soon as
        // it is built.
        Fill(status);
        new LeagueInfoTool(null, proxy: null).SetupTool();
    }

    /// <summary>
    /// The role ends up in OurSquadBasicInfo, where LeagueInfoTool.Apply looks to decide whether
    /// the player may apply.
    /// </summary>
    public static void Fill(LeagueStatus status, SquadMemberRole role = SquadMemberRole.commander)
    {
        var rules = RulesContext.Client;
        rules.Model.world = rules.Model.our_world = StartingWorld.Make(rules.Config, 1);
        rules.Model.Set("user", "resources", "squad_tokens", 3);
        var squad = rules.Model.Squad;
        var isSailing = status == LeagueStatus.Participating;
        squad.squadId = Ours;
        squad.OurSquadInfo = new() { id = Ours, name = Names[0], badge = BadgeOf(2), total_fame = 640, league_level = isSailing ? 5 : null };
        // LeagueHelper.IsInLeague needs this record besides the status. Only a sailing squad gets
        // a level.
        squad.OurSquadBasicInfo = new() { id = Ours, name = Names[0], role = (int)role, league_level = isSailing ? 5 : null, league_num = 1, league_place = 1 };
        var now = rules.ServerTimeSec;
        // Times hang on the server's clock: the season began 3 days ago and ends in 4, when the
        // next begins for another 7. The season number stands in both config and applications, and
        // the latter is processed last, so the two must agree. All six levels share one list of
        // rewards, so changing a map in one changes it in the others.
        LeagueHelper.ProcessLeagueResponse(new()
        {
            enabled = true,
            data = new()
            {
                state = (int)status,
                next = new() { season_num = 13, start = now + 4 * Day, end = now + 11 * Day },
                config = new()
                {
                    season_num = 12,
                    start = now - 3 * Day,
                    end = now + 4 * Day,
                    today_end = now + Day / 2,
                    leagues_progression = 1,
                    leagues_size = Names.Length,
                    leagues_levels = 6,
                    today = new() { day = 4, event_code = GameModeSettings.UsualMode, card_code = 150009 },
                    rewards = [.. Enumerable.Repeat(Names.Select(_ => new JsonMap { ["container"] = 3, ["redmin"] = 15, ["minerals"] = 1000 }).ToList(), 6)],
                },
            },
            applications = new() { league_season = 12, applications_count = 9, available_places_count = 8, entry_fame = 590 },
        });
        // Null clears the table of an earlier call. Otherwise the old places are 2, 3, 4 and 1, so
        // the first three squads gain one place and the last loses three. The scores fall with the
        // place: 23, 21, 15 and 5. The first row has the id, name and badge of the player's squad.
        LeagueHelper.ProcessLeagueSquads(!isSailing ? null : [.. Names.Select((name, i) => new SyncData.LeagueMemberData
        {
            id = Ours + i,
            name = name,
            badge = BadgeOf(i + 2),
            league_place = i + 1,
            league_old_place = (i + 1) % Names.Length + 1,
            league_score = 23 - i * i * 2,
        })]);
    }

    /// <summary>
    /// One index picks icon, border, back and colours, so equal numbers give equal badges.
    /// </summary>
    static SyncData.Badge BadgeOf(int i)
    {
        var badge = new SyncData.Badge { IconIndex = i, BorderIndex = i, BackIndex = i };
        badge.UpdateColorByIndex(RulesContext.Client.Config.Constants, i);
        return badge;
    }
}
