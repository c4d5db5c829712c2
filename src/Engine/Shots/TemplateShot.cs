/*
 * Shows a copy of one template, and adds only what it lacks to be seen. A template with a camera
 * of its own is left as it is; otherwise a UIRect at its top decides between a canvas and the turf
 * with a light.
 */
using System.Numerics;

namespace Vantorel.Engine;

/// <summary>A template by itself: a form on a canvas, anything else on the turf of an arena, as the battle camera sees it.</summary>
sealed class TemplateShot(string code) : ShotScene
{
    const float HalfHeight = 5;

    static readonly Quaternion BattleView = Turn.FromEuler(54.129f, 0, 0);

    public override string Name => code;

    public override void Build()
    {
        // Shots.Find makes this scene only after the same code has loaded, which is why null is
        // ruled out here.
        var shown = Resources.Load<SceneObject>(code)!.Copy();
        if (shown.GetBelow<Camera>(inactiveToo: true) == null)
        {
            var camera = new SceneObject("Camera").Add<Camera>();
            camera.Orthographic = true;
            if (shown.Get<UIRect>() != null)
                LayOnCanvas(shown, camera);
            else
                LayOnTurf(camera);
        }
        // Comes last, so that a form already hangs on its canvas when it is activated.
        shown.Active = true;
    }

    static void LayOnCanvas(SceneObject form, Camera camera)
    {
        camera.Background = Colors.Parse("#7C74B8");
        var canvas = new SceneObject("Canvas").Add<Canvas>();
        canvas.Camera = camera;
        form.SetParent(canvas.Object, keepWorld: false);
    }

    static void LayOnTurf(Camera camera)
    {
        camera.Background = Colors.Parse("#AAB880");
        (camera.HalfHeight, camera.Lean, camera.Ink) = (HalfHeight, 0.2f, 0.85f);
        camera.Object.SetPose(Vector3.UnitY - Vector3.Transform(Vector3.UnitZ, BattleView) * 50, BattleView);
        new SceneObject("Light").Add<Light>();
    }
}
