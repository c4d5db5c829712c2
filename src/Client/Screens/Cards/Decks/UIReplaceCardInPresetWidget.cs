using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Lets a card fly to its place in a deck. Either the player is asked for the place (<see cref="ShowReplaceItemDialog"/>), or it is known already, and the
/// card waits in the air until the deck is there. One card flies at a time. Whatever ends its flight puts everything back where it belongs.
/// </summary>
public sealed class UIReplaceCardInPresetWidget : UIBase
{
    const float MOVE_SELECTED_ITEM_TIME = 0.2f, CHOSEN_ITEM_MOVE_FINAL_DELAY = 0.25f;

    const string LandSound = "card_back";

    static readonly Vector2 TopCenter = new(0.5f, 1);

    /// <summary>What holds the cards that fly.</summary>
    public UIRect ChosenItemLayout = null!;

    /// <summary>The places that the player is asked for.</summary>
    public UIDeckToChangeItemWidget DeckToChangeItems = null!;

    /// <summary>Copied for each card that waits for the player's answer.</summary>
    public UICardItemWidget CardItemWidget = null!;

    /// <summary>Where it waits, from the middle of the upper edge.</summary>
    public Vector2 MoveSelectedWidgetTargetPosition;

    Job? flight;
    WaitingCard? waiting;

    /// <summary>A card waits for its place in the deck to come into sight.</summary>
    public bool NeedToCheckReplaceEvents => waiting != null;

    static UIUniversalPopupWidget? Popup => App.get.CreateMessagesTool().GetPopupWidget();

    /// <summary>The bubble with the places is open, and nobody has taken it for something else.</summary>
    bool IsAsking => DeckToChangeItems.Alive() && DeckToChangeItems.Object.ActiveInTree;

    public void Refresh(DeckControlData data) => DeckToChangeItems.Refresh(data);

    public void RefreshItem(CardItem card) => DeckToChangeItems.RefreshItem(card);

    // With a question

    /// <param name="positionMoveFrom">Where the card lies, in the world.</param>
    /// <param name="itemChosenCallback">Hears at last which card makes room; not when the player has changed his mind.</param>
    /// <param name="beforeChosenItemMoveStartCallback">The card takes off.</param>
    /// <param name="popupHiddenCallback">The flight is over, with or without an answer, or was stopped.</param>
    public void ShowReplaceItemDialog(CardItem cardItem, Vector3 positionMoveFrom, Action<CardItem> itemChosenCallback,
        Action? beforeChosenItemMoveStartCallback = null, Action? popupHiddenCallback = null)
    {
        StopChooseLogicAndClearData();
        flight = Job.make(Steps());

        IEnumerator<Wait?> Steps()
        {
            DeckToChangeItems.Clear();
            var card = cardItem.Clone();
            (card.State, card.Mode) = (CardItemWidgetState.Normal, CardItem.VisualMode.Compact);
            var copy = TakeOff(CardItemWidget, card, positionMoveFrom);
            CardItem? madeRoom;
            try
            {
                copy.OptionalButtonHolder?.Active = false;
                beforeChosenItemMoveStartCallback?.Invoke();
                yield return Wait.For(AskForPlace(card, copy));
                madeRoom = DeckToChangeItems.ChosenItemData;
            }
            finally
            {
                if (IsAsking)
                    App.get.HideUniversalPopup();
                if (DeckToChangeItems.Alive())
                    StopAsking();
                Remove(copy);
                popupHiddenCallback?.Invoke();
            }
            if (madeRoom != null)
                itemChosenCallback(madeRoom);
        }
    }

