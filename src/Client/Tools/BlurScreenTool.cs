namespace Vantorel;

/// <summary>The waiting screen over everything, while the world is fetched anew. Its button gives up what has not been sent yet and starts over.</summary>
public sealed class BlurScreenTool : ToolBase
{
    public BlurScreenTool() : base(null) =>
        HasForm<UIFormBlurScreen>(form => Subscribe(form.HomeEvent, HomeHandler), canvasName: UIFormManager.TOP_CANVAS, shown: false);

    public override void SubscribeToAllowEvents() { }

    public void ShowBlurScreen() => ShowUIForm<UIFormBlurScreen>(UIFormManager.TOP_CANVAS);

    public void SetText(string text) => GetUIForm<UIFormBlurScreen>(form => form.SetText(text));

    public void HideText() => GetUIForm<UIFormBlurScreen>(form => form.HideText());

    public void ShowButton() => GetUIForm<UIFormBlurScreen>(form => form.ShowButton());

    public void HideButton() => GetUIForm<UIFormBlurScreen>(form => form.HideButton());

    /// <summary>Nothing is being waited for any more but the player's answer.</summary>
    public void HideWheel() => GetUIForm<UIFormBlurScreen>(form => form.wheel.Active = false);

    void HomeHandler(UIEventArgs args)
    {
        HideButton();
        SetText(GlobalConstants.LoadingTextStrings.ReturningHome);
        Network.Requests.StopAll(clearQueue: true, drop_flushed_actions: false);
        App.get.SendNeedWorldRequest(loadActionsFromDisc: true, tellAboutSavedCommands: true);
    }
}
