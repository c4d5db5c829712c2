using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A label as the game uses it: it takes texts in the game's own mark-up and looks like the style that it names.</summary>
public sealed class WzText : Component
{
    public bool EnableOutline = true;
    public bool EnableShadows = true;
    public bool CanColorByTags = true;
    public bool IgnoreGrayscale;

    /// <summary>Labels let the pointer through to what they stand on, unless this is set.</summary>
    public bool DontSwitchOffRaycastTarget;

    public bool ForceRTL;
    public TimeFormatType TimeFormat;

    WzFontStyle? style;
    bool grayScale;
    Vector4? ownColor;

    /// <summary>Raised each second for a label that shows a time which has passed.</summary>
#pragma warning disable CS0067
    public static event Action<WzText>? TimeBecameInThePast;
#pragma warning restore CS0067

    /// <summary>What the label shows. It is set in the game's mark-up, and read as it is drawn.</summary>
    public string text
    {
        get => textMesh.Text;
        set => textMesh.Text = value;
    }

    public WzFontStyle? WzFontStyle
    {
        get => style;
        set => style = value;
    }

    public bool GrayScale
    {
        get => grayScale;
        set => grayScale = value;
    }

    /// <summary>Wins over the colour of the style until another style is chosen.</summary>
    public Vector4 color
    {
        get => textMesh.Color;
        set => ownColor = value;
    }

    public TextAnchor alignment { get => textMesh.Anchor; set => textMesh.Anchor = value; }

    public UIRect rectTransform => textMesh.Rect;

    TextLabel textMesh => Object.Get<TextLabel>()!;
}
