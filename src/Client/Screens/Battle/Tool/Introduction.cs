using Start = Vorrak.UIFormVorrakBattleStart;

namespace Vorrak;

/// <summary>What the form before a battle tells: of both players, their squads, and the day of their league.</summary>
static class Introduction
{
    /// <summary>Where there is a line about the league, this shows it.</summary>
    public static Start.Mode ChooseMode(Start form, VorrakMapView battle) =>
        battle.Kind.IsFriendly ? Start.Mode.FriendlyBattle
        : battle.Kind.IsOffline || !LibModel.Instance.Squad.IsInSquad && !GlobalChatHelper.GlobalChatIsAvailable ? Start.Mode.Normal
        : ShowLeagueLine(form, battle) ? Start.Mode.ChatWithOpenChatButonWithLeagueInfo
        : Start.Mode.ChatWithOpenChatButon;

    /// <summary>As long as nothing is known of the battle.</summary>
    public static void ShowUsAlone(Start form, VorrakMapView battle)
    {
        var squad = LibModel.Instance.Squad.OurSquadBasicInfo;
        var ours = DataOf(UserInfo.Instance.GetDisplayUserName(), squad) with { LeagueLevel = 0 };
        form.SetupForm(WithOurLeague(ours, battle), DataOf("", null), battle.Kind.IsOffline);
    }

    public static void ShowBoth(Start form, VorrakMapView battle)
    {
        var options = battle.GetBattleOptions();
        var (ours, theirs) = (options.Of(battle.GetOurSide()), options.Of(battle.GetOpponentSide()));
        form.SetupForm(WithOurLeague(DataOf(ours.GetDisplayUserName(), ours.squad), battle),
            WithLeague(DataOf(theirs.GetDisplayUserName(), theirs.squad), theirs.squad, theirs.squad?.GetLeagueSeason() ?? 0, battle), battle.Kind.IsOffline);
    }

    /// <summary>Tells those who wait for a league battle the event and the card of the day. The line goes as soon as the opponent comes.</summary>
    /// <returns>Whether there is anything to tell.</returns>
    public static bool ShowLeagueLine(Start form, VorrakMapView battle)
    {
        var today = LeagueHelper.Now;
        if (battle.Kind.IsOffline || battle.Kind.IsFriendly || !LeagueHelper.CanTakePartInLeagueBattles()
            || !form.SetupLeagueInfo(NameOf(today.TodaysEventCode), today.TodaysCardCode))
            return false;
        form.ShowLeagueInfo(null);
        return true;
    }

    public static string? EventOfTheDay(VorrakMapView battle) => NameOf(battle.GetBattleOptions().extra?.mode);

    public static int CardOfTheDay(VorrakMapView battle) => battle.GetBattleOptions().league?.card_code ?? 0;

    static string? NameOf(string? mode) =>
        mode is { Length: > 0 } ? GameModeSettings.GetGameModeConfigByFunction(RulesContext.Client.Config, mode)?.Get("name", "") : null;

    static Start.BattleStartData DataOf(string? name, SyncData.SquadBasicInfo? squad) =>
        new() { PlayerName = name ?? "", PlayerSquadName = squad?.name ?? "", SquadBadge = squad?.badge, LeagueLevel = squad?.GetLeagueLevel() ?? 0 };

    static Start.BattleStartData WithOurLeague(Start.BattleStartData data, VorrakMapView battle) =>
        WithLeague(data, LibModel.Instance.Squad.OurSquadBasicInfo, LeagueHelper.Now.SeasonNum, battle);

    static Start.BattleStartData WithLeague(Start.BattleStartData data, SyncData.SquadBasicInfo? squad, int season, VorrakMapView battle) =>
        squad == null || battle.GetBattleOptions().league == null ? data
        : data with
        {
            LeagueName = LeagueHelper.GetLeagueName(squad.GetLeagueLevel(), squad.GetLeagueNum()),
            PlaceInLeague = squad.GetLeaguePlace(),
            SeasonNum = season
        };
}