    IEnumerator<Wait?> AskForPlace(CardItem card, UICardItemWidget copy)
    {
        if (string.IsNullOrEmpty(card.Slot))
            DeckToChangeItems.ControlItemsAvalabilityBySlots();
        else
            DeckToChangeItems.ControlItemsAvalabilityBySlots(card.Slot);
        var waitingPlace = ChosenItemLayout.Object.ToWorld(
            new Vector3(ChosenItemLayout.Corner + ChosenItemLayout.Size * TopCenter + MoveSelectedWidgetTargetPosition, 0));
        yield return Wait.For(Move(copy, () => waitingPlace));

        UICardToChangeItemWidget? chosen = null;
        DeckToChangeItems.OnItemChosen.Subscribe(one => chosen = one);
        Ask(copy);
        yield return Wait.While(() => IsAsking && chosen == null);
        if (IsAsking && chosen != null)
        {
            copy.Object.SetParent(DeckToChangeItems.Object, keepWorld: true);
            DeckToChangeItems.LockItems(true);
            chosen.Dissapear();
            yield return Wait.For(Move(copy, () => Above(copy, chosen), goesOn: () => IsAsking));
            WzAudioManager.get.PlaySound2D(LandSound);
            chosen.Restore();
            chosen.Refresh(card, forceRefreshAll: true);
            Remove(copy);
            yield return Wait.Real(CHOSEN_ITEM_MOVE_FINAL_DELAY);
            if (IsAsking)
                App.get.HideUniversalPopup();
        }
        yield return Wait.While(() => IsAsking);
    }

    // With a place that is known

    /// <summary>Lifts a card off its list. It waits in the air for its place; false when there is no card.</summary>
    /// <param name="item">The card that was picked.</param>
    /// <param name="itemToClone">How it looks on its way; the same by default.</param>
    public bool SelectWidgetForMainDeckReplaceAnimation(UICardItemWidget? item, UICardItemWidget? itemToClone = null, bool forceHideOptionalButton = false)
    {
        StopChooseLogicAndClearData();
        if (item?.Data == null)
            return false;
        flight = Job.make(Steps());
        return true;

        IEnumerator<Wait?> Steps()
        {
            var card = item.Data.Clone();
            (card.State, card.Mode) = (CardItemWidgetState.IsInDeck, CardItem.VisualMode.Normal);
            var copy = TakeOff(itemToClone ?? item, card, MiddleOf(item));
            if (forceHideOptionalButton)
                copy.OptionalButtonHolder?.Active = false;
            var own = waiting = new(card.Code);
            try
            {
                yield return Wait.While(() => own.Landing == null);
                if (own.Place is not { } place)
                    yield break;
                yield return Wait.For(Move(copy, () => Above(copy, place), own.Landing?.Scale ?? place.Object.WorldScale.X, goesOn: place.Alive));
                WzAudioManager.get.PlaySound2D(LandSound);
            }
            finally
            {
                waiting = null;
                if (own.Place.Alive())
                    own.Place.GoToVisibleStateAndUnlock();
                Remove(copy);
            }
            own.Landing?.Completed?.Invoke();
        }
    }

    /// <summary>Offers a place of the deck. If the card in the air belongs there, the place stays empty until it has landed.</summary>
    public void ControlReplacinginMainDeckItemVisibility(UICardItemWidget item)
    {
        if (waiting == null || item.Data?.Code != waiting.Code)
            return;
        waiting.Place = item;
        item.GoToInvisibleStateAndLock();
    }

    /// <summary>Lets the card land. Without a place it vanishes.</summary>
    /// <param name="completed">Called when it has landed.</param>
    /// <param name="overrideFinalScale">How large it arrives, if not as large as its place.</param>
    public void ControlReplaceInMainDeckAnimation(Action? completed = null, float? overrideFinalScale = null)
    {
        waiting?.Landing = (completed, overrideFinalScale);
    }

    /// <summary>Ends whatever is under way. Every card is where it belongs afterwards.</summary>
    public void StopChooseLogicAndClearData() => JobHelper.kill_job(flight);

    protected override void OnDestroyed() => StopChooseLogicAndClearData();

