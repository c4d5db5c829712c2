/*
 * Compares the actor's Invisible flag with the shimmer on each tick and switches the effect only
 * when the two differ. Death and release turn it off, so it does not outlast its owner.
 */
using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Shows somebody whom others cannot aim at, as a shimmer: the player's own clearly enough to follow him, others hardly.</summary>
[Beside(typeof(ArenaViewControllerBase))]
public sealed class Veil : Component, IViewPart
{
    const float OwnOpacity = 0.6f, EnemyOpacity = 0.3f;

    static readonly Vector4 ownLight = new(0.62f, 0.86f, 1, 0.55f), enemyLight = new(1, 0.7f, 0.58f, 0.55f);

    readonly BodyEffect shimmer = new(GameObjectMaterialSwitchMgr.EFFECT_TYPE_ENUM.GHOST);
    ArenaViewControllerBase view = null!;

    public void Begin(ArenaViewControllerBase view) => this.view = view;
    public void OnTick() => Show(view.Record is { ActorObj.ActorData.Invisible: true });
    public void OnDeath() => Show(false);
    public void Release() => Show(false);

    void Show(bool on)
    {
        // Ticks repeat the same answer, and going on would begin a shimmer that already works.
        if (on == shimmer.Works)
            return;
        if (!on)
        {
            shimmer.End();
            return;
        }
        // The side is read at each start, since a reused view may change sides: opacity is 0.3 for
        // an enemy, otherwise 0.6.
        shimmer.Values.Set(ShaderPropertyIDHolder.Color, view.IsEnemy ? enemyLight : ownLight);
        shimmer.Values.Set(ShaderPropertyIDHolder.Opacity, view.IsEnemy ? EnemyOpacity : OwnOpacity);
        shimmer.Begin(view.Object);
    }
}
