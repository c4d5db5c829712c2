/*
 * Fills the shelf item for a bundle of currency: the base class writes name, price and lock state,
 * then icon and amount follow.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A bundle of Brass or Cogs.</summary>
public sealed class UIArenaShopMineralWidget : UIShopWare
{
    public Image icon = null!;
    public WzText counter = null!;

    protected override void Show(ArenaShopData data)
    {
        base.Show(data);
        // An icon that isn't found is hidden.
        icon.Object.Active = FormUtility.SetImageFromAtlas(icon, data.IconId);
        counter.text = L10N.Format(data.Type == ArenaShopData.ShopType.Coins ? GlobalConstants.ShopStrings.CoinsCounterText
            : GlobalConstants.ShopStrings.MineralsCounterText, [L10N.ToDigitNumber(data.Amount)]);
    }
}
