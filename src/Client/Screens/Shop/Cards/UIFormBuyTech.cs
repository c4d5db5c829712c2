using System.Numerics;
using Vantorel.Engine;
using Texts = Vantorel.GlobalConstants.FormBuyTechConstants;

namespace Vorrak;

/// <summary>A card on its shelf: how many are left, what they cost, and how many the player has on the way to the next level.</summary>
public sealed class UIFormBuyTech : UIForm
{
    public readonly UIAction CloseEvent = new(), BuySomeCardsClickedEvent = new(), BuyOneCardClickedEvent = new(), CardClickedEvent = new();

    /// <summary>What was bought has left the shelf.</summary>
    public readonly UIAction BuyCardsAnimationCompletedEvent = new();

    public WzText Title = null!;

    /// <summary>The pile on the shelf, and those that hop off it.</summary>
    public UIBuyCardWidget[] Cards = [];

    public WzText BySomeCardsLabel = null!, BySomeCardsCostCounter = null!;
    public WzText ByOneCardLabel = null!, ByOneCardCostCounter = null!;

    /// <summary>When one card is left, there is no second way to buy it.</summary>
    public UISelectableItem BuySomeCards = null!;

    public WzText CardsLeftCounter = null!, ProgressCounter = null!;
    public Image ProgressScaleImage = null!;
    public UIBuyCardAnimationsController AnimationCardsController = null!;

    public bool PlayCardsAnimationIsRunning => AnimationCardsController.IsPlaying;

    public void SetBuySomeCardsValues(int count, CostValueType cost)
    {
        BuySomeCards.SetActive(count > 1);
        Show(BySomeCardsLabel, BySomeCardsCostCounter, count, cost);
    }

    public void SetByOneCardValues(int count, CostValueType cost) => Show(ByOneCardLabel, ByOneCardCostCounter, count, cost);

    public void SetCardsLeftValue(int count) => CardsLeftCounter.text = L10N.Format(Texts.CardsLeftFormat, [L10N.ToDigitNumber(count)]);

    public void SetProgressValue(int value, int maxValue)
    {
        ProgressScaleImage.FillAmount = maxValue <= 0 ? 0 : Math.Clamp((float)value / maxValue, 0, 1);
        ProgressCounter.text = $"{L10N.ToDigitNumber(value)}/{L10N.ToDigitNumber(maxValue)}";
    }

    public void SetIcon(int code, bool heroCard, RarityType rarity)
    {
        foreach (var card in Cards)
            card.SetupCard(code, heroCard, rarity);
    }

    /// <summary>Where a card lies that is presented.</summary>
    public Vector3 GetCardDiscoveredPosition() => Cards[^1].Object.Position;

    public void PlayBuyCardsAnimation(int count) =>
        AnimationCardsController.PlayAnimation(count, () => InvokeUIAction(BuyCardsAnimationCompletedEvent));

    static void Show(WzText label, WzText price, int count, CostValueType cost)
    {
        label.text = L10N.Format(Texts.BySomeCardsLabelFormat, [count]);
        price.text = cost.GetCostTag(RulesContext.Client, grayscale: false, doNotCheckResource: false);
    }
}
