using Vantorel.Engine;

namespace Vantorel;

/// <summary>The way back to the screen before. On wide screens it stands elsewhere than on tall ones.</summary>
public sealed class UIFormBackButton : UIForm
{
    const float MIN_ASPECT_BACK_BUTTON = 1.3f;

    readonly Subscriptions news = new();

    public readonly UIAction BackClickEvent = new();

    public UISelectableItem BackButton = null!;

    // Only their places count.
    public UIRect? TopLeftSettings;
    public UIRect WideScreenPosition = null!;
    public UIRect StandardPosition = null!;

    public void OnBackClick() => InvokeUIAction(BackClickEvent);

    public void ShowHideBackButton(bool show) => BackButton.SetActive(show);

    [Given] public void SetupForTopLeft() => SetButtonPosition(TopLeftSettings);

    /// <summary>For screens that have the resources bar, to which the corner belongs in wide windows, too.</summary>
    public void SetupUnderResources()
    {
        WideScreenPosition = StandardPosition;
        SetupForWideScreenPosition();
    }

    protected override void OnEnabled()
    {
        news.Add(UICamera.get.OnScreenDimensionChangeCallback, SetupForWideScreenPosition);
        SetupForWideScreenPosition();
    }

    protected override void OnDisabled() => news.Dispose();

    void SetupForWideScreenPosition() =>
        SetButtonPosition(UICamera.get.Camera.Aspect >= MIN_ASPECT_BACK_BUTTON ? WideScreenPosition : StandardPosition);

    void SetButtonPosition(UIRect? place)
    {
        if (place == null || BackButton.HolderToControlActivity?.Get<UIRect>() is not { } holder)
            return;
        (holder.AnchorMin, holder.AnchorMax) = (place.AnchorMin, place.AnchorMax);
        holder.AnchoredPosition = place.AnchoredPosition;
    }
}
