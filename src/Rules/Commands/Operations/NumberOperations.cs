/*
 * Does the arithmetic that modifiers ask for by name. Table leads from the name to an operation:
 * one group works on the value in Held and puts the result back with Write, the other takes its
 * operands from the parameters and hands the result on with Answer. Null means success, a returned
 * map is an error with its code. GiveFame stands apart, as it changes one fixed resource directly
 * in the model.
 */
using System.Collections;
using System.Globalization;

namespace Vantorel;

/// <summary>Operations that compute: on values of the world, and into the command for the modifiers after them.</summary>
static class NumberOperations
{
    const int FameOfDestruction = 10;
    const int LeastDestruction = 30;

    /// <summary>
    /// Takes texts such as "-2.5" but throws on "1e3" or "1,000", both of which General accepts.
    /// </summary>
    const NumberStyles Signed = NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint;
    const NumberStyles General = NumberStyles.Float | NumberStyles.AllowThousands;

    /// <summary>
    /// "multiply" works in long so that the clamp sees the true product. "divide" goes through
    /// double and Floor to round down below zero too: -7 by 2 gives -4, where integer division
    /// would give -3. "get_percent" also rounds down: 15 percent of 50 is 7.5 and answers 7.
    /// </summary>
    public static readonly Dictionary<string, Operation> Table = new()
    {
        ["update"] = c => c.Write(c.Int("value")),
        ["add"] = Add,
        ["subtract"] = Subtract,
        ["subtract_length"] = SubtractLength,
        ["multiply"] = c => c.Write((int)Math.Clamp((long)c.Held * c.Int("value"), int.MinValue, int.MaxValue)),
        ["divide"] = c => c.Int("value") is not 0 and var divisor ? c.Write((int)Math.Floor((double)c.Held / divisor)) : DivisionByZero(),
        ["min"] = c => c.Write(Math.Min(c.Held, c.Int("value"))),
        ["max"] = c => c.Write(Math.Max(c.Held, c.Int("value"))),
        ["give_fame"] = GiveFame,

        ["add_param"] = c => c.Answer(c.Int("value1") + c.Int("value2")),
        ["subtract_param"] = c => c.Answer(c.Int("value1") - c.Int("value2")),
        ["multiply_param"] = c => c.Answer(c.Int("value1") * c.Int("value2")),
        ["max_param"] = c => c.Answer(Math.Max(c.Int("value1"), c.Int("value2"))),
        ["divide_param"] = DivideParam,
        ["percent_of_total"] = PercentOfTotal,
        ["get_percent"] = c => c.Answer((int)Math.Floor(Fraction(c, "value", General) * Fraction(c, "percent", General) / 100)),
        ["sqrt_param"] = c => c.Answer((int)Math.Sqrt(Fraction(c, "value", NumberStyles.AllowDecimalPoint))),
        ["random_param"] = c => c.Answer(new MersenneTwister(uint.Parse(c.Text("seed"))).Next(c.Int("min"), c.Int("max"))),
        ["set_if_in_range"] = SetIfInRange,
    };

    // Too much in either direction ends at the largest number.
    static JsonMap? Add(ModifierCall c)
    {
        // Added as long, because an int sum would wrap round before the range check could notice
        // it.
        var sum = (long)c.Held + c.Int("value");
        return c.Write(sum is < int.MinValue or > int.MaxValue ? int.MaxValue : (int)sum);
    }

    // The value goes below zero even when it must not: a preview shows by how much, and a real run is taken back.
    static JsonMap? Subtract(ModifierCall c)
    {
        var (have, required) = (c.Held, c.Int("value"));
        c.Write(have - required);
        return have < required ? Insufficient(c, required, have) : null;
    }

    static JsonMap? SubtractLength(ModifierCall c)
    {
        // The amount is the number of elements in "value", not a number given there: three
        // elements take 3. Unlike Subtract, this writes nothing when too little is held.
        var (have, required) = (c.Held, ((ICollection)c.Params["value"]!).Count);
        return have < required ? Insufficient(c, required, have) : c.Write(have - required);
    }

    static JsonMap Insufficient(ModifierCall c, int required, int have) => new()
    {
        ["code"] = "insufficient_resource",
        ["class"] = c.Params["class"],
        ["object"] = c.Params["object"],
        ["name"] = c.Params["name"],
        ["required"] = required,
        ["have"] = have,
    };

    static JsonMap? GiveFame(ModifierCall c)
    {
        // The limit itself earns nothing: 30 leaves the fame alone, 31 adds 10. A missing
        // "destroyed" counts as 0.
        if (c.Int("destroyed", 0) > LeastDestruction)
            c.Model.Set("user", "resources", "fame", c.Model.Get("user", "resources", "fame") + FameOfDestruction);
        return null;
    }

    static JsonMap? DivideParam(ModifierCall c)
    {
        var (value, divisor) = (Fraction(c, "value1", Signed), Fraction(c, "value2", Signed));
        if (divisor == 0)
            return DivisionByZero();
        var quotient = value / divisor;
        // AwayFromZero matters at halves: 5 by 2 is 2.5 and becomes 3, where the default rounding
        // of .NET would give 2. Without "round" it is floored to 2.
        return c.Answer((int)(c.Params.Get("round", 0) != 0 ? Math.Round(quotient, MidpointRounding.AwayFromZero) : Math.Floor(quotient)));
    }

    static JsonMap? PercentOfTotal(ModifierCall c)
    {
        var (value, total) = (Fraction(c, "value", General), Fraction(c, "total", General));
        if (total == 0)
            return DivisionByZero();
        var percent = value * 100 / total;
        // Rounds up unless told otherwise: 1 of 3 is 33.3 and answers 34, with "_floor" 33.
        return c.Text("round", "_ceil") switch
        {
            "_ceil" => c.Answer((int)Math.Ceiling(percent)),
            "_floor" => c.Answer((int)Math.Floor(percent)),
            _ => null,
        };
    }

    static JsonMap? SetIfInRange(ModifierCall c)
    {
        var check = c.Int("check_value");
        // Both bounds belong to the range. Outside it the command keeps what it had, and that is
        // no error.
        if (check < c.Int("min") || check > c.Int("max"))
            return null;
        return c.Answer(int.TryParse(c.Text("value"), out var number) ? number : c.Params["value"]);
    }

    static JsonMap DivisionByZero() => new() { ["code"] = "division by zero" };

    static double Fraction(ModifierCall c, string key, NumberStyles style) => double.Parse(c.Text(key), style, CultureInfo.InvariantCulture);
}
