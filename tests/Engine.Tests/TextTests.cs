/*
 * Measures one label, in a box of 200 by 60 at font size 20, by its preferred width, the vertices
 * it builds and the places of its signs. The test runner makes a new instance for every case, so
 * the constructor starts from a fresh screen and Dispose resets the main loop. That loop is
 * static, and the shared collection keeps these tests from running beside others that drive it.
 */
using System.Numerics;

namespace Vantorel.Engine.Tests;

/// <summary>What labels make of their texts.</summary>
[Collection("engine")]
public sealed class TextTests : IDisposable
{
    readonly TextLabel label;

    public TextTests()
    {
        var screen = new TestScreen();
        label = screen.Box("Label", 0, 0, 200, 60).Object.Add<TextLabel>();
        label.FontSize = 20;
    }

    public void Dispose() => MainLoop.Reset();

    [Theory]
    [InlineData("<color=#FF0000FF>red</color> plain", "red plain")]
    [InlineData("<color=#FF0000>re<color=#00FF00>d</color>!</color>", "red!")]
    [InlineData("a<sprite name=NoSuchPicture>b", "ab")]
    public void Mark_up_takes_no_room(string text, string seen) => Assert.Equal(Width(seen), Width(text));

    /// <summary>
    /// A swallowed tag would leave the whole narrower than its signs measured one by one. The third
    /// case has letters O among its hexadecimal digits.
    /// </summary>
    [Theory]
    [InlineData("1<2>0")]
    [InlineData("<b>ours</b>")]
    [InlineData("<color=#FFOO00FF>")]
    [InlineData("</color>")]
    public void What_is_no_mark_up_is_text(string text) =>
        Assert.Equal(text.Sum(sign => Width(sign.ToString())), Width(text), 0.1);

    [Fact]
    public void A_passage_has_its_own_colour_and_the_opacity_of_the_label()
    {
        // Colours come out multiplied by their opacity: 0.5 gives 128 for the first letter, and
        // 128/255 times 0.5 gives 64 for the second, whose four vertices begin at 4.
        label.Color = new Vector4(1, 1, 1, 0.5f);
        label.Text = "a<color=#FF000080>b</color>";
        var quads = new Quads();
        label.BuildInto(quads);
        Assert.Equal([new Rgba(128, 128, 128, 128), new Rgba(64, 0, 0, 64)], new[] { quads.Vertices[0].Color, quads.Vertices[4].Color });
    }

    [Fact]
    public void A_picture_in_a_text_is_as_high_as_the_letters()
    {
        var without = Width("12");
        Assert.InRange(Width("1<sprite name=Cog>2") - without, 15, 25);
    }

    [Theory]
    [InlineData("1", false, 40)]
    [InlineData("WWWWWWWWWWWWWWWWWWWWWW", false, 10)]
    [InlineData("several words in two lines", true, 23)]
    public void An_automatic_size_is_the_largest_whole_one_at_which_all_is_seen(string text, bool wrap, float size)
    {
        (label.AutoSize, label.MinSize, label.MaxSize, label.Wrap, label.Text) = (true, 10, 40, wrap, text);
        label.LayoutNow();
        Assert.Equal(size, label.FontSize);
    }

    [Theory]
    [InlineData("a name that is much too long for this place")]
    [InlineData("a name that is much too long for this place (bot)")]
    public void A_truncated_text_ends_inside_its_room(string text)
    {
        (label.Overflow, label.Text) = (TextOverflow.Truncate, text);
        var quads = new Quads();
        label.BuildInto(quads);
        var right = 0f;
        foreach (var vertex in quads.Vertices)
            right = Math.Max(right, vertex.Position.X);
        // The lower bound catches a text that is cut much too early.
        Assert.InRange(right, 170, 201);
    }

    [Fact]
    public void A_path_that_is_too_long_goes_on_after_a_slash()
    {
        const string Folder = "/the/evening/harbour/", Name = "lanterns-and-teapots";
        (label.Wrap, label.Text) = (true, Folder + Name);
        Assert.Equal((label.PlaceOf(0).X, true), (label.PlaceOf(Folder.Length).X, label.PlaceOf(Folder.Length).Y < label.PlaceOf(0).Y));
    }

    [Fact]
    public void Other_digits_lay_nobody_out_and_allocate_nothing()
    {
        var column = label.Object.Parent!.Add<Column>();
        label.Rect.Fit = Fit.Both;
        string[] texts = ["1 234", "5 678"];
        for (var i = 0; i < 20; i++)
            Show(i);
        // A layout would let the column put the label back, so this shift lasts only if none runs.
        // The rounds before it let one-time allocations happen uncounted.
        label.Rect.AnchoredPosition += new Vector2(30, 0);
        var place = label.Rect.AnchoredPosition;
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
            Show(i);
        Assert.Equal((0, place), (GC.GetAllocatedBytesForCurrentThread() - before, label.Rect.AnchoredPosition));

        void Show(int i)
        {
            label.Text = texts[i % 2];
            Canvas.Update();
        }
    }

    /// <summary>
    /// Replaces the label's text, so a test sets its own text after measuring.
    /// </summary>
    float Width(string text)
    {
        label.Text = text;
        return label.Preferred.X;
    }
}
