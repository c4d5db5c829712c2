using Vantorel.Engine;

namespace Vorrak;

/// <summary>A form that is filled with the widgets of whichever screen uses it, and has a backdrop behind them.</summary>
public class UIFormInvariantContent : UIForm
{
    public SceneObject Root = null!;
    public CanvasGroup BackShadow = null!;

    public InvariantContents Contents => field ??= new InvariantContents(Root);

    public virtual void ShowHideBackInstantly(bool show) => BackShadow.Alpha = show ? 1 : 0;

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Contents.DetachAll();
    }
}
