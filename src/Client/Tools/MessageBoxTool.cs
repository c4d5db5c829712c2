namespace Vantorel;

/// <summary>Asks the player one thing over a screen. It is a child of that screen's tool, and goes with the answer.</summary>
public sealed class MessageBoxTool : ToolBase
{
    /// <param name="destroyOnYes">Off when the asking tool closes the box itself, after what a yes has set going.</param>
    public MessageBoxTool(MapView? view, bool modal, Action<UIFormMessageBox> setup, Action<UIEventArgs>? yesCallback, Action<UIEventArgs>? noCallback,
        Action<UIEventArgs>? closeCallback, bool destroyOnYes, string canvasName) : base(view) =>
        HasForm<UIFormMessageBox>(form =>
        {
            Subscribe(form.YesClickEvent, args => Answer(yesCallback, args, destroyOnYes));
            Subscribe(form.NoClickEvent, args => Answer(noCallback, args));
            Subscribe(form.CloseClickEvent, args => Answer(closeCallback, args));
            setup(form);
        }, modal, canvasName);

    void Answer(Action<UIEventArgs>? callback, UIEventArgs args, bool ends = true)
    {
        callback?.Invoke(args);
        if (ends)
            Destroy();
    }
}
