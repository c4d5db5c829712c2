using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>How the model of a card is shown on screens. A card with nothing of its own shows whom it calls, as a whole.</summary>
public sealed class CardRendererData
{
    const string Prefix = "CardRendererSetup";

    /// <summary>Of a model's reach: arms and weapons leave hardly any shadow.</summary>
    const float ShadowWidth = 1.4f;

    /// <summary>The template of the model.</summary>
    public string PrefabName = "";

    /// <summary>Shown when the pool has nothing of that name.</summary>
    public SceneObject? Prefab;

    /// <summary>With nothing here, the camera stands where it sees all of the model from every side.</summary>
    public Vector3 CameraPosition;

    /// <summary>In degrees.</summary>
    public Vector3 CameraRotation;

    /// <summary>How much air there is around the model at rest: more for whoever reaches far out when he moves.</summary>
    public float Room = 1.04f;

    /// <summary>From how high it is seen, in degrees.</summary>
    public float Pitch = 12;

    /// <summary>Turns about its own middle and casts no shadow: a part that is held by others at its end.</summary>
    public bool Hangs;

    /// <summary>What the model does, by its place in the list of special animations; -1 for what <see cref="AnimationState"/> says.</summary>
    public int SpecialAnimationState = -1;
    public StateType AnimationState = StateType.Deploy;

    public bool Rotate = true;
    public bool Enabled = true;

    /// <summary>What is written for a card, or otherwise the model of its actor, at rest. Null for an unknown card.</summary>
    public static CardRendererData? Of(int cardCode) =>
        ArenaResourcesManager.get.Load<CardRendererData>($"{Prefix}_{cardCode}")
        ?? (OneShotScreenshotsPool.GetHeroCardPrefabName(cardCode) is { } name ? new() { PrefabName = name, AnimationState = StateType.Stay } : null);

    /// <summary>Answers as soon as the model is there, with null when there is none.</summary>
    public void GetObjectToRenderer(Action<SceneObject?> cb)
    {
        if (!Enabled || PrefabName == "")
            cb(null);
        else
            ArenaObjectsPool.get.request_object_async(PrefabName, model =>
            {
                SetupObjectForRenderer(model);
                cb(model);
            });
    }

    /// <summary>The same at once.</summary>
    public SceneObject? GetObjectToRenderer()
    {
        if (!Enabled)
            return null;
        var model = (PrefabName == "" ? null : ArenaObjectsPool.get.request_object(PrefabName)) ?? Prefab?.Copy();
        model?.Active = true;
        SetupObjectForRenderer(model);
        return model;
    }

    public void SetupObjectForRenderer(SceneObject? model)
    {
        if (model == null)
            return;
        var config = model.Get<UIRenderer3DConfig>() ?? model.Add<UIRenderer3DConfig>();
        (config.cameraPosition, config.cameraRotation, config.rotate) = (CameraPosition, CameraRotation, Rotate);
        config.distanceForWidth = 0;
        if (CameraPosition == Vector3.Zero)
            Frame(model, config);
        if (model.Get<ArenaViewControllerBase>() is { } view)
        {
            view.OnInstantiate(null, null);
            view.OnUISetup();
            var moving = new List<UVAnimationMover>();
            model.GetAllBelow(moving, inactiveToo: true);
            moving.ForEach(one => one.UseUnscaleTimeSource = true);
        }
        if (model.Get<AnimatorViewController>() is not { } animator)
            return;
        if (SpecialAnimationState != -1)
            animator.SetSpecialState(SpecialAnimationState, in_instantly: true);
        else
            animator.SetState(AnimationState, in_instantly: true);
    }

    // Whatever way it turns, it fits into the picture.
    void Frame(SceneObject model, UIRenderer3DConfig config)
    {
        var bodies = new List<ModelRenderer>();
        model.GetAllBelow(bodies);
        var (from, to) = (new Vector3(float.MaxValue), new Vector3(float.MinValue));
        foreach (var body in bodies)
        {
            if (body.Mesh is not { } mesh)
                continue;
            var (corner, opposite) = mesh.Bounds.Transform(body.Bones[0].WorldMatrix);
            (from, to) = (Vector3.Min(from, corner - model.Position), Vector3.Max(to, opposite - model.Position));
        }
        if (from.X > to.X)
            return;
        if (Hangs)
        {
            var middle = (from + to) / 2;
            (from, to, config.positionOffset) = (from - middle, to - middle, -middle);
        }
        var (low, high) = (from.Y, to.Y);
        var reach = Math.Max(Math.Max(-from.X, to.X), Math.Max(-from.Z, to.Z));
        var (sin, cos) = MathF.SinCos(Pitch * MathF.PI / 180);
        var half = Math.Max((high - low) / 2 * cos + reach * sin / 2, reach) * Room;
        var slope = MathF.Tan(RenderCamera.get.Camera.Fov * MathF.PI / 360);
        var distance = half / slope;
        (config.distanceForWidth, config.distance) = (reach * Room / slope, distance);
        (config.hasUnitShadow, config.shadowScale) = (!Hangs, reach * ShadowWidth);
        // From the front: models look along +z.
        config.cameraPosition = new Vector3(0, (low + high) / 2, 0) + new Vector3(0, sin, cos) * distance;
        config.cameraRotation = new(Pitch, 180, 0);
    }
}
