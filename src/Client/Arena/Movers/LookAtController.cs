using Vantorel.Engine;

namespace Vantorel;

/// <summary>Keeps its object's front towards another one.</summary>
public sealed class LookAtController : Component
{
    public SceneObject? target;

    protected override void OnLateFrame()
    {
        if (target.Alive())
            Object.Rotation = Turn.Look(target.Position - Object.Position);
    }
}
