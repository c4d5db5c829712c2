using Vantorel.Engine;

namespace Vorrak;

/// <summary>Knows what the edge of a body looks like that is being built up by light.</summary>
public sealed class ArenaTeleportFxMgr : SubsystemMgrBase<ArenaTeleportFxMgr>
{
    ArenaTeleportFxHolder Look => field ??= Resources.Load<ArenaTeleportFxHolder>(ArenaTeleportFxHolder.INSTANCE_PATH) ?? new();

    /// <summary>Its colours from the outside in.</summary>
    public Texture? Gradient(bool isEnemy) => isEnemy ? Look.GradientRed : Look.GradientBlue;

    /// <summary>How wide it is, in metres.</summary>
    public float IncinerationWide => Look.IncinerationWide;
}
