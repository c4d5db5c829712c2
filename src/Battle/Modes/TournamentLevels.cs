namespace Vorrak;

/// <summary>At which level the cards of a battle play.</summary>
public enum TournamentLevels
{
    /// <summary>At their owner's.</summary>
    player_levels = 0,

    /// <summary>At the tournament level of their rarity.</summary>
    fixed_levels = 1,

    /// <summary>At the lower one of both.</summary>
    minimum_levels = 2,
}
