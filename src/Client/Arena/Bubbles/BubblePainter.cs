using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Writes the pictures that bubbles are made of, in units from the lower left. All of them begin at whole pixels, so that they stay sharp.</summary>
sealed class BubblePainter(ProgressBblArenaPropHolder look)
{
    /// <summary>Everybody may read this much.</summary>
    const int DIGIT_MAX_VALUE = 999999999;

    // In units: how far the plate covers the bar, how thick the bar's frame is, and how near to the edge a bar may hang.
    const float Overlap = 3, Frame = 1.6f, Margin = 14;

    // The size of signs and icons beside digits of height 1.
    const float IconSize = 1.35f, DigitAdvance = 0.62f;

    static readonly Material Plain = new(Shaders.Find("Interface"));

    readonly Quads quads = new(expected: 1024);
    Camera camera = null!;
    Vector2 screen;
    float density = 1;

    public ProgressBblArenaPropHolder Look => look;

    public void Begin(Camera from)
    {
        camera = from;
        quads.Clear();
        if (screen == from.PixelSize)
            return;
        screen = from.PixelSize;
        density = ProgressBblArenaPropHolder.DensityFor(screen.Y);
    }

    public void Draw() =>
        quads.Draw(Plain,
            Matrix4x4.CreateScale(2 * density / screen.X, 2 * density / screen.Y, 1) * Matrix4x4.CreateTranslation(-1, -1, 0),
            picture: look.Minus.Texture);

    public void Paint(ProgressBblArenaMgr.ProgressBarBubble bar, bool forceHP)
    {
        var kind = bar.IsSmall ? look.LiteUnit : look.Of(bar.Type);
        var side = bar.IsEnemy ? look.Red : look.Blue;
        var color = White(bar.FadeValue);
        var height = screen.Y / density;
        // It comes down into the picture for as long as its owner's feet are in it.
        var at = bar.OnScreen;
        if (at.Y > height - Margin && Locate(bar.WorldPos).Y < height)
            at.Y = Round(height - Margin);
        // Plate and bar together hang over the middle.
        var whole = bar.ProgressIsShown ? kind.Plate + kind.Size.X - Overlap : kind.Plate;
        var plate = at - new Vector2(Round(whole / 2), Round(kind.Plate / 2));
        if (bar.ProgressIsShown)
        {
            var low = new Vector2(plate.X + Round(kind.Plate - Overlap), at.Y - Round(kind.Size.Y / 2));
            PaintProgress(bar, side, low, kind.Size, color);
            var number = new Vector2(kind.Size.X / 2, kind.Size.Y + look.HPSize * 0.62f);
            // At the upper edge there is room beside the bar alone.
            if (low.Y + number.Y + look.HPSize / 2 > height - Margin / 2)
                number = new Vector2(kind.Size.X + look.HPSize * 1.5f, kind.Size.Y / 2);
            if (kind.ShowsHP || forceHP)
                PaintNumber(look.Digits, bar.HP, low + new Vector2(Round(number.X), Round(number.Y)), look.HPSize, color);
        }
        Add(side.LvlPlate, plate, new Vector2(kind.Plate), color);
        if (kind.Level > 0)
            PaintNumber(look.LevelDigits, bar.Lvl, plate + new Vector2(Round(kind.Plate / 2)), kind.Level, color);
        if (bar.AgroIconIsShown)
            Add(look.AgroIcon, at + new Vector2(-Round(look.AgroIcon.Size.X / 2), Round(kind.Plate / 2 + 2)), look.AgroIcon.Size, color);
    }

    public void Paint(ProgressBblArenaMgr.EnergyBubble bubble)
    {
        Span<int> digits = stackalloc int[9];
        digits = DigitsOf(Math.Abs(bubble.Value), digits);
        var line = BeginLine(bubble, digits.Length + (bubble.Value == 0 ? 0 : 1));
        if (bubble.Value != 0)
            line.Add(bubble.Value < 0 ? look.Minus : look.Plus);
        foreach (var digit in digits)
            line.Add(look.Digits[digit]);
        line.AddIcon();
    }

    public void Paint(ProgressBblArenaMgr.ReseiveEnergyBubble bubble)
    {
        var line = BeginLine(bubble, 1);
        line.Add(look.Plus);
        line.AddIcon();
    }

