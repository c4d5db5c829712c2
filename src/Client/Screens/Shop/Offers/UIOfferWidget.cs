namespace Vorrak;

/// <summary>Something that the shop sells only for a while.</summary>
public abstract class UIOfferWidget<TData> : UIScrollItem<TData> where TData : class, IScrollItemData
{
    public WzText CostText = null!, Timer = null!;

    protected static RulesContext Rules => RulesContext.Client;

    /// <summary>Its time is over while it can be seen.</summary>
    protected virtual void End() => Object.SendUp(nameof(UIShopContentWidget.OfferEndedEvent));

    /// <param name="till">In seconds of the server.</param>
    protected void ShowTimer(int till) => Timer.text = L10N.Format(GlobalConstants.ShopStrings.SpecialOfferTimer, [till]);

    protected override void OnCreated()
    {
        base.OnCreated();
        Timer.TimeBecameInThePast += _ => End();
    }
}
