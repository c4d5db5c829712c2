namespace Vantorel;

/// <summary>Asks how many stars the game deserves. What the answer leads to is the business of whoever hears it.</summary>
public sealed class FeedbackTool : ToolBase
{
    public FeedbackTool(MapView? view) : base(view) => HasForm<UIFormWZFeedback>(form =>
    {
        Answer(form.NeverAgainEvent, () => NeverAskAgainEvent);
        Answer(form.MayBeLaterEvent, () => MayBeLaterEvent);
        Answer(form.RateTheAppEvent, () => RateTheAppEvent);
        Answer(form.FeedbackEvent, () => FeedbackEvent);
    }, canvasName: UIFormManager.TOP_CANVAS);

    public static event Action? NeverAskAgainEvent, MayBeLaterEvent, RateTheAppEvent, FeedbackEvent;

    void Answer(UIBase.UIAction pressed, Func<Action?> hearers) => Subscribe(pressed, () =>
    {
        hearers()?.Invoke();
        App.get.HideWzFeedbackWindow();
    });
}
