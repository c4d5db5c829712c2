/*
 * Sets going a handful of scenery components that stand in one template. The base class loads the
 * template named after the runtime type, here "PropsSheet", and aims the camera. Build then finds
 * each component in the scene by its type, starts it, and finally sends a delayed touch at the
 * pressed object.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Small things that a scene can have and none has yet. The cup is pressed, and a crate falls. Made for strips.</summary>
public sealed class PropsSheet : MoversSheet
{
    /// <summary>
    /// Grown serves twice, as the factor of size and as the strength passed to the highlight.
    /// </summary>
    const float Grown = 1.5f, CometSpeed = 5;

    static readonly Vector3 cometEnd = new(5, 1, -3);

    public override string Name => "props";

    public override void Build()
    {
        // Has to come first: the lookups below search for what it puts into the scene.
        base.Build();
        VorrakCamera.get.GetActiveCamera().Clear = Clearing.Depth;
        Scene.First<AssetsManager>()!.SetSkyBox(Resources.Load<Material>("RoomBlue")!);
        Scene.First<GlobalMapDropPodAnimationSwitch>()!.SetAnimation(GlobalMapDropPodAnimationSwitch.AnimationState_ENUM.LANDING,
            in_switchToDestroyAfterLanding: true, in_isDoorOpenedOnIdle: false);
        Scene.First<MonkProjectile>()!.Init(cometEnd, CometSpeed, hit: null);
        var pressed = Scene.First<ObjColliderScript>()!;
        // Multiplies the present scale, so touches add up: 1, then 1.5, then 2.25. The list of
        // materials must be filled before the two highlight calls use it.
        pressed.OnTouch.Subscribe(static one =>
        {
            one.LocalScale *= Grown;
            var surfaces = new List<Material>();
            ObjectHiglightOnSelect.FindObjectsForHighlight(surfaces, one, "Unit");
            ObjectHiglightOnSelect.SetupHighlightShader(surfaces);
            ObjectHiglightOnSelect.SetupHighlightColorForShader(surfaces, Grown);
        });
        Scene.First<SceneChessViewController>()!.ShowChess(in_smooth: true);
        Scene.First<LookCamera>()!.Enable(Scene.First<ActorDpiSizeScaleController>()!.Object);
        var place = pressed.Object.Position;
        // The ray starts 9 above the object and points straight down at it. The handler is
        // subscribed by then.
        wzTimer.Wait(1, () => VorrakCamera.get.RaiseTouch(new(1, place, new Ray(place + 9 * Vector3.UnitY, -Vector3.UnitY))));
    }
}
