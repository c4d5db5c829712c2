using Vantorel.Engine;

namespace Vorrak;

/// <summary>Something on a shelf of the shop, with its price on a paper tag.</summary>
public abstract class UIShopWare : UIScrollItem<ArenaShopData>
{
    public WzText Title = null!, Price = null!;
    public SceneObject Tag = null!;

    /// <summary>In place of the tag of what can't be had.</summary>
    public WzText WhyLockedText = null!;

    public UISelectableItem ItemButton = null!;
    public CanvasGroup AlphaGroup = null!;
    public float LockedAlpha = 0.5f;

    protected static RulesContext Rules => RulesContext.Client;

    public virtual void OnItemClick() => InvokeUIAction(OnClick, this);

    protected override void Show(ArenaShopData data)
    {
        var isLocked = data.State == ArenaShopData.ArenaShopItemState.Locked;
        Title.text = L10N.GetLocalizedOrInputValue(data.ItemName);
        Price.text = $"{L10N.ToDigitNumber(data.Cost.Value)} <sprite={data.Cost.Type}>";
        WhyLockedText.text = data.LockedReason != "" ? data.LockedReason : GlobalConstants.ShopStrings.SoldOut;
        WhyLockedText.Object.Active = isLocked;
        Tag.Active = ItemButton.interactable = !isLocked;
        AlphaGroup.Alpha = isLocked ? LockedAlpha : 1;
    }
}
