using System.Globalization;
using Sections = Vantorel.GlobalConstants.WorldSections;

namespace Vantorel;

/// <summary>Opens a crate that is unlocked, and knows how to read from the changes of any opening what was inside.</summary>
public sealed class VorrakOpenPackAction(RulesContext rules, string packId) : ActionBase(rules, "vx_open_pack", ("pack_id", packId))
{
    /// <summary>One thing out of a crate.</summary>
    /// <param name="IsTech">A card; otherwise a resource.</param>
    /// <param name="ResourceReward">The resource, or what was paid in place of cards that the player cannot use.</param>
    /// <param name="TechWas">How many of the card the player had before.</param>
    public readonly record struct Reward(bool IsTech, CostValueType? ResourceReward, int TechCode, int TechWas, int TechNow);

    /// <summary>Resources first, then the cards in the order of their changes.</summary>
    public static List<Reward> GetRewards(RulesContext rules, Changes? changes)
    {
        var rewards = new List<Reward>();
        foreach (var change in changes ?? [])
        {
            var gain = change.Value - change.OldValue;
            switch (change)
            {
                case { Class: Sections.VorrakTechs, Name: "count" } when CodeOf(change) is { } card:
                    rewards.Add(new(true, null, card, change.OldValue, change.Value));
                    break;
                case { Class: Sections.VorrakTechs, Name: "compensation" } when CodeOf(change) is { } card:
                    AddCompensation(rules, rewards, card, new(gain, ResourceType.minerals));
                    break;
                case { Class: "user", Object: "stats", Name: "redmin_from_packs" } when gain > 0:
                    rewards.Insert(0, new(false, new(gain, ResourceType.redmin), 0, 0, 0));
                    break;
                case { Class: "user", Object: "stats", Name: "minerals_from_packs" }:
                    rewards.Insert(0, new(false, new(gain, ResourceType.minerals), 0, 0, 0));
                    break;
            }
        }
        return rewards;
    }

    /// <summary>The crate that has left its place; 0 for none.</summary>
    public static int OpenedPackCode(Changes? changes) =>
        changes?.FirstOrDefault(change => change is { Class: Sections.VorrakPacks, Name: "pack_code", Value: 0 })?.OldValue ?? 0;

    static int? CodeOf(ChangeValue change) => int.TryParse(change.Object, CultureInfo.InvariantCulture, out var code) ? code : null;

    static void AddCompensation(RulesContext rules, List<Reward> rewards, int card, CostValueType compensation)
    {
        var known = rewards.FindIndex(reward => reward.TechCode == card);
        if (known >= 0)
        {
            rewards[known] = rewards[known] with { ResourceReward = compensation };
            return;
        }
        var held = rules.Model.GetFromOurWorldNoDry(Sections.VorrakTechs, $"{card}", "count");
        rewards.Add(new(true, compensation, card, held, held));
    }
}
