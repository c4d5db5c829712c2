namespace Vorrak;

/// <summary>The ability of a hero: one of its parts has it, the player asks for it, and it comes when it can.</summary>
static class HeroAbility
{
    public static bool CanRequest(Actor part)
    {
        ref var data = ref part.ActorData;
        return data.Activated && part.Properties.HeroAbilityAvailable && !data.UseHeroAbilityWhenReady && data.HeroAbilityReadyIn == 0;
    }

    /// <summary>The countdown rests while the hero walks somewhere.</summary>
    public static void Check(Actor part)
    {
        ref var data = ref part.ActorData;
        if (!part.Properties.HeroAbilityAvailable || !data.Activated || part.Parent is not { } hero)
            return;
        ref var aim = ref hero.ActorData.TargetData;
        var walksSomewhere = !hero.ActorData.NextState.Velocity.IsZero() && aim.IsValid;
        if (!walksSomewhere)
            data.HeroAbilityReadyIn = Math.Max(data.HeroAbilityReadyIn - 1, 0);
        if (part.Properties.HeroAbilityOnParent)
            Cast(part);
    }

    /// <summary>After a part of the hero has looked for targets: one in sight sets off the ability.</summary>
    public static void TryCast(Actor part)
    {
        if (!part.ActorData.AttachedToParent || part.Parent is not { } hero || !hero.IsMainTower()
            || part.ActorData.TargetData.Actor is not { } target || !part.TargetWithinScanRange(target)
            || hero.AbilityActor() is not { } able)
            return;
        var newRules = part.AIOwner.Context.Fixes.HERO_ABILITY_FIX;
        // A part with eyes of its own waits for its own target.
        var waits = newRules ? able != part && able.Properties.ScanRange > 0 : able == part;
        if (!waits && !able.Properties.HeroAbilityOnParent)
            Cast(able);
    }

    static void Cast(Actor part)
    {
        ref var data = ref part.ActorData;
        var properties = part.Properties;
        if (!properties.HeroAbilityAvailable || !data.Activated || data.HeroAbilityReadyIn > 0 || !data.UseHeroAbilityWhenReady
            || properties.HeroAbilityFunc.Length == 0)
            return;
        data.RendHeroAbilityCastThisTick = true;
        part.AIOwner.Scripts.CallIfDefined(properties.HeroAbilityFunc, part);
        data.UseHeroAbilityWhenReady = false;
        data.HeroAbilityReadyIn = properties.HeroAbilityCooldown;
    }

    public static float Progress(Actor part) =>
        part.Properties.HeroAbilityCooldown == 0 ? 0 : 1 - (float)part.ActorData.HeroAbilityReadyIn / part.Properties.HeroAbilityCooldown;
}
