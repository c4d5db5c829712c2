using System.Globalization;

namespace Vantorel;

/// <summary>Writes prices as the shop's tags show them.</summary>
static class ShopPrices
{
    /// <param name="localizedCost">What the store writes; nothing for what no store sells.</param>
    public static string Of(CostValueType cost, string localizedCost) =>
        cost.Type != ResourceType.currency ? cost.GetCostTag(RulesContext.Client, grayscale: false, doNotCheckResource: false)
        : localizedCost != "" ? localizedCost
        : string.Format(CultureInfo.InvariantCulture, "${0:N2}", cost.Value / 100f);
}
