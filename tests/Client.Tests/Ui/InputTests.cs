/*
 * Types into the game's text fields through input events and checks what is kept, when an answer
 * is sent and what the dialog remembers. The constructor opens one input dialog and records its
 * apply and cancel callbacks in a list, so a test can tell that nothing was sent as well as what
 * was. Write goes on from the text already in the field, while Press sends a key down and up
 * without letting a frame pass. Other tests look at all the input fields among the templates, at
 * bad words and at the letters that can be drawn.
 */
using Vantorel.Engine;

namespace Vantorel.Tests;

/// <summary>The dialog in which players write, and what they may write.</summary>
public sealed class InputTests : FormTest
{
    readonly List<string> heard = [];
    readonly UIFormMessageInputYesNo dialog;

    public InputTests()
    {
        dialog = Open<UIFormMessageInputYesNo>();
        dialog.OnApplyCallback.Subscribe(args => heard.Add($"apply {UIEventArgsWithObj.GetParameter(args)}"));
        dialog.OnCancelCallback.Subscribe(args => heard.Add($"cancel {UIEventArgsWithObj.GetParameter(args)}"));
        Settle();
    }

    /// <summary>
    /// Characters that cannot be shown are dropped and a run of spaces shrinks to one, so the three
    /// spaces around the crab become one. Markup is kept as plain text, and the twenty-first digit
    /// exceeds the limit of 20.
    /// </summary>
    [Theory]
    [InlineData("Łódź Жук", "Łódź Жук")]
    [InlineData("a \U0001F980  b", "a b")]
    [InlineData("<b>x", "<b>x")]
    [InlineData("漢★→", "")]
    [InlineData("123456789012345678901", "12345678901234567890")]
    public void Only_what_the_game_can_show_can_be_written(string typed, string kept)
    {
        dialog.SetupForm("Name", "Go", maxMessageSymbolsCount: 20);
        Write(typed);
        Assert.Equal(kept, dialog.Input.Message);
    }

    /// <summary>The text is judged where the player writes. What deleting has left elsewhere is put right when it is sent.</summary>
    [Fact]
    public void Deleting_leaves_every_field_of_the_game_open()
    {
        var fields = new List<InputProxy>();
        // The fields come from the templates themselves, inactive ones included, so a new form
        // with an input is tested without being listed here.
        foreach (var code in Resources.TemplateCodes.Where(static code => code.StartsWith("UI", StringComparison.Ordinal)))
            if (Resources.Load<SceneObject>(code) is { } template && template.GetBelow<InputProxy>(inactiveToo: true) != null)
                template.Copy(dialog.Object.Parent).GetAllBelow(fields, inactiveToo: true);
        // Guards against a search that finds next to nothing and lets the loop below pass
        // unnoticed.
        Assert.True(fields.Count > 8);
        // Forms begin hidden.
        fields.ForEach(Show);
        Settle();
        foreach (var field in fields)
        {
            Show(field);
            field.StartInput("");
            Feed(InputEvent.Type("Wi bi ni"));
            // The caret stands after "Wi bi". Two backspaces leave "Wi  ni" with two spaces, x
            // makes it "Wi  nix", two deletes at the start leave "  nix", and y ends it. Had the
            // field tidied its spaces after each deletion, the result would differ from "  nixy".
            field.Field.Caret = 5;
            Press(Key.Backspace);
            Press(Key.Backspace);
            Press(Key.End);
            Feed(InputEvent.Type("x"));
            Press(Key.Home);
            Press(Key.Delete);
            Press(Key.Delete);
            Press(Key.End);
            Feed(InputEvent.Type("y"));
            // The path is on both sides only so that a failure names the field.
            Assert.Equal((field.Object.Path, "  nixy"), (field.Object.Path, field.Message));
        }

        static void Show(InputProxy field)
        {
            // An object is live only if everything above it is active too.
            for (var above = field.Object; above != null; above = above.Parent)
                above.Active = true;
        }
    }

