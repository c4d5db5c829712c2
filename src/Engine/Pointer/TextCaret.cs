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
        var now = (Clock.RealNow - shownSince) / Blink % 2 < 1;
        if (now == lit)
            return;
        lit = now;
        MarkChanged();
    }

    protected override void Build(Quads quads)
    {
        if (field is not { IsActive: true, Label: { } label })
            return;
        var half = label.ShownSize * Height / 2;
        var color = field.CaretColor;
        if (start != end)
            Add(label.PlaceOf(start), label.PlaceOf(end), color with { W = color.W * Selection });
        if (lit)
            Add(label.PlaceOf(caret), label.PlaceOf(caret) + field.CaretWidth, color);

        // It stands at the pivot of the label, whose text is as high as its middle.
        void Add(float from, float to, Vector4 paint)
        {
            var middle = label.Rect.Corner.Y + label.Rect.Size.Y / 2;
            quads.AddBox(new Vector2(from, middle - half), new Vector2(to, middle + half), Atlas.White, Atlas.White, Rgba.From(paint));
        }
    }
}
