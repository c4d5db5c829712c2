using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>An arena with the battle camera of the blue side, for pictures and measures.</summary>
static class ArenaStage
{
    static readonly Vector3 Middle = new(16, 0, 9);

    public static Camera Build(string arena)
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        (camera.Orthographic, camera.HalfHeight, camera.Far) = (true, 18, 140);
        (camera.Lean, camera.Ink) = (0.2f, 0.85f);
        camera.Background = Colors.Parse("#A99ED9");
        camera.Object.SetPose(new Vector3(-17.6f, 41.6f, 9), Turn.FromEuler(54.129f, 90, 0));
        var field = (Resources.Load<SceneObject>(arena) ?? throw new ArgumentException($"There is no template \"{arena}\".")).Copy();
        field.LocalPosition = Middle;
        field.Active = true;
        return camera;
    }

    /// <summary>Puts somebody on the field who looks towards the other side, turned by some degrees.</summary>
    public static ModelRenderer Put(string model, ModelSide side, Vector3 place, float turn = 0)
    {
        var actor = new SceneObject(model) { LocalPosition = place, LocalRotation = Turn.FromEuler(0, turn + (side == ModelSide.Blue ? 90 : 270), 0) };
        var shown = actor.Add<ModelRenderer>();
        (shown.Model, shown.Side) = (model, side);
        shown.Shared = Resources.Load<Material>(model is "beacon" or "watchlight" ? "Tower" : "Unit");
        return shown;
    }
}
