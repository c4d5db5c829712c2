namespace Vantorel;

/// <summary>Shows one popup of the application over everything, and does what its button says. An answer to any of them closes them all.</summary>
public sealed class MainPopupTool : ToolBase
{
    public const string Warning = GlobalConstants.PopupTypeWarning, Houston = GlobalConstants.PopupTypeHouston, Restart = GlobalConstants.PopupActions.Restart;

    const string OpenLink = GlobalConstants.PopupActions.OpenUri;

    readonly PopupParameters popup;

    public MainPopupTool(MapView? view, PopupParameters popup) : base(view)
    {
        this.popup = popup;
        if (popup.popup_type == Houston)
            HasForm<UIFormHouston>(SetupErrors, canvasName: UIFormManager.TOP_CANVAS);
        // Without a countdown it would press its button at once, unread.
        else if (popup is { popup_type: Warning, warning_param.total_time: > 0 })
            HasForm<UIFormPopupWarning>(SetupPopup, canvasName: UIFormManager.TOP_CANVAS);
        else
            HasForm<UIFormPopup>(SetupPopup, canvasName: UIFormManager.TOP_CANVAS);
    }

    /// <summary>A player whose connection is gone must be able to start anew, whatever the tutorial allows.</summary>
    public override bool CheckFormsInModel() => false;

    public override void SubscribeToAllowEvents() { }

    public void UpdateMessageTextFormPopup(string message)
    {
        popup.description = message;
        GetUIForm<UIFormPopup>(form => form.UpdateMessageText(popup));
    }

    void SetupPopup(UIFormPopup form)
    {
        Subscribe(form.OnCloseClickedEvent, Close);
        Subscribe(form.OnBottomButtonClickedEvent, args => PopupFinishedAction((PopupButton)UIEventArgsWithObj.GetParameter(args)!));
        form.InitializePopup(popup);
        IgnoreAndroidBackButton = form.IgnoreBackButton();
    }

    void SetupErrors(UIFormHouston form)
    {
        IgnoreAndroidBackButton = true;
        Subscribe(form.CloseEvent, Close);
        Subscribe(form.ReportEvent, Report);
        if (popup.errors is [_, ..] errors && errors.TrueForAll(error => error.notify_only))
            form.InitErrors(errors);
        else
            form.InitDefaultError();
    }

    void PopupFinishedAction(PopupButton button)
    {
        if (button.disable_blurscreen)
            App.get.DisablePreloaderAndBlur();
        switch (button.action?.ToLowerInvariant())
        {
            case Restart:
                wzLog.Debug(this, "Restarting application from popup");
                ServerAddress.get.SeemsInMaintenance = false;
                Network.Requests.StopAll(clearQueue: false, drop_flushed_actions: false);
                App.get.RestartApp(false);
                break;
            // The link is the server's word; the system would also open files and programs for it.
            case OpenLink when Uri.TryCreate(button.url, UriKind.Absolute, out var link) && link.Scheme is "http" or "https":
                wzLog.Debug(this, "Opening url: " + button.url);
                Etcetera.showWebView(link.AbsoluteUri);
                break;
        }
        App.get.DestroyMainPopupTool();
    }

    void Report(UIEventArgs args)
    {
        App.get.RestartApp(false);
        EmailManager.get.composeSupportMessage(null, null);
        Close(args);
    }

    static void Close(UIEventArgs args) => App.get.DestroyMainPopupTool();
}
