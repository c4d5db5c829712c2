using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets effects draw bodies in their own way: it puts materials with the effect's variant of the shader on them, and puts back what they wore.
/// A renderer serves one effect at a time. All bodies of one material share the effect's copy of it, so that they are still drawn together.
/// </summary>
public sealed class GameObjectMaterialSwitchMgr : SubsystemMgrBase<GameObjectMaterialSwitchMgr>
{
    public enum EFFECT_TYPE_ENUM { NONE, BOOST, HIGHLIGHT, FREEZE, DAMAGED, INCINERATION, TELEPORTATION, GHOST }

    readonly Dictionary<(EFFECT_TYPE_ENUM, Material), Material> copies = [];

    // The lists stay when they are empty: bodies come back from the pool.
    readonly Dictionary<SceneObject, List<EffectChangeHolder>> changes = [];
    readonly List<Renderer> found = [];

    Dictionary<(EFFECT_TYPE_ENUM, Shader), Shader> Variants => field ??= ReadVariants();

    /// <summary>Null when the shader has none for that effect.</summary>
    public Shader? GetShaderVariantByEffectType(EFFECT_TYPE_ENUM effect, Shader? source) => source == null ? null : Variants.GetValueOrDefault((effect, source));

    /// <summary>Dresses everything under the root that can show the effect and serves no other one.</summary>
    /// <param name="changed">Gets the renderers that the effect has now.</param>
    public void SetupMaterialEffectToGameObject(SceneObject root, EFFECT_TYPE_ENUM effect, List<Renderer> changed)
    {
        changed.Clear();
        found.Clear();
        root.GetAllBelow(found, inactiveToo: true);
        foreach (var renderer in found)
        {
            if (renderer.Shared is not { } worn || GetShaderVariantByEffectType(effect, worn.Shader) is not { } variant || CheckRenderAlreadyUsedByEffect(root, renderer, out _))
                continue;
            if (!changes.TryGetValue(root, out var list))
                list = Register(root);
            list.Add(new(renderer, effect, worn));
            if (!copies.TryGetValue((effect, worn), out var copy))
                copies[(effect, worn)] = copy = new Material(worn) { Name = worn.Name + "(effect)", Shader = variant };
            renderer.Shared = copy;
            changed.Add(renderer);
        }
    }

    /// <summary>Puts back what the effect has changed there, and clears the values that its renderers had for themselves.</summary>
    public void RemoveEffectMaterialFromGameObject(SceneObject root, EFFECT_TYPE_ENUM effect)
    {
        if (!changes.TryGetValue(root, out var list))
            return;
        for (var i = list.Count - 1; i >= 0; i--)
            if (effect == EFFECT_TYPE_ENUM.NONE || list[i].Effect == effect)
            {
                list[i].Restore();
                list.RemoveAt(i);
            }
    }

    public void RemoveAllEffectsMaterialFromGameObject(SceneObject root) => RemoveEffectMaterialFromGameObject(root, EFFECT_TYPE_ENUM.NONE);

    /// <param name="holder">By which effect, and what it wore before.</param>
    public bool CheckRenderAlreadyUsedByEffect(SceneObject root, Renderer renderer, out EffectChangeHolder holder)
    {
        holder = default;
        if (changes.TryGetValue(root, out var list))
            foreach (var change in list)
                if (change.Renderer == renderer)
                {
                    holder = change;
                    return true;
                }
        return false;
    }

    List<EffectChangeHolder> Register(SceneObject root)
    {
        // Those of earlier battles are gone.
        foreach (var known in changes.Keys)
            if (!known.Alive())
                changes.Remove(known);
        return changes[root] = [];
    }

    // Without the asset no effect finds anything to dress.
    static Dictionary<(EFFECT_TYPE_ENUM, Shader), Shader> ReadVariants() =>
        (Resources.Load<MaterialEffectsShaderMapHolder>(MaterialEffectsShaderMapHolder.INSTANCE_PATH)?.ElementsList ?? [])
        .SelectMany(effect => effect.ShaderPairsArray.Select(pair => ((effect.EffectType, pair.SourceShader), pair.VariantShader)))
        .ToDictionary(pair => pair.Item1, pair => pair.VariantShader);

    public readonly record struct EffectChangeHolder(Renderer Renderer, EFFECT_TYPE_ENUM Effect, Material BaseMaterial)
    {
        internal void Restore()
        {
            if (!Renderer.Alive())
                return;
            Renderer.SetBlock(null);
            Renderer.Shared = BaseMaterial;
        }
    }
}
