/*
 * Draws a text field's selection and blinking caret as boxes placed by its label. Show takes over
 * the field's state and restarts the blink, OnLateFrame marks a change only when the blink flips,
 * and Build draws from both.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>Shows where a text field is written in, and what is selected there.</summary>
sealed class TextCaret : Graphic
{
    const double Blink = 0.53;
    const float Selection = 0.3f;
    const float Height = 1.1f;

    TextField? field;
    int start, end, caret;
    double shownSince;
    bool lit;

    public void Show(TextField of, int selectedFrom, int selectedTo, int at)
    {
        (field, start, end, caret, shownSince) = (of, selectedFrom, selectedTo, at, Clock.RealNow);
        MarkChanged();
    }

    protected override void OnLateFrame()
    {
        // Counted from the last Show, so a moved caret starts out lit: after 0.6 s the quotient is
        // 1.13 and it is dark.
        var now = (Clock.RealNow - shownSince) / Blink % 2 < 1;
        if (now == lit)
            return;
        lit = now;
        MarkChanged();
    }

    // It stands at the pivot of the label.
    protected override void Build(Quads quads)
    {
        if (field is not { IsActive: true, Label: { } label })
            return;
        var half = label.ShownSize * Height / 2;
        var color = field.CaretColor;
        for (var from = start; from < end;)
        {
            // One box for each line
            var (low, to) = (label.PlaceOf(from), from + 1);
            while (to < end && label.PlaceOf(to).Y == low.Y)
                to++;
            var high = label.PlaceOf(to);
            // If the sign at the end stands on another line, its X says nothing about this one, so
            // the box ends a quarter of the text size past the place of the last sign.
            Add(low, high.Y == low.Y ? high.X : label.PlaceOf(to - 1).X + label.ShownSize / 4, color with { W = color.W * Selection });
            from = to;
        }
        if (lit)
            Add(label.PlaceOf(caret), label.PlaceOf(caret).X + field.CaretWidth, color);

        void Add(Vector2 from, float to, Vector4 paint) =>
            quads.AddBox(from - new Vector2(0, half), new Vector2(to, from.Y + half), Atlas.White, Atlas.White, Rgba.From(paint));
    }
}
