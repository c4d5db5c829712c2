using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A line of text that the player writes. One field at a time is active.</summary>
public class TextField : Component, IPointerDown, IDrag
{
    static TextField? active;

    readonly TextEdit edit = new();
    TextCaret? caret;
    string before = "";
    float scrolled;

    /// <summary>Raised with the text when the player begins to write.</summary>
    public BoundEvent<string> Selected { get; } = new();
    public BoundEvent<string> Changed { get; } = new();

    /// <summary>Raised when the player has confirmed the text, before the end of the edit.</summary>
    public BoundEvent<string> Submitted { get; } = new();

    /// <summary>Raised whenever an edit ends, for whatever reason.</summary>
    public BoundEvent<string> Ended { get; } = new();

    /// <summary>Asked for each sign with the text and its place there. It answers the sign to write, or 0 for none.</summary>
    public Func<string, int, char, char>? Check { get; set; }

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

    /// <summary>The other end of the selection; the same as the caret when nothing is selected.</summary>
    public int SelectionAnchor => edit.Anchor;

    public bool IsActive => active == this;

    /// <summary>The last edit was given up with Escape, which brings the old text back.</summary>
    public bool Cancelled { get; private set; }

    public void Activate()
    {
        if (IsActive || !Works)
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
        if (Cancelled)
            Text = before;
        Show();
        Ended.Raise(Text);
    }

    public virtual void OnPointerDown(PointerEvent e)
    {
        Activate();
        Aim(e, select: false);
    }

    public virtual void OnDrag(PointerEvent e) => Aim(e, select: true);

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
        var command = Input.Held(Key.LeftControl) || Input.Held(Key.RightControl) || Input.Held(Key.LeftCommand) || Input.Held(Key.RightCommand);
        var select = Input.Held(Key.LeftShift) || Input.Held(Key.RightShift);
        var text = Text;
        switch (key)
        {
            case Key.Enter or Key.KeypadEnter:
                Submitted.Raise(text);
                Deactivate();
                return;
            case Key.Escape:
                Cancelled = true;
                Deactivate();
                return;
            case Key.Left or Key.Right:
                edit.Step(key == Key.Left ? -1 : 1, command, select);
                break;
            case Key.Home or Key.Up:
                edit.MoveTo(0, select);
                break;
            case Key.End or Key.Down:
                edit.MoveTo(text.Length, select);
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

    void Write(string signs)
    {
        var text = Text;
        foreach (var typed in signs)
        {
            var sign = Check == null ? typed : Check(Text, edit.Start, typed);
            if (sign >= ' ')
                edit.Insert(sign);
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
        if (Label == null || !Label.Rect.ScreenToLocal(e.Position, e.PressCamera, out var point))
            return;
        edit.MoveTo(Label.SignAt(point.X), select);
        Show();
    }

    void Show()
    {
        if (Hint != null)
            Hint.Active = Text == "";
        if (Label == null || caret == null)
            return;
        Label.Text = Text;
        caret.Show(this, edit.Start, edit.End, edit.Caret);
        KeepCaretInSight(Label);
    }

    void KeepCaretInSight(TextLabel label)
    {
        var room = label.Rect.Size.X - CaretWidth;
        var at = label.PlaceOf(edit.Caret) - label.Rect.Corner.X;
        var longest = Math.Max(0, label.Preferred.X - room);
        var wanted = Math.Max(Math.Min(scrolled, Math.Min(at, longest)), Math.Max(0, at - room));
        label.Rect.AnchoredPosition -= new Vector2(wanted - scrolled, 0);
        scrolled = wanted;
    }
}
