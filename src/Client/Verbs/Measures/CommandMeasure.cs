/*
 * Times one command from construction to processing, against a rule set written inline as JSON.
 * Take fills the model, then sends the same batch through Run twice on the same rules; only the
 * second batch is timed, so first-call costs such as compilation stay out of the figure.
 */
using System.Diagnostics;

namespace Vantorel;

/// <summary>Microseconds of one typical command: two conditions, five changes and a script, in a world of some ten thousand values.</summary>
static class CommandMeasure
{
    const int Objects = 5_000;
    const int Repeats = 20_000;

    /// <summary>
    /// The keys 40101, -1 and "typical" must match what Run hands to BasicAction. With card 7 the
    /// check passes, and each command takes one coin, adds 5 to exp, 1 to the count of object 7 and
    /// 7 to fame.
    /// </summary>
    const string Configuration = """
        {"configs": {
          "items": {"40101": {"code": 40101, "classes": ["player"]} },
          "actions": {"player": {"-1": {"typical": [
            {"modifier": "above_equal", "class": "user", "object": "stats", "name": "coins", "value": 1},
            {"modifier": "check_param", "expected": "@card", "actual": 7, "error_message": "wrong card"},
            {"modifier": "subtract", "class": "user", "object": "stats", "name": "coins", "value": 1},
            {"modifier": "add", "class": "user", "object": "stats", "name": "exp", "value": 5},
            {"modifier": "add", "class": "vx_techs", "object": "@card", "name": "count", "value": 1},
            {"modifier": "update", "class": "user", "object": "other", "name": "last", "value": "@at"},
            {"modifier": "lua", "lua_function": "reward"}
          ]} } } },
         "lua_code": "function reward(params, cmd) model_set('user', 'stats', 'fame', model_get('user', 'stats', 'fame') + cmd.card) end"}
        """;

    public static double Take()
    {
        var config = new Config();
        config.LoadFromJSON(Configuration);
        var rules = new RulesContext(config, isServer: false);
        // Each command needs a coin and spends it; both batches together take 40,000.
        rules.Model.Set("user", "stats", "coins", int.MaxValue);
        for (var i = 0; i < Objects; i++)
        {
            rules.Model.Set("vx_techs", $"{i}", "level", 1);
            rules.Model.Set("vx_techs", $"{i}", "count", 1);
        }
        rules.Model.Commit(clear: true, saveChangesToApply: false);

        Run(rules, Repeats);
        var start = Stopwatch.GetTimestamp();
        Run(rules, Repeats);
        return Stopwatch.GetElapsedTime(start).TotalMicroseconds / Repeats;
    }

    static void Run(RulesContext rules, int times)
    {
        for (var i = 0; i < times; i++)
        {
            new BasicAction(rules, 40101, 1, -1, new() { ["card"] = 7 }, "typical").Enqueue();
            rules.Processor.ProcessRequests(true);
        }
        // The script comes last in the list and raises fame by 7 each time, so a zero here means
        // that nothing reached it.
        if (rules.Model.VorrakFame == 0)
            throw new InvalidOperationException("The command did not run.");
    }
}
