/*
 * Turns the map that a script function answers with into the rows of a card page, and writes each
 * row's value when asked. GreateInfo takes the entries under "modifiers" and builds one object for
 * each; the constructor reads the fields at once and goes through CreateLinesList again for
 * "popup_data", so nested rows are built along with their parent. GetValue then goes by the row's
 * type: a string is filled by place, while numbers are read, compared with the same row of the
 * next level, and written with their gains. Rows do not change once built, so a row can be asked
 * alone or beside another, in any order.
 */
using System.Globalization;
using static Vorrak.PropertyFormats;
using Units = Vantorel.GlobalConstants.FormUtilityConstants;

namespace Vorrak;

/// <summary>A row that a script has written, at one level of its card.</summary>
sealed class LuaLineData
{
    /// <summary>A row has at most this many numbers, what the next level adds among them.</summary>
    const int MaxParametersCountInCallback = 4;

    /// <summary>
    /// The number itself when the row has no "pars"; otherwise the text whose places those numbers
    /// fill.
    /// </summary>
    readonly string? value, nextValue;
    /// <summary>
    /// Null when the script gave no such map. The order is that in which the map lists its values;
    /// their keys are not looked at here.
    /// </summary>
    readonly List<object?>? numbers, nextNumbers;
    readonly JsonMap? places;
    readonly LineValueType type;
    /// <summary>
    /// Set to none because the enum's own default is ms, and Read divides by 1000 on ms.
    /// </summary>
    readonly TimeIntervals interval = TimeIntervals.none;

    /// <summary>What stands behind a number that is no time.</summary>
    readonly string unit = "";

    LuaLineData(JsonMap line)
    {
        (Name, Icon) = (Text("name") ?? "", Text("icon") ?? "");
        (value, nextValue) = (Text("val"), Text("val_upg"));
        places = line.Map("pars");
        (numbers, nextNumbers) = (places?.Values.ToList(), line.Map("pars_upg")?.Values.ToList());
        type = (LineValueType)line.Get("val_type", 0);
        if (Text("interval") is { } name && !EnumUtils.TryParse(name, out interval))
            throw new FormatException($"The row \"{Name}\" counts in \"{name}\".");
        // Filling the place with nothing leaves the bare unit, which can then stand behind any
        // number.
        if (Text("unit") is { } format)
            unit = Fill(L10N.GetLocalizedOrInputValue(format), "");
        PopupData = line.Map("popup_data") is { } below ? CreateLinesList(below) : null;
        var divisor = line.Get("divisor", 1);
        // A whole number is divided as a float, so "150" with a divisor of 100 becomes 1.5. Text
        // with a decimal point fails the parse and stays as given, as does everything when the
        // divisor is -1. Numbers in "pars" are not divided.
        if (type == LineValueType.t_float && divisor != -1 && int.TryParse(value, CultureInfo.InvariantCulture, out var whole))
            value = StringUtils.TextForm((float)whole / divisor);

        string? Text(string key) => line.GetValueOrDefault(key) is { } given ? StringUtils.TextForm(given) : null;
    }

    /// <summary>
    /// Scripts give the type as a number, so the order of these members must stay as it is.
    /// </summary>
    enum LineValueType
    {
        t_integer,
        t_float,
        t_string,
        t_time,
        t_bool,
    }

    /// <summary>
    /// Scripts give the interval by name, so renaming a member makes the constructor throw for rows
    /// that use it.
    /// </summary>
    enum TimeIntervals
    {
        ms,
        sec,
        min,
        hr,
        d,
        none,
    }

    /// <summary>A key of the game's texts, or the name itself.</summary>
    public string Name { get; }
    public string Icon { get; }

    /// <summary>The rows under this one.</summary>
    public List<LuaLineData>? PopupData { get; }

    /// <summary>The rows that a function has answered with.</summary>
    public static List<LuaLineData> GreateInfo(JsonMap answer) => answer.Map("modifiers") is { } lines ? CreateLinesList(lines) : [];

    /// <param name="next">The same row at the next level; null to show this one alone.</param>
    public PropertyText GetValue(LuaLineData? next) => type switch
    {
        LineValueType.t_string => new(GetValueAsString()),
        LineValueType.t_integer or LineValueType.t_float or LineValueType.t_time => GetNumericValues(next),
        _ => MissingType(),
    };

