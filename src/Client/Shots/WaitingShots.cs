/*
 * Puts up the forms for loading, fading and a lost connection, and the buttons at the screen's
 * edge, without the events that would normally call for them. Each shot has a name and a Show that
 * raises its forms directly, through App, the form manager or a small tool of its own.
 */
namespace Vantorel;

sealed class BlurScreenShot : FormShot
{
    public override string Name => "blur-screen";

    protected override void Show()
    {
        // One map goes into both worlds, and it holds nothing but the tutor's completed flag.
        LibModel.Instance.our_world = LibModel.Instance.world = new JsonMap { ["user"] = new JsonMap { ["tutor"] = new JsonMap { ["completed"] = 1 } } };
        App.get.IsSyncInProgress = false;
        App.get.SetBlurScreen(GlobalConstants.LoadingTextStrings.Loading, disableCurrentView: false, showButton: true);
    }
}

sealed class PreloaderShot : FormShot
{
    public override string Name => "preloader";

    protected override void Show()
    {
        App.get.ShowFormPreloader();
        App.get.SetPreloaderState(PreloaderState.WaitingForServerData);
    }
}

sealed class CurtainShot : FormShot
{
    public override string Name => "curtain";

    /// <summary>
    /// The fade starts in the callback because only there is the created form at hand; the cast
    /// fits the type asked of the manager.
    /// </summary>
    protected override void Show() => UIFormManager.Instance.GetFormProxy(typeof(UIFormFadeInFadeOut))
        .ShowOrHide(true, afterFormCreatedCallback: form => ((UIFormFadeInFadeOut)form).FadeIn());
}

sealed class ConnectionLostShot : FormShot
{
    public override string Name => "connection-lost";

    protected override void Show() => App.get.CreateMessagesTool().SetActiveToConnectionLostIcon(true);
}

/// <summary>Buttons that stand at the edge of a screen, each where the window's shape wants it.</summary>
sealed class EdgeButtonsShot : FormShot
{
    public override string Name => "edge-buttons";

    protected override void Show() => new EdgeTool().SetupTool();

    sealed class EdgeTool : ToolBase
    {
        public EdgeTool() : base(null)
        {
            HasForm<UIFormBackButton>();
            HasForm<UIFormGoToFullScreenButton>();
        }
    }
}
