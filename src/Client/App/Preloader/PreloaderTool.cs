/*
 * Hands its calls on to the UIFormPreloader on the top canvas, which holds the progress.
 */
namespace Vantorel;

/// <summary>The loading screen over everything, from the first picture until a scene stands.</summary>
public sealed class PreloaderTool : ToolBase
{
    public PreloaderTool() : base(null) => HasForm<UIFormPreloader>(canvasName: UIFormManager.TOP_CANVAS, shown: false);

    public override void SubscribeToAllowEvents() { }

    public void ShowPreloader() => ShowUIForm<UIFormPreloader>(UIFormManager.TOP_CANVAS);

    /// <summary>
    /// An earlier state cannot lower the bar: after LoadingScene its target stays at 99 or more
    /// until a reset.
    /// </summary>
    public void SetState(PreloaderState state) => Do(form => form.SetState(state, setImmediately: false));

    public void Reset() => Do(form => form.ResetPreloader());

    public void ReloadData() => Do(form => form.ReloadData());

    /// <summary>
    /// Stays only during SetPause(true); otherwise the next frame writes the percentage over it.
    /// </summary>
    public void SetLoadingText(string text) => Do(form => form.SetLoadingText(text));

    /// <summary>
    /// The percentage climbs on unseen meanwhile, so the bar may jump afterwards.
    /// </summary>
    public void SetPause(bool pause) => Do(form => form.PauseProgress = pause);

    void Do(Action<UIFormPreloader> work) => GetUIForm(work);
}
