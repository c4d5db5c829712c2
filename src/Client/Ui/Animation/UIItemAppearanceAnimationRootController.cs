using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Lets one row of a list appear by its clip, which brings the row from almost invisible to opaque.</summary>
public sealed class UIItemAppearanceAnimationRootController : UIBase
{
    // Not quite nothing, so that the row is laid out and painted before it can be seen.
    const float AlmostInvisible = 0.0001f;

    public ClipPlayer? Controller;
    public CanvasGroup AlpaGroup = null!;
    public string AppearanceAnimationId = "";

    /// <summary>Leaves the row as it is unless somebody insists.</summary>
    public bool Locked;

    // How a hidden row waits.
    public Vector2 InvisiblePosition = new(-10, 10);
    public Vector3 InvisibleScale = new(1.05f);

    Job? playJob;
    Action? callback;

    public bool IsPlaying => Controller is { IsPlaying: true };

    /// <param name="defaultSettings">Waits at the place where it will stand.</param>
    public void GoToInvisibleState(bool force = false, bool defaultSettings = false) =>
        Rest(force, AlmostInvisible, defaultSettings ? Vector2.Zero : InvisiblePosition, defaultSettings ? Vector3.One : InvisibleScale);

    public void GoToVisibleStateInstantly(bool force = false) => Rest(force, 1, Vector2.Zero, Vector3.One);

    public void GoToAppearanceState(bool force = false, Action? callback = null)
    {
        if (Locked && !force || !ControllerIsOk())
        {
            callback?.Invoke();
            return;
        }
        GoToState(AppearanceAnimationId, callback);
        AlpaGroup.Alpha = AlmostInvisible;
    }

    public void GoToState(string animationToPlayId, Action? callback = null)
    {
        this.callback = callback;
        JobHelper.kill_job(playJob);
        playJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            if (!Locked)
            {
                Controller?.Stop();
                yield return null;
                // The list may close meanwhile, and nothing is wrong then.
                if (Controller is { Works: true } && animationToPlayId != "")
                {
                    Controller.Play(animationToPlayId);
                    do
                        yield return null;
                    while (Controller is { Works: true, IsPlaying: true });
                }
            }
            var tell = this.callback;
            this.callback = null;
            tell?.Invoke();
        }
    }

    public bool ControllerIsOk()
    {
        if (Controller is { Works: true })
            return true;
        wzLog.Warn(this, "Trying to start appearance animation on unactive item");
        return false;
    }

    protected override void OnDisabled() => JobHelper.kill_job(playJob);

    void Rest(bool force, float alpha, Vector2 position, Vector3 scale)
    {
        if (Controller == null || Locked && !force)
            return;
        Controller.Stop();
        JobHelper.kill_job(playJob);
        AlpaGroup.Alpha = alpha;
        rectTransform.AnchoredPosition = position;
        Object.LocalScale = scale;
    }
}
