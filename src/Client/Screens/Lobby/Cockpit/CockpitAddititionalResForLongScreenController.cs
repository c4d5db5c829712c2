using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The panels that fill a tall screen above and below the bridge.</summary>
public sealed class CockpitAddititionalResForLongScreenController : Component
{
    public Camera LongScreenCamera = null!;

    /// <summary>How the bridge takes their room on the way into a battle.</summary>
    public Curve CameraRectVerticalScaleOnZoom = Curve.Constant(1);

    // They rest outside of the screen.
    public UIRect UpPartTransform = null!, DownPartTransform = null!;

    /// <param name="scale">The share of the screen's height that the bridge fills.</param>
    public void SetCameraVerticalScale(float scale)
    {
        if (UpPartTransform.Object.GetAbove<Canvas>() is not { } canvas)
            return;
        var height = (1 - scale) / 2 * Canvas.LayoutSize(Window.Width, Window.Height).Y;
        canvas.Enabled = height > 0;
        UpPartTransform.AnchoredPosition = new Vector2(0, -height);
        DownPartTransform.AnchoredPosition = new Vector2(0, height);
    }
}
