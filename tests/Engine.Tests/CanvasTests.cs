/*
 * Checks canvases by the pixels they leave in the camera's target, and by their draw calls,
 * allocations and text density. The constructor opens a hidden window before each case and Dispose
 * resets the engine after it. Most tests lay out a TestScreen, fill it through Box and call Draw,
 * which runs one frame and then reads the target. The atlas packing test needs no screen at all.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>What canvases draw, seen in the picture.</summary>
[Collection("engine")]
public sealed class CanvasTests : IDisposable
{
    static readonly Rgba Red = new(255, 0, 0, 255);

    public CanvasTests() => Window.OpenHidden(64, 64);

    public void Dispose() => MainLoop.Reset();

    [Theory]
    [InlineData(640, 960)]
    [InlineData(1600, 900)]
    [InlineData(360, 640)]
    public void Whatever_rests_has_sharp_edges_in_a_window_of_any_size(int width, int height)
    {
        var screen = new TestScreen(width, height);
        // The fractional steps put edges between pixels, the second box for one at 40.3, so a
        // canvas that did not snap them would leave blended colors.
        for (var i = 0; i < 10; i++)
            Box(screen, 10 + 30.3f * i, 10 + 7.7f * i, 20.6f, 15.3f);
        var picture = Draw(screen);
        Assert.DoesNotContain(picture, pixel => pixel != Red && pixel != new Rgba(0, 0, 0, 255));
        // A picture that is black all over would pass the check before this one.
        Assert.Contains(Red, picture);
    }

    [Fact]
    public void Texts_are_painted_anew_for_a_size_at_which_they_stay()
    {
        var screen = new TestScreen();
        var card = screen.Box("Card", 100, 100, 200, 30).Object;
        var label = card.Add<TextLabel>();
        label.Text = "lamp";
        // The size differs in each of these frames, so the label keeps density 1; only the frames
        // at a constant scale of 2 let it be painted anew.
        for (var scale = 0.1f; scale < 2; scale += 0.1f)
        {
            card.LocalScale = new Vector3(scale);
            MainLoop.Frame(0.02);
        }
        Assert.Equal(1, label.Density);
        card.LocalScale = new Vector3(2);
        for (var i = 0; i < 5; i++)
            MainLoop.Frame(0.02);
        Assert.Equal(2, label.Density);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(45)]
    public void A_mask_cuts_off_what_lies_outside_even_when_it_is_turned(float turn)
    {
        const int Size = 100;
        var screen = new TestScreen();
        var mask = new SceneObject("Mask", screen.Root);
        mask.Add<Mask>();
        mask.Rect!.SizeDelta = new Vector2(Size);
        mask.LocalEuler = new Vector3(0, 0, turn);
        var inner = new SceneObject("Inner", mask).Add<Image>();
        inner.Color = new Vector4(1, 0, 0, 1);
        inner.Rect.SizeDelta = new Vector2(600, 60);
        var red = Draw(screen).Count(pixel => pixel == Red);
        // The bar is 60 high and cut to the mask's 100, which makes 6000 pixels. It turns with its
        // parent, so the area stays; 200 pixels are allowed for blended edges, which are not pure
        // red.
        Assert.InRange(red, Size * 60 - 2 * Size, Size * 60);
    }

    [Fact]
    public void Groups_fade_and_hide_together()
    {
        var screen = new TestScreen();
        Box(screen, 0, 0, 640, 960);
        var group = screen.Root.Add<CanvasGroup>();
        group.Alpha = 0.5f;
        // Half of 255 is 127.5, and the range leaves room for rounding.
        Assert.InRange(Draw(screen)[0].R, 126, 129);
        group.Alpha = 0;
        Assert.Equal(0, Draw(screen)[0].R);
        // Full alpha comes back first, so that the black below can only come from the disabled
        // canvas.
        group.Alpha = 1;
        screen.Canvas.Enabled = false;
        Assert.Equal(0, Draw(screen)[0].R);
    }

    [Fact]
    public void A_form_is_one_draw_call_and_costs_nothing_while_it_rests()
    {
        var screen = new TestScreen();
        var sprites = new[] { "board", "button-primary", "coin", "Cog" };
        for (var i = 0; i < 20; i++)
        {
            screen.Box("Picture", 20, 40 * i, 60, 30).Object.Add<Image>().Sprite = Sprite.Named(sprites[i % sprites.Length]);
            screen.Box("Text", 100, 40 * i, 200, 30).Object.Add<TextLabel>().Text = $"the lamp burns on {i}";
        }
        // The first frame does the building, whose allocations must stay out of the count that
        // starts below.
        MainLoop.Frame(0.02);
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 50; i++)
            Canvas.Update();
        Assert.Equal((1, 0), (screen.Canvas.DrawCalls, GC.GetAllocatedBytesForCurrentThread() - before));
    }

    [Fact]
    public void An_atlas_that_starts_anew_changes_no_picture()
    {
        var screen = new TestScreen();
        var label = screen.Box("Label", 20, 20, 200, 30).Object.Add<TextLabel>();
        label.Text = "the lamp burns on";
        var before = Draw(screen);
        // Between the first picture and the last, the atlas is emptied and filled with other
        // letters. Moving the label back and hiding the other text restores the layout, so any
        // difference left would come from the atlas.
        Atlas.Reset();
        label.Object.LocalPosition += Vector3.UnitX;
        var many = screen.Box("Many", 20, 100, 400, 40).Object.Add<TextLabel>();
        many.Text = "other letters come first";
        Draw(screen);
        label.Object.LocalPosition -= Vector3.UnitX;
        many.Object.Active = false;
        Draw(screen);
        Assert.Equal(before, Draw(screen));
    }

    [Fact]
    public void The_atlas_is_well_filled_before_it_is_full_and_no_picture_covers_another()
    {
        const int Side = 512;
        var (room, chance, taken) = (new AtlasSkyline(Side, Side), new Random(3), new HashSet<(int, int)>());
        // Take returns null when nothing fits, which fails the pattern and ends the loop. Sizes
        // after the first run from 4 to 39, as the upper bound of Next is exclusive.
        for (var (width, height) = (200, 200); room.Take(width, height) is var (left, top); (width, height) = (chance.Next(4, 40), chance.Next(4, 40)))
            for (var i = 0; i < width * height; i++)
                Assert.True(left + width <= Side && top + height <= Side && taken.Add((left + i % width, top + i / width)));
        // At least 157286 of the 262144 pixels must be used when the first rectangle is refused.
        Assert.InRange(taken.Count, Side * Side * 6 / 10, Side * Side);
    }

    [Fact]
    public void What_has_gone_is_not_kept()
    {
        var screen = new TestScreen();
        var gone = ShowOnce();
        // Hooks of the destroyed run at the end of a frame, so frames must pass before the engine
        // can let go of the box.
        for (var i = 0; i < 3; i++)
            MainLoop.Frame(0.02);
        GC.Collect();
        Assert.False(gone.IsAlive);

        // A method holds all that it has touched until it returns.
        WeakReference ShowOnce()
        {
            var box = screen.Box("Box", 0, 0, 10, 10).Object;
            MainLoop.Frame(0.02);
            box.Destroy();
            return new(box);
        }
    }

    static void Box(TestScreen screen, float x, float y, float width, float height) =>
        screen.Box("Box", x, y, width, height).Object.Add<Image>().Color = new Vector4(1, 0, 0, 1);

    /// <summary>
    /// Runs a frame first, so changes made since the last call are in the picture, then joins each
    /// four bytes into one color.
    /// </summary>
    static Rgba[] Draw(TestScreen screen)
    {
        MainLoop.Frame(0.02);
        var pixels = screen.Camera.Target!.ReadPixels();
        return [.. pixels.Chunk(4).Select(p => new Rgba(p[0], p[1], p[2], p[3]))];
    }
}
