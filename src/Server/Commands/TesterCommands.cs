using System.Security.Cryptography;
using System.Text;

namespace Vantorel;

/// <summary>What only a server for testers does. Its settings decide, not what a player's world says.</summary>
sealed class TesterCommands(ServerSettings settings, BattleRows rows, ShownBattles shown)
{
    static readonly HashSet<string> names =
    [
        "vx_buy_tech_test", "vx_reset_shop_timers", "reset_donate_request", "set_fame_test", "push_campaign_tea",
        ErrorOnPurpose, CheckRequest, CheckResult,
    ];

    const string ErrorOnPurpose = "__this_action_produce_error", CheckRequest = "battles_scan_check_request", CheckResult = "battles_scan_check_result";

    static readonly Refusal ForTesters = new("for testers"), Asked = new("an error was asked for"), WrongKey = new("wrong key", InGoodFaith: true);

    public Dictionary<string, ServerCommand> Commands => new()
    {
        [ErrorOnPurpose] = new() { Do = static _ => Asked },

        // The player's machine fights its last battle again, and tells how that ended.
        [CheckRequest] = new()
        {
            Parameters = new() { ["key"] = "text" },
            Do = CheckKey,
            Tell = call => call.Answer.battle_check = LastBattleOf(call.Account),
        },
        [CheckResult] = new()
        {
            Parameters = new() { ["key"] = "text", ["battle_id"] = "int", ["blue_stars"] = "int", ["red_stars"] = "int" },
            Do = CheckKey,
            Then = call => Compare(call.Parameters),
        },
    };

    /// <summary>Why nobody may give that command here; null when it is none of testers, or they play here.</summary>
    public Refusal? Check(string command) => settings.ForTesters || !names.Contains(command) ? null : ForTesters;

    /// <summary>The player's machine tries commands out before it sends them, so its world must know whether they run here.</summary>
    public static void Mark(Account account, bool isTester)
    {
        const string Tester = "tester";
        var mark = isTester ? 1 : 0;
        if (account.Rules.Model.Get(Account.Section, Account.Object, Tester) != mark)
            account.Note(Account.Object, Tester, mark);
    }

    Refusal? CheckKey(CommandCall call) => CryptographicOperations.FixedTimeEquals(
        Encoding.UTF8.GetBytes(call.Parameters.Get("key", "")), Encoding.UTF8.GetBytes(settings.CheckKey)) ? null : WrongKey;

    // One that was fought with other numbers would go another way. Without any the answer has no number.
    BattleData LastBattleOf(Account account) =>
        rows.NewestOf(account.Id, 1) is [var battle] && shown.IsPlayable(battle) && shown.Make(battle, "") is var fought
            ? new() { battle_id = battle.Id, battle_options = fought.battle_options, action_log = fought.action_log }
            : new();

    void Compare(JsonMap result)
    {
        var (id, blue, red) = (result.Get("battle_id", 0), result.Get("blue_stars", -1), result.Get("red_stars", -1));
        if (rows.Find(id) is not { IsOver: true } battle)
            wzLog.Warn(this, $"Battle {id} was checked, which nobody has fought");
        else if ((blue, red) == (battle.Blue.Stars, battle.Red.Stars))
            wzLog.Info(this, $"Battle {id} was checked: {blue}:{red}, as it was fought");
        else
            wzLog.Error(this, $"Battle {id} was checked: {blue}:{red}, but it was fought {battle.Blue.Stars}:{battle.Red.Stars}");
    }
}
