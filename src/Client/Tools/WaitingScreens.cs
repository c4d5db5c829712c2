using Vantorel.Engine;

namespace Vantorel;

/// <summary>The two screens behind which a player waits: the loading screen of the start, and the blurred one while the world is fetched anew.</summary>
sealed class WaitingScreens(App app)
{
    /// <summary>In seconds.</summary>
    const float QuietAfterWaiting = 10;

    double quietSince = double.MinValue;

    public PreloaderTool? Preloader { get; private set; }
    public BlurScreenTool? Blur { get; private set; }

    /// <summary>Neither has been there for a while. Set to false, it stays so until it is set again.</summary>
    public bool IsQuiet
    {
        get => Preloader == null && Blur == null && Clock.RealNow > quietSince;
        set => quietSince = value ? Clock.RealNow + QuietAfterWaiting : double.MaxValue;
    }

    public void ShowPreloader()
    {
        GuiSoundController.PlayGuiSounds = false;
        Preloader ??= SetUp(new PreloaderTool());
        Preloader.ShowPreloader();
        Preloader.Reset();
        Preloader.SetState(PreloaderState.Initializing);
    }

    public void PausePreloader(bool pause)
    {
        wzLog.Info(app, pause ? "HidePreloader" : "ShowPreloader");
        Preloader?.SetPause(pause);
    }

    /// <summary>While nobody answers, the loading screen says for whom the player waits. A bar that only stands still would look like a fault.</summary>
    public void Follow(SfTrigger trigger)
    {
        if (trigger is not (SfTrigger.NoConnectionRetry or SfTrigger.Connect or SfTrigger.LoggedIn))
            return;
        var isSilent = trigger == SfTrigger.NoConnectionRetry;
        Preloader?.SetPause(isSilent);
        if (isSilent)
            Preloader?.SetLoadingText(GlobalConstants.HintsStrings.GetPreloaderMessage(Languages.OfStart(), GlobalConstants.HintsStrings.WaitingForServerKey));
    }

    public void DestroyPreloader()
    {
        wzLog.Debug(app, "DestroyPreloader");
        End(Preloader);
        Preloader = null;
    }

    public void ShowBlur(string text, bool disableCurrentView, bool showButton)
    {
        wzLog.Info(app, "Setting blur screen");
        if (app.IsSyncInProgress)
            return;
        app.IsSyncInProgress = true;
        MapView.SendActions(true);
        if (disableCurrentView)
            app.DisableViews();
        GuiSoundController.PlayGuiSounds = false;
        Blur ??= SetUp(new BlurScreenTool());
        UIFormManager.Instance.MakeTopCanvasScreenshot(blur: true);
        Blur.ShowBlurScreen();
        app.CreateMessagesTool().LetOthersWait(true);
        Blur.SetText(text);
        if (showButton && LibModel.Instance.TutorialCompleted())
            Blur.ShowButton();
        else
            Blur.HideButton();
        ScreenTimeout.get.Loading();
    }

    public void DestroyBlur()
    {
        GuiSoundController.PlayGuiSounds = true;
        UIFormManager.Instance.ReleaseTopCanvasScreenshoter();
        End(Blur);
        Blur = null;
        app.MessagesTool?.LetOthersWait(false);
        if (app.VorrakBattleOrReplay())
            ScreenTimeout.get.InBattle();
        else
            ScreenTimeout.get.InBuilder();
    }

    static T SetUp<T>(T tool) where T : ToolBase
    {
        tool.SetupTool();
        return tool;
    }

    void End(ToolBase? tool)
    {
        if (tool == null)
            return;
        tool.Destroy();
        IsQuiet = true;
    }
}
