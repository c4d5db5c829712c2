using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Makes its object as much larger on small screens as actors are.</summary>
public sealed class ActorDpiSizeScaleController : Component
{
    protected override void OnFirstFrame() => Object.LocalScale = new Vector3(VorrakCamera.ActorDpiSizeScale);
}
