using Vantorel.Engine;

namespace Vantorel;

public sealed class UIFeedbackStar : UIBase
{
    public SceneObject StarOn = null!;

    public static event Action<UIFeedbackStar>? ClickedEvent;

    public void OnClick() => ClickedEvent?.Invoke(this);

    public void SetChecked(bool isOn) => StarOn.Active = isOn;
}
