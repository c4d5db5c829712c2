using System.Text.Json.Serialization;

namespace Vantorel;

/// <summary>The list of the best players, as it travels.</summary>
public sealed class TopResponse
{
    /// <summary>The squads of those who are listed, by their numbers.</summary>
    public Dictionary<string, TopSquadInfo>? squads;

    public TopData[]? top100;

    /// <summary>The places around the player who asks; null for somebody among the best.</summary>
    public TopData[]? top_excerpt;

    /// <summary>Samples from which anybody's place can be guessed.</summary>
    public TopPoint[]? top_points;

    /// <summary>The server's second until which the list holds.</summary>
    public int next;

    /// <summary>One player. What is old was so at midnight.</summary>
    public sealed class TopData
    {
        public int lvl;
        [JsonPropertyName("p")] public int place;
        [JsonPropertyName("op")] public int old_place;
        [JsonPropertyName("f")] public int fame;
        [JsonPropertyName("o")] public int old_fame;
        [JsonPropertyName("n")] public string name = "";
        [JsonPropertyName("dn")] public string? display_name;
        [JsonPropertyName("xbid")] public string? xbox_id;
        [JsonPropertyName("i")] public int squad_id;
        [JsonPropertyName("lgl")] public int? league_level;
        public string? sn;
        public string? pic;

        public int GetLeagueLevel() => league_level ?? 0;

        public string GetDisplayUserName() => string.IsNullOrEmpty(display_name) ? name : display_name;
    }

    public struct TopPoint
    {
        [JsonPropertyName("p")] public int place;
        [JsonPropertyName("f")] public int fame;
    }
}

/// <summary>The list of the best squads, as it travels.</summary>
[Given]
public sealed class TopSquadsResponse
{
    public TopData[]? top500;
    public Dictionary<string, TopSquadInfo>? squads;

    /// <summary>The server's second until which the list holds.</summary>
    public int next;

    // The squads' contest, of which the lists show nothing.
    public int squad_challenge_total_time;
    public int squad_challenge_current_time;
    public long started_at;

    public sealed class TopData
    {
        [JsonPropertyName("id")] public int squad_id;
        [JsonPropertyName("p")] public int place;
        [JsonPropertyName("o")] public int old_place;
        [JsonPropertyName("t")] public int total_fame;
        [JsonPropertyName("m")] public int members_count;
    }
}

/// <summary>What the lists of the best tell of a squad.</summary>
public sealed class TopSquadInfo
{
    [JsonPropertyName("b")] public SyncData.Badge? badge;
    [JsonPropertyName("n")] public string? name;
    [JsonPropertyName("l")] public int lvl;
    [JsonPropertyName("e")] public int exp;
    [JsonPropertyName("lgl")] public int league_level;
}
