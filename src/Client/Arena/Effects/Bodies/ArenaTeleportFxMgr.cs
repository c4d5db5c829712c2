using Vantorel.Engine;

namespace Vorrak;

/// <summary>Knows what the edge of a body looks like that is being built up by light, and the grid that runs down it.</summary>
public sealed class ArenaTeleportFxMgr : SubsystemMgrBase<ArenaTeleportFxMgr>
{
    readonly Dictionary<(ArenaTeleportFXDesc, Material), Material> grids = [];

    ArenaTeleportFxHolder Look => field ??= Resources.Load<ArenaTeleportFxHolder>(ArenaTeleportFxHolder.INSTANCE_PATH) ?? new();

    /// <summary>Its colours from the outside in.</summary>
    public Texture? Gradient(bool isEnemy) => isEnemy ? Look.GradientRed : Look.GradientBlue;

    /// <summary>How wide it is, in metres.</summary>
    public float IncinerationWide => Look.IncinerationWide;

    /// <summary>All who arrive in the same way share the material of their grid.</summary>
    /// <param name="reference">What the grids of their side have in common.</param>
    public Material GridOf(ArenaTeleportFXDesc desc, Material reference)
    {
        if (!grids.TryGetValue((desc, reference), out var grid))
        {
            grids[(desc, reference)] = grid = new Material(reference);
            grid.Set(ShaderPropertyIDHolder.MainTexture, desc.GridTexture);
        }
        return grid;
    }
}
