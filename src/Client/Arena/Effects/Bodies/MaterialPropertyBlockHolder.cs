using Vantorel.Engine;
using static Vorrak.GameObjectMaterialSwitchMgr;

namespace Vorrak;

/// <summary>
/// The look of one body, in which all effects on it meet. It wears the material of the weightiest one, and the others come to light again when
/// that is over. Each has values of its own, so none wipes what another one says. The last one to leave gives the body back as it was.
/// </summary>
public sealed class MaterialPropertyBlockHolder : Component
{
    static readonly EFFECT_TYPE_ENUM[] byWeight =
    [
        EFFECT_TYPE_ENUM.BOOST, EFFECT_TYPE_ENUM.DAMAGED, EFFECT_TYPE_ENUM.FREEZE, EFFECT_TYPE_ENUM.HIGHLIGHT,
        EFFECT_TYPE_ENUM.GHOST, EFFECT_TYPE_ENUM.TELEPORTATION, EFFECT_TYPE_ENUM.INCINERATION,
    ];

    readonly List<BodyEffect> effects = [];
    readonly List<Worn> worn = [];
    readonly List<Renderer> found = [];
    MaterialEffectObjectSet? parts;

    /// <summary>What its renderers show now.</summary>
    public PropertyBlock MPB { get; } = new();

    /// <summary>Everything on the body that effects dress, with the material that it has by itself.</summary>
    public IReadOnlyList<Worn> Renderers => worn;

    /// <summary>Lets an effect work on a body. Of two that weigh the same the later one is seen.</summary>
    public static MaterialPropertyBlockHolder TakeMPB(SceneObject body, BodyEffect effect)
    {
        var holder = body.Get<MaterialPropertyBlockHolder>() ?? body.Add<MaterialPropertyBlockHolder>();
        holder.parts = body.Get<MaterialEffectObjectSet>();
        holder.FindRenderers(effect.Type);
        var place = holder.effects.Count;
        while (place > 0 && WeightOf(holder.effects[place - 1]) > WeightOf(effect))
            place--;
        holder.effects.Insert(place, effect);
        holder.Dress();
        return holder;
    }

    /// <summary>True while others still work on the body.</summary>
    public bool TakeBackMPB(BodyEffect effect)
    {
        effects.Remove(effect);
        Dress();
        if (effects.Count == 0)
            worn.Clear();
        return effects.Count > 0;
    }

    /// <summary>Gives the renderers the values that the effects have now.</summary>
    public void Show()
    {
        for (var i = 0; i < worn.Count; i++)
        {
            // All of them look alike, unless somebody has named parts.
            if (i == 0 || parts != null)
                Mix(worn[i].Renderer);
            worn[i].Renderer.SetBlock(MPB);
        }
    }

    void Mix(Renderer part)
    {
        MPB.Clear();
        var last = effects.Count - 1;
        while (last >= 0 && !Reaches(effects[last], part))
            last--;
        for (var i = 0; i <= last; i++)
            // Glows lie over every material; the other effects' values mean something to their own one alone.
            if (i == last || effects[i].Type == EFFECT_TYPE_ENUM.HIGHLIGHT && Reaches(effects[i], part))
                MPB.Add(effects[i].Values);
    }

    bool Reaches(BodyEffect effect, Renderer part) => parts == null || parts.Allows(effect.Type, part);

    void FindRenderers(EFFECT_TYPE_ENUM effect)
    {
        found.Clear();
        Object.GetAllBelow(found, inactiveToo: true);
        foreach (var renderer in found)
            if (!Knows(renderer) && renderer.Shared is { } own && GameObjectMaterialSwitchMgr.instance.EffectMaterialOf(effect, own) != null)
                worn.Add(new(renderer, own));
    }

    bool Knows(Renderer renderer)
    {
        foreach (var (known, _) in worn)
            if (known == renderer)
                return true;
        return false;
    }

    void Dress()
    {
        foreach (var (renderer, own) in worn)
        {
            renderer.Shared = own;
            for (var i = effects.Count - 1; i >= 0 && renderer.Shared == own; i--)
                if (Reaches(effects[i], renderer))
                    renderer.Shared = GameObjectMaterialSwitchMgr.instance.EffectMaterialOf(effects[i].Type, own) ?? own;
        }
        Show();
    }

    static int WeightOf(BodyEffect effect) => Array.IndexOf(byWeight, effect.Type);

    public readonly record struct Worn(Renderer Renderer, Material Own);
}
