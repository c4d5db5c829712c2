/*
 * Turns the rewards of a battle into the same data that the shop's lists show. FillRewardsList
 * goes through them in order and adds to the list it is given, without clearing it first; crates
 * are built by Pack, resources on the spot. A reward marked as unavailable is still listed and
 * carries that mark along.
 */
namespace Vantorel;

/// <summary>Shows what a battle has earned as the shop shows its goods.</summary>
public static class BattleRewards
{
    /// <summary>Crates, Brass and Glints; other resources are shown elsewhere.</summary>
    public static void FillRewardsList(IEnumerable<VorrakBattleAction.BattleReward> actionRewards, List<ArenaShopData> rewards)
    {
        // The crate is checked first, so a reward with a pack code above 0 is listed as a crate
        // even if it names a resource too. Coins, and rewards with neither, add nothing.
        foreach (var reward in actionRewards)
            if (reward.PackCode > 0)
                rewards.Add(Pack(reward));
            else if (reward.Resource is { Type: not ResourceType.coins } resource)
                rewards.Add(new()
                {
                    Type = resource.Type == ResourceType.minerals ? ArenaShopData.ShopType.Minerals : ArenaShopData.ShopType.Redmins,
                    ItemName = L10N.GetPluralOfResorceTypeEnum(resource.Value, resource.Type),
                    Amount = resource.Value,
                    IconId = resource.Type == ResourceType.redmin ? GlobalConstants.BattleResultRewardRedminsIconId
                        : GlobalConstants.BattleResultRewardMineralsIconId,
                    RewardIsUnavailable = reward.Unavailable,
                });
    }

    static ArenaShopData Pack(VorrakBattleAction.BattleReward reward)
    {
        var config = RulesContext.Client.Config;
        // Name, code and icon all follow the base code, not the code that the reward carries.
        var code = config.GetBasePackCode(reward.PackCode);
        // The pack may be missing from the config, and so may its icon. An icon that comes out
        // empty is replaced below by the unknown one.
        var icon = StringUtils.TextForm(config.GetVorrakPack(StringUtils.TextForm(code))?.GetValueOrDefault("icon_id"));
        return new()
        {
            Type = ArenaShopData.ShopType.Pack,
            ItemName = Packs.Instance.GetPackName(code, withArena: false),
            Code = code,
            IconId = icon == "" ? ShopBundles.UnknownIcon : icon,
            RewardIsUnavailable = reward.Unavailable,
        };
    }
}
