using System.Globalization;

namespace Vantorel.Engine;

/// <summary>
/// A text being edited: where the caret stands, and what is selected between it and the anchor. Both stand between whole characters, never within one.
/// </summary>
sealed class TextEdit
{
    public string Text { get; private set; } = "";
    public int Caret { get; private set; }
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public string Selected => Text[Start..End];

    /// <summary>What typing would leave of the text.</summary>
    public string Kept => Text.Remove(Start, End - Start);

    public void Set(string text)
    {
        Text = text;
        MoveTo(Math.Min(Caret, text.Length), select: false);
    }

    public void MoveTo(int caret, bool select)
    {
        caret = Math.Max(0, caret);
        Caret = caret >= Text.Length ? Text.Length : StringInfo.ParseCombiningCharacters(Text).Last(start => start <= caret);
        if (!select)
            Anchor = Caret;
    }

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    public void SelectWord()
    {
        var (start, end) = (Caret, Caret);
        while (start > 0 && !char.IsWhiteSpace(Text[start - 1]))
            start--;
        while (end < Text.Length && !char.IsWhiteSpace(Text[end]))
            end++;
        (Anchor, Caret) = (start, end);
    }

    /// <summary>One character or word further. A selection that is given up leaves the caret at its end.</summary>
    public void Step(int direction, bool words, bool select)
    {
        if (!select && Start != End)
            MoveTo(direction < 0 ? Start : End, select: false);
        else
            MoveTo(words ? WordFrom(Caret, direction) : direction < 0 ? Caret - 1 : Caret + StringInfo.GetNextTextElementLength(Text, Caret), select);
    }

    public void Insert(string character)
    {
        Delete();
        Text = Text.Insert(Caret, character);
        Caret = Anchor = Caret + character.Length;
    }

    /// <summary>Removes what is selected.</summary>
    public void Delete()
    {
        var start = Start;
        Text = Kept;
        Caret = Anchor = start;
    }

    /// <summary>Removes what is selected, or else what lies before or behind the caret.</summary>
    public void Erase(int direction, bool words)
    {
        if (Start == End)
            Step(direction, words, select: true);
        Delete();
    }

    int WordFrom(int from, int direction)
    {
        var at = from;
        while (Inside(at) && char.IsWhiteSpace(Next(at)))
            at += direction;
        while (Inside(at) && !char.IsWhiteSpace(Next(at)))
            at += direction;
        return at;

        bool Inside(int place) => direction < 0 ? place > 0 : place < Text.Length;
        char Next(int place) => Text[direction < 0 ? place - 1 : place];
    }
}
