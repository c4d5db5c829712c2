/*
 * Paints one cell per sound into a bitmap and shows that as a texture on a canvas. Build picks the
 * sounds, has Draw make the cells in parallel and joins them row by row. Within a cell, each pixel
 * column gets a spectrum from Spectrum.At, coloured by DrawTones, and below it a bar for the wave.
 * Only a sound's first take is drawn.
 */
using System.Numerics;
using SkiaSharp;

namespace Vantorel.Engine;

/// <summary>
/// Every sound as a picture, for those who cannot listen: time runs to the right, pitch upwards from 60 hertz to 16,000, the
/// wave lies below. Beside the name stand its seconds, its loudest sample and how loud it seems, in decibels.
/// </summary>
public sealed class SoundSheet : ShotScene
{
    const int CellWidth = 240;
    const int CellHeight = 120;
    const int Title = 13;
    const int Wave = 24;
    const float Lowest = 60, Highest = 16000;

    // What is quieter than that is not seen.
    const float Quietest = -80;

    /// <summary>Shows only those whose names begin so.</summary>
    public string Only = "";

    public override string Name => "sounds";

    public override void Build()
    {
        var sounds = SoundBook.Entries.Where(e => e.Name.StartsWith(Only, StringComparison.Ordinal)).Select(e => e.Takes[0]).ToArray();
        // At least one column, even in a window narrower than a cell; the number of rows is
        // rounded up.
        var columns = Math.Max(1, Window.Width / CellWidth);
        using var sheet = new SKBitmap(new SKImageInfo(columns * CellWidth, (sounds.Length + columns - 1) / columns * CellHeight, SKColorType.Rgba8888,
            SKAlphaType.Premul));
        // Order must be kept, since the index alone decides where a cell goes. Each Draw paints a
        // bitmap of its own, so the threads don't write to a common one.
        var cells = sounds.AsParallel().AsOrdered().Select(Draw).ToArray();
        using (var canvas = new SKCanvas(sheet))
            for (var i = 0; i < cells.Length; i++)
                canvas.DrawBitmap(cells[i], i % columns * CellWidth, i / columns * CellHeight, default(SKSamplingOptions), null);

        var picture = new Texture(sheet.Width, sheet.Height);
        picture.Write(0, 0, sheet.Width, sheet.Height, sheet.GetPixelSpan());
        var camera = new SceneObject("camera").Add<Camera>();
        camera.Orthographic = true;
        var screen = new SceneObject("canvas").Add<Canvas>();
        screen.Camera = camera;
        var image = new SceneObject("sheet", screen.Object).Add<RawImage>();
        image.Texture = picture;
        // One pixel of the sheet on one pixel of the picture, from the upper left corner.
        (image.Rect.AnchorMin, image.Rect.AnchorMax, image.Rect.Pivot) = (Vector2.UnitY, Vector2.UnitY, Vector2.UnitY);
        // Sizes on a canvas are in layout units, so pixels are scaled by layout width over window
        // width: a layout 640 wide in a window of 1280 gives 0.5 per pixel.
        image.Rect.SizeDelta = new Vector2(sheet.Width, sheet.Height) * Canvas.LayoutSize(Window.Width, Window.Height).X / Window.Width;
    }

    static SKBitmap Draw(AudioClip clip)
    {
        var sound = clip.AllSamples;
        var frames = sound.Length / clip.Channels;
        var cell = new SKBitmap(CellWidth, CellHeight);
        using var canvas = new SKCanvas(cell);
        canvas.Clear(new SKColor(16, 16, 34));
        using var light = new SKPaint { Color = new SKColor(120, 220, 255) };
        for (var x = 0; x < CellWidth - 4; x++)
        {
            // Multiplied as long, because a column times the frames can pass the range of int: 236
            // * 10,000,000 is already too much.
            var (from, to) = ((int)((long)x * frames / CellWidth), (int)((long)(x + 1) * frames / CellWidth));
            DrawTones(cell, x, Spectrum.At(sound, clip.Channels, from, window: 1024));
            var highest = 0f;
            for (var i = from * clip.Channels; i < to * clip.Channels; i++)
                highest = MathF.Max(highest, MathF.Abs(sound[i] / (float)short.MaxValue));
            // Centred on y = 108 and at least one pixel high, so that silence still draws a line.
            // A peak of 0.5 starts at 102 and is 13 high.
            canvas.DrawRect(x, CellHeight - Wave / 2 - highest * Wave / 2, 1, highest * Wave + 1, light);
        }
        var samples = Array.ConvertAll(sound, s => s / (float)short.MaxValue);
        using var font = new SKFont(SKTypeface.Default, 10);
        using var white = new SKPaint { Color = SKColors.White, IsAntialias = true };
        // Full scale is 0 decibels, so a highest sample of 0.5 gives about -6.
        var (peak, loudness) = (20 * MathF.Log10(samples.Max(MathF.Abs)), Loudness.Of(samples, clip.Channels));
        canvas.DrawText(FormattableString.Invariant($"{clip.Name} {clip.Length:0.00}s {peak:0} {loudness:0}"), 3, 10, SKTextAlign.Left, font, white);
        return cell;
    }

    static void DrawTones(SKBitmap cell, int x, float[] tones)
    {
        var height = CellHeight - Title - Wave;
        for (var y = 0; y < height; y++)
        {
            // Equal steps down divide the pitch by equal factors, so each octave takes the same
            // height; y = 0 is the highest pitch.
            var pitch = Lowest * MathF.Pow(Highest / Lowest, 1 - (float)y / height);
            // Tones hold half a window, so twice their number over the rate turns hertz into an
            // index. Rows beyond the last tone stay at the quietest level.
            var place = pitch * tones.Length * 2 / SoundUnits.Rate;
            var loudest = Quietest;
            for (var i = (int)place; i <= (int)(place * 1.04f) && i < tones.Length; i++)
                loudest = MathF.Max(loudest, tones[i]);
            // Maps -80 decibels to 0 and 0 to 1, clamping the rest. At -40 it is 0.5, which gives
            // the colour (127, 63, 100).
            var bright = Math.Clamp(1 - loudest / Quietest, 0, 1);
            cell.SetPixel(x, y + Title, new SKColor((byte)(255 * bright), (byte)(255 * bright * bright), (byte)(50 + 200 * bright * bright * bright)));
        }
    }
}
