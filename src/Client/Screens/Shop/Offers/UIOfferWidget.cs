namespace Vorrak;

/// <summary>Something that the shop sells only for a while.</summary>
public abstract class UIOfferWidget<TData> : UIScrollItem<TData> where TData : class, IScrollItemData
{
    public WzText CostText = null!, Timer = null!;

    /// <summary>Its time is over while it can be seen.</summary>
    public static readonly UIAction<UIOfferWidget<TData>> TimerBecomeInTherPast = new();

    protected static RulesContext Rules => RulesContext.Client;

    /// <param name="till">In seconds of the server.</param>
    protected void ShowTimer(int till) => Timer.text = L10N.Format(GlobalConstants.ShopStrings.SpecialOfferTimer, [till]);

    protected override void OnCreated()
    {
        base.OnCreated();
        Timer.TimeBecameInThePast.Subscribe(_ => InvokeUIAction(TimerBecomeInTherPast, this));
    }
}
