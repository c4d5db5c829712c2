using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A light that breathes: its layers glow and fade one after another.</summary>
public sealed class CcptProjectionBack : Component
{
    readonly PropertyBlock look = new();
    float at;

    /// <summary>Over one round of a layer, from 0 to 1.</summary>
    public Curve LayerOpacityCurve = Curve.Constant(1);

    /// <summary>Rounds a second.</summary>
    public float Speed = 1;

    public List<Renderer> LayerRenderers = [];

    protected override void OnEnabled()
    {
        at = Chance.Range(0f, 1);
        Render();
    }

    protected override void OnFrame()
    {
        at = (at + Clock.Delta * Speed) % 1;
        Render();
    }

    void Render()
    {
        for (var i = 0; i < LayerRenderers.Count; i++)
        {
            var opacity = LayerOpacityCurve.At((at + (float)i / LayerRenderers.Count) % 1);
            LayerRenderers[i].Hidden = opacity <= 0;
            if (opacity <= 0)
                continue;
            look.Set(ShaderPropertyIDHolder.TintColor, new Vector4(1, 1, 1, opacity));
            LayerRenderers[i].SetBlock(look);
        }
    }
}