    public void Paint(ProgressBblArenaMgr.GhostBubble bubble)
    {
        Span<int> has = stackalloc int[9], needs = stackalloc int[9];
        has = DigitsOf(bubble.AvalibleEnergy, has);
        needs = DigitsOf(bubble.NeedEnergy, needs);
        var line = new Line(this, Locate(bubble.WorldPos), has.Length + 1 + needs.Length, White(1));
        foreach (var digit in has)
            line.Add(look.Digits[digit]);
        line.Add(look.Slash);
        foreach (var digit in needs)
            line.Add(look.Digits[digit]);
        line.AddIcon();
    }

    void PaintProgress(ProgressBblArenaMgr.ProgressBarBubble bar, ProgressBblArenaPropHolder.SideLook side, Vector2 low, Vector2 size, Rgba color)
    {
        Add(side.Background, low, size, color);
        var inner = size - new Vector2(Frame * 2);
        low += new Vector2(Round(Frame));
        if (bar.InertionValue > bar.CurrentValue)
            Add(side.Inertion, low, inner with { X = inner.X * bar.InertionValue }, color);
        if (bar.CurrentValue <= 0)
            return;
        // A last spark of life can still be seen.
        var left = inner with { X = Math.Max(inner.Y, inner.X * Math.Min(1, bar.CurrentValue)) };
        Add(side.Progress, low, left, color);
        if (bar.BlinkValue > 0)
            Add(side.Blink, low, left, White(bar.BlinkValue));
    }

    Line BeginLine(ProgressBblArenaMgr.RisingBubble bubble, int signs) => new(this,
        Locate(bubble.StartPos + new Vector3(0, look.EnergyPositionCurve.At(bubble.Age), 0)), signs, White(look.EnergyOpacityCurve.At(bubble.Age)));

    void PaintNumber(Sprite[] signs, int value, Vector2 middle, float size, Rgba color)
    {
        Span<int> digits = stackalloc int[9];
        digits = DigitsOf(value, digits);
        var advance = size * DigitAdvance;
        var low = middle - new Vector2(Round(advance * digits.Length / 2), Round(size / 2));
        for (var i = 0; i < digits.Length; i++)
            Add(signs[digits[i]], low + new Vector2(Round(advance * i), 0), new Vector2(advance, size), color);
    }

    /// <summary>The decimal digits of a number, the highest first; none for a negative one.</summary>
    static Span<int> DigitsOf(int value, Span<int> into)
    {
        if (value < 0)
            return [];
        value = Math.Min(value, DIGIT_MAX_VALUE);
        var at = into.Length;
        do
            into[--at] = value % 10;
        while ((value /= 10) > 0);
        return into[at..];
    }

    public Vector2 Locate(Vector3 world)
    {
        var at = camera.ToScreen(world);
        return new Vector2(MathF.Round(at.X), MathF.Round(at.Y)) / density;
    }

    /// <summary>To whole pixels.</summary>
    float Round(float units) => MathF.Round(units * density) / density;

    void Add(Sprite sprite, Vector2 low, Vector2 size, Rgba color) => quads.AddSprite(sprite, low, size, density, color);

    static Rgba White(float opacity) => Rgba.From(new Vector4(1, 1, 1, Math.Clamp(opacity, 0, 1)));

    /// <summary>Digits and signs side by side, with a flame behind them, all of it centred.</summary>
    ref struct Line(BubblePainter painter, Vector2 middle, int signs, Rgba color)
    {
        readonly float size = painter.Look.EnergySize;
        float x = middle.X - painter.Round((signs * DigitAdvance + IconSize) * painter.Look.EnergySize / 2);

        public void Add(Sprite sign)
        {
            painter.Add(sign, new Vector2(x, middle.Y - painter.Round(size / 2)), new Vector2(size * DigitAdvance, size), color);
            x += painter.Round(size * DigitAdvance);
        }

        public readonly void AddIcon() =>
            painter.Add(painter.Look.EnergyIcon, new Vector2(x, middle.Y - painter.Round(size * IconSize / 2)), new Vector2(size * IconSize), color);
    }
}
