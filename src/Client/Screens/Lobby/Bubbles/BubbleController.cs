using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Keeps a label at the thing that it belongs to, turned to the player.</summary>
public sealed class BubbleController : Component
{
    public const float MIN_SCALE = 0.08f, MAX_SCALE = 0.17f;

    // Between these distances it grows.
    const float MIN_CAMERA_DISTANCE = 100, MAX_CAMERA_DISTANCE = 200;

    SceneObject? target;
    float distance;

    /// <summary>Where it stands without a thing.</summary>
    public Vector3 Position;

    public Vector3 Offset;

    /// <summary>What is seen of it; hidden together with the thing.</summary>
    public SceneObject ObjectToControlActivity = null!;

    public bool AutoScaling = true;
    public float MinScale = MIN_SCALE, MaxScale = MAX_SCALE;

    /// <summary>Taken off its distance to the camera.</summary>
    public float DeltaDistance;

    public SceneObject? TargetObject
    {
        get => target;
        set
        {
            target = value;
            if (target != null)
                SetUIPosition();
        }
    }

    [Given] public bool TargetObjectExists => target != null;

    /// <summary>As last measured.</summary>
    public float DistanceToCamera { get => distance; set => distance = value - DeltaDistance; }

    /// <summary>Lets the label follow the thing; false, with a line in the log, when one of them is missing.</summary>
    public static bool SetTarget(SceneObject? bubbleObject, SceneObject? targetObject)
    {
        var controller = bubbleObject?.Get<BubbleController>();
        if (bubbleObject == null || targetObject == null || controller == null)
        {
            var missing = bubbleObject == null ? "bubbleObject" : targetObject == null ? "targetObject" : "controller";
            wzLog.Error(nameof(BubbleController), $"SetTarget -> {missing} == null");
            return false;
        }
        controller.TargetObject = targetObject;
        return true;
    }

    public void SetScale(Vector3 scale) => Object.LocalScale = scale;

    /// <summary>Places, scales and turns it.</summary>
    public void SetUIPosition()
    {
        if (Eyes is not { } eyes)
            return;
        // The Bridge turns as a whole while the player looks around, and what is below a thing on it turns with it.
        Object.Position = (target?.Position ?? Position) + (Bridge is { } bridge ? Vector3.Transform(Offset, bridge.Object.Rotation) : Offset);
        if (AutoScaling)
        {
            DistanceToCamera = Vector3.Distance(eyes.Position, Object.LocalPosition);
            var part = (Math.Clamp(distance, MIN_CAMERA_DISTANCE, MAX_CAMERA_DISTANCE) - MIN_CAMERA_DISTANCE) / (MAX_CAMERA_DISTANCE - MIN_CAMERA_DISTANCE);
            SetScale(new(float.Lerp(MinScale, MaxScale, part)));
        }
        // All of them face the same way, along the player's view.
        Object.Rotation = eyes.Rotation;
    }

    protected override void OnEnabled() => SetUIPosition();

    protected override void OnLateFrame()
    {
        if (target != null && ObjectToControlActivity.Active != target.ActiveInTree)
            ObjectToControlActivity.Active = target.ActiveInTree;
        if (target is not { ActiveInTree: false })
            SetUIPosition();
    }

    static CockpitController? Bridge => ArenaLobbyMgr.Initialized && ArenaLobbyMgr.instance.IsVisible ? ArenaLobbyMgr.instance.Cockpit : null;

    // The Bridge is seen by a camera of its own.
    static SceneObject? Eyes =>
        Bridge is { } bridge ? bridge.CockpitCameraCtr.CockpitCamera.Object
        : VorrakCamera.isInstantinated ? VorrakCamera.get.BubblesCamera.Object : null;
}
