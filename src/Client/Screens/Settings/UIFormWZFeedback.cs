using Vantorel.Engine;

namespace Vantorel;

/// <summary>A row of stars. Many lead to a review that others read, few to a letter to us.</summary>
public sealed class UIFormWZFeedback : UIForm
{
    const int MinStarsCountToRateTheApp = 4;

    public readonly UIAction NeverAgainEvent = new();
    public readonly UIAction MayBeLaterEvent = new();
    public readonly UIAction RateTheAppEvent = new();
    public readonly UIAction FeedbackEvent = new();

    /// <summary>Shown until a star is chosen.</summary>
    public SceneObject ButtonsLayout = null!;
    public SceneObject RateMeButton = null!;
    public SceneObject FeedbackButton = null!;

    /// <summary>From the first to the last.</summary>
    public List<UIFeedbackStar> Stars = [];

    public void CheckButtons(int starsCount)
    {
        ButtonsLayout.Active = starsCount == 0;
        RateMeButton.Active = starsCount >= MinStarsCountToRateTheApp;
        FeedbackButton.Active = starsCount is > 0 and < MinStarsCountToRateTheApp;
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        Subscribe(UIFeedbackStar.ClickedEvent, StarValueChangedHandler);
    }

    void StarValueChangedHandler(UIFeedbackStar star)
    {
        var count = Stars.IndexOf(star) + 1;
        for (var i = 0; i < Stars.Count; i++)
            Stars[i].SetChecked(i < count);
        CheckButtons(count);
    }
}
