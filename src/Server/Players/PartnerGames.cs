namespace Vantorel;

/// <summary>What players have reached in other games that give rewards here. None does.</summary>
static class PartnerGames
{
    public static JsonMap StatusOf(string game) => new()
    {
        ["name"] = game,
        ["status"] = "unknown",
        ["goal_1"] = Goal(),
        ["goal_2"] = Goal(),
        ["goal_3"] = Goal(),
    };

    static JsonMap Goal() => new() { ["name"] = "", ["status"] = 0, ["reward"] = 0, ["goal"] = "" };
}
