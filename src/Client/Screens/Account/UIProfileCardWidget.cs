using Vantorel.Engine;

namespace Vantorel;

/// <summary>The tile of a card that may be anybody's: of another player's deck, or still to be found. It can also be an empty place of a deck.</summary>
public sealed class UIProfileCardWidget : UIBase
{
    public UICardPicture Card = null!;
    public WzText levelText = null!;

    /// <summary>The plate under the level.</summary>
    public Image? LevelBack;
    public WzText emptyText = null!;
    public bool showLevel = true;
    public UISelectableItem Button = null!;

    public static readonly UIAction<UIProfileCardWidget> OnCardClickEvent = new();

    /// <summary>What it shows.</summary>
    public CardData Data { get; private set; }

    public void Refresh(CardData data)
    {
        Data = data;
        var isEmpty = data.Code == 0;
        Button.interactable = !isEmpty;
        levelText.Object.Active = showLevel && !isEmpty;
        LevelBack?.Object.Active = levelText.Object.Active;
        emptyText.text = isEmpty ? GlobalConstants.FormUniversalConstants.Empty : "";
        Card.Show(data.Code, cost: false);
        if (isEmpty)
            Card.Border.Sprite = Sprite.Named(GlobalConstants.FormCardInfoConstants.EmptyBlueImageBackId);
        else if (SharedBattleTables.Cards.GetCardItem(data.Code, data.Level) is { } card)
        {
            var rules = RulesContext.Client;
            LevelBack?.Sprite = Sprite.Named(GlobalConstants.FormCardInfoConstants.GetLevelBackIdByRarity(card.Rarity));
            levelText.text = L10N.Format(GlobalConstants.FormUniversalConstants.LevelFormat, [card.VisualCardLevel(rules.Application.IsLevelByRarityOn)]);
            Button.SetGrayScale(!rules.Cards.CardAvailable(card) || rules.Cards.IsUnavailableForOurCurrentArena(card));
        }
    }

    // Called by the button

    public void OnClick()
    {
        if (Data.Code != 0)
            InvokeUIAction(OnCardClickEvent, this);
    }
}
