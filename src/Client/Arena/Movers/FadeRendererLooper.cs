using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A colour that runs over a row of renderers, as over a chain of lamps.</summary>
public sealed class FadeRendererLooper : Component
{
    public enum COLOR_PARAM { TINT_COLOR, COLOR, COLOR_2 }

    float phase;

    public List<Renderer> LayerRenderers = [];

    /// <summary>Over one round from 0 to 1: how far a layer is from the first colour to the second.</summary>
    public Curve LayerValueCurve = Curve.Constant(1);
    public Vector4 MinValueColor, MaxValueColor = Vector4.One;
    public COLOR_PARAM ColorType;

    /// <summary>Rounds a second.</summary>
    public float Speed;

    /// <param name="value">Where the first layer is in its round.</param>
    public void UpdateRender(float value)
    {
        var id = ColorType switch
        {
            COLOR_PARAM.TINT_COLOR => ShaderPropertyIDHolder.TintColor,
            COLOR_PARAM.COLOR => ShaderPropertyIDHolder.Color,
            _ => ShaderPropertyIDHolder.Color2,
        };
        for (var i = 0; i < LayerRenderers.Count; i++)
        {
            var at = value + (float)i / LayerRenderers.Count;
            var color = Vector4.Lerp(MinValueColor, MaxValueColor, Math.Clamp(LayerValueCurve.At(at > 1 ? at - 1 : at), 0, 1));
            LayerRenderers[i].Enabled = color.W > 0;
            LayerRenderers[i].SetValue(id, color);
        }
    }

    protected override void OnEnabled() => UpdateRender(phase = Chance.Range(0f, 1f));

    protected override void OnFrame() => UpdateRender(phase = (phase + Clock.Delta * Speed) % 1);
}
