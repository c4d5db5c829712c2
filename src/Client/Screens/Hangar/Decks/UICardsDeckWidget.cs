using Vantorel;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>The deck in the Hangar: its cards, the marks over the Captain's parts, and what can be done with the deck.</summary>
public sealed class UICardsDeckWidget : UIBase
{
    static readonly int ShowTrigger = Animator.Id("Show"), HideTrigger = Animator.Id("Hide");

    /// <summary>Where the Captain is turned.</summary>
    public UIDragController DragController = null!;

    /// <summary>Slides the deck in and out.</summary>
    public Animator? ShowHideController;

    /// <summary>Shows one card anew, wherever the deck has it.</summary>
    public void RefreshWidget(CardItem data) => NotYet.Say("The Hangar shows no deck");

    public void ShowHideCardsDeck(bool show)
    {
        if (ShowHideController is { Works: true } animator && animator.StateName() != (show ? "Show" : "Hide"))
            animator.Fire(show ? ShowTrigger : HideTrigger);
    }

    public bool CardsDeckIsShown() => ShowHideController is { Works: true } animator && animator.StateName() == "Show";

    // The marks over the Captain's parts

    public void UpdatePositionsToHeroSlotWidgets(IEnumerable<HeroicCardsHelper.SelectPointSceenPositionPairData> positions, Camera uiCamera) =>
        NotYet.Say("The Captain's parts have no marks");

    /// <summary>A click into the scene: the mark under it is pressed.</summary>
    public void SendClickedPositionToHeroSlotsItems(System.Numerics.Vector2 screenPosition) => NotYet.Say("The Captain's parts have no marks");

    public void StartHeroItemsPulseAnimation() { }

    public void ResetHeroSlotWidgetTargetTransforms() { }

    public void EnableDisableDragController(bool enable) => DragController.Object.Active = enable;
}
