using Vantorel.Engine;

namespace Vorrak;

/// <summary>Draws the bubbles right after its camera, which draws nothing else before them.</summary>
public sealed class ProgressBblArenaCameraPostRender : Component, IRendered
{
    /// <summary>Whose eyes tell where the bubbles hang.</summary>
    public Camera Camera = null!;

    void IRendered.OnRendered(Camera camera)
    {
        ProgressBblArenaMgr.instance.UpdateBubbles(Camera, Clock.Delta, DebugTool.ForceUnitHP);
        ProgressBblArenaMgr.instance.Draw();
    }

    protected override void OnFirstFrame() => ProgressBblArenaMgr.Init();
}
