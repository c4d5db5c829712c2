using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.DialogStrings;

namespace Vantorel;

/// <summary>Ends the program in order. The window asks first, and is refused until the player has agreed and everything is saved.</summary>
sealed class Quitting
{
    ExitTool? question;
    bool canBeRefused;
    bool isSaving;
    bool isSaved;

    readonly PaceHold pause = new();

    static VorrakMapView? EveningThatGoesOn =>
        App.get.VorrakMapView.OrNull() is { IsOnline: true, BattleStarted: true, BattleFinished: false, BattleManager.Spectator: false } battle ? battle : null;

    public bool IsAsking => question != null;

    public void Ask(UIFormMessageBox.ButtonsSetup buttons, string? title, string? message)
    {
        if (question != null)
            return;
        App.get.LeaveCovered();
        var evening = EveningThatGoesOn;
        var waits = evening != null && !ServerAddress.get.IsElsewhere;
        question = new ExitTool(buttons, title, message ?? (waits ? Words.LeaveWhileEveningWaits : evening != null ? Words.LeaveWhileCrewFightsOn : null));
        question.SetupTool();
        canBeRefused = buttons is UIFormMessageBox.ButtonsSetup.YesNo or UIFormMessageBox.ButtonsSetup.YesNoClose;
        // A bot on this machine waits for the answer, and so does the server in this program; another would not.
        if (waits)
            Network.Connection.LookAway();
        if (waits || App.get.VorrakBattleOrReplay() && App.get.BattleKind is { IsOnline: false })
            pause.Begin();
    }

    public void StopAsking()
    {
        if (question == null)
            return;
        question.Destroy();
        question = null;
        pause.End();
        // Asked for its commands, the server goes on, and whoever has just come back still looks around.
        if (Clock.Scale > 0)
            EveningThatGoesOn?.BattleManager.Sync();
    }

    /// <summary>The key answers no, also in a battle, where it does nothing else. False when nothing is being asked, or news lie over the question.</summary>
    public bool TakeBackKey()
    {
        if (question == null || question.GetForm<UIFormMessageBox>() is { Works: true } box && !box.rectTransform.IsInFront())
            return false;
        if (canBeRefused)
            StopAsking();
        return true;
    }

    public bool MayQuit()
    {
        if (isSaved)
            return true;
        // Before the game has its texts there is nothing to ask with, and nothing to lose.
        if (!App.get.isQuit && RulesContext.Client.Config.LocaleLoaded)
        {
            App.get.ShowExitWindow();
            // Nobody can answer what a minimised window asks.
            if (App.get.IsPaused)
                Window.Raise();
        }
        else if (!isSaving)
            Job.make(Save());
        return false;
    }

    IEnumerator<Wait?> Save()
    {
        isSaving = App.get.isQuit = true;
        wzLog.Info(this, "Quitting: the last commands go out, the preferences are saved");
        try
        {
            PaceHold.EndAll();
            Network.Connection.LookAway();
            App.IsBlurScreenOrPreloaderNotActive = false;
            App.get.SaveStatus();
            DonateInfoPlayersTool.SaveOnlineDonateInfo();
            // Whatever the player still sees stands still, under a picture of it.
            UIFormManager.Instance.MakeTopCanvasScreenshot(blur: true);
            AssetsDownloadManagerSysManager.ShutDown();
            PerformanceMonitor.get.SaveLastPerformanceStatus();
            yield return Wait.For(Network.EndSteps());
            PlayerPrefsManager.Save();
        }
        finally
        {
            // Whatever has failed, the window closes.
            isSaved = true;
            MainLoop.Quit();
        }
    }
}
