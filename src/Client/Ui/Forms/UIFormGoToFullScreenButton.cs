using Vantorel.Engine;

namespace Vantorel;

/// <summary>Switches between window and full screen, and shows which it is.</summary>
public sealed class UIFormGoToFullScreenButton : UIForm
{
    public readonly UIAction FullScreenButtonClickedEvent = new();

    public Image FullScreenOnImage = null!;
    public Image FullScreenOffImage = null!;

    public void FullScreenButtonClicked() => InvokeUIAction(FullScreenButtonClickedEvent);

    public void UpdateForm(bool fullScreen) => (FullScreenOnImage.Object.Active, FullScreenOffImage.Object.Active) = (fullScreen, !fullScreen);
}
