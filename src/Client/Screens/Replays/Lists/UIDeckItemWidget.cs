using Vantorel.Engine;

namespace Vantorel;

/// <summary>The small lantern of a card in a list of replays.</summary>
public sealed class UIDeckItemWidget : UIScrollItem<DeckItem>
{
    public Image icon = null!, border = null!;
    public WzText level = null!;

    public static readonly UIAction<UIDeckItemWidget> OnItemClickEvent = new();

    public void SetupRarity(RarityType rarity, bool heroCard) => UICardPicture.SetBorder(border, rarity, heroCard);

    // Called by the button

    public void OnItemClick() => InvokeUIAction(OnItemClickEvent, this);

    protected override void Show(DeckItem data)
    {
        var card = SharedBattleTables.Cards.GetCardItem(data.card_code, data.level);
        // A card that is gone from the game must not look like the one that was shown here before.
        Object.Active = card != null;
        if (card == null)
            return;
        SetupRarity(card.Rarity, heroCard: !string.IsNullOrEmpty(card.Slot));
        if (data.isEnemy)
            UICardPicture.SetEnemyIcon(icon, data.card_code);
        else
            UICardPicture.SetIcon(icon, data.card_code);
        level.text = StringUtils.TextForm(card.VisualCardLevel(RulesContext.Client.Application.IsLevelByRarityOn));
        level.Object.Active = data.showLevel;
    }
}
