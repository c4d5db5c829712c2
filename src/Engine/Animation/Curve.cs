using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Vantorel.Engine;

/// <summary>
/// A value over time, made of keys; outside them it keeps its first or last value. As text: <c>0:0 .2:1.1~ .3:1</c>,
/// time and value of each key. A letter behind the value says how it is reached: <c>i</c> speeding up, <c>o</c> slowing
/// down, <c>b</c> overshooting, <c>l</c> evenly; <c>~</c> makes the curve flat there. A number alone never changes.
/// </summary>
public sealed class Curve : IParsable<Curve>
{
    readonly CurveKey[] keys;

    public Curve(params CurveKey[] keys) => this.keys = keys;

    public static Curve Constant(float value) => new(new CurveKey(0, value));

    public IReadOnlyList<CurveKey> Keys => keys;

    /// <summary>The time of the last key.</summary>
    public float End => keys.Length == 0 ? 0 : keys[^1].Time;

    /// <summary>The highest value of a key.</summary>
    public float Highest => keys.Length == 0 ? 0 : field != 0 ? field : field = keys.Max(k => k.Value);

    public float At(float time)
    {
        if (keys.Length == 0)
            return 0;
        if (time <= keys[0].Time)
            return keys[0].Value;
        for (var i = 1; i < keys.Length; i++)
        {
            ref readonly var to = ref keys[i];
            if (time >= to.Time)
                continue;
            ref readonly var from = ref keys[i - 1];
            return from.Value + (to.Value - from.Value) * Eased(to.Ease, (time - from.Time) / (to.Time - from.Time));
        }
        return keys[^1].Value;
    }

    /// <summary>The same curve with another value at each key.</summary>
    public Curve Map(Func<float, float> value) => new(Array.ConvertAll(keys, k => k with { Value = value(k.Value) }));

    public static Curve Parse(string text) => Parse(text, Ease.Even);

    /// <summary>Reads a curve whose keys without a letter are reached in the given way.</summary>
    public static Curve Parse(string text, Ease plain)
    {
        var words = text.Split([' ', ',', '\n', '\r', '\t'], StringSplitOptions.RemoveEmptyEntries);
        if (words.Length == 1 && Number(words[0], out var only))
            return Constant(only);
        var keys = new CurveKey[words.Length];
        var flat = new bool[words.Length];
        var marked = new bool[words.Length];
        for (var i = 0; i < words.Length; i++)
        {
            var colon = words[i].IndexOf(':');
            var ending = words[i][^1];
            marked[i] = char.IsLetter(ending);
            flat[i] = ending == '~';
            var number = words[i][(colon + 1)..(marked[i] || flat[i] ? ^1 : ^0)];
            if (colon < 1 || !Number(words[i][..colon], out var time) || !Number(number, out var value))
                throw new FormatException($"\"{words[i]}\" is no key of a curve, which is written time:value");
            if (i > 0 && time < keys[i - 1].Time)
                throw new FormatException($"the key \"{words[i]}\" stands behind a later one");
            keys[i] = new CurveKey(time, value, marked[i] ? Letter(ending, words[i]) : plain);
        }
        for (var i = 1; i < keys.Length; i++)
        {
            if (!marked[i] && (flat[i] || flat[i - 1]))
                keys[i] = keys[i] with { Ease = flat[i] ? flat[i - 1] ? Ease.Soft : Ease.SlowDown : Ease.SpeedUp };
        }
        return new Curve(keys);
    }

    static Curve IParsable<Curve>.Parse(string text, IFormatProvider? provider) => Parse(text);

    static bool IParsable<Curve>.TryParse(string? text, IFormatProvider? provider, [MaybeNullWhen(false)] out Curve result) =>
        PlainValue.TryParse(text, out result);

    static bool Number(string text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);

    static Ease Letter(char letter, string word) => letter switch
    {
        'l' => Ease.Even,
        'i' => Ease.SpeedUp,
        'o' => Ease.SlowDown,
        'b' => Ease.Overshoot,
        _ => throw new FormatException($"the letter of \"{word}\" is unknown; there are i, o, b and l"),
    };

    static float Eased(Ease ease, float part) => ease switch
    {
        Ease.Soft => part * part * (3 - 2 * part),
        Ease.SpeedUp => part * part,
        Ease.SlowDown => part * (2 - part),
        Ease.Overshoot => 1 + (part - 1) * (part - 1) * (2.7f * (part - 1) + 1.7f),
        Ease.Step => 0,
        _ => part,
    };
}
