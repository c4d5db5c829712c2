using System.Reflection;

namespace Vantorel;

/// <summary>
/// A text of the game as a template names it: "DialogStrings.Yes" is that member of <see cref="GlobalConstants"/>, anything without a dot a key of the
/// language files. A name that means nothing is refused when the template is read.
/// </summary>
public sealed class TextKey : IParsable<TextKey>
{
    static readonly Lazy<HashSet<string>> LanguageKeys = new(() => [.. GlobalConstants.EnglishTexts.Select(text => text.Key)]);

    readonly Func<string> text;

    TextKey(Func<string> text) => this.text = text;

    /// <summary>In the language that is loaded now.</summary>
    public string Text => text();

    public static TextKey Parse(string s, IFormatProvider? provider)
    {
        if (s.Split('.') is [var group, var member])
            return typeof(GlobalConstants).GetNestedType(group) is not { } texts ? throw new FormatException($"there are no texts \"{group}\"")
                : texts.GetProperty(member, BindingFlags.Static | BindingFlags.Public) is { } property && property.PropertyType == typeof(string)
                    ? new(property.GetMethod!.CreateDelegate<Func<string>>())
                : texts.GetField(member)?.GetRawConstantValue() is string same ? new(() => same)
                : throw new FormatException($"{group} has no text \"{member}\"");
        return LanguageKeys.Value.Contains(s) ? new(() => L10N.GetLocalizedL10NInfo(s)) : throw new FormatException("no text has this key");
    }

    public static bool TryParse(string? s, IFormatProvider? provider, out TextKey result) => throw new NotSupportedException();
}
