/*
 * Checks how a modal form switches off the canvas beneath it, how such forms stack, and how the
 * canvas comes back when they close from the front or from below. The constructor keeps the active
 * canvas and one asking tool. Ask puts a yes/no box over an asker and writes the answer to
 * answers, and BoxOf fetches the form behind a box. The tests open boxes, let frames run, and then
 * compare the enabled canvases, the count of disabled ones and the count of screenshots. The
 * manager and the counter are static, so the zero counts at the end also show that nothing is left
 * over.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>Modal forms cover whatever was there, one over the other, and give it back.</summary>
public sealed class ModalFormTests : FormTest
{
    readonly Canvas main;
    readonly EmptyTool tool;
    readonly List<string> answers = [];

    /// <summary>
    /// Reads the active canvas before any box opens, so that main is the canvas the first modal box
    /// will cover.
    /// </summary>
    public ModalFormTests() => (main, tool) = (UIFormManager.Instance.GetActiveCanvas(), new());

    [Fact]
    public void Two_boxes_in_one_frame_come_and_go_one_by_one()
    {
        var first = Ask(tool, "first");
        // No frame runs between the two calls, so both boxes open in one frame, the second asked
        // by the first.
        var second = Ask(first, "second");
        Settle();
        // The two are main and the canvas of the first box.
        Assert.Equal(2, UIFormManager.Instance.DisabledCanvasesCount());
        Assert.False(main.Enabled);

        Click(BoxOf(second).ButtonNo.Object);
        Settle();
        Assert.Equal(["second no"], answers);
        // Closing the upper box frees only what it covered itself. Main stays off until the first
        // box is answered.
        Assert.False(main.Enabled);
        Assert.True(BoxOf(first).Object.GetAbove<Canvas>()!.Enabled);

        Click(BoxOf(first).ButtonYes.Object);
        Settle();
        Assert.Equal(["second no", "first yes"], answers);
        Assert.True(main.Enabled);
        Assert.Null(Shown<UIFormMessageBox>());
        Assert.Equal(0, UIScreenshoter.ScreenshotCounter);
    }

    [Fact]
    public void A_covered_box_that_is_closed_leaves_the_one_above_alone()
    {
        var below = Ask(tool, "below");
        Settle();
        // An asker of its own keeps this box from hanging on the lower one, so that
        // below.Destroy() ends the lower box alone.
        var above = Ask(new EmptyTool(), "above");
        Settle();
        below.Destroy();
        Settle();
        Assert.Equal("above", BoxOf(above).TitleText.UnformattedText);
        // Of the two disabled canvases one is left: main, which now lies under the upper box.
        Assert.Equal(1, UIFormManager.Instance.DisabledCanvasesCount());
        above.Destroy();
        Settle();
        Assert.True(main.Enabled);
    }

    /// <summary>The sharp copy of what lay behind the first one hides it in that moment.</summary>
    [Fact]
    public void A_question_that_follows_another_has_no_picture_of_it_behind()
    {
        var first = tool.AddMessageBoxTool(
            static box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "first", "?"), yes: _ => Ask(tool, "second"));
        Settle();
        // Fetched before the click, because afterwards the first box is on its way out.
        var behind = BoxOf(first).Object.GetAbove<UIScreenshoter>()!;
        Click(BoxOf(first).ButtonYes.Object);
        // Steps frame by frame and stops as soon as the second picture is taken, since the check
        // is about that moment and Settle would run past it. Ten frames are the limit, so a
        // missing picture fails the test below instead of hanging it.
        for (var i = 0; i < 10 && UIScreenshoter.ScreenshotCounter < 2; i++)
            Frames(1, 1 / 60.0);
        // W is the alpha of the sharp copy, and 1 means that nothing shows through it.
        Assert.Equal((2, 1), (UIScreenshoter.ScreenshotCounter, behind.FrontImage.Color.W));
    }

    /// <summary>All pictures are taken anew then. A form that did not rest any more would not hear that it is free again.</summary>
    [Fact]
    public void What_is_covered_rests_in_a_window_of_another_size_as_well()
    {
        var below = Ask(tool, "below");
        Settle();
        Ask(below, "above");
        Settle();
        Window.Resize(500, 900);
        Settle();
        Assert.False(BoxOf(below).Object.GetAbove<Canvas>()!.Enabled);
    }

    /// <summary>On a box that closes, or over a screen while the player waits.</summary>
    [Theory]
    [InlineData("")]
    [InlineData(UIFormManager.TOP_CANVAS)]
    public void A_form_outlives_the_picture_over_which_it_was_shown(string canvas)
    {
        var box = Ask(tool, "below");
        UIFormManager.Instance.MakeTopCanvasScreenshot(blur: true);
        Settle();
        // It has an asker of its own and is not modal, so it neither ends with the box nor covers
        // anything itself.
        var question = new EmptyTool().AddMessageBoxTool(form => form.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, "above", "?"), modal: false,
            canvasName: canvas);
        Settle();
        // The box and the top picture both go, so in either case the question loses what it was
        // shown over and must still take a click.
        box.Destroy();
        UIFormManager.Instance.ReleaseTopCanvasScreenshoter();
        Settle();
        Click(BoxOf(question).ButtonNo.Object);
        Settle();
        Assert.Null(Shown<UIFormMessageBox>());
    }

    /// <summary>However soon it is closed: before its picture is taken, before its form is there, while it opens.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(5)]
    public void A_box_that_is_closed_while_it_opens_gives_the_screen_back(int frames)
    {
        var box = Ask(tool, "short");
        // With 0 no frame runs at all, and the box is destroyed in the same frame in which it was
        // asked.
        Frames(frames, 1 / 60.0);
        box.Destroy();
        Settle();
        Assert.True(main.Enabled);
        Assert.Null(Shown<UIFormMessageBox>());
        Assert.Equal((0, 0), (UIFormManager.Instance.DisabledCanvasesCount(), UIScreenshoter.ScreenshotCounter));
    }

    [Fact]
    public void Without_a_camera_for_pictures_a_box_comes_all_the_same()
    {
        UICamera.get.ScreenshotHolder = null;
        Ask(tool, "plain");
        Settle();
        Assert.NotNull(Shown<UIFormMessageBox>());
        // The screen below is switched off even when no picture can be taken of it.
        Assert.False(main.Enabled);
    }

    [Fact]
    public void A_form_without_a_template_leaves_the_screen_as_it_was_and_can_be_tried_again()
    {
        var proxy = UIFormManager.Instance.GetFormProxy(typeof(FormWithoutTemplate));
        proxy.SetupForm(modal: true);
        // The second round uses the same proxy, so it passes only if the failed first one left
        // nothing behind in it.
        for (var attempt = 0; attempt < 2; attempt++)
        {
            proxy.ShowOrHide(true);
            // The canvas goes off at once, before any frame runs. The count falls back to 0 during
            // Settle, when no form has come.
            Assert.Equal(1, UIFormManager.Instance.DisabledCanvasesCount());
            Settle();
            Assert.True(main.Enabled);
            Assert.Equal(0, UIFormManager.Instance.DisabledCanvasesCount());
        }
    }

    /// <summary>
    /// An answer is the title and the button, so a yes to "first" is kept as "first yes".
    /// </summary>
    MessageBoxTool Ask(ToolBase asker, string title) => asker.AddMessageBoxTool(
        box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, title, "?"), yes: _ => answers.Add(title + " yes"), no: _ => answers.Add(title + " no"));

    static UIFormMessageBox BoxOf(MessageBoxTool tool) => tool.GetForm<UIFormMessageBox>()!;

    sealed class FormWithoutTemplate : UIForm;
}
