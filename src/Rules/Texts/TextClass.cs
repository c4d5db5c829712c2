namespace Vantorel;

/// <summary>
/// The texts of one class of <see cref="GlobalConstants"/>. They start with what is built in, mostly nothing,
/// and are put into the player's language once, at the start.
/// </summary>
public sealed class TextClass(TextClass.Member[] members)
{
    readonly string[] texts = [.. members.Select(m => m.BuiltIn)];

    public IReadOnlyList<Member> Members => members;

    /// <summary>What the member at that place says now.</summary>
    public string this[int member] => texts[member];

    internal void Localize(Texts language)
    {
        for (var i = 0; i < members.Length; i++)
        {
            if (members[i].Key is not { Length: > 0 } key)
                continue;
            var text = language.GetLocalizedL10NInfo(key);
            // An answer of the server must say something, if only the key that a translator looks for.
            texts[i] = text == "" && members[i].Code != null ? key : text;
        }
    }

    /// <param name="Code">What stands for the text in answers of the server; null for ordinary texts.</param>
    /// <param name="Key">The text's key in the language files; null when it is never translated.</param>
    /// <param name="BuiltIn">What it says before any language file is loaded.</param>
    public readonly record struct Member(string? Code, string? Key, string BuiltIn);
}
