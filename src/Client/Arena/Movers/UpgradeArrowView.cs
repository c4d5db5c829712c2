/*
 * FadeIn and FadeOut only choose a direction and the blend material; OnFrame then moves the
 * opacity from wherever it stands, and at the end puts on the solid material or switches the
 * object off.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>An arrow that comes and goes softly, and is solid in between.</summary>
public sealed class UpgradeArrowView : Component
{
    /// <summary>Parts of the whole a second.</summary>
    const float FADE_SPEED = 1.5f;

    float opacity = 1;
    int direction;

    public Material BlendMaterial = null!, SolidMaterial = null!;

    public void FadeIn()
    {
        Fade(1);
        Object.Active = true;
    }

    public void FadeOut() => Fade(-1);

    /// <summary>
    /// Without this before the first FadeIn, opacity is still 1 and that fade ends within a frame.
    /// </summary>
    [Given] public void SetFullTransparency() => Show(0);

    protected override void OnFrame()
    {
        if (direction == 0)
            return;
        Show(Math.Clamp(opacity + direction * FADE_SPEED * Clock.Delta, 0, 1));
        // Comparing exactly works because Clamp returns the bound itself.
        if (direction > 0 && opacity == 1)
            (direction, Arrow.Shared) = (0, SolidMaterial);
        else if (direction < 0 && opacity == 0)
            (direction, Object.Active) = (0, false);
    }

    Renderer Arrow => field ??= Object.Get<Renderer>()!;

    void Fade(int towards) => (direction, Arrow.Shared) = (towards, BlendMaterial);

    void Show(float value) => Arrow.SetValue(ShaderPropertyIDHolder.Color, new Vector4(1, 1, 1, opacity = value));
}
