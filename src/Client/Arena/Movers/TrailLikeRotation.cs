using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Turns something flat about the way in which it flies, until its broad side is towards the camera.</summary>
public sealed class TrailLikeRotation : Component
{
    protected override void OnLateFrame()
    {
        var camera = VorrakCamera.isInstantinated ? VorrakCamera.get.GetActiveCamera().Object.Position : Vector3.Zero;
        Object.Rotation = Turn.Look(Object.Forward, camera - Object.Position);
    }
}
