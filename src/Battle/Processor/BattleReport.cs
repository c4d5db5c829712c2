namespace Vorrak;

/// <summary>Tells a server all about a battle: enough to judge it, to reward it and to fight it again.</summary>
static class BattleReport
{
    public static void Fill(ActionBase action, int battleId, ActorSide side, int blueStars, int redStars, BattleOptions? battleOptions,
        IReadOnlyList<BattleActionStruct>? battleActions, int battleLength, string? battleLog, IReadOnlyDictionary<int, int>? cardsUsage, object? feats)
    {
        action.AddParameter("battle_id", battleId);
        action.AddParameter("side", side.ToString());
        action.AddParameter("blue_stars", blueStars);
        action.AddParameter("red_stars", redStars);
        action.AddParameter("battle_options", ToParameter(battleOptions));
        action.AddParameter("action_log", ToParameter(battleActions));
        action.AddParameter("battle_log", battleLog);
        action.AddParameter("synced_battle_length", battleLength);
        action.AddParameter("cards_usage", ToParameter(cardsUsage));
        action.AddParameter("ach_data", ToParameter(feats));
    }

    // Parameters hold nothing but the values that JSON knows.
    static object? ToParameter(object? value) => value == null ? null : Json.Parse(Json.Write(value));
}
