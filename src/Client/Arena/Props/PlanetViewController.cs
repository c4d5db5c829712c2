using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A far globe made of flat layers that drift over each other and are lit from one side, with a ring and a glow on top.</summary>
public sealed class PlanetViewController : Component
{
    /// <summary>In metres.</summary>
    const float EACH_LAYER_OFFSET = 0.001f;

    static readonly int LightDirection = Shaders.Id("_LightDirection"), PictureOffset = Shaders.Id("_ImageTransform_ST");

    /// <summary>The light comes from where this lies.</summary>
    public SceneObject LightTransform = null!;

    public Renderer AtmosphereGlowRender = null!;
    public Renderer AtmosphereRingRender = null!;

    /// <summary>From below.</summary>
    public List<PlanetLayer> LayerArray = [];

    /// <summary>It turns its face to the middle of the world.</summary>
    public bool NeedRotateOnStart = true;

    public bool AnimationEnable = true;

    public sealed class PlanetLayer
    {
        public Renderer LayerObj = null!;

        /// <summary>In widths of its picture a second.</summary>
        public float Speed = 1;

        public bool UseLightDirection = true;

        // One that neither drifts nor is lit keeps the shared material.
        internal void Advance(float seconds, Vector3 light)
        {
            if (Speed > 0)
            {
                var offset = LayerObj.Own.Get(PictureOffset);
                LayerObj.Own.Set(PictureOffset, offset with { Z = (offset.Z + Speed * seconds) % 1 });
            }
            if (UseLightDirection)
                LayerObj.Own.Set(LightDirection, new Vector4(Vector3.Transform(light, Quaternion.Inverse(LayerObj.Object.LocalRotation)), 0));
        }
    }

    protected override void OnCreated()
    {
        for (var i = 0; i < LayerArray.Count; i++)
            Stack(LayerArray[i].LayerObj, i);
        Stack(AtmosphereRingRender, LayerArray.Count + 1);
        Stack(AtmosphereGlowRender, LayerArray.Count + 2);
        if (NeedRotateOnStart && Object.Position != Vector3.Zero)
            Object.Rotation = Turn.Look(-Object.Position) * Turn.FromEuler(90, 0, 0);
        Advance(0);
    }

    protected override void OnFrame()
    {
        // Behind a picture of the scene nobody sees it.
        if (AnimationEnable && AtmosphereGlowRender.IsVisible && UIScreenshoter.ScreenshotCounter == 0)
            Advance(Clock.Delta);
    }

    static void Stack(Renderer part, int level) => part.Object.LocalPosition = new(0, EACH_LAYER_OFFSET * level, 0);

    void Advance(float seconds)
    {
        var light = Vector3.Normalize(LightTransform.LocalPosition);
        AtmosphereGlowRender.Own.Set(LightDirection, new Vector4(Vector3.Normalize(light with { Y = 1 }), 0));
        foreach (var layer in LayerArray)
            layer.Advance(seconds, light);
    }
}
