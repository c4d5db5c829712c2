using Vantorel.Engine;

namespace Vantorel;

/// <summary>The camera through which the interface is seen. It tells when the screen has another size.</summary>
public sealed class UICamera : MonoSingleton<UICamera>
{
    /// <summary>The template of the pictures that stand behind modal forms.</summary>
    public SceneObject? ScreenshotHolder;

    int width, height;
    bool fullScreen;

    public News OnScreenDimensionChangeCallback { get; } = new();
    public News<bool> OnFullscreenChanged { get; } = new();

    public Camera Camera => Object.Get<Camera>()!;

    /// <summary>Whether the interface is shown at all.</summary>
    public static bool UICameraIsEnabled() => isInstantinated && get.Object.ActiveInTree;

    public void ShowGUI() => Show(true);

    [Given] public void HideGUI() => Show(false);

    public void ShowHideGUI() => Show(!Object.Active);

    protected override void OnCreated() => (width, height, fullScreen) = (Window.Width, Window.Height, Window.FullScreen);

    protected override void OnFrame()
    {
        var (resized, switched) = (width != Window.Width || height != Window.Height, fullScreen != Window.FullScreen);
        (width, height, fullScreen) = (Window.Width, Window.Height, Window.FullScreen);
        if (resized)
        {
            WzText.FitAllToWindow();
            OnScreenDimensionChangeCallback.Tell();
        }
        if (switched)
            OnFullscreenChanged.Tell(fullScreen);
    }

    void Show(bool show) => TopCamera.get.Object.Active = Object.Active = show;
}
