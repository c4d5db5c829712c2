using Ending = Vantorel.Practice.Ending;

namespace Vantorel;

/// <summary>The one window of all practice networks: it tells what a real one would be asked, and lets the tester say how that ends.</summary>
public sealed class PracticeDialogTool : ToolBase
{
    readonly Reply<Ending> reply;

    // Who closes it, or the screen below, has said no.
    Ending ending = Ending.Cancel;

    PracticeDialogTool(MapView? view, string question, Reply<Ending> reply) : base(view)
    {
        this.reply = reply;
        reply.Then(static _ => { }, calledOff: () => Destroy());
        HasForm<UIFormMessageBox>(form =>
        {
            form.SetMessage(UIFormMessageBox.ButtonsSetup.YesNoClose, "Practice", $"{question}\n\n{Practice.Notice}");
            form.SetupButtonsTexts("Succeed", "Fail");
            Subscribe(form.YesClickEvent, () => End(Ending.Succeed));
            Subscribe(form.NoClickEvent, () => End(Ending.Fail));
            Subscribe(form.CloseClickEvent, () => Destroy());
        }, modal: true);
    }

    /// <summary>On top of whatever is open. Where nothing is, the answer is no.</summary>
    public static void Ask(string question, Reply<Ending> reply) => wzTimer.SkipFrame(() =>
    {
        if (reply.IsOver)
            return;
        if (App.get.GetCurrentMapView() is not { ActiveTool: { } active } view)
        {
            reply.Give(Ending.Cancel);
            return;
        }
        active.GetLatestChildOrOurself().Open(new PracticeDialogTool(view, question, reply));
    });

    protected override void Ended()
    {
        // What follows may bring the next window, which must not go with this one.
        reply.Give(ending);
    }

    void End(Ending ending)
    {
        this.ending = ending;
        Destroy();
    }
}