    void Ask(UICardItemWidget copy)
    {
        // Whoever was quick has opened something over the deck while the card flew.
        if (Popup is not { } popup || Object.GetAbove<Canvas>() is { Enabled: false })
            return;
        // Behind the bubble, which covers its foot
        copy.Object.SetParent(popup.Object, keepWorld: true);
        copy.Object.SiblingIndex = 0;
        DeckToChangeItems.Object.Active = true;
        DeckToChangeItems.SetActive(true);
        popup.SetContent(DeckToChangeItems, disablePreviousContent: true, setParent: true);
        App.get.ShowUniversalPopup<UIDeckToChangeItemWidget>(null, UIUniversalPopupWidget.ArrowPosition.top, copy.PopupMarker ?? copy.rectTransform);
    }

    void StopAsking()
    {
        if (Popup?.GetContent<UIDeckToChangeItemWidget>() == DeckToChangeItems)
            Popup.RemoveContent<UIDeckToChangeItemWidget>(destroy: false, ChosenItemLayout.Object);
        DeckToChangeItems.SetActive(false);
        DeckToChangeItems.Object.Active = false;
        DeckToChangeItems.Clear();
    }

    static void Remove(UICardItemWidget copy)
    {
        if (copy.Alive())
            copy.Object.Destroy();
    }

    /// <summary>A copy that flies over everything and can't be pressed.</summary>
    UICardItemWidget TakeOff(UICardItemWidget like, CardItem card, Vector3 from)
    {
        var copy = like.Object.Copy(ChosenItemLayout.Object).Get<UICardItemWidget>()!;
        copy.Object.Active = true;
        copy.Object.LocalScale = Vector3.One;
        copy.Refresh(card, forceRefreshAll: true);
        copy.SetActive(true, compactMode: false, clearData: false);
        copy.LayoutData.Free = true;
        copy.Show();
        copy.AppearanceController?.Locked = true;
        copy.MainCanvasGroup?.BlocksPointer = false;
        // The place on which it lay stays behind.
        copy.CardBack?.Object.Active = false;
        (copy.rectTransform.AnchorMin, copy.rectTransform.AnchorMax) = (TopCenter, TopCenter);
        copy.Object.Position = copy.Object.Position + from - MiddleOf(copy);
        return copy;
    }

    static Vector3 MiddleOf(UICardItemWidget card) => (card.Border?.Rect ?? card.rectTransform).Object.Position;

    // Cards lie on one another when their lanterns do, whatever buttons they have.
    static Vector3 Above(UICardItemWidget copy, UICardItemWidget place) =>
        place.Alive() && copy.Alive() ? copy.Object.Position + MiddleOf(place) - MiddleOf(copy) : default;

    static IEnumerator<Wait?> Move(UICardItemWidget copy, Func<Vector3> target, float scale = 1, Func<bool>? goesOn = null)
    {
        yield return null;
        if (!copy.Alive())
            yield break;
        var (from, size) = (copy.Object.Position, copy.Object.LocalScale.X);
        for (var time = 0f; time < MOVE_SELECTED_ITEM_TIME && copy.Alive() && goesOn?.Invoke() != false; time += Clock.UnscaledDelta)
        {
            var part = time / MOVE_SELECTED_ITEM_TIME;
            copy.Object.LocalScale = new Vector3(float.Lerp(size, scale, part));
            copy.Object.Position = Vector3.Lerp(from, target(), MathF.Sin(part * MathF.PI / 2));
            yield return null;
        }
        if (!copy.Alive() || goesOn?.Invoke() == false)
            yield break;
        copy.Object.LocalScale = new Vector3(scale);
        copy.Object.Position = target();
    }

    /// <summary>A card in the air whose place has not come into sight yet.</summary>
    sealed class WaitingCard(int code)
    {
        public int Code => code;
        public UICardItemWidget? Place { get; set; }
        public (Action? Completed, float? Scale)? Landing { get; set; }
    }
}
