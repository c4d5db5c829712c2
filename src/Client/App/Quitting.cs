using Vantorel.Engine;

namespace Vantorel;

/// <summary>Ends the program in order. The window asks first, and is refused until the player has agreed and everything is saved.</summary>
sealed class Quitting
{
    bool isSaving;
    bool isSaved;

    public bool MayQuit()
    {
        if (isSaved)
            return true;
        if (!App.get.isQuit)
            App.get.ShowExitWindow();
        else if (!isSaving)
            Job.make(Save());
        return false;
    }

    IEnumerator<Wait?> Save()
    {
        isSaving = true;
        wzLog.Warn(this, "Quitting: the last commands go out, the preferences are saved");
        Clock.Scale = 1;
        // Whatever the player still sees stands still, under a picture of it.
        UIFormManager.Instance.MakeTopCanvasScreenshot(blur: true);
        LibProcessor.Instance.ProcessRequests(true);
        Network.End();
        PlayerPrefsManager.Save();
        yield return null;
        isSaved = true;
        MainLoop.Quit();
    }
}
