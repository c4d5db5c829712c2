/*
 * Draws one hero card and passes a click on it to whoever listens. Show compares the card with the
 * code, rarity and grey tone last drawn, and redoes only what differs. Selection runs through an
 * animator, which gets its trigger when the value changes and again on enabling.
 */
using Vantorel.Engine;
using Names = Vantorel.GlobalConstants.FormCardInfoConstants;

namespace Vorrak;

/// <summary>A part of the Captain as a card. The chosen one glows.</summary>
public sealed class UIHeroHangarDisplayWidget : UIScrollItem<CardItem>
{
    static readonly int normalTrigger = Animator.Id("Normal"), selectedTrigger = Animator.Id("Selected");

    int? shownCode;
    RarityType? shownRarity;
    bool isGrey;

    public WZ_Btn Button = null!;
    public Image Icon = null!, Border = null!, Glow = null!;

    /// <summary>It stays in colour, whatever the card's state.</summary>
    public bool DontControlVisualStyleByState;

    public Animator StatesController = null!;

    public static readonly UIAction<UIHeroHangarDisplayWidget> OnItemClickedEvent = new();

    public bool Selected
    {
        get;
        set
        {
            if (field == value)
                return;
            // Stored before the call, since ShowSelection reads the property to pick its trigger.
            field = value;
            ShowSelection();
        }
    }

    public void OnItemClicked() => InvokeUIAction(OnItemClickedEvent, this);

    public void SetupRarity(RarityType rarity, bool force)
    {
        if (rarity == shownRarity && !force)
            return;
        shownRarity = rarity;
        UICardPicture.SetBorder(Border, rarity, heroCard: true);
        Glow.Sprite = Sprite.Named(Names.GetHeroGlowIdByRarity(rarity));
        Glow.Color = Names.GetHeroGlowColorByRarity(rarity);
    }

    protected override void Show(CardItem card)
    {
        if (card.Code != shownCode)
            Icon.Object.Active = UICardPicture.SetIcon(Icon, card.Code);
        // Must run before shownCode is set below: a null code marks the first card, which is drawn
        // in full even if SetupRarity was already called with the same rarity.
        SetupRarity(card.Rarity, force: shownCode == null);
        var isUnknown = card.State == CardItemWidgetState.Unavailable;
        // The grey tone is switched only when it changes; isGrey remembers what the button was
        // last given.
        if (!DontControlVisualStyleByState && isUnknown != isGrey)
            UIExtentions.SetGrayScale(Button, isGrey = isUnknown);
        Selected = card.Selected;
        shownCode = card.Code;
    }

    // One that changes while it is hidden shows so when it comes back.
    protected override void OnEnabled() => ShowSelection();

    void ShowSelection()
    {
        if (!StatesController.Works)
            return;
        // The opposite trigger is dropped first, so that a quick change there and back leaves only
        // the latest one waiting.
        StatesController.ClearTrigger(Selected ? normalTrigger : selectedTrigger);
        StatesController.Fire(Selected ? selectedTrigger : normalTrigger);
    }
}
