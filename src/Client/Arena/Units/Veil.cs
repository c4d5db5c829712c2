using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows somebody whom others cannot aim at, as a shimmer: the player's own clearly enough to follow him, others hardly.</summary>
sealed class Veil(ArenaBodyViewController view)
{
    const float OwnOpacity = 0.6f, EnemyOpacity = 0.3f;

    static readonly Vector4 ownLight = new(0.62f, 0.86f, 1, 0.55f), enemyLight = new(1, 0.7f, 0.58f, 0.55f);

    readonly List<Renderer> renderers = [];
    readonly PropertyBlock block = new();

    public void Show(bool on)
    {
        if (on == renderers.Count > 0)
            return;
        // A flash would put the body's own material back.
        view.ClearDamageHighlighEffectImpl();
        view.AllowDamageHighlight = !on;
        var materials = GameObjectMaterialSwitchMgr.instance;
        if (!on)
        {
            materials.RemoveEffectMaterialFromGameObject(view.Object, GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.GHOST);
            renderers.Clear();
            return;
        }
        materials.SetupMaterialEffectToGameObject(view.Object, GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.GHOST, renderers);
        block.Set(ShaderPropertyIDHolder.Color, view.IsEnemy ? enemyLight : ownLight);
        block.Set(ShaderPropertyIDHolder.Opacity, view.IsEnemy ? EnemyOpacity : OwnOpacity);
        foreach (var renderer in renderers)
            renderer.SetBlock(block);
    }
}
