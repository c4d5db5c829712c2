using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A picture of a whole object, framed by the space that it fills. The object itself need not stay; a callback makes it again.</summary>
public sealed class RenderedToTextureObject
{
    const string RTT_LAYER_NAME = "RTT";

    // In front of the object, and behind it
    const float CAMERA_CLIP_OFFSETS = 2;

    static readonly int Alpha = Shaders.Id("_Alpha");

    Func<SceneObject>? restore;
    RTT_POT_RENDER_TYPE type = RTT_POT_RENDER_TYPE.POT_TEXTURE_OBJECT_SCALE;
    RenderTexture? picture;

    /// <summary>How large the picture is, against one pixel for each unit of the object.</summary>
    public enum RTT_POT_RENDER_TYPE
    {
        POT_NONE = 0,
        /// <summary>The next powers of two, which the object fills.</summary>
        POT_TEXTURE_OBJECT_SCALE = 1,
        /// <summary>The same with a margin, so that each unit stays one pixel.</summary>
        POT_TEXTURE_OBJECT_PERFECT_PIXEL = 2,
    }

    [Given] public void SetRestoreCallback(Func<SceneObject> in_restoreCallback) => restore = in_restoreCallback;

    public void SetRTT_POT_Type(RTT_POT_RENDER_TYPE in_POT_RenderType) => type = in_POT_RenderType;

    public RenderTexture? GetRTT() => picture;

    public void ReleaseRTT()
    {
        picture?.Dispose();
        picture = null;
    }

    public void RenderGameObjectToTexture(SceneObject shown)
    {
        var bounds = BoundsOf(shown);
        var size = new Vector2(bounds.Size.X, bounds.Size.Y);
        if (type != RTT_POT_RENDER_TYPE.POT_NONE)
            size = new(GetMaxPOT_fromValue(size.X), GetMaxPOT_fromValue(size.Y));
        picture ??= new RenderTexture(Math.Max(1, (int)size.X), Math.Max(1, (int)size.Y));
        Render(shown, bounds);
    }

    /// <summary>Takes the picture anew when it was lost.</summary>
    [Given]
    public void RestoreRTTAndDestroyRenderedObject()
    {
        if (restore?.Invoke() is not { } made)
            return;
        RenderGameObjectToTexture(made);
        made.Destroy();
    }

    /// <summary>A picture of a part of the space, with so many pixels for each unit.</summary>
    /// <param name="shadersReplacements">What its renderers wear meanwhile, and how opaque they are.</param>
    public RenderTexture GameObjectToTexturePotNone(SceneObject shown, Box bounds, float scaleTextureCoef,
        Dictionary<Renderer, (Shader Shader, float Alpha)>? shadersReplacements = null)
    {
        type = RTT_POT_RENDER_TYPE.POT_NONE;
        var (width, height) = ((int)(bounds.Size.X * scaleTextureCoef + 0.5f), (int)(bounds.Size.Y * scaleTextureCoef + 0.5f));
        if (picture?.Width != width || picture.Height != height)
        {
            ReleaseRTT();
            picture = new RenderTexture(width, height);
        }
        var before = new List<ObjectMaterialAndLayerHolder>();
        foreach (var (renderer, (shader, alpha)) in shadersReplacements ?? [])
        {
            before.Add(Remember(renderer.Object));
            renderer.Shared = new Material(renderer.Shared!) { Shader = shader };
            renderer.Shared.Set(Alpha, alpha);
        }
        Render(shown, bounds);
        foreach (var part in before)
        {
            var renderer = part.m_gameObject.Get<Renderer>()!;
            renderer.Shared!.Dispose();
            renderer.Shared = part.m_sourceMaterial;
        }
        return picture;
    }

    /// <summary>The smallest power of two that is not below the value, and at least 2.</summary>
    public static float GetMaxPOT_fromValue(float value) => Math.Max(2, BitOperations.RoundUpToPowerOf2((uint)MathF.Ceiling(Math.Max(0, value))));

    void Render(SceneObject shown, Box bounds)
    {
        var before = shown.Childrens().Prepend(shown).Select(Remember).ToArray();
        foreach (var part in before)
            part.m_gameObject.Layer = Scene.Layer(RTT_LAYER_NAME);
        var camera = new SceneObject("RTT_CameraGameObject(generated)").Add<Camera>();
        (camera.Enabled, camera.Orthographic, camera.LayerMask) = (false, true, 1 << Scene.Layer(RTT_LAYER_NAME));
        camera.HalfHeight = (type == RTT_POT_RENDER_TYPE.POT_TEXTURE_OBJECT_PERFECT_PIXEL ? GetMaxPOT_fromValue(bounds.Size.Y) : bounds.Size.Y) / 2;
        (camera.Near, camera.Far, camera.Background) = (1, bounds.Size.Z + 2 * CAMERA_CLIP_OFFSETS, Vector4.Zero);
        camera.Object.Position = bounds.Center - new Vector3(0, 0, bounds.Size.Z / 2 + CAMERA_CLIP_OFFSETS);
        camera.Target = picture;
        camera.RenderScene();
        camera.Object.Destroy();
        foreach (var part in before)
            part.m_gameObject.Layer = part.m_sourceLayer;
    }

    static ObjectMaterialAndLayerHolder Remember(SceneObject part) => new(part, part.Get<Renderer>()?.Shared, part.Layer);

    static Box BoundsOf(SceneObject shown)
    {
        var all = new List<Renderer>();
        shown.GetAllBelow(all);
        var bounds = all.Aggregate(Box.Empty, (sum, one) => one.Bounds.IsEmpty ? sum : sum.With(one.Bounds));
        return bounds.IsEmpty ? default : bounds;
    }
}
