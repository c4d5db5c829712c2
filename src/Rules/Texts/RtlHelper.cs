using System.Text;

namespace Vantorel;

[Given]
public static class RtlHelper
{
    /// <summary>Breaks a text where its style would wrap it, so that each line can be reversed on its own. A text of one line stays as it is.</summary>
    /// <param name="height">How far down the character at a place stands once the text is laid out.</param>
    public static string WordWrap(string text, Func<int, float> height)
    {
        try
        {
            var lines = new StringBuilder();
            var start = 0;
            for (var i = 1; i < text.Length; i++)
            {
                if (height(i) <= height(start))
                    continue;
                AddLine(text[start..i]);
                start = i;
            }
            if (start == 0)
                return text;
            AddLine(text[start..]);
            return lines.ToString();

            void AddLine(string line) => lines.Append(line.Replace("\n", "")).Append('\n');
        }
        catch (Exception e)
        {
            wzLog.Error("RtlHelper", "WordWrap -> Exception: " + e);
            return text;
        }
    }
}
