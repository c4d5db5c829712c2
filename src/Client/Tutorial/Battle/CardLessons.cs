using System.Numerics;
using Vantorel.Engine;

namespace Vantorel;

/// <summary>Teaches the hand: Oil, choosing a card, dragging it to the field.</summary>
sealed class CardLessons
{
    /// <summary>What may be touched lies over the dark, and the board behind it under that.</summary>
    const int BoardOrder = 850, CardsOrder = 1000, OilOrder = 1050;

    /// <summary>How long the arrow stays with a card, in seconds.</summary>
    const float CardTime = 3;

    static readonly Vector2 overOil = new(0, 10), overCard = new(0, 70);

    readonly TutorialTool tool;
    Job? arrow;

    /// <summary>Where the arrow goes next: from the right card to the left one, and again.</summary>
    int nextCard = 4;

    public CardLessons(TutorialTool tool)
    {
        this.tool = tool;
        tool.Ending.Subscribe(() => JobHelper.kill_job(arrow));
    }

    public void HighlightEnergy() => tool.WithHand(hand =>
    {
        var oil = hand.EnergyProgressController;
        TutorialTool.ChangeCanvasSortingOrder(oil.Object, OilOrder);
        TutorialTool.ChangeCanvasSortingOrder(oil.EnergyCounterAnimation?.Object, OilOrder);
        tool.WithForm(form => form.MarkersController.ShowMarker(oil.Segments[oil.Segments.Count / 2].Object, CursorMarkerDirection.South, overOil));
    });

    public void AskToSelect()
    {
        tool.SetupFormDeployDragSelect(allowDrag: true, allowSelect: true);
        tool.WithHand(hand =>
        {
            tool.Subscribe(hand.CardSelectedEvent, tool.FinishCurrentDialog);
            TutorialTool.ChangeCanvasSortingOrder(hand.BackGroup.Object, BoardOrder);
            TutorialTool.ChangeCanvasSortingOrder(hand.CardsToDeployGroup.Object, CardsOrder);
            TutorialTool.ChangeCanvasSortingOrder(hand.NextCardGroup.Object, CardsOrder);
            if (!JobHelper.is_running(arrow))
                arrow = Job.make(PointAtCards());
        }, otherwise: tool.FinishCurrentDialog);
    }

    public void AskToSelectCompleted()
    {
        JobHelper.kill_job(arrow);
        tool.WithHand(hand => tool.Unsubscribe(hand.CardSelectedEvent));
    }

    public void AskToDrag()
    {
        tool.SetupFormDeployDragSelect(allowDrag: true, allowSelect: true);
        tool.WithHand(hand =>
        {
            tool.SubscribeToTicksChanged();
            TutorialTool.RestoreCanvasSortingOrders(hand);
            tool.Subscribe(hand.CardSelectedEvent, () => ShowDrag(hand));
            hand.Cards.Remove(hand.CardHeroMove);
            tool.LockUnlockMarkerForGhostNavigation(false);
            ShowDrag(hand);
        }, otherwise: tool.FinishCurrentDialog);
    }

    public void AskToDragCompleted()
    {
        tool.UnsubscribeFromTicksChanged();
        tool.WithHand(hand => tool.Unsubscribe(hand.CardSelectedEvent));
        tool.WithForm(form => form.HandPointerMarkerWidget.Stop(clearCompletedHandler: true, clearLastCardCode: false));
        tool.LockUnlockMarkerForGhostNavigation(true);
    }

    /// <summary>From here on the player does what he likes.</summary>
    public void LetPlay()
    {
        tool.RestoreFormDeployToInitialState(deselectCurrentCardWidget: true);
        tool.LockUnlockMarkerForGhostNavigation(false);
        tool.NavigationSelectFirstCard();
    }

    // The hand carries the card that the player has chosen, and any card as long as he has not.
    void ShowDrag(UIFormDeployVorrak hand) => tool.WithForm(form =>
    {
        var chosen = hand.SelectedItems.FirstOrDefault();
        form.HandPointerMarkerWidget.SetTargets(hand.Cards);
        form.HandPointerMarkerWidget.Play(chosen, null, loop: true, inputParamsRemainsOnLoop: chosen != null);
    });

    IEnumerator<Wait?> PointAtCards()
    {
        while (true)
        {
            tool.WithHand(hand => tool.WithForm(form =>
            {
                form.MarkersController.HideActiveArrows(instantly: false);
                form.MarkersController.ShowMarker(hand.GetCardByNumber(nextCard).Object, CursorMarkerDirection.South, overCard);
            }));
            nextCard = nextCard > 1 ? nextCard - 1 : 4;
            yield return Wait.Real(CardTime);
        }
    }
}
