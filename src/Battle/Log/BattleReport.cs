namespace Vorrak;

/// <summary>What the server is told about a battle. With the options and the commands anybody can fight it again.</summary>
public static class BattleReport
{
    /// <param name="side">The player's side.</param>
    /// <param name="battleActions">The commands as they were received.</param>
    /// <param name="battleLength">The tick up to which both machines agree.</param>
    /// <param name="battleLog">Null while battle logs are off.</param>
    /// <param name="cardsUsage">How often the player used each card.</param>
    /// <param name="achievements">The battle's <see cref="BattleGoals.AchievementsForBattleAction"/>.</param>
    public static JsonMap Write(int battleId, ActorSide side, int blueStars, int redStars, BattleOptions battleOptions,
        IReadOnlyList<BattleActionStruct>? battleActions, int battleLength, string? battleLog, IReadOnlyDictionary<int, int>? cardsUsage,
        JsonMap? achievements) => new()
        {
            ["battle_id"] = battleId,
            ["side"] = $"{side}",
            ["blue_stars"] = blueStars,
            ["red_stars"] = redStars,
            ["battle_options"] = AsJson(battleOptions),
            ["action_log"] = AsJson(battleActions),
            ["battle_log"] = battleLog,
            ["synced_battle_length"] = battleLength,
            ["cards_usage"] = AsJson(cardsUsage),
            ["ach_data"] = achievements ?? [],
        };

    // Records become maps and lists, since the rules' scripts read the parameters too.
    static object? AsJson(object? value) => value == null ? null : Json.Parse(Json.Write(value));
}
