using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Shows a living model in the raw image on its object. All such models stand at the same spot of the world: each can be seen only
/// for the moment in which its own picture is taken.
/// </summary>
public class UIRenderer3D : Component, ISwitchable
{
    // Pictures are taken larger than they are shown, which smooths their edges on any machine. Large ones get less of that, but several samples a pixel
    // where a graphics card draws.
    const float MostOversampling = 2;
    const float MostPixels = 400_000;

    /// <summary>For testers: takes one picture of each model and then rests.</summary>
    public static bool onlyOneRTT;

    readonly ModelOnStage model = new();
    RawImage image = null!;
    RenderTexture? picture;
    UIRenderer3DConfig config = null!;
    SceneObject? stand;
    bool hasPicture, isResting;

    /// <summary>While it is off, the last picture stays.</summary>
    public bool RenderEnable = true;

    /// <summary>Whether a model is destroyed when it is no longer shown.</summary>
    public bool AutoDestroyObject = true;

    public Vector4 CameraColor;

    public SceneObject? ObjectToRender { get; private set; }

    /// <summary>Takes the place of the model that was shown.</summary>
    public void SetObjectToRender(SceneObject? obj)
    {
        ClearObjectToRender();
        if ((ObjectToRender = obj) == null)
            return;
        config = obj!.Get<UIRenderer3DConfig>() ?? AddUsualConfig(obj);
        stand = new SceneObject("GUI_3DRenderRootObj for: " + obj.Name) { Active = Works };
        obj.SetParent(stand, keepWorld: false);
        (obj.LocalPosition, obj.LocalRotation, obj.LocalScale) = (config.positionOffset, Quaternion.Identity, Vector3.One);
        Turning = config.rotate ? stand.Add<RotateObjectForUI>() : null;
        if (obj.Get<UnscaledTimeParticleController>() == null)
            obj.Add<UnscaledTimeParticleController>();
        model.Enter(obj, config, transparent: CameraColor.W < 1);
        obj.Active = true;
    }

    public void ClearObjectToRender()
    {
        if (ObjectToRender.Alive())
        {
            ObjectToRender.Get<IShownModel>()?.OnReleaseGameObj();
            ObjectToRender.Active = false;
            ObjectToRender.SetParent(null, keepWorld: false);
            // Whoever gets it next wants it as it was.
            model.Leave();
            if (AutoDestroyObject)
                ObjectToRender.Destroy();
        }
        stand.OrNull()?.Destroy();
        (stand, Turning, ObjectToRender, hasPicture, isResting) = (null, null, null, false, false);
    }

    public void Switch(bool on) => RenderEnable = on;

    public void SetAlpha(float alpha) => image.Color = image.Color with { W = alpha };

    /// <summary>Turns the model, if it may be turned by the player as well.</summary>
    protected RotateObjectForUI? Turnable => ObjectToRender.Alive() && !config.disableRotationByDrag ? Turning.OrNull() : null;

    RotateObjectForUI? Turning { get; set; }

    protected override void OnCreated()
    {
        image = Object.Get<RawImage>()!;
        // Without a picture it would be a white box.
        image.Enabled = false;
    }

    protected override void OnEnabled() => stand.OrNull()?.Active = true;

    protected override void OnDisabled() => stand.OrNull()?.Active = false;

    protected override void OnLateFrame()
    {
        if (!ObjectToRender.Alive())
            return;
        FitPicture();
        var rests = !RenderEnable || onlyOneRTT && hasPicture;
        if (rests != isResting)
            Turning?.Enabled = !(isResting = rests);
        if (!rests || !hasPicture)
            TakePicture();
    }

    protected override void OnDestroyed()
    {
        picture?.Dispose();
        ClearObjectToRender();
    }

    static UIRenderer3DConfig AddUsualConfig(SceneObject model)
    {
        var usual = model.Add<UIRenderer3DConfig>();
        usual.SetDefault();
        return usual;
    }

    void FitPicture()
    {
        var shown = Vector2.Max(Vector2.One, image.Rect.Size * Window.Height / Canvas.LayoutSize(Window.Width, Window.Height).Y);
        var pixels = shown * Math.Clamp(MathF.Sqrt(MostPixels / (shown.X * shown.Y)), 1, MostOversampling);
        var (width, height) = ((int)pixels.X, (int)pixels.Y);
        if (picture?.Width == width && picture.Height == height)
            return;
        picture?.Dispose();
        image.Texture = picture = new RenderTexture(width, height, samples: 4);
        hasPicture = false;
    }

    void TakePicture()
    {
        model.TakePicture(picture!, config, CameraColor);
        image.Enabled = hasPicture = true;
    }
}
