/*
 * Compares parameters, world values or the client's version, and reports failure as a map with a
 * "code" and success as null. ModifiersCaller merges the table into its own and calls an entry by
 * its configured name. The plain number checks compare the world's value with "value" through
 * Expect, while the parameter and version checks pick their comparison by operator name in Holds.
 * Some checks also write their outcome into the command, where later modifiers can read it.
 */
using System.Collections;

namespace Vantorel;

/// <summary>Operations that fail the command unless something holds, or tell the modifiers after them whether it does.</summary>
static class Checks
{
    /// <summary>
    /// In the number checks the world's value stands on the left: with 3 held and a "value" of "5",
    /// "above" fails and "below_equal" passes.
    /// </summary>
    public static readonly Dictionary<string, Operation> Table = new()
    {
        ["check_param"] = CheckParam,
        ["check_param_for_variable"] = CheckParamForVariable,
        ["check_param_include"] = CheckParamInclude,
        ["above"] = c => Expect(c.Held > c.Int("value"), "should be above, but it's less or equal"),
        ["above_equal"] = c => Expect(c.Held >= c.Int("value"), "should be above or equal, but it's less"),
        ["below_equal"] = c => Expect(c.Held <= c.Int("value"), "should be below or equal, but it's more"),
        ["equals"] = c => Expect(c.Held == c.Int("value"), "should be equal, but it's not"),
        ["not_equals"] = c => Expect(c.Held != c.Int("value"), "should not be equal, but it is"),
        ["check_client_version"] = CheckClientVersion,
        ["check_messenger"] = c => Expect(c.Rules.Social.CanPresentMessageDialog || !c.Rules.Social.CanOpenMessenger, "check_messender_false"),
    };

    static JsonMap? Expect(bool holds, string code) => holds ? null : new() { ["code"] = code };

    /// <summary>
    /// The expected value is the left operand, so "_more" demands that expected exceeds actual:
    /// expected 5 with actual 3 passes. Without an operator the two are compared as texts.
    /// </summary>
    static JsonMap? CheckParam(ModifierCall c)
    {
        var (expected, actual) = (c.Params["expected"], c.Params["actual"]);
        if (Holds(c.Text("operator", ""), expected, actual))
            return null;
        return new()
        {
            ["code"] = c.Params["error_message"],
            ["expected"] = expected,
            ["actual"] = actual,
            ["class_id_to_fix"] = c.Int("class_id_to_fix", -1),
            ["action_to_fix"] = c.Text("action_to_fix", ""),
            ["res"] = c.Text("res", ""),
        };
    }

    // An operator that nobody knows lets everything pass.
    static bool Holds(string comparison, object? left, object? right) => comparison switch
    {
        "" or "_equal" => StringUtils.TextForm(left) == StringUtils.TextForm(right),
        "_not_equal" => StringUtils.TextForm(left) != StringUtils.TextForm(right),
        "_more" => ModifierCall.ToInt(left) > ModifierCall.ToInt(right),
        "_less" => ModifierCall.ToInt(left) < ModifierCall.ToInt(right),
        "_more_equal" => ModifierCall.ToInt(left) >= ModifierCall.ToInt(right),
        "_less_equal" => ModifierCall.ToInt(left) <= ModifierCall.ToInt(right),
        _ => true,
    };

    /// <summary>Leaves whether the comparison holds. The four that order numbers leave the opposite: the configuration counts on it.</summary>
    static JsonMap? CheckParamForVariable(ModifierCall c)
    {
        // An operator outside the six named below writes nothing, so the command keeps whatever it
        // had under that name. For "_more" with expected 5 and actual 3, Holds gives true and
        // false is left.
        var comparison = c.Text("operator", "_equal");
        var holds = Holds(comparison, c.Params["expected"], c.Params["actual"]);
        return comparison switch
        {
            "_equal" or "_not_equal" => c.Answer(holds),
            "_more" or "_less" or "_more_equal" or "_less_equal" => c.Answer(!holds),
            _ => null,
        };
    }

    // The search result is 0 for found and 1 for not found.
    static JsonMap? CheckParamInclude(ModifierCall c)
    {
        var (expected, actual) = (c.Params["expected"], c.Params["actual"]);
        // Elements are compared in text form, so the number 7 matches "7". An empty list counts as
        // not found, and a value that is no list throws.
        var found = ((IList)expected!).Cast<object?>().Any(e => StringUtils.TextForm(e) == StringUtils.TextForm(actual));
        // The parameter holds the name of the command's key to write. It is written before the
        // error is decided, so the result is there even when the check fails.
        if (c.Params.ContainsKey("search_result"))
            c.Cmd[c.Text("search_result")] = found ? 0 : 1;
        return found || c.Params.Get("dont_raise_error", 0) != 0 ? null : new()
        {
            ["code"] = c.Params["error_message"],
            ["expected"] = expected,
            ["actual"] = actual,
        };
    }

    static JsonMap? CheckClientVersion(ModifierCall c)
    {
        var version = c.Rules.Application.VersionNumber;
        var target = c.Params["target_version"];
        // Version 0 passes without any comparison. Otherwise the version is the left operand:
        // "_more_equal" with version 120 and target 100 passes.
        return version == 0 || Holds(c.Text("operator", ""), version, ModifierCall.ToInt(target)) ? null : new()
        {
            ["code"] = c.Params["error_message"],
            ["target_version"] = target,
            ["actual"] = version,
        };
    }
}
