/*
 * Turns a player's or card's own level into the one used in battle. CardLevel and PlayerLevel each
 * look up a tournament level and leave the choice between the two to Limit. ModeOf reads the mode
 * from the options alone.
 */
namespace Vorrak;

/// <summary>At which levels players and cards take part in a battle: at their own, or at those of a tournament.</summary>
static class LevelRules
{
    /// <summary>
    /// Parameters, once present, decide alone: without the note the mode is 0, even in a friendly
    /// battle.
    /// </summary>
    public static TournamentLevels ModeOf(in BattleOptions options) =>
        options.parameters != null ? (TournamentLevels)options.parameters.Get(OptionNotes.TournamentMode, 0)
        : options.battle_type == (int)BattleRoomTypes.friendly
            && !new AIFixes(RuleVersionOf(options)).TOURNAMENT_MODE_FRIENDLY_BATTLES_ON_CLIENT_FIX ? TournamentLevels.fixed_levels
        : TournamentLevels.player_levels;

    /// <summary>The version of the rules that both players know.</summary>
    public static int RuleVersionOf(in BattleOptions options) => Math.Min(options.red.ai_version, options.blue.ai_version);

    /// <summary>
    /// The card is looked up at level 1 only for its rarity; an unknown card keeps its level.
    /// </summary>
    public static int CardLevel(BattleContext context, GameModeSettings settings, int cardCode, int level) =>
        context.GetCardItem(cardCode, 1) is { } card ? Limit(context, settings, level, context.Constants.GetTournamentLevel(card.Rarity)) : level;

    public static int PlayerLevel(BattleContext context, GameModeSettings settings, int level) =>
        Limit(context, settings, level, context.Constants.tournament_player_level);

    /// <summary>
    /// The context's tournament mode overrides the settings. With minimum_levels and a tournament
    /// level of 9, level 11 becomes 9 and level 7 stays.
    /// </summary>
    static int Limit(BattleContext context, GameModeSettings settings, int level, int tournamentLevel) =>
        (context.TournamentMode ? TournamentLevels.fixed_levels : settings.TournamentCards) switch
        {
            TournamentLevels.player_levels => level,
            TournamentLevels.minimum_levels => Math.Min(level, tournamentLevel),
            _ => tournamentLevel,
        };
}
