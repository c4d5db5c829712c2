namespace Vantorel.Engine;

/// <summary>A line of text being edited: where the caret stands, and what is selected between it and the anchor.</summary>
sealed class TextEdit
{
    public string Text { get; private set; } = "";
    public int Caret { get; private set; }
    public int Anchor { get; private set; }

    public int Start => Math.Min(Caret, Anchor);
    public int End => Math.Max(Caret, Anchor);
    public string Selected => Text[Start..End];

    public void Set(string text)
    {
        Text = text;
        Caret = Anchor = Math.Min(Caret, text.Length);
    }

    public void MoveTo(int caret, bool select)
    {
        Caret = Math.Clamp(caret, 0, Text.Length);
        if (!select)
            Anchor = Caret;
    }

    public void SelectAll() => (Anchor, Caret) = (0, Text.Length);

    /// <summary>One sign or word further. A selection that is given up leaves the caret at its end.</summary>
    public void Step(int direction, bool words, bool select)
    {
        if (!select && Start != End)
            MoveTo(direction < 0 ? Start : End, select: false);
        else
            MoveTo(words ? WordFrom(Caret, direction) : Caret + direction, select);
    }

    public void Insert(char sign)
    {
        Delete();
        Text = Text.Insert(Caret, sign.ToString());
        MoveTo(Caret + 1, select: false);
    }

    /// <summary>Removes what is selected.</summary>
    public void Delete()
    {
        var start = Start;
        Text = Text.Remove(start, End - start);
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
        while (Inside(at) && Next(at) == ' ')
            at += direction;
        while (Inside(at) && Next(at) != ' ')
            at += direction;
        return at;

        bool Inside(int place) => direction < 0 ? place > 0 : place < Text.Length;
        char Next(int place) => Text[direction < 0 ? place - 1 : place];
    }
}
