/*
 * Prepares a hidden form on the top canvas, which callers then show and fill through the short
 * methods here. App's flag is false from construction until Destroy, so the tool must be destroyed
 * for it to turn true again. A click on the form's home button comes back through HomeHandler,
 * which requests the world.
 */
namespace Vantorel;

/// <summary>The waiting screen over everything, while the world is fetched anew. Its button gives up what has not been sent yet and starts over.</summary>
public sealed class BlurScreenTool : ToolBase
{
    public BlurScreenTool() : base(null)
    {
        App.IsBlurScreenOrPreloaderNotActive = false;
        HasForm<UIFormBlurScreen>(form => Subscribe(form.HomeEvent, HomeHandler), canvasName: UIFormManager.TOP_CANVAS, shown: false);
    }

    public override void SubscribeToAllowEvents() { }

    public void ShowBlurScreen() => ShowUIForm<UIFormBlurScreen>(UIFormManager.TOP_CANVAS);

    public void SetText(string text) => GetUIForm<UIFormBlurScreen>(form => form.SetText(text));

    public void HideText() => GetUIForm<UIFormBlurScreen>(form => form.HideText());

    public void ShowButton() => GetUIForm<UIFormBlurScreen>(form => form.ShowButton());

    public void HideButton() => GetUIForm<UIFormBlurScreen>(form => form.HideButton());

    public override void Destroy(bool stopAllJobs = false)
    {
        base.Destroy(stopAllJobs);
        App.IsBlurScreenOrPreloaderNotActive = true;
    }

    void HomeHandler(UIEventArgs args)
    {
        // The button goes before the request, so that a second click can't send another.
        HideButton();
        SetText(GlobalConstants.LoadingTextStrings.ReturningHome);
        App.get.SendNeedWorldRequest(loadActionsFromDisc: true, tellAboutSavedCommands: true);
    }
}
