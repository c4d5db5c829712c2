namespace Vorrak;

/// <summary>A bundle of Brass or Cogs for Glints, and how much better it is than buying just what is missing.</summary>
public sealed class UIArenaMineralOfferWidget : UIBundleWidget
{
    public WzText ButtonCounter = null!, UpCounter = null!, UpRightCounter = null!;

    protected override void Show(ArenaShopData data)
    {
        base.Show(data);
        var amount = data.Type == ArenaShopData.ShopType.Coins ? GlobalConstants.ShopStrings.CoinsCounterText : GlobalConstants.ShopStrings.MineralsCounterText;
        UpRightCounter.text = L10N.Format(amount, [L10N.ToDigitNumber(data.Amount)]);
        ButtonCounter.text = L10N.ToDigitNumber(data.Cost.Value);
        UpCounter.text = $"+{L10N.ToDigitNumber(data.PlusPercentsAmount)}%";
        UpCounter.Object.Active = data.PlusPercentsAmount > 0;
    }
}
