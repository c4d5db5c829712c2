namespace Vantorel;

/// <summary>Asks how many stars the game deserves. What the answer leads to is the business of whoever hears it.</summary>
public sealed class FeedbackTool : ToolBase
{
    public FeedbackTool(MapView? view) : base(view) => HasForm<UIFormWZFeedback>(form =>
    {
        Answer(form.NeverAgainEvent, NeverAskAgainEvent);
        Answer(form.MayBeLaterEvent, MayBeLaterEvent);
        Answer(form.RateTheAppEvent, RateTheAppEvent);
        Answer(form.FeedbackEvent, FeedbackEvent);
    }, canvasName: UIFormManager.TOP_CANVAS);

    public static News NeverAskAgainEvent { get; } = new();
    public static News MayBeLaterEvent { get; } = new();
    public static News RateTheAppEvent { get; } = new();
    public static News FeedbackEvent { get; } = new();

    void Answer(UIBase.UIAction pressed, News answer) => Subscribe(pressed, () =>
    {
        answer.Tell();
        App.get.HideWzFeedbackWindow();
    });
}
