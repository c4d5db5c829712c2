using System.Globalization;
using SkiaSharp;

namespace Vantorel;

/// <summary>
/// The colours of one layer of paint. <c>colors</c> lists them: <c>#FFE79C</c> as it stands, <c>FFE79C:.34</c> as a third of the way
/// from the ground's own colour to that one. <c>alpha</c> is how much they cover, or from how little to how much.
/// </summary>
sealed class GroundTones
{
    readonly SKColor[] colors;
    readonly float[] alpha;
    readonly Random chance;

    public GroundTones(ContentElement e, SKColor ground, Random chance, string name = "colors")
    {
        this.chance = chance;
        colors = e.Read(name, text => text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(c => Color(c, ground)).ToArray(), [ground]);
        alpha = e.Numbers("alpha", 1);
    }

    public int Count => colors.Length;

    public SKColor Next() => colors[chance.Next(colors.Length)].WithAlpha(Byte(alpha[0] + (alpha[^1] - alpha[0]) * chance.NextSingle()));

    public SKColor this[int index] => colors[Math.Min(index, colors.Length - 1)].WithAlpha(Byte(alpha[0]));

    public static SKColor Mix(SKColor a, SKColor b, float t) => new(
        (byte)(a.Red + (b.Red - a.Red) * t), (byte)(a.Green + (b.Green - a.Green) * t), (byte)(a.Blue + (b.Blue - a.Blue) * t));

    static SKColor Color(string text, SKColor ground) => text.Split(':') switch
    {
        [var plain] => SKColor.Parse(plain),
        [var towards, var share] => Mix(ground, SKColor.Parse(towards), float.Parse(share, NumberStyles.Float, CultureInfo.InvariantCulture)),
        _ => throw new FormatException($"\"{text}\" is no colour; write #RRGGBB or RRGGBB:share"),
    };

    static byte Byte(float part) => (byte)Math.Clamp(part * 255, 0, 255);
}
