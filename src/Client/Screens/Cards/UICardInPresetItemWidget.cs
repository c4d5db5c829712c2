using Slots = Vorrak.HeroicCardsHelper.Slots;

namespace Vorrak;

/// <summary>A card in a place of a deck. One that can be raised has its button where others show how many are held.</summary>
public class UICardInPresetItemWidget : UICardItemWidget
{
    /// <summary>The part of the Captain whose place this is.</summary>
    public Slots SlotType { get; set; }

    public override void Refresh(CardItem? data, bool forceRefreshAll) => RefreshCard(data, forceRefreshAll: false);

    public override void SetupContentByCurrentState(CardItem data, bool forceRefreshAll)
    {
        if (data.State != ShownState || forceRefreshAll)
            ShowOnly(data.State == CardItemWidgetState.Empty ? EmptyGroupId : NormalGroupId);
    }

    public override void ControlVisualMode(CardItem data)
    {
        var isNormal = data.State != CardItemWidgetState.Empty && data.Mode == CardItem.VisualMode.Normal;
        var canUpgrade = data.CanUpgrade(0);
        LevelAndProgressGroup?.Active = isNormal && !canUpgrade;
        OptionalButton?.Object.Active = isNormal && canUpgrade;
        Name?.Object.Active = IsNameWanted(data);
        CheckCanUpgradePulse(data);
    }
}
