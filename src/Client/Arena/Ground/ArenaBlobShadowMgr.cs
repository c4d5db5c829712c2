namespace Vorrak;

/// <summary>The shadows of all actors, with the rings of their sides. None is drawn yet.</summary>
public sealed class ArenaBlobShadowMgr : SubsystemMgrBase<ArenaBlobShadowMgr>
{
    public bool IsEnable { get; set; } = true;
}
