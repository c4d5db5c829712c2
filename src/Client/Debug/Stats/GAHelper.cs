/*
 * Keeps the area that events carry in step with the scene camera: the handler notes the old area
 * and sets "gui" when the camera goes off, and puts the noted one back when it returns.
 */
namespace Vantorel;

/// <summary>While a screen covers the scene, events are counted as the interface's own.</summary>
public sealed class GAHelper : MonoSingleton<GAHelper>
{
    const string GuiAreaValue = "gui";

    readonly Subscriptions news = new();
    string before = "";

    protected override void OnCreated() => news.Add(UIScreenshoter.OnSceneCameraRotated, OnSceneCameraActiveChangedHandler);

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        news.Dispose();
    }

    void OnSceneCameraActiveChangedHandler(bool cameraIsActive)
    {
        var outside = StatUtils.get.Outside;
        if (!cameraIsActive)
            (before, outside.Area) = (outside.Area, GuiAreaValue);
        else if (before != "")
            outside.Area = before;
    }
}
