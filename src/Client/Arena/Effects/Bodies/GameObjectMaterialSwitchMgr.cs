using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Knows how effects draw bodies: with a variant of the shader that these have by themselves. All bodies of one material share the effect's
/// copy of it, so that they are still drawn together. Which effect a body shows is the affair of its <see cref="MaterialPropertyBlockHolder"/>.
/// </summary>
public sealed class GameObjectMaterialSwitchMgr : SubsystemMgrBase<GameObjectMaterialSwitchMgr>
{
    public enum EFFECT_TYPE_ENUM { NONE, BOOST, HIGHLIGHT, FREEZE, DAMAGED, INCINERATION, TELEPORTATION, GHOST }

    readonly Dictionary<(EFFECT_TYPE_ENUM, Material), Material?> copies = [];

    Dictionary<(EFFECT_TYPE_ENUM, Shader), Shader> Variants => field ??= ReadVariants();

    /// <summary>Null when the shader has none for that effect.</summary>
    public Shader? GetShaderVariantByEffectType(EFFECT_TYPE_ENUM effect, Shader? source) =>
        source == null ? null : Variants.GetValueOrDefault((effect, source));

    /// <summary>What a body of that material wears for the effect; null when it cannot show it.</summary>
    public Material? EffectMaterialOf(EFFECT_TYPE_ENUM effect, Material own)
    {
        if (!copies.TryGetValue((effect, own), out var copy))
            copies[(effect, own)] = copy = GetShaderVariantByEffectType(effect, own.Shader) is { } variant
                ? new Material(own) { Name = own.Name + "(effect)", Shader = variant }
                : null;
        return copy;
    }

    // Without the asset no effect finds anything to dress.
    static Dictionary<(EFFECT_TYPE_ENUM, Shader), Shader> ReadVariants() =>
        (Resources.Load<MaterialEffectsShaderMapHolder>(MaterialEffectsShaderMapHolder.INSTANCE_PATH)?.ElementsList ?? [])
        .SelectMany(effect => effect.ShaderPairsArray.Select(pair => ((effect.EffectType, pair.SourceShader), pair.VariantShader)))
        .ToDictionary(pair => pair.Item1, pair => pair.VariantShader);
}
