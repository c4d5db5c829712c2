using System.Globalization;
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A line of text that the player writes. One field at a time is active.</summary>
public class TextField : Component, IPointerDown, IDrag
{
    const double DoubleClick = 0.4;

    /// <summary>Characters up to which each is checked by itself.</summary>
    const int Short = 500;

    static TextField? active;

    readonly TextEdit edit = new();
    TextCaret? caret;
    string before = "";
    Vector2 scrolled;
    double pressedAt = double.MinValue;

    /// <summary>Raised with the text when the player begins to write.</summary>
    public BoundEvent<string> Selected { get; } = new();
    public BoundEvent<string> Changed { get; } = new();

    /// <summary>Raised when the player has confirmed the text, before the end of the edit.</summary>
    public BoundEvent<string> Submitted { get; } = new();

    /// <summary>Raised whenever an edit ends, for whatever reason.</summary>
    public BoundEvent<string> Ended { get; } = new();

    /// <summary>
    /// Asked for each whole character, with the text without what the character replaces, and its place there. Unless it agrees, nothing changes.
    /// </summary>
    public Func<string, int, string, bool>? Check { get; set; }

    /// <summary>
    /// Asked in the same way for a long text as a whole, and answers what of it comes in: character by character, a pasted log would take minutes.
    /// </summary>
    public Func<string, int, string, string>? CheckLong { get; set; }

    /// <summary>Whether the player can write in it.</summary>
    public bool Interactable
    {
        get;
        set
        {
            field = value;
            if (!value)
                Deactivate();
        }
    } = true;

    /// <summary>Shows the text. It moves within the rectangle above it when the text is longer than that.</summary>
    public TextLabel? Label { get; set; }

    /// <summary>Is seen as long as there is no text.</summary>
    public SceneObject? Hint { get; set; }

    public Vector4 CaretColor { get; set; } = new(0, 0, 0, 1);
    public float CaretWidth { get; set; } = 2;

    public string Text
    {
        get => edit.Text;
        set
        {
            if (edit.Text == value)
                return;
            edit.Set(value);
            Show();
            Changed.Raise(value);
        }
    }

    /// <summary>The place in the text at which signs come in.</summary>
    public int Caret
    {
        get => edit.Caret;
        set
        {
            edit.MoveTo(value, select: false);
            Show();
        }
    }

    public bool IsActive => active == this;

    /// <summary>Whether Escape brings the old text back.</summary>
    public bool Restores { get; set; } = true;

    /// <summary>Escape leaves the screen at once, whatever was written. Elsewhere it first ends the edit, unless nothing has been written yet.</summary>
    public bool SharesEscape { get; set; }

    /// <summary>The last edit was given up with Escape.</summary>
    public bool Cancelled { get; private set; }

    public void Activate()
    {
        if (IsActive || !Works || !Interactable)
            return;
        active?.Deactivate();
        active = this;
        (before, Cancelled) = (Text, false);
        Window.TakesText = true;
        edit.MoveTo(Text.Length, select: false);
        Show();
        Selected.Raise(Text);
    }

    public void Deactivate()
    {
        if (!IsActive)
            return;
        active = null;
        Window.TakesText = false;
        if (Cancelled && Restores)
            Text = before;
        Show();
        Ended.Raise(Text);
    }

    /// <summary>The next character replaces the whole text.</summary>
    public void SelectAll()
    {
        edit.SelectAll();
        Show();
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        Activate();
        var caret = edit.Caret;
        Aim(e, select: Input.Held(Key.LeftShift) || Input.Held(Key.RightShift));
        // The second click takes the whole word.
        if (edit.Caret == caret && Clock.RealNow - pressedAt < DoubleClick)
        {
            edit.SelectWord();
            Show();
        }
        pressedAt = Clock.RealNow;
    }

    public virtual void OnDrag(PointerEvent e) => Aim(e, select: true);

    /// <summary>Whether the text can have several lines.</summary>
    private protected virtual bool TakesLines => false;

    /// <summary>Hands over what was typed.</summary>
    internal static void Step()
    {
        foreach (var e in Input.Events)
            if (active != null)
                active.Take(e);
    }

    internal static void Reset() => active = null;

    protected override void OnCreated()
    {
        if (Label == null)
            return;
        edit.Set(Label.Text);
        Label.TakesMarkUp = false;
        caret = new SceneObject("Caret", Label.Object).Add<TextCaret>();
    }

    protected override void OnEnabled() => Show();

    protected override void OnDisabled() => Deactivate();

    void Take(in InputEvent e)
    {
        switch (e.Kind)
        {
            case InputKind.MouseDown or InputKind.TouchBegan when !Object.Rect!.Contains(e.Position):
                Deactivate();
                break;
            case InputKind.Text:
                Write(e.Text);
                break;
            case InputKind.KeyDown:
                Press(e.Key);
                break;
        }
    }

