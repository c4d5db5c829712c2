using Names = Vantorel.GlobalConstants.FormCardInfoConstants;

namespace Vorrak;

/// <summary>The chosen card of a deck, enlarged, with what can be done with it.</summary>
public sealed class UICardInPresetItemFullWidget : UICardItemWidget
{
    public UISelectableItem? UpgradeButton;
    public UISelectableItem? InfoButton;

    /// <summary>The card of the deck that it enlarges.</summary>
    public UICardItemWidget? SelectedItem { get; set; }

    public override void SetupOptionalButton(CardItem data)
    {
        var canUpgrade = data.CanUpgrade(0);
        UpgradeButton?.Object.Active = canUpgrade;
        InfoButton?.Object.Active = !canUpgrade;
        // Words would leave no room for the price, in Russian at the latest. An arrow stands beside it.
        if (canUpgrade && SharedBattleTables.Cards.GetCardItem(data.Code, data.Level) is { } level)
            UpgradeButton?.Text = new CostValueType(level.UpgradeCost, ResourceType.minerals).GetCostTag(RulesContext.Client, false, false);
        OptionalButtonHolder?.Active = data.Mode == CardItem.VisualMode.Normal && !HasNoContent(data);
    }

    /// <summary>It is large enough to be seen.</summary>
    public override void CheckCanUpgradePulse(CardItem? data) { }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        OptionalButton?.Text = Names.Change;
        InfoButton?.Text = GlobalConstants.FormUniversalConstants.CardInfo;
    }
}
