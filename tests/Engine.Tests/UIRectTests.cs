/*
 * Checks where rectangles land in pixels when anchors, pivot, size, parent or window change. Each
 * test builds its own TestScreen, sets a UIRect and compares what Pixels returns with numbers
 * worked out by hand. Layout counts Y upwards while Pixels counts from the upper left corner, so a
 * position of -20 under an upper anchor is 20 pixels down. On the default screen of 640 by 960 one
 * unit is one pixel.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>Rectangles keep their places in windows of any size.</summary>
[Collection("engine")]
public sealed class UIRectTests : IDisposable
{
    public void Dispose() => MainLoop.Reset();

    /// <summary>
    /// The scale is the smaller of width/640 and height/960. At 360 by 640 it is 0.5625, so 640
    /// units lie across and 640/0.5625 = 1137.78 up; at 1600 by 900 it is 0.9375, which gives
    /// 1706.67 across.
    /// </summary>
    [Theory]
    [InlineData(360, 640, 640, 1137.78f)]
    [InlineData(640, 960, 640, 960)]
    [InlineData(1600, 900, 1706.67f, 960)]
    [InlineData(3440, 1440, 2293.33f, 960)]
    public void The_layout_keeps_its_width_on_tall_screens_and_its_height_on_wide_ones(int width, int height, float unitsAcross, float unitsUp)
    {
        var screen = new TestScreen(width, height);
        Near(new Vector2(unitsAcross, unitsUp), screen.Canvas.Rect.Size);
        Near(new Vector4(0, 0, width, height), screen.Pixels(screen.Canvas.Rect));
    }

    /// <summary>
    /// Size is added to the span between the anchors. In the last case the width is 640 - 32 = 608,
    /// centred by the pivot at 16 from the left, and the top lies 8 below the upper edge.
    /// </summary>
    [Theory]
    [InlineData("0 1", "0 1", "0 1", "10 -20", "100 50", "10 20 100 50")]
    [InlineData("1 0", "1 0", "1 0", "-10 20", "100 50", "530 890 100 50")]
    [InlineData("0.5 0.5", "0.5 0.5", "0.5 0.5", "0 0", "100 50", "270 455 100 50")]
    [InlineData("0 0", "1 1", "0.5 0.5", "0 0", "-20 -40", "10 20 620 920")]
    [InlineData("0 1", "1 1", "0.5 1", "0 -8", "-32 60", "16 8 608 60")]
    public void Anchors_pivot_and_size_give_the_place(string low, string high, string pivot, string position, string size, string pixels)
    {
        var screen = new TestScreen();
        var rect = new SceneObject("Rect", screen.Root).Add<UIRect>();
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (Pair(low), Pair(high), Pair(pivot));
        (rect.SizeDelta, rect.AnchoredPosition) = (Pair(size), Pair(position));
        var p = pixels.Split(' ').Select(float.Parse).ToArray();
        Near(new Vector4(p[0], p[1], p[2], p[3]), screen.Pixels(rect));
    }

    [Fact]
    public void What_lies_inside_follows_when_the_rectangle_above_changes()
    {
        var screen = new TestScreen();
        var board = screen.Box("Board", 100, 100, 200, 200);
        var corner = new SceneObject("Corner", board.Object).Add<UIRect>();
        corner.AnchorMin = corner.AnchorMax = corner.Pivot = Vector2.One;
        corner.SizeDelta = new Vector2(20);
        Near(new Vector4(280, 100, 20, 20), screen.Pixels(corner));
        board.SizeDelta = new Vector2(300, 200);
        Near(new Vector4(380, 100, 20, 20), screen.Pixels(corner));
        // The anchored position stays (100, -100) but now names the centre, so the board of 300 by
        // 200 spans -50 to 250 across and starts at the top. Its corner piece of 20 therefore
        // begins at 230.
        board.Pivot = new Vector2(0.5f);
        Near(new Vector4(230, 0, 20, 20), screen.Pixels(corner));
        Near(Vector2.Zero, corner.AnchoredPosition);
    }

    [Fact]
    public void Moving_the_object_moves_the_anchored_position_and_the_reverse()
    {
        var screen = new TestScreen();
        var rect = screen.Box("Rect", 10, 10, 50, 50);
        rect.Object.Position += new Vector3(5, -7, 0);
        Near(new Vector2(15, -17), rect.AnchoredPosition);
        rect.AnchoredPosition = new Vector2(0, 0);
        Near(new Vector4(0, 0, 50, 50), screen.Pixels(rect));
    }

    [Theory]
    [InlineData(true, 100, 120)]
    [InlineData(false, 310, 320)]
    public void A_new_place_in_the_tree_keeps_the_world_place_or_the_anchored_one(bool keepWorld, float left, float top)
    {
        var screen = new TestScreen();
        var other = screen.Box("Other", 300, 300, 200, 200);
        var rect = screen.Box("Rect", 100, 120, 50, 50);
        // Without the world place, (10, -20) is counted from the corner of the new parent at 300,
        // 300, which gives 310 and 320.
        rect.AnchoredPosition = new Vector2(keepWorld ? 100 : 10, keepWorld ? -120 : -20);
        rect.Object.SetParent(other.Object, keepWorld);
        Near(new Vector4(left, top, 50, 50), screen.Pixels(rect));
    }

    [Fact]
    public void Offsets_are_the_distances_of_the_corners_from_the_anchors()
    {
        var screen = new TestScreen();
        var rect = new SceneObject("Rect", screen.Root).Add<UIRect>();
        (rect.AnchorMin, rect.AnchorMax) = (Vector2.Zero, Vector2.One);
        (rect.OffsetMin, rect.OffsetMax) = (new Vector2(10, 40), new Vector2(-30, -20));
        Near(new Vector4(10, 20, 600, 900), screen.Pixels(rect));
        // The size is the upper offset less the lower one: -30 - 10 = -40 and -20 - 40 = -60.
        Near(new Vector2(-40, -60), rect.SizeDelta);
    }

    /// <summary>
    /// Attribute arguments must be constants, so vectors are written as two numbers with a space
    /// between.
    /// </summary>
    static Vector2 Pair(string text) => new(float.Parse(text.Split(' ')[0]), float.Parse(text.Split(' ')[1]));

    static void Near(Vector2 expected, Vector2 actual) => Assert.True(Vector2.Distance(expected, actual) < 0.01f, $"{expected} expected, not {actual}");

    /// <summary>
    /// Allows for expected numbers that are rounded to two places.
    /// </summary>
    static void Near(Vector4 expected, Vector4 actual) => Assert.True(Vector4.Distance(expected, actual) < 0.05f, $"{expected} expected, not {actual}");
}
