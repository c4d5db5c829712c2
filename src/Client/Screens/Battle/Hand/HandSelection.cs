/*
 * Keeps the list of chosen cards in step with their visual state and their triggers. A click or a
 * drag first drops the other cards that are not being dragged, then enters its own card through
 * Select, which raises the selected event. A card can be listed and still look normal, since a
 * drag enters it without changing its state; the list and the look are therefore checked
 * separately.
 */
using VisualState = Vorrak.UIArenaDeployWidget.VisualState;

namespace Vorrak;

/// <summary>Which cards the player has chosen. The first click chooses a card; while it is chosen, a click on the field belongs to it.</summary>
sealed class HandSelection(UIFormDeployVorrak hand)
{
    public List<UIArenaDeployWidget> Items { get; } = [];

    public void Select(UIArenaDeployWidget? item, bool dontChangeState = false, bool expandTrigger = false, bool instantly = false)
    {
        if (!UICamera.UICameraIsEnabled())
            return;
        var hero = hand.CardHeroMove;
        // Deselect walks only Items, so a hero card that looks selected without being listed has
        // to be put back here.
        if (item != hero && !Items.Contains(hero) && hero.CurrentVisualState == VisualState.Selected)
            hero.CurrentVisualState = VisualState.Normal;
        hand.DeselectHeroActivateAndAbilityWidgets();
        if (item == null || item.Code <= 0)
            return;
        if (!Items.Contains(item))
            Items.Add(item);
        if (expandTrigger)
            item.ExpandTriggerColliderFullScreen();
        if (!dontChangeState && instantly)
            item.GoToSelectedStateImmediately();
        else if (!dontChangeState)
            item.CurrentVisualState = VisualState.Selected;
        hand.InvokeUIAction(hand.CardSelectedEvent, item.CachedEventArgs);
    }

    /// <param name="only">Null for all.</param>
    /// <param name="ignoreSameState">A card that is at rest already stays as it is.</param>
    public void Deselect(bool hide = false, bool dontChangeState = false, bool onlyIfNotDragged = false, UIArenaDeployWidget? only = null,
        bool instantly = false, bool ignoreSameState = false)
    {
        hand.DeselectHeroActivateAndAbilityWidgets();
        // Runs backwards because RemoveAt shifts the later items down.
        for (var i = Items.Count - 1; i >= 0; i--)
        {
            var item = Items[i];
            if (onlyIfNotDragged && item.IsDragging || only != null && item != only)
                continue;
            item.ResetTrigger(true);
            if (hide)
                item.Visible = false;
            // Setting Normal on a normal card would play its tap clip again; a card at rest is
            // placed directly instead, the hero's even without ignoreSameState.
            var isAtRest = item.CurrentVisualState == VisualState.Normal && (ignoreSameState || item == hand.CardHeroMove);
            if (!dontChangeState && (hide || instantly || !item.Visible || isAtRest))
                item.GoToNormalStateImmediately();
            else if (!dontChangeState)
                item.CurrentVisualState = VisualState.Normal;
            Items.RemoveAt(i);
        }
    }

    public void OnClick(UIArenaDeployWidget item)
    {
        // Read before Deselect below, which can change the state.
        var isOnCard = item.IsOnCard(item.PointerPosition);
        var isChosen = item.CurrentVisualState == VisualState.Selected;
        var isInHand = hand.PointIsInsideDeadZone(item.PointerPosition);
        if (item == hand.CardHeroMove && !isOnCard && !isChosen && isInHand)
            return;
        if (!Items.Contains(item))
        {
            Deselect(onlyIfNotDragged: true);
            if (!item.Visible)
                return;
            WzAudioManager.get.PlaySound2D("card_pick");
            Select(item, expandTrigger: true);
        }
        else if (isChosen && isOnCard)
        {
            item.PlayTapReactionAnimation(VisualState.Selected, VisualState.Selected);
        }
        else
        {
            if (item == hand.CardHeroMove && !isChosen)
                item.CurrentVisualState = VisualState.Selected;
            // With a card chosen, a click on the field raises this event; one inside the hand but
            // beside the card does nothing.
            if (!isInHand)
                hand.InvokeUIAction(hand.TappedTheSameCardEvent, item.CachedEventArgs);
        }
    }

    public void OnDragBegin(UIArenaDeployWidget item)
    {
        WzAudioManager.get.PlaySound2D("card_pick");
        // Deselect skips a card that is being dragged, so its expanded trigger must be reset here.
        item.ResetTrigger(true);
        Deselect(onlyIfNotDragged: true);
        Select(item, dontChangeState: true);
    }
}
