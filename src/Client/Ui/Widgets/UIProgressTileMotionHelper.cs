using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A bar through whose fill a pattern runs as long as it is shown.</summary>
public sealed class UIProgressTileMotionHelper : Component
{
    static readonly int ImageTransform = Shaders.Id("_ImageTransform_ST");

    public Image TileImage = null!;
    public Image? BorderImage;

    /// <summary>Draws the pattern. Each bar moves a copy of its own.</summary>
    public Material TileMaterial = null!;

    /// <summary>Lengths of the pattern a second.</summary>
    public float TileMoveSpeed = 0.1f;

    /// <summary>A smaller change leaves the bar as it is.</summary>
    public float UpdateValueTreshold = 0.01f;

    [Authored] bool m_isAnimationEnable = true;
    [Authored] float m_value = 1;

    Material? ownMaterial;
    float lastShown = -1;
    float moved;

    /// <summary>From 0 to 1. An empty bar is switched off.</summary>
    public float Value
    {
        get => m_value;
        set
        {
            m_value = value;
            if (MathF.Abs(lastShown - value) >= UpdateValueTreshold)
                SetValueIgnoreTreshold(value);
        }
    }

    public void SetValueIgnoreTreshold(float value)
    {
        m_value = lastShown = value;
        Object.Active = value > 0;
        var width = Object.Get<UIRect>()!.Size.X * value;
        TileImage.Rect.SizeDelta = new Vector2(width, 0);
        BorderImage?.Rect.SizeDelta = new Vector2(width, 0);
    }

    protected override void OnFrame()
    {
        if (ownMaterial == null)
        {
            TileImage.Material = ownMaterial = new Material(TileMaterial) { Name = TileMaterial.Name + "(instance)" };
            SetValueIgnoreTreshold(m_value);
        }
        if (!m_isAnimationEnable)
            return;
        moved = (moved + Clock.UnscaledDelta * TileMoveSpeed) % 1;
        ownMaterial.Set(ImageTransform, new Vector4(1, 1, -moved, 0));
    }

    protected override void OnDisabled()
    {
        TileImage.Material = null;
        ownMaterial?.Dispose();
        ownMaterial = null;
    }
}
