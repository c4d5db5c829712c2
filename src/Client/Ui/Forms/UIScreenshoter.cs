using Vantorel.Engine;

namespace Vantorel;

/// <summary>The picture of the scene that stands behind a modal form.</summary>
public sealed class UIScreenshoter : Component
{
    /// <summary>A picture for that canvas; null when there is no way to take one.</summary>
    public static UIScreenshoter? Make(Canvas canvas, bool blur) => null;

    public void AddAfterScreenshotCallback(Action callback) { }

    public void StartAlphaAndColorJobs(bool opening) { }

    /// <summary>Lays a form over the picture and over the forms that are there already.</summary>
    public void PutBeforePicture(SceneObject form) => form.SetParent(Object, keepWorld: false);
}
