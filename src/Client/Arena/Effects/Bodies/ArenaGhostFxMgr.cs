/*
 * Makes one ghost material for each body material and keeps it, so bodies with the same material
 * get the same instance. GhostOf looks in the cache and calls Make on a miss. Make asks
 * GameObjectMaterialSwitchMgr for the shader's GHOST variant and fills in the values of Look.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Hands out the ghosts' materials for those who arrive out of their preview. All bodies of one material share its ghost.</summary>
public sealed class ArenaGhostFxMgr : SubsystemMgrBase<ArenaGhostFxMgr>
{
    const string USE_TELEPORT = "USE_TELEPORT_ON";

    static readonly int minFillLevel = Shaders.Id("_GhostMinFillLevel"), outlineWide = Shaders.Id("_OutlineWide"),
        outlineColor = Shaders.Id("_OutlineColor"), fadeoutWide = Shaders.Id("_GhostFadeoutWide");

    readonly Dictionary<Material, Material?> ghosts = [];

    /// <summary>
    /// Without the asset the defaults hold: white colours, and zero for fill level, outline and
    /// fadeout.
    /// </summary>
    ArenaGhostFxHolder Look => field ??= Resources.Load<ArenaGhostFxHolder>(ArenaGhostFxHolder.INSTANCE_PATH) ?? new();

    /// <summary>Null for a material whose shader has no ghost.</summary>
    public Material? GhostOf(Material material)
    {
        // A null is kept too, so a material without a ghost goes through Make only once.
        if (!ghosts.TryGetValue(material, out var ghost))
            ghosts[material] = ghost = Make(material);
        return ghost;
    }

    Material? Make(Material material)
    {
        var variants = GameObjectMaterialSwitchMgr.instance;
        if (variants.GetShaderVariantByEffectType(GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.GHOST, material.Shader) is not { } shader)
            return null;
        var ghost = new Material(shader) { Name = material.Name + "(ghost)" };
        // Look is read here once; later changes to it don't reach a ghost already made.
        ghost.Set(ShaderPropertyIDHolder.Color, Look.FillColor);
        ghost.Set(minFillLevel, Look.GhostMinFillLevel);
        ghost.Set(outlineWide, Look.OutlineWide);
        ghost.Set(outlineColor, Look.OutlineColor);
        ghost.Set(fadeoutWide, Look.GhostFadeoutWide);
        ghost.Keyword(USE_TELEPORT, on: true);
        return ghost;
    }
}
