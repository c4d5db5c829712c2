using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Stands beside every text field of the game: decides for each character whether the player may write it, and tells screens when an input begins,
/// changes and is completed.
/// </summary>
public sealed partial class InputProxy : Component
{
    const int LongestFilterMilliseconds = 50;

    /// <summary>The field; by default the one on the same object.</summary>
    public TextField? input;

    /// <summary>Shows the prompt as long as there is no text.</summary>
    public WzText? prompt;

    /// <summary>The key of a text that is a regular expression: what it matches can't be written.</summary>
    public string InputFilterConfigKey = "";
    public bool GenerateNotEnglishSymbolsEnteredEvent;
    public bool StartInputOnEnabled;

    /// <summary>Its text is only ever shown as typed, so whatever looks like mark-up may be written.</summary>
    public bool TakesMarkUp;

    public readonly BoundEvent<string> OnInputStart = new();
    public readonly BoundEvent<string> OnTextChanged = new();

    /// <summary>On a desktop when the text is confirmed, on phones whenever the edit ends.</summary>
    public readonly BoundEvent<InputCompleted> OnInputComplete = new();

    static InputProxy? active;

    Regex? filter;

    /// <summary>The proxy, the text that was to be, and what the filters left of it.</summary>
    [Given] public News<(InputProxy Input, string Typed, string Filtered)> TextFilteredEvent { get; } = new();

    /// <summary>The first word holds letters that English has not. They are written all the same.</summary>
    [Given] public News<InputProxy> OnNotEnglishSymbolsEnteredEvent { get; } = new();

    /// <summary>A screen's own rule for a whole text, asked last. A character that it would take away again is refused.</summary>
    public event Func<string, string>? InputOwnerTextControlEvent;

    public enum InputState
    {
        work = 0,
        dontwork = 1,
    }

    public enum InputType
    {
        Mobile = 0,
        StandaloneOrEditorOrWeb = 1,
    }

    /// <summary>The player writes somewhere.</summary>
    public static bool AnyInputIsActive => active != null;

    public InputState State { get; private set; } = InputState.dontwork;

    /// <summary>The key that ended the edit is not meant for anybody else.</summary>
    public bool WasEndEditThisFrame { get; private set; }

    public TextField Field => input ??= Object.Get<TextField>()!;

    /// <summary>The text as it stands there, with whatever blemish deleting has left.</summary>
    public string Message { get => Field.Text; set => Field.Text = value; }

    /// <summary>The text as it is sent.</summary>
    public string Written => Tidy(Message);

    public string Prompt
    {
        get;
        set
        {
            field = value;
            prompt?.text = value;
        }
    } = "";

    public static InputType GetInputType() => PlatformHelper.IsMobilePlatform ? InputType.Mobile : InputType.StandaloneOrEditorOrWeb;

    /// <summary>Lets the player write, behind a first text.</summary>
    public void StartInput(string initialString)
    {
        if (State == InputState.work)
            return;
        Message = initialString;
        wzLog.Debug(this, $"StartInput -> Starting input with initial string: {initialString}");
        Field.Activate();
    }

    public void StopInput() => Field.Deactivate();

    /// <summary>The player turns to something else.</summary>
    public static void StopAnyInput() => active?.StopInput();

    /// <summary>Whether a character may come into a text at that place. What is amiss elsewhere in the text doesn't matter.</summary>
    public bool Validate(string text, int pos, string character)
    {
        if (character == "\n")
            return true;
        var (kept, predicted) = (Tidy(text), text.Insert(pos, character));
        if (GenerateNotEnglishSymbolsEnteredEvent && NotEnglish().IsMatch(FirstWord().Match(predicted).Value))
            OnNotEnglishSymbolsEnteredEvent.Tell(this);
        var left = Tidy(predicted);
        TextFilteredEvent.Tell((this, predicted, left));
        return left.Length > kept.Length;
    }

    [Given] public static bool ContainsTextFormatHtmlTags(string s) => MarkUp().IsMatch(s);

    public static bool ContainsBadWords(string value) => BadWords().IsMatch(value);

    public static bool HasCharacter(char ch) => DebugTool.DONT_CHECK_INPUT_SYMBOLS || CharsFilterHelper.ContainsChar(ch);

