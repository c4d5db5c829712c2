using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// A model before the camera that takes the pictures for the interface. It is cut more finely than on the field, hidden but for the moment of
/// its picture, and leaves as it came: it may belong to the pool, and go from here into a battle.
/// </summary>
public sealed class ModelOnStage
{
    /// <summary>The template of the soft shadow under a model, 1 metre wide.</summary>
    const string Shadow = "UnitsShadow";

    readonly List<Renderer> renderers = [];
    readonly List<(SceneObject Part, int Layer)> layers = [];
    readonly List<ModelRenderer> refined = [];
    PrepareForRTTWithAlphaHelper? transparency;
    SceneObject? shadow;

    /// <param name="transparent">Its pictures have nothing behind the model.</param>
    public void Enter(SceneObject model, UIRenderer3DConfig config, bool transparent)
    {
        foreach (var part in model.Childrens().Prepend(model))
            layers.Add((part, part.Layer));
        ObjectLayer.SetLayerForObject(model, RenderCamera.get.Object.Layer, includeChildren: true);
        if (config.hasUnitShadow && Resources.Load<SceneObject>(Shadow) is { } template)
        {
            shadow = template.Copy(model);
            shadow.LocalScale = new(config.shadowScale);
            shadow.Active = true;
        }
        model.GetAllBelow(renderers, inactiveToo: true);
        foreach (var renderer in renderers)
            if (renderer is ModelRenderer { Density: ModelDensity.Battle } body)
            {
                body.Density = ModelDensity.Portrait;
                refined.Add(body);
            }
        if (transparent)
            transparency = new(model);
        SetSeen(false);
    }

    public void Leave()
    {
        transparency?.Dispose();
        shadow.OrNull()?.Destroy();
        (transparency, shadow) = (null, null);
        foreach (var body in refined)
            if (body.Alive())
                body.Density = ModelDensity.Battle;
        foreach (var (part, layer) in layers)
            if (part.Alive())
                part.Layer = layer;
        SetSeen(true);
        renderers.Clear();
        refined.Clear();
        layers.Clear();
    }

    public void TakePicture(RenderTexture into, UIRenderer3DConfig config, Vector4 background)
    {
        var camera = RenderCamera.get.Camera;
        var turn = Turn.FromEuler(config.cameraRotation);
        var back = Vector3.Transform(Vector3.UnitZ, turn) * config.StepBack((float)into.Width / into.Height);
        camera.Object.SetPose(config.cameraPosition - back, turn);
        (camera.Orthographic, camera.HalfHeight) = (config.OrtographicCamera, config.OrtographicCameraSize);
        (camera.Background, camera.Target) = (background, into);
        SetSeen(true);
        camera.RenderScene();
        SetSeen(false);
        camera.Target = null;
    }

    void SetSeen(bool seen)
    {
        foreach (var renderer in renderers)
            if (renderer.Alive())
                renderer.Hidden = !seen;
    }
}
