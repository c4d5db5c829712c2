using Vantorel.Engine;

namespace Vorrak;

/// <summary>Hands out the materials of those who are only half there. All bodies of one material share its ghost.</summary>
public sealed class ArenaGhostFxMgr : SubsystemMgrBase<ArenaGhostFxMgr>
{
    readonly Dictionary<Material, Material> ghosts = [];

    ArenaGhostFxHolder Look => field ??= Resources.Load<ArenaGhostFxHolder>(ArenaGhostFxHolder.INSTANCE_PATH) ?? new();

    public Material GhostOf(Material material)
    {
        if (ghosts.TryGetValue(material, out var ghost))
            return ghost;
        ghosts[material] = ghost = new Material(material) { Name = material.Name + "(ghost)" };
        ghost.Set(ShaderPropertyIDHolder.Color, Look.FillColor);
        ghost.Set(ShaderPropertyIDHolder.Opacity, Look.GhostMinFillLevel);
        return ghost;
    }
}
