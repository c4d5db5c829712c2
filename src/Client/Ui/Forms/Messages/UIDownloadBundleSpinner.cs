using Vantorel.Engine;

namespace Vantorel;

/// <summary>Tells how much of what is being fetched has arrived. The figure never falls while it is shown.</summary>
public sealed class UIDownloadBundleSpinner : Component
{
    public SceneObject Content = null!;
    public WzText Counter = null!;
    public CanvasGroup CG = null!;
    public float fadeDuration = 0.15f;

    int percent;
    Job? fading;

    public void Show()
    {
        Content.Active = true;
        Fade(1, null);
    }

    public void Hide()
    {
        percent = 0;
        Fade(0, () => Content.Active = false);
    }

    public void UpdateCounter(int currentDownloads, int totalDownloads)
    {
        percent = totalDownloads == 0 ? 0 : Math.Max(percent, (int)((float)currentDownloads / totalDownloads * 100));
        Counter.text = percent + "%";
    }

    // One that turns back half-way takes half the time.
    void Fade(float alpha, Action? done)
    {
        JobHelper.kill_job(fading);
        fading = CG.Fade(alpha, Math.Abs(alpha - CG.Alpha) * fadeDuration, done);
    }
}
