using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;

namespace Vantorel;

/// <summary>Small conversions of texts.</summary>
public static class StringUtils
{
    /// <summary>Two lower-case digits for each byte.</summary>
    public static string ToHexString(byte[]? bytes) => bytes == null ? "" : Convert.ToHexStringLower(bytes);

    /// <summary>The digest of the text's UTF-8 bytes as 32 lower-case digits.</summary>
    public static string? GetMD5FromString(string? text) => text == null ? null : CryptoUtils.GetMd5FromString(text);

    /// <summary>A last digit without a partner is ignored; anything but digits is a <see cref="FormatException"/>.</summary>
    public static byte[] HexToByteArray(string text) => Convert.FromHexString(text.AsSpan(0, text.Length / 2 * 2));

    /// <summary>Two bytes for each character, the low one first.</summary>
    public static byte[] GetBytes(string text) => MemoryMarshal.AsBytes(text.AsSpan()).ToArray();

    public static string GetString(byte[] bytes) =>
        bytes.Length % 2 == 0
            ? new string(MemoryMarshal.Cast<byte, char>(bytes))
            : throw new ArgumentException("Half a character is left over.", nameof(bytes));

    /// <summary>Only the digits, of any script.</summary>
    public static string GetNumbers(string text) => string.Concat(text.Where(char.IsDigit));

    /// <summary>How a value of a JSON object reads when a text is wanted.</summary>
    public static string TextForm(object? value) =>
        value is bool or string ? value.ToString()! : string.Create(CultureInfo.InvariantCulture, $"{value}");

    /// <summary>The text on one line, without what no typeface can show.</summary>
    public static string Readable(string text)
    {
        var words = new StringBuilder(text.Length);
        foreach (var rune in text.EnumerateRunes())
            words.Append(Rune.GetUnicodeCategory(rune) is UnicodeCategory.Control or UnicodeCategory.Format or UnicodeCategory.LineSeparator
                or UnicodeCategory.ParagraphSeparator ? new Rune(' ') : rune);
        return $"{words}".Trim();
    }

    /// <summary>JSON text without members that are null or cannot be written.</summary>
    public static string SerializeNoNulls(object? value) => Json.Write(value, sparse: true);

    /// <summary>Breaks and indents JSON text for a person's eyes. Texts inside it are not spared.</summary>
    public static string FormatJson(string? json)
    {
        var text = new StringBuilder();
        var depth = 0;
        var indent = false;
        foreach (var c in json ?? "")
        {
            if (indent && depth >= 1)
                text.Append('\t', depth);
            indent = false;
            switch (c)
            {
                case '{':
                    text.Append("{\n");
                    depth++;
                    indent = true;
                    break;
                case '}':
                    text.Append('\n').Append('\t', depth >= 2 ? depth : 0).Append('}');
                    depth--;
                    break;
                case ',':
                    text.Append(",\n");
                    indent = true;
                    break;
                case ':':
                    text.Append(": ");
                    break;
                default:
                    text.Append(c);
                    break;
            }
        }
        return text.ToString();
    }
}
