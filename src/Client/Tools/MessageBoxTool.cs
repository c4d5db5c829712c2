namespace Vantorel;

/// <summary>Asks the player one thing over a screen. It is a child of that screen's tool, and goes with the answer.</summary>
public sealed class MessageBoxTool : ToolBase
{
    Action<UIEventArgs>? unlessYes;

    /// <param name="destroyOnYes">Off when the asking tool closes the box itself, after what a yes has set going.</param>
    public MessageBoxTool(MapView? view, bool modal, Action<UIFormMessageBox> setup, Action<UIEventArgs>? yesCallback, Action<UIEventArgs>? noCallback,
        Action<UIEventArgs>? closeCallback, bool destroyOnYes, string canvasName) : base(view)
    {
        unlessYes = noCallback;
        HasForm<UIFormMessageBox>(form =>
        {
            Subscribe(form.YesClickEvent, args =>
            {
                unlessYes = null;
                yesCallback?.Invoke(args);
                if (destroyOnYes)
                    Destroy();
            });
            Subscribe(form.NoClickEvent, args =>
            {
                TellNo(args);
                Destroy();
            });
            Subscribe(form.CloseClickEvent, args =>
            {
                closeCallback?.Invoke(args);
                Destroy();
            });
            setup(form);
        }, modal, canvasName);
    }

    protected override void Ended() => TellNo(new(null));

    void TellNo(UIEventArgs args)
    {
        var tell = unlessYes;
        unlessYes = null;
        tell?.Invoke(args);
    }
}
