using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>The one window of all practice networks: it tells what a real one would be asked, and lets the tester say how that ends.</summary>
public sealed class PracticeDialogTool : ToolBase
{
    Action<Ending>? answer;

    PracticeDialogTool(MapView? view, string question, Action<Ending> answer) : base(view)
    {
        this.answer = answer;
        HasForm<UIFormMessageBox>(form =>
        {
            form.SetMessage(UIFormMessageBox.ButtonsSetup.YesNoClose, "Practice", $"{question}\n\n{Practice.Notice}");
            form.SetupButtonsTexts("Succeed", "Fail");
            Subscribe(form.YesClickEvent, () => End(Ending.Succeed));
            Subscribe(form.NoClickEvent, () => End(Ending.Fail));
            Subscribe(form.CloseClickEvent, () => End(Ending.Cancel));
        }, modal: true);
    }

    /// <summary>On top of whatever is open. Where nothing is, the answer is no.</summary>
    public static void Ask(string question, Action<Ending> answer) => wzTimer.SkipFrame(() =>
    {
        if (App.get.GetCurrentMapView() is not { ActiveTool: { } active } view)
        {
            answer(Ending.Cancel);
            return;
        }
        active.GetLatestChildOrOurself().Open(new PracticeDialogTool(view, question, answer));
    });

    /// <summary>Whoever waits for the answer gets one, also when the screen below goes.</summary>
    public override void Destroy(bool stopAllJobs = false)
    {
        base.Destroy(stopAllJobs);
        Tell(Ending.Cancel);
    }

    void End(Ending ending)
    {
        // What follows may bring the next window, which must not go with this one.
        var tell = answer;
        answer = null;
        Destroy();
        tell?.Invoke(ending);
    }

    void Tell(Ending ending)
    {
        var tell = answer;
        answer = null;
        tell?.Invoke(ending);
    }
}
