/*
 * Shows a special offer that may hold Glints, Brass, a crate and an outfit, each part visible only
 * if the offer has it. Show fills the texts and, when there is a crate, its model; a crate sold
 * alone also gets its contents listed. The buttons raise static actions. HidePack makes the model
 * transparent and ShowPack fades it back in.
 */
using Vantorel.Engine;
using OfferType = Vorrak.ArenaSpecialOfferData.OfferType;
using Texts = Vantorel.GlobalConstants.ShopStrings;

namespace Vorrak;

/// <summary>A hamper, or something from under the counter: several things for one price.</summary>
public sealed class UISpecialOffersWidget : UIOfferWidget<ArenaSpecialOfferData>
{
    const float ShowingDuration = 0.25f;

    public WzText TypeName = null!, ItemName = null!, MultiplyText = null!;
    public WzText RedminCounter = null!, MineralsCounter = null!, PackName = null!;

    /// <summary>What is in a crate that is all there is for the price.</summary>
    public WzText Inside = null!;
    public SceneObject packLayout = null!, mineralsLayout = null!, redminLayout = null!;
    public UIRenderer3D renderer = null!;
    public Image SkinIcon = null!;

    public static readonly UIAction<UISpecialOffersWidget> OnItemClickedEvent = new(), PackInfoClickEvent = new();

    // Called by the buttons

    public void OnWidgetClick() => InvokeUIAction(OnItemClickedEvent, this);

    public void OnPackInfo() => InvokeUIAction(PackInfoClickEvent, this);

    /// <summary>Its crate has flown to a screen of its own.</summary>
    public void HidePack() => renderer.SetAlpha(0);

    public void ShowPack()
    {
        Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            // The model may be gone by the next frame, so it is checked before each use. After 0.1
            // of the 0.25 seconds the alpha is 0.4.
            for (var time = 0f; time < ShowingDuration && renderer.Alive(); time += Clock.UnscaledDelta)
            {
                renderer.SetAlpha(time / ShowingDuration);
                yield return null;
            }
            // The loop ends before a full alpha is set, so this last step completes the fade.
            if (renderer.Alive())
                renderer.SetAlpha(1);
        }
    }

    protected override void Show(ArenaSpecialOfferData data)
    {
        TypeName.text = L10N.GetSpecialOfferTypeName(data.product_type.ToString());
        ItemName.text = data.Name;
        // The end time is looked up in the model under the number of the product type, not taken
        // from the data.
        ShowTimer(Rules.Model.Ours.Offer($"{(int)data.product_type}").Till);
        CostText.text = ShopPrices.Of(data.cost, data.LocalizedCost);
        MultiplyText.text = L10N.Format(Texts.SpecialOfferMultiplier, [data.multiplier_value * 100]);
        MultiplyText.Object.Parent!.Active = data.multiplier_value > 0;
        ShowAmount(redminLayout, RedminCounter, OfferType.vorrak_spice, Texts.RedminCounterText, "spice_amount");
        ShowAmount(mineralsLayout, MineralsCounter, OfferType.vorrak_minerals, Texts.MineralsCounterText, "amount");
        ShopBundles.ShowOutfit(SkinIcon, data.SkinId);
        packLayout.Active = data.offer_items.TryGetValue(OfferType.vorrak_packs, out var crate);
        // One entry in all, and it is the crate.
        var isAlone = packLayout.Active && data.offer_items.Count == 1;
        Inside.Object.Active = isAlone;
        // Inside has been switched off by now, so no old contents stay on view.
        if (!packLayout.Active)
            return;
        // Alone it goes by the name of the offer.
        PackName.text = isAlone ? "" : Packs.Instance.GetPackName(crate, withArena: false);
        if (isAlone)
            Inside.text = ShopCrates.Describe(crate);
        ShopCrates.Show(renderer, crate);

        void ShowAmount(SceneObject layout, WzText counter, OfferType type, string format, string amount)
        {
            layout.Active = data.offer_items.TryGetValue(type, out var code);
            // The offer holds only a code; the amount stands in the config under type and code. A
            // type that is not offered gives code 0, and a missing entry counts as 0.
            counter.text = L10N.Format(format, [L10N.ToDigitNumber(Rules.Config.Value<JsonMap>(type.ToString(), $"{code}")?.Get(amount, 0) ?? 0)]);
        }
    }
}
