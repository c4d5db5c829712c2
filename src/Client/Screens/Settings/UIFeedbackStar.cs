/*
 * Reports a press through one static event shared by all stars, passing the star itself along.
 */
using Vantorel.Engine;

namespace Vantorel;

public sealed class UIFeedbackStar : UIBase
{
    public SceneObject StarOn = null!;

    public static readonly UIAction<UIFeedbackStar> ClickedEvent = new();

    public void OnClick() => InvokeUIAction(ClickedEvent, this);

    public void SetChecked(bool isOn) => StarOn.Active = isOn;
}
