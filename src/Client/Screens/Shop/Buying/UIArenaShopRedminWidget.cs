using Vantorel.Engine;

namespace Vorrak;

/// <summary>A pack of the premium currency, with the store's price.</summary>
public sealed class UIArenaShopRedminWidget : UIBundleWidget
{
    /// <summary>Prompts have no room for its name.</summary>
    public WzText? title;

    public WzText redminCounter = null!, currencyCost = null!;

    /// <summary>The Outfit that comes with it. Not every place shows it.</summary>
    public Image? SkinIcon;

    /// <summary>How much more it pays today. Only the shop has room to say so.</summary>
    public WzText? BonusText;

    /// <summary>Tells the shop in which it stands.</summary>
    public void OnItemClick() => InvokeUIAction(OnClick, this);

    protected override void Show(ArenaShopData data)
    {
        base.Show(data);
        Selected = false;
        title?.text = L10N.GetLocalizedOrInputValue(data.ItemName);
        currencyCost.text = ShopPrices.Of(data.Cost, data.LocalizedCost);
        redminCounter.text = L10N.Format(GlobalConstants.ShopStrings.RedminCounterText, [L10N.ToDigitNumber(data.Amount)]);
        BonusText?.Object.Parent!.Active = data.PlusPercentsAmount > 0;
        BonusText?.text = $"+{data.PlusPercentsAmount}%";
        if (SkinIcon != null)
            ShopBundles.ShowOutfit(SkinIcon, data.SkinId);
    }
}
