using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>An arena with the battle camera of the blue side, for pictures and measures.</summary>
static class ArenaStage
{
    /// <summary>Where the middle of the field lies in the world of the rules.</summary>
    public static readonly Vector3 Middle = new(16, 0, 9);

    static readonly string[] Lights = ["beacon", "watchlight"];

    static ParticleSystem? feet;

    public static Camera Build(string arena)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Orthographic, camera.HalfHeight, camera.Far) = (true, 18, 140);
        (camera.Lean, camera.Ink) = (0.2f, 0.85f);
        camera.Background = Colors.Parse("#A99ED9");
        camera.Object.SetPose(new Vector3(-17.6f, 41.6f, 9), Turn.FromEuler(54.129f, 90, 0));
        Place(arena, Middle);
        feet = Place("BlobShadowPS", Vector3.Zero).Get<ParticleSystem>();
        return camera;
    }

    /// <summary>Puts somebody on the field who looks towards the other side, turned by some degrees.</summary>
    public static ModelRenderer Put(string model, ModelSide side, Vector3 place, float turn = 0)
    {
        var isLight = Lights.Contains(model);
        var actor = new SceneObject(model) { LocalPosition = place, LocalRotation = Turn.FromEuler(0, turn + (side == ModelSide.Blue ? 90 : 270), 0) };
        var shown = actor.Add<ModelRenderer>();
        (shown.Model, shown.Side) = (model, side);
        shown.Shared = Resources.Load<Material>(isLight ? "Tower" : "Unit");
        PutFeet(shown, place, isLight);
        return shown;
    }

    /// <summary>The Beacon and both Watchlights of each side.</summary>
    public static void PutLights()
    {
        foreach (var (side, x) in new[] { (ModelSide.Blue, -1f), (ModelSide.Red, 1f) })
        {
            Put("beacon", side, Middle + new Vector3(x * 13, 0, 0));
            Put("watchlight", side, Middle + new Vector3(x * 9.5f, 0, 5.5f));
            Put("watchlight", side, Middle + new Vector3(x * 9.5f, 0, -5.5f));
        }
    }

    /// <summary>Lets a model walk on the spot.</summary>
    public static void Walk(this ModelRenderer model) => model.Pose("Walk", Chance.Range(0f, 1f));

    /// <summary>Plays a state of the crews' graph from a part of its clip on.</summary>
    public static void Pose(this ModelRenderer model, string state, float at)
    {
        if (ClipSet.Find(model.Model) is not { } clips)
            return;
        _ = model.Bones;
        var animator = model.Object.Add<Animator>();
        animator.Clips = clips;
        animator.Graph = Resources.Load<AnimatorGraph>("crew");
        animator.Play(state, at);
    }

    // Flyers and lights throw a shadow alone.
    static void PutFeet(ModelRenderer shown, Vector3 place, bool isLight)
    {
        var figure = shown.Bones[0].Parent!;
        var body = shown.Mesh!.Bounds;
        var radius = Math.Clamp(MathF.Min(MathF.Max(body.Max.Z, -body.Min.Z), body.Max.X), 0.46f, 0.95f) * figure.LocalScale.X;
        var flies = figure.LocalPosition.Y > 1;
        var aside = flies ? new Vector3(1.1f, 0, -0.75f) : isLight ? new Vector3(0.2f, 0, -0.15f) : Vector3.Zero;
        feet!.Emit(new EmitParams
        {
            Position = place + aside + new Vector3(0, 0.05f, 0),
            Size = radius * 2.4f,
            Emitter = flies || isLight ? 2 : (int)shown.Side,
            Color = flies ? new Vector4(1, 1, 1, 0.5f) : null,
            Life = 1e6f,
        });
    }

    static SceneObject Place(string template, Vector3 at)
    {
        var copy = (Resources.Load<SceneObject>(template) ?? throw new ArgumentException($"There is no template \"{template}\".")).Copy();
        copy.LocalPosition = at;
        copy.Active = true;
        return copy;
    }
}
