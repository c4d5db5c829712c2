/*
 * Scales the brightness of a floor's material between nothing and full, at once or along a curve.
 * Switch records the wanted state and may start a fade, OnFrame advances it, and Settle ends it at
 * exactly 0 or 1.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>The squares of a floor, which come and go. At first there are none.</summary>
public sealed class SceneChessViewController : Component
{
    static readonly int ChessSampleBright = Shaders.Id("_ChessSampleBright");

    Curve? fade;
    float elapsed;
    bool isShown;

    /// <summary>Over seconds; 1 is as bright as the material says.</summary>
    public Curve ChessSampleBrightFadeInCurve = Curve.Parse("0:0 .5:1"), ChessSampleBrightFadeOutCurve = Curve.Parse("0:1 .5:0");

    /// <summary>Something else shows the squares, and these are not needed.</summary>
    [Given]
    public bool FeatureAvalible
    {
        // True hides the squares and false shows them, both at once, cutting short a fade under
        // way.
        get;
        set
        {
            field = value;
            Switch(!value, smoothly: false);
        }
    }

    public void ShowChess(bool in_smooth) => Switch(true, in_smooth);

    public void HideChess(bool in_smooth) => Switch(false, in_smooth);

    protected override void OnEnabled() => HideChess(in_smooth: false);

    protected override void OnFrame()
    {
        if (fade == null)
            return;
        elapsed += Clock.SmoothDelta;
        if (elapsed < fade.End)
            Show(fade.At(elapsed));
        else
            Settle();
    }

    protected override void OnDisabled() => Settle();

    void Switch(bool show, bool smoothly)
    {
        // A smooth request for the state already shown or being faded to changes nothing, so
        // repeated calls do not restart the curve.
        if (smoothly && show == isShown)
            return;
        // This must run before isShown changes, so that a running fade ends at its own goal.
        Settle();
        isShown = show;
        if (smoothly)
            (fade, elapsed) = (show ? ChessSampleBrightFadeInCurve : ChessSampleBrightFadeOutCurve, 0);
        else
            Show(show ? 1 : 0);
    }

    /// <summary>Ends a change at once.</summary>
    void Settle()
    {
        fade = null;
        Show(isShown ? 1 : 0);
    }

    void Show(float part)
    {
        // With 0.8 in the material, a part of 0.5 gives 0.4.
        if (Object.Get<Renderer>() is { Shared: { } material } floor)
            floor.SetValue(ChessSampleBright, new Vector4(part * material.GetFloat(ChessSampleBright)));
        else
            wzLog.Error(nameof(SceneChessViewController), $"!!! Render or material is empty on object: {Object.Name}");
    }
}
