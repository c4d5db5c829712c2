using Vantorel.Engine;

namespace Vorrak;

/// <summary>A card of the day.</summary>
public sealed class UIArenaShopTechWidget : UIShopWare
{
    /// <summary>Below a card that the player has, its copies are counted.</summary>
    const float RoomForCopies = 19;

    public UICardItemWidget Card = null!;

    /// <summary>Behind a card that the player has use for.</summary>
    public SceneObject Glow = null!;

    /// <summary>On a card that the player has never had.</summary>
    public SceneObject NewLabel = null!;

    public WzFontStyle AvailableCostStyle = null!, UnavailableCostStyle = null!;

    protected override void Show(ArenaShopData data)
    {
        base.Show(data);
        var card = PresetManager.Instance.GetCardItem(data.Code)!;
        Glow.Active = data.Glow;
        NewLabel.Active = card.Level == 0 && data.LockedReason == "";
        Price.WzFontStyle = data.Cost.Enough(Rules) ? AvailableCostStyle : UnavailableCostStyle;
        card.Mode = CardItem.VisualMode.Compact;
        card.State = CardItemWidgetState.Normal;
        Card.Refresh(card, forceRefreshAll: false);
        Card.rectTransform.AnchoredPosition = new(0, Card.LevelAndProgressGroup!.Active ? 0 : -RoomForCopies);
    }
}
