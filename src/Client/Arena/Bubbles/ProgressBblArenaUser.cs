using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>Hangs a health bar at its place for somebody who isn't in the battle.</summary>
public sealed class ProgressBblArenaUser : Component
{
    ProgressBblArenaMgr.ProgressBarBubble bar = null!;

    public ProgressBblArenaMgr.PROGRESS_TYPE_ENUM Type;
    public bool IsEnemy, ProgressShownOnStart, AgroIconEnable;
    public int Lvl, HP;

    /// <summary>The least and the most that <see cref="SetDamage"/> takes away, as parts of the whole.</summary>
    public Vector2 DamagePower;

    public void SetDamage()
    {
        bar.CurrentValue = Math.Max(0, bar.CurrentValue - Chance.Range(DamagePower.X, DamagePower.Y));
        bar.NeedStartBlink = bar.ProgressIsShown = true;
    }

    /// <summary>He is as good as new.</summary>
    public void Reset() => (bar.CurrentValue, bar.InertionValue, bar.ProgressIsShown) = (1, 1, ProgressShownOnStart);

    protected override void OnEnabled()
    {
        bar = ProgressBblArenaMgr.instance.CreateAndRegistryProgressBarBubble(Object.Position, Type, IsEnemy, in_heightOffset: 0, startValue: 1);
        Reset();
    }

    protected override void OnFrame() => (bar.WorldPos, bar.Lvl, bar.HP, bar.AgroIconIsShown) = (Object.Position, Lvl, HP, AgroIconEnable);

    protected override void OnDisabled() => ProgressBblArenaMgr.instance.UnregistryProgressBarBubble(bar);
}
