/*
 * Draws one card of the sound audition and reports presses on it. Refresh stores the card's data
 * and fills the pictures and texts from it; the two click methods then send the widget itself
 * through static events, and listeners read Data from it. The rest answers IItemAnimationable,
 * with an appearance that counts as finished at once.
 */
using Vantorel.Engine;

namespace Vorrak;

/// <summary>A card, and how many sounds it has. Both can be pressed.</summary>
public sealed class UISoundBuildCardItemWidget : UIBase, IItemAnimationable
{
    public new WzText Name = null!;
    public UISelectableItem SoundsButton = null!;
    public Image Icon = null!;
    public Image Border = null!;
    public WzText EnergyCostCounter = null!;
    public UIItemAppearanceAnimationRootController? AppearanceController;

    /// <summary>
    /// Static, so one subscription hears all cards; the argument tells which was pressed.
    /// </summary>
    public static readonly UIAction<UISoundBuildCardItemWidget> OnCardItemSoundsButtonClickedEvent = new();
    public static readonly UIAction<UISoundBuildCardItemWidget> OnCardItemClickedEvent = new();

    public SoundBuildCardData? Data { get; set; }

    public void Refresh(SoundBuildCardData? data)
    {
        // Stored even when null, in which case the pictures and texts stay as they were.
        Data = data;
        if (data == null)
            return;
        Icon.Object.Active = UICardPicture.SetIcon(Icon, data.Code);
        UICardPicture.SetBorder(Border, data.Rarity, heroCard: false);
        // A card that is not in the tables leaves the text empty.
        EnergyCostCounter.text = $"{SharedBattleTables.Cards.GetCardItem(data.Code, 1)?.EnergyCost}";
        Name.text = L10N.GetCardName(StringUtils.TextForm(data.Code), data.Name);
        SoundsButton.Text = $"Sounds: {data.Sounds.Count}";
        // A card without sounds still shows its 0, but gray and not to be pressed.
        SoundsButton.interactable = data.Sounds.Count > 0;
        SoundsButton.SetGrayScale(data.Sounds.Count == 0);
    }

    // What the template binds

    public void CardItemSoundsButtonClicked(UISelectableItem sender) => InvokeUIAction(OnCardItemSoundsButtonClickedEvent, this);

    public void CardItemClicked(UISelectableItem sender) => InvokeUIAction(OnCardItemClickedEvent, this);

    // How it appears. Nobody waits for its end.

    public void PlayAnimation(Action<IItemAnimationable> completedCallback)
    {
        // The callback is not called, in keeping with IsPlaying, which is false even while the
        // card appears.
        if (Works)
            AppearanceController?.GoToAppearanceState();
    }

    public void Hide()
    {
        if (Works)
            AppearanceController?.GoToInvisibleState();
    }

    public void StopAnimation() { }

    public bool IsPlaying() => false;

    public bool ShouldPlayAnimation() => true;
}