    void Press(Key key)
    {
        // Windows takes AltGr for Control and Alt together, and with it people write letters.
        var command = !Input.Held(Key.RightAlt)
            && (Input.Held(Key.LeftControl) || Input.Held(Key.RightControl) || Input.Held(Key.LeftCommand) || Input.Held(Key.RightCommand));
        var select = Input.Held(Key.LeftShift) || Input.Held(Key.RightShift);
        var text = Text;
        switch (key)
        {
            case Key.Enter or Key.KeypadEnter when TakesLines && !command:
                Write("\n");
                return;
            case Key.Enter or Key.KeypadEnter:
                // It belongs to the text, and presses nothing on the screen to which that leads.
                Input.Use(key);
                Submitted.Raise(text);
                Deactivate();
                return;
            case Key.Escape:
                if (text != before && !SharesEscape)
                    Input.Use(key);
                Cancelled = true;
                Deactivate();
                return;
            case Key.Left or Key.Right:
                edit.Step(key == Key.Left ? -1 : 1, command, select);
                break;
            case Key.Up or Key.Down when TakesLines && Label != null:
                edit.MoveTo(LineAway(Label, key == Key.Up ? 1 : -1), select);
                break;
            case Key.Home or Key.Up:
                edit.MoveTo(TakesLines && !command ? text.LastIndexOf('\n', Math.Max(0, edit.Caret - 1), edit.Caret) + 1 : 0, select);
                break;
            case Key.End or Key.Down:
                edit.MoveTo(TakesLines && !command && text.IndexOf('\n', edit.Caret) is >= 0 and var end ? end : text.Length, select);
                break;
            case Key.Backspace or Key.Delete:
                edit.Erase(key == Key.Backspace ? -1 : 1, command);
                break;
            case Key.A when command:
                edit.SelectAll();
                break;
            case Key.C or Key.X when command && edit.Selected != "":
                Device.Clipboard = edit.Selected;
                if (key == Key.X)
                    edit.Delete();
                break;
            case Key.V when command:
                Write(Device.Clipboard);
                return;
        }
        Tell(text);
    }

    void Write(string typed)
    {
        var text = Text;
        typed = TakesLines ? typed.ReplaceLineEndings("\n") : typed.TrimEnd('\r', '\n').ReplaceLineEndings(" ");
        if (typed.Length > Short && CheckLong != null)
        {
            if (CheckLong(edit.Kept, edit.Start, typed) is { Length: > 0 } left)
                edit.Insert(left);
            Tell(text);
            return;
        }
        for (var characters = StringInfo.GetTextElementEnumerator(typed); characters.MoveNext();)
        {
            var character = characters.GetTextElement();
            if ((character == "\n" || !char.IsControl(character[0])) && Check?.Invoke(edit.Kept, edit.Start, character) != false)
                edit.Insert(character);
        }
        Tell(text);
    }

    void Tell(string text)
    {
        Show();
        if (text != Text)
            Changed.Raise(Text);
    }

    void Aim(PointerEvent e, bool select)
    {
        if (!IsActive || Label == null || !Label.Rect.ScreenToLocal(e.Position, e.PressCamera, out var point))
            return;
        edit.MoveTo(Label.SignAt(point), select);
        Show();
    }

    int LineAway(TextLabel label, int up) => label.SignAt(label.PlaceOf(edit.Caret) + new Vector2(0, label.LineHeight * up));

    void Show()
    {
        if (Hint != null)
            Hint.Active = Text == "";
        if (Label == null || caret == null)
            return;
        // A label has no line where nothing stands.
        Label.Text = Text.EndsWith('\n') ? Text + " " : Text;
        caret.Show(this, edit.Start, edit.End, edit.Caret);
        KeepCaretInSight(Label);
        if (IsActive)
            TellSystem(Label);
    }

    void KeepCaretInSight(TextLabel label)
    {
        var (room, all, corner) = (label.Rect.Size, label.Preferred, label.Rect.Corner);
        // Before its first layout the field has no room, and the whole text would be out of sight.
        if (room.X <= 0)
            return;
        var at = label.PlaceOf(edit.Caret) - corner;
        var wanted = TakesLines
            ? new Vector2(0, Scroll(scrolled.Y, room.Y - at.Y - label.LineHeight / 2, label.LineHeight, all.Y, room.Y))
            : new Vector2(Scroll(scrolled.X, at.X, CaretWidth, all.X + CaretWidth, room.X), 0);
        ScrollTo(wanted);

        // No further than needed, and never past the end of the text
        static float Scroll(float now, float from, float length, float all, float room) =>
            Math.Max(Math.Min(now, Math.Min(from, Math.Max(0, all - room))), from + length - room);
    }

    private protected void ScrollTo(Vector2 to)
    {
        Label!.Rect.AnchoredPosition += new Vector2(scrolled.X - to.X, to.Y - scrolled.Y);
        scrolled = to;
    }

    private protected float Scrolled => scrolled.Y;

    void TellSystem(TextLabel label)
    {
        if (Object.GetAbove<Canvas>()?.EventCamera is not { } camera)
            return;
        var half = new Vector2(0, label.LineHeight / 2);
        var place = label.PlaceOf(edit.Caret);
        var (low, high) = (Seen(place - half), Seen(place + half));
        Window.TextArea = new Vector4(low.X, low.Y, 1, high.Y - low.Y);

        Vector3 Seen(Vector2 point) => camera.ToScreen(label.Object.ToWorld(new Vector3(point, 0)));
    }
}