    /// <summary>
    /// Nulls go before the cast and hidden rows before they are built, so a hidden row with a bad
    /// interval throws nothing.
    /// </summary>
    static List<LuaLineData> CreateLinesList(JsonMap lines) =>
        [.. lines.Values.Where(line => line != null).Cast<JsonMap>().Where(line => !line.Get("hide_in_info", false)).Select(line => new LuaLineData(line))];

    /// <summary>
    /// Pairs this row's numbers with the next row's by index, so the next row needs at least as
    /// many. With "100" now and "110" next, the gain is 10 and the format "{0}#G+{1}##". Without a
    /// next row the numbers are compared with themselves, and the gains are zero.
    /// </summary>
    PropertyText GetNumericValues(LuaLineData? next)
    {
        // A row may say itself how it reads beside the next level.
        if (next != null && nextNumbers != null)
            return Write(L10N.GetLocalizedOrInputValue(nextValue!), Read(nextNumbers));
        var now = Read(numbers ?? [value]);
        var then = next?.Read(next.numbers ?? [next.value]) ?? now;
        // Rounding clears the noise of float subtraction, which would otherwise pass the test for
        // a gain below.
        var gains = now.Select((number, i) => MathF.Round(then[i] - number, 3)).ToArray();
        var unit = UnitText();
        var format = numbers != null ? L10N.GetLocalizedOrInputValue(value!)
            : gains[0] != 0 ? "{0}" + unit + "#G+{1}" + unit + "##"
            : unit != "" ? "{0}" + unit
            : null;
        // Gains follow all the numbers: in a text with two numbers, {0} and {1} are the values and
        // {2} and {3} their gains.
        return Write(format, [.. now, .. gains]);
    }

    PropertyText Write(string? format, float[] all)
    {
        // The digits have four fixed slots. Longer lists are cut for them, while the text is still
        // filled from the whole list.
        Span<float> counted = stackalloc float[MaxParametersCountInCallback];
        all.AsSpan(0, Math.Min(all.Length, counted.Length)).CopyTo(counted);
        var digits = new InfoSetup.InfoData.CounterDigitalValues
        {
            Result = true,
            ToDigitNumbers = true,
            FloorToIntAll = type == LineValueType.t_integer,
            Value1 = counted[0],
            Value2 = counted[1],
            Value3 = counted[2],
            Value4 = counted[3],
        };
        return new(format == null ? L10N.ToDigitNumber(all[0]) : Fill(format, [.. all.Select(L10N.ToDigitNumber)]), digits, format);
    }

    float[] Read(List<object?> given) => [.. given.Select(one => Read(StringUtils.TextForm(one)))];

    /// <summary>
    /// A float must parse or this throws; other types turn text that is no whole number into 0. An
    /// interval of ms turns 1500 into 1.5.
    /// </summary>
    float Read(string number) =>
        type == LineValueType.t_float ? float.Parse(number, CultureInfo.InvariantCulture)
        : !int.TryParse(number, CultureInfo.InvariantCulture, out var whole) ? 0
        : interval == TimeIntervals.ms ? whole / 1000f
        : whole;

    /// <summary>
    /// Milliseconds get the unit of seconds because Read has already converted them.
    /// </summary>
    string UnitText() => type != LineValueType.t_time ? unit : interval switch
    {
        TimeIntervals.ms or TimeIntervals.sec => Seconds,
        TimeIntervals.min => " " + Units.minp,
        TimeIntervals.hr => " " + Units.hour,
        TimeIntervals.d => " " + Units.day,
        _ => "",
    };

    string GetValueAsString()
    {
        if (places is not { Count: > 0 })
            return L10N.GetLocalizedOrInputValue(value ?? "");
        // Here the keys count, not their order: they must be the numbers from 0 up to one less
        // than the count, or the index is out of range.
        var filled = new object?[places.Count];
        foreach (var (place, given) in places)
            filled[int.Parse(place, CultureInfo.InvariantCulture)] = given;
        return L10N.Format(value ?? "", filled);
    }

    /// <summary>
    /// Reached by t_bool and by numbers outside the enum. The row comes out empty instead of
    /// stopping the page.
    /// </summary>
    PropertyText MissingType()
    {
        wzLog.Error(nameof(InfoSetup.InfoData), $"GetCounterValue -> Info by lua -> missing type: {type}");
        return PropertyText.Empty;
    }
}
