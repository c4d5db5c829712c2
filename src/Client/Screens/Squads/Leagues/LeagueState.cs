namespace Vantorel;

/// <summary>What the server has told last of the leagues, of the season that runs, and of the player's squad in them.</summary>
public sealed record LeagueState
{
    /// <summary>Whether the server keeps leagues at all.</summary>
    public bool Enabled { get; init; }

    /// <summary>Whether the player's squad sails in a league, or will.</summary>
    public LeagueStatus Status { get; init; }

    /// <summary>Whether the player sails with it, or only looks on because he came later.</summary>
    public SyncData.LeagueResponse.UserState UserStatus { get; init; }

    // The season: its number, 0 while none is known, and the seconds of its beginning and end
    public int SeasonNum { get; init; }
    public int Start { get; init; }
    public int End { get; init; }

    /// <summary>The one after it; null while it is not announced.</summary>
    public SyncData.LeagueResponse.Next? NextSeason { get; init; }

    /// <summary>How many squads of a table rise.</summary>
    public int LeaguesProgression { get; init; }

    /// <summary>How many squads a full table has.</summary>
    public int LeaguesSize { get; init; }

    /// <summary>The last level, from which nobody sinks.</summary>
    public int LeagueLevels { get; init; }

    // What the present day of the league brings: its number, a game mode's name, a card's code, and the second at which the day ends
    public int TodaysDay { get; init; }
    public string? TodaysEventCode { get; init; }
    public int TodaysCardCode { get; init; }
    public int TodayEnd { get; init; }

    /// <summary>What each place of each level is paid.</summary>
    public List<List<JsonMap>>? Rewards { get; init; }

    // Of those who want to join with the next season: how many there are, how many will be let in, and the Shine of the last of them
    public int ApplicationsCount { get; init; }
    public int AvailablePlacesCount { get; init; }
    public int EntryFame { get; init; }

    /// <summary>The table of the player's squad; null while it is not known.</summary>
    public SyncData.LeagueMemberData[]? LeagueSquads { get; init; }
}
