/*
 * Turns the changes of a crate's opening into the items that a screen lists. GetPackContentData
 * takes the rewards from VorrakOpenPackAction, makes one item of each through MakeItem, and puts
 * squad tokens last.
 */
using Vantorel;

namespace Vorrak;

/// <summary>What came out of a crate, for the screen that shows it.</summary>
public sealed class PackContentData : IScrollItemData
{
    public int PackCode { get; set; }
    public CardItem[] DataList { get; init; } = [];

    string? IScrollItemData.Name => null;

    /// <summary>Reads an opening from what it has changed, or would change; null when nothing came out.</summary>
    public static PackContentData? GetPackContentData(RulesContext rules, Changes? changes)
    {
        var rewards = VorrakOpenPackAction.GetRewards(rules, changes);
        // Tokens alone don't count as content: without another reward the result is null, even if
        // squad_tokens has changed.
        if (rewards.Count == 0)
            return null;
        var items = rewards.ConvertAll(reward => MakeItem(rules, reward, changes!));
        // The change holds totals, so the gain is their difference: from 40 to 55 shows 15.
        if (changes!.Find(change => change.Name == "squad_tokens") is { } tokens && rules.Application.IsInLeague)
            items.Add(new TokenReward(rules) { Count = tokens.Value - tokens.OldValue });
        return new() { DataList = [.. items] };
    }

    /// <summary>Something in it flies to the player's purse.</summary>
    public static bool ContainsAnimatableRewards(PackContentData? data) => data?.DataList.Any(item => item.ResourceReward is { Value: > 0 }) == true;

    static CardItem MakeItem(RulesContext rules, VorrakOpenPackAction.Reward reward, Changes changes)
    {
        var item = new CardItem(rules) { ResourceReward = reward.ResourceReward };
        // A reward that is no card, or whose card isn't found, keeps only its resource part.
        if (!reward.IsTech || rules.Cards.GetCardItem(reward.TechCode, rules.Cards.GetCardLevelFromOurWorld(reward.TechCode)) is not { } card)
            return item;
        item.Describe(card);
        item.Code = card.CardCode;
        item.Level = card.CardLevel;
        // Count is the gain and ProgressValue the new total: from 12 to 20 they are 8 and 20.
        item.Count = reward.TechNow - reward.TechWas;
        item.ProgressValue = reward.TechNow;
        var isNew = PlayerCards.WasFoundBy(changes, card.CardCode);
        item.CardDiscoveredTextValue = item.GetCustomCardDiscoveredToolUpText(isNew);
        item.CardDiscoveredSoundId = item.GetCustomCardDiscoveredToolSound(isNew);
        return item;
    }
}
