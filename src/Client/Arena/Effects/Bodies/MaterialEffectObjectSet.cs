using Vantorel.Engine;
using static Vorrak.GameObjectMaterialSwitchMgr;

namespace Vorrak;

/// <summary>Names the parts of a body that an effect dresses. Without names it dresses all that it can.</summary>
public sealed class MaterialEffectObjectSet : Component
{
    public Renderer[] m_boost = [], m_higlight = [], m_damaged = [], m_freeze = [];

    public bool Allows(EFFECT_TYPE_ENUM effect, Renderer part) =>
        effect switch
        {
            EFFECT_TYPE_ENUM.BOOST => m_boost,
            EFFECT_TYPE_ENUM.HIGHLIGHT => m_higlight,
            EFFECT_TYPE_ENUM.DAMAGED => m_damaged,
            EFFECT_TYPE_ENUM.FREEZE => m_freeze,
            _ => [],
        } is not { Length: > 0 } named || Array.IndexOf(named, part) >= 0;
}
