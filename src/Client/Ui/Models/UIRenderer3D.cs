using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>
/// Shows a living model in the raw image on its object. All such models stand at the same spot of the world: each can be seen only
/// for the moment in which its own picture is taken.
/// </summary>
public class UIRenderer3D : Component
{
    // Pictures are taken larger than they are shown, which smooths their edges on any machine. Large ones get less of that.
    const float MostOversampling = 2;
    const float MostPixels = 400_000;

    // Models write the mark for their ink line where this picture has its opacity. At full strength the marks vary; just below, all are whole.
    const float EvenLine = 0.999f;
    static readonly int Line = Shaders.Id("_Line");

    readonly List<Renderer> renderers = [];
    RawImage image = null!;
    RenderTexture? picture;
    UIRenderer3DConfig config = null!;
    SceneObject? stand;
    bool hasPicture;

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
        ObjectLayer.SetLayerForObject(obj!, RenderCamera.get.Object.Layer, includeChilds: true);
        config = obj!.Get<UIRenderer3DConfig>() ?? AddUsualConfig(obj);
        stand = new SceneObject("GUI_3DRenderRootObj for: " + obj.Name) { Active = Works };
        obj.SetParent(stand, keepWorld: false);
        (obj.LocalPosition, obj.LocalRotation, obj.LocalScale) = (config.positionOffset, Quaternion.Identity, Vector3.One);
        Rotator = config.rotate ? stand.Add<RotateObjectForUI>() : null;
        obj.GetAllBelow(renderers, inactiveToo: true);
        foreach (var renderer in renderers)
            renderer.SetValue(Line, new Vector4(EvenLine));
        SetSeen(false);
        obj.Active = true;
    }

    public void ClearObjectToRender()
    {
        if (ObjectToRender.Alive() && !AutoDestroyObject)
        {
            ObjectToRender.Active = false;
            ObjectToRender.SetParent(null, keepWorld: false);
            SetSeen(true);
        }
        stand.OrNull()?.Destroy();
        (stand, ObjectToRender, hasPicture) = (null, null, false);
        renderers.Clear();
    }

    /// <summary>Turns the model, if it may be turned by the player as well.</summary>
    protected RotateObjectForUI? Turnable => ObjectToRender.Alive() && !config.disableRotationByDrag ? Rotator.OrNull() : null;

    RotateObjectForUI? Rotator { get; set; }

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
        if (RenderEnable || !hasPicture)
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
        image.Texture = picture = new RenderTexture(width, height);
        hasPicture = false;
    }

    void TakePicture()
    {
        var camera = RenderCamera.get.Camera;
        camera.Object.SetPose(config.cameraPosition, Turn.FromEuler(config.cameraRotation.X, config.cameraRotation.Y, config.cameraRotation.Z));
        (camera.Orthographic, camera.HalfHeight) = (config.OrtographicCamera, config.OrtographicCameraSize);
        (camera.Background, camera.Target) = (CameraColor, picture);
        SetSeen(true);
        camera.RenderScene();
        SetSeen(false);
        camera.Target = null;
        image.Enabled = hasPicture = true;
    }

    void SetSeen(bool seen)
    {
        foreach (var renderer in renderers)
            renderer.Enabled = seen;
    }
}
