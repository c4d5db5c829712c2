/*
 * Keeps one effect object for each code, together with a count of how often that code is applied.
 * The first Apply hangs the effect on the view's damage point, and later ones only raise the
 * count, which is also the power index. Release lowers it and lets the effect fade at zero, while
 * Clear fades them all whatever their counts.
 */
using System.Globalization;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The effects that hang on a view while buffs work on its actor. A buff's effect is the template named after its code.</summary>
sealed class BuffEffects(ArenaViewControllerBase view)
{
    readonly Dictionary<string, Holder> holders = [];

    public bool Exist(string code) => holders.ContainsKey(code);

    public void Apply(int buff)
    {
        var code = buff.ToString(CultureInfo.InvariantCulture);
        // Null is passed when the code is held already, so no second object is requested, and also
        // when no template is registered, which then does nothing.
        Apply(code, Exist(code) || !ArenaObjectsPool.AssetRegistered(code) ? null : ArenaObjectsPool.get.request_object(code));
    }

    /// <summary>The same one applied again grows stronger instead.</summary>
    public void Apply(string code, SceneObject? effect)
    {
        if (holders.TryGetValue(code, out var holder))
        {
            holder.UseCount++;
            holder.Power?.SetEffectPowerIndex(holder.UseCount);
            return;
        }
        // Nothing is remembered here, so a later Release of this code just returns false.
        if (effect == null)
            return;
        effect.SetParent(view.GetDamagePointTransform(), keepWorld: false);
        holders[code] = holder = new(effect, effect.Get<ArenaIncreasingPowerEffectViewControllerBase>());
        holder.Power?.Init(view);
        holder.Power?.SetEffectPowerIndex(1);
    }

    /// <summary>Each tick: in a crowd they hide less.</summary>
    public void Thin()
    {
        foreach (var holder in holders.Values)
            Crowd.instance.Thin(holder.Particles, view.GetDamagePoint());
    }

    public void Release(int buff) => Release(buff.ToString(CultureInfo.InvariantCulture));

    /// <summary>True while it is applied some other times.</summary>
    public bool Release(string code)
    {
        if (!holders.TryGetValue(code, out var holder))
            return false;
        // Applied twice, the count is 2: the first release leaves 1 and returns true, the second
        // reaches 0, fades the effect and returns false.
        holder.UseCount--;
        holder.Power?.SetEffectPowerIndex(holder.UseCount);
        if (holder.UseCount > 0)
            return true;
        FadeAway(holder);
        holders.Remove(code);
        return false;
    }

    public void Clear()
    {
        foreach (var holder in holders.Values)
            FadeAway(holder);
        holders.Clear();
    }

    static void FadeAway(Holder holder)
    {
        if (!holder.Effect.Alive())
            return;
        // Read before the effect is detached, because keeping its place in the world can change
        // its local scale.
        var scale = holder.Effect.LocalScale;
        holder.Effect.SetParent(null, keepWorld: true);
        holder.Power?.SetEffectPowerIndex(0);
        // Without a power controller the length passed is 0.
        ArenaAutoDisableObject.LinkAndSetup(holder.Effect, holder.Power?.DisableEffectTimelenght ?? 0, initialAutoScale: scale);
    }

    sealed class Holder(SceneObject effect, ArenaIncreasingPowerEffectViewControllerBase? power)
    {
        public readonly SceneObject Effect = effect;
        public readonly ArenaIncreasingPowerEffectViewControllerBase? Power = power;
        public readonly ParticleSystem? Particles = effect.Get<ParticleSystem>();
        /// <summary>
        /// Starts at 1 for the Apply that creates it, matching the index set there.
        /// </summary>
        public int UseCount = 1;
    }
}
