using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The bubble on a card's page that tells about somebody whom one of its rows names. It stands over that row and points at it.</summary>
public sealed class UIPopertiesPopup : UIBase
{
    // Where the arrow stands, for rows on the left and on the right.
    const float ArrowLeftAnchoredXPos = -36, ArrowRightAnchoredPos = 250;

    /// <summary>From this part of the screen's width on, a row is on the right. The page stands in the middle of every window.</summary>
    const float PopupHalfSideCoef = 0.5f;

    public Image Arrow = null!;
    public ClipPlayer? AnimationController;
    public string ShowAnimationID = "";
    public string HideAnimationID = "";
    public CanvasGroup AlphaGroup = null!;

    public Vector2 DefaultPivot = new(0.5f, 0);
    public float BubbleYOffset = 5;

    Job? showHideJob;

    public bool Visible => AlphaGroup is { Alpha: > 0, Interactable: true };

    public bool Exists => AnimationController != null && this.Alive();

    public void Show() => Play(ShowAnimationID);

    public void Hide() => Play(HideAnimationID);

    public void HideInstantly()
    {
        JobHelper.kill_job(showHideJob);
        AnimationController?.Stop();
        (AlphaGroup.Alpha, AlphaGroup.Interactable, AlphaGroup.BlocksPointer) = (0, false, false);
    }

    public void ResetPivotAndPosition() => (rectTransform.Pivot, rectTransform.AnchoredPosition) = (DefaultPivot, Vector2.Zero);

    /// <summary>Opens over a row.</summary>
    public void ShowFromSenderRectToUp(UIRect fromRect)
    {
        var arrow = Arrow.Rect;
        var row = UICamera.get.Camera.ToViewport(fromRect.Object.Position);
        var arrowAt = row.X > PopupHalfSideCoef ? ArrowRightAnchoredPos : ArrowLeftAnchoredXPos;
        arrow.AnchoredPosition = arrow.AnchoredPosition with { X = arrowAt };

        Object.Position = Object.Position with { Y = fromRect.Object.Position.Y };
        rectTransform.AnchoredPosition += new Vector2(0, arrow.Size.Y / 2 + BubbleYOffset);
        var width = rectTransform.Size.X;
        rectTransform.SetPivot(new Vector2(Math.Clamp((width / 2 + arrowAt) / width, 0, 1), 0));
        Layout.RebuildNow(rectTransform);
        Show();
    }

    protected override void OnDisabled() => JobHelper.kill_job(showHideJob);

    void Play(string clip)
    {
        JobHelper.kill_job(showHideJob);
        showHideJob = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            AnimationController?.Stop();
            yield return null;
            if (Exists)
                AnimationController!.Play(clip);
        }
    }
}