    [Fact]
    public void A_letter_to_us_keeps_its_empty_lines()
    {
        const string Letter = "Ahoy, \n\n\nit creaks.";
        var form = Open<UIFormCustomSupport>();
        form.DescriptionInput.StartInput("");
        Feed(InputEvent.Type(Letter));
        Assert.Equal((Letter, Letter), (form.DescriptionInput.Message, form.DescriptionInput.Written));

        // A whole log belongs to some.
        Feed(InputEvent.Type(string.Concat(Enumerable.Repeat("\n12:00   it creaked", 5000))));
        // Spaces within a line still shrink to one, but line breaks are kept, and this field takes
        // all 5000 lines.
        Assert.Equal(Letter + string.Concat(Enumerable.Repeat("\n12:00 it creaked", 5000)), form.DescriptionInput.Written);
    }

    [Fact]
    public void Of_a_long_text_comes_in_what_there_is_room_for()
    {
        dialog.MaxMessageSymbolsCount = 10;
        dialog.Input.StartInput("Ahoy!");
        Press(Key.Home);
        Feed(InputEvent.Type(new string('o', 5000)));
        // Five of the ten places are taken, so five letters go in at the caret and the old text is
        // not pushed out.
        Assert.Equal("oooooAhoy!", dialog.Input.Message);
    }

    [Fact]
    public void Enter_confirms_what_is_long_enough_and_the_first_escape_only_ends_the_edit()
    {
        dialog.SetupForm("Name", "Go", "Leave", minMessageSymbolsCount: 3);
        Write("ab");
        Press(Key.Enter);
        // Two letters are fewer than the minimum of three, so Enter sends nothing and the button
        // stays locked.
        Assert.Equal((0, false), (heard.Count, dialog.ApplyButton.interactable));
        Write("c");
        Press(Key.Escape);
        // Escape ends the edit without cancelling the dialog; the text stays, and the next Write
        // adds to "abc".
        Assert.Equal((0, false), (heard.Count, InputProxy.AnyInputIsActive));
        Write("d");
        Press(Key.Enter);
        Assert.Equal(["apply abcd"], heard);
        Assert.Equal("", dialog.Input.Message);
    }

    [Fact]
    public void The_last_answer_is_the_next_prompt_until_an_empty_one_forgets_it()
    {
        Open("Ahoy ");
        Open("");
        // The answer is remembered without its trailing space, and takes the place of the prompt
        // that was passed in.
        Assert.Equal("Ahoy", dialog.Input.Prompt);
        dialog.Input.Message = "";
        dialog.ApplyClicked();
        dialog.SetupForm("Ask", "Go", promptText: "Say hello", rememberOutMessageAndShowOnStartNextTime: true);
        Assert.Equal("Say hello", dialog.Input.Prompt);

        void Open(string text)
        {
            // A minimum of 0 is what lets the empty answer below be applied and so clear the
            // memory.
            dialog.SetupForm("Ask", "Go", promptText: "Say hello", rememberOutMessageAndShowOnStartNextTime: true, minMessageSymbolsCount: 0);
            if (text == "")
                return;
            Write(text);
            dialog.ApplyClicked();
        }
    }

    /// <summary>
    /// Case does not matter. A short word inside a harmless longer one is let through, but some are
    /// found inside a word as well.
    /// </summary>
    [Theory]
    [InlineData("What an ASS", true)]
    [InlineData("Cassandra's classes", false)]
    [InlineData("bullSHITter", true)]
    public void Bad_words_are_found_where_they_are_words(string text, bool found) => Assert.Equal(found, InputProxy.ContainsBadWords(text));

    /// <summary>
    /// All the preloader messages of a language must consist of characters the filter knows; a
    /// single missing one rules it out.
    /// </summary>
    [Theory]
    [InlineData("ru", true)]
    [InlineData("ptbr", true)]
    [InlineData("ko", false)]
    [InlineData("fa", false)]
    public void A_language_is_offered_only_when_its_letters_can_be_drawn(string language, bool drawn) =>
        Assert.Equal(drawn, GlobalConstants.HintsStrings.GetPreloaderMessages(language).Values.All(CharsFilterHelper.ContainsAll));

    void Write(string text)
    {
        // Starting with the present message makes the typed text an addition and not a
        // replacement.
        dialog.Input.StartInput(dialog.Input.Message);
        Feed(InputEvent.Type(text));
    }

    static void Press(Key key) => Feed(InputEvent.Press(key), InputEvent.Release(key));
}
