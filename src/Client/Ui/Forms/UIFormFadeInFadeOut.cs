using Vantorel.Engine;

namespace Vantorel;

/// <summary>A curtain that a tool draws over the interface while it changes what is behind.</summary>
public sealed class UIFormFadeInFadeOut : UIForm
{
    public WzText LoadingText = null!;
    public CanvasGroup canvasGroup = null!;

    /// <summary>Seconds of a fade.</summary>
    public float duration = 1;

    Job? fading;
    Action? ending;

    /// <summary>Nothing can be seen of what is behind it.</summary>
    public bool IsClosed => canvasGroup.Alpha >= 1;

    /// <summary>Nothing behind it can be used.</summary>
    public bool IsDrawn => canvasGroup.BlocksPointer;

    /// <summary>Draws the curtain.</summary>
    public void FadeIn(Action? complete = null) => Fade(1, complete);

    /// <summary>Opens it again. Until it is open nothing behind it can be clicked.</summary>
    public void FadeOut(Action? complete = null) => Fade(0, () =>
    {
        canvasGroup.BlocksPointer = LoadingText.Object.Active = false;
        complete?.Invoke();
    });

    protected override void OnEnabled()
    {
        base.OnEnabled();
        LoadingText.text = GlobalConstants.DialogStrings.Loading;
    }

    protected override void OnDestroyed() => JobHelper.kill_job(fading);

    void Fade(float alpha, Action? complete)
    {
        // Whoever waits for a fade hears of its end when another one takes its place, and may then begin one too.
        while (JobHelper.is_running(fading))
        {
            JobHelper.kill_job(fading);
            End();
        }
        canvasGroup.BlocksPointer = true;
        LoadingText.Object.Active = true;
        ending = complete;
        fading = canvasGroup.Fade(alpha, duration, End);
    }

    void End()
    {
        var callback = ending;
        ending = null;
        callback?.Invoke();
    }
}