    /// <summary>What the typeface can write: pictures and letters with separate accents need more than one unit, and it has neither.</summary>
    public static string FilterFromStringUtf32CharsAndControlChars(string text)
    {
        var left = new StringBuilder();
        for (var characters = StringInfo.GetTextElementEnumerator(text); characters.MoveNext();)
            if (characters.GetTextElement() is [var sign] && (sign == '\n' || !char.IsControl(sign)))
                left.Append(sign);
        return left.ToString();
    }

    protected override void OnCreated()
    {
        // What a player has written is not lost by a key.
        (Field.Check, Field.CheckLong, Field.Restores) = (Validate, Admit, false);
        Field.Selected.Add(Begin);
        Field.Changed.Add(text => OnTextChanged.Raise(text));
        Field.Submitted.Add(_ => Complete(InputType.StandaloneOrEditorOrWeb));
        Field.Ended.Add(_ => End());
        filter = Filter(InputFilterConfigKey);
    }

    protected override void OnEnabled()
    {
        if (StartInputOnEnabled)
            StartInput(Message);
    }

    protected override void OnDisabled()
    {
        StopInput();
        End();
    }

    void Begin(string text)
    {
        State = InputState.work;
        active = this;
        OnInputStart.Raise(text);
    }

    void End()
    {
        if (State == InputState.dontwork)
            return;
        State = InputState.dontwork;
        active = null;
        WasEndEditThisFrame = true;
        wzTimer.WaitEndOfFrame(() => WasEndEditThisFrame = false);
        Complete(InputType.Mobile);
    }

    void Complete(InputType on)
    {
        if (GetInputType() == on)
            OnInputComplete.Raise(new InputCompleted(Written, Field.Cancelled));
    }

    // Of a long text at that place, as much as there is room for.
    string Admit(string text, int pos, string pasted)
    {
        pasted = Tidy(pasted).Trim(' ');
        var room = Tidy(text.Insert(pos, pasted)).Length - Tidy(text).Length;
        return pasted[..Math.Clamp(room, 0, pasted.Length)];
    }

    /// <summary>What the filters leave of a text.</summary>
    string Tidy(string text)
    {
        if (!TakesMarkUp)
            text = MarkUp().Replace(text, static tag => tag.Value.Replace("<", ""));
        text = Feature.FilterNamesChars ? string.Concat(text.Where(static sign => sign == '\n' || HasCharacter(sign))) : WithoutFiltered(text);
        text = FilterFromStringUtf32CharsAndControlChars(text);
        return InputOwnerTextControlEvent?.Invoke(text) ?? text;
    }

    string WithoutFiltered(string text)
    {
        try
        {
            return filter?.Replace(text, "") ?? text;
        }
        catch (RegexMatchTimeoutException)
        {
            return text;
        }
    }

    static Regex? Filter(string key)
    {
        var expression = key == "" ? "" : L10N.GetLocalizedL10NInfo(key);
        try
        {
            return expression == "" ? null : new Regex(expression, RegexOptions.IgnoreCase, TimeSpan.FromMilliseconds(LongestFilterMilliseconds));
        }
        catch (ArgumentException e)
        {
            wzLog.Warn(nameof(InputProxy), $"The text \"{key}\" is no filter: {e.Message}");
            return null;
        }
    }

    [GeneratedRegex(@"([>].*?[<][/])|(<\S+>)")]
    private static partial Regex MarkUp();

    [GeneratedRegex(@"\w+")]
    private static partial Regex FirstWord();

    [GeneratedRegex(@"[^\dA-Za-z_]")]
    private static partial Regex NotEnglish();

    // Some are bad within any word, some only where a word begins, some only alone.
    [GeneratedRegex(@"(fuck|shit|bitch|bastard|cunt|wanker|asshole|arsehole|bollock|motherf|"
        + @"\bpiss|\bslut|\bwhor|\btwat|\bdouche|\bass\b|\barse\b|\bcock\b|\bdick\b|\bprick\b|\btits\b|\bjerk\W*off)", RegexOptions.IgnoreCase)]
    private static partial Regex BadWords();
}

/// <param name="Cancelled">The player took back what was written.</param>
public readonly record struct InputCompleted(string Text, bool Cancelled);
