using System.Numerics;
using Vantorel.Engine;
using Step = Vantorel.TutorialTool.TutorialStep;

namespace Vorrak;

/// <summary>Lets the scripts of game modes speak to the player: dialogs of Marigold, arrows, and a hand that carries a card. Lessons are made of it.</summary>
sealed class TutorialHooks(MainVorrakTool tool, CardPlay play)
{
    // From the middle of a card or a button to the arrow's tip
    static readonly Vector2 CardsHighlightOffset = new(0, 58), HeroControlHighlightOffset = new(0, 47);

    UIFormTutorial? Form => tool.GetForm<UIFormTutorial>();
    UIFormDeployVorrak? Hand => tool.GetForm<UIFormDeployVorrak>();

    // Dialogs

    /// <param name="closingCard">The card that the dialog waits for; 0 for none, or for any if <paramref name="closeOnDeploy"/> says so.</param>
    /// <param name="row">Of the arena, in battle units; 0 for the place.</param>
    public void ShowHelpDialog(string message, string button, Vector2 place, bool pause, bool closeOnDeploy, Step.ShadowType back, int gesture, int closingCard,
        int row)
    {
        ResetDialogs();
        var waitsForCard = closeOnDeploy || closingCard > 0;
        var cards = VisibleCards();
        if (waitsForCard && cards.Count == 0)
            return;
        // Oil does not drip while the battle stands still, and no new cards come: it goes on if the player could not do what he is asked for.
        var canAnswer = !waitsForCard || cards.Exists(card => (closingCard < 1 || card.Code == closingCard) && play.CanPayFor(card.Code));
        MakeTutorialStep(new()
        {
            StopTime = pause && canAnswer,
            BackShadowType = back,
            Dialogs =
            [
                new()
                {
                    AvatarId = TutorialTool.DefaultAvatarId,
                    DialogAlignment = UIDialogsWidget.Alignment.Top,
                    ContinueButtonText = closeOnDeploy ? "" : L10N.GetLocalizedOrInputValue(button),
                    Message = message,
                    DialogAnchoredPosition = place,
                    OverField = true,
                    Row = MovingState.GetConvertedVectorFromInt2(new(row, 0)).X,
                    CustomOnCompletedDialogHandler = OnHideHelpDialog,
                    ShowBack = true,
                    DisableBackTrigger = true,
                    CloseOnDeploy = closeOnDeploy,
                    CloseOnDeployCode = closingCard,
                    MainAnimationIndex = gesture,
                },
            ],
        });
    }

    public void OnHideHelpDialog() => tool.ShowBackButton();

    public void MakeTutorialStep(Step step)
    {
        tool.HideBackButton();
        tool.GetUIForm<UIFormTutorial>(form => form.StartTutorial(step));
    }

    /// <summary>However a dialog ends, the battle goes on, and the player may leave it.</summary>
    public void ResetDialogs()
    {
        if (Form is not { LastTutorialStep: not null } form)
            return;
        form.ResetDialogs();
        StopHandPointer(0);
        OnHideHelpDialog();
    }

    public void FinishCurrentDialog() => Form?.FinishCurrentDialog();

    public void CheckDialogOnDeploy(int code)
    {
        if (Form?.LastTutorialStep?.Dialogs.Exists(dialog => dialog.IsClosedBy(code)) == true)
            ResetDialogs();
    }

    // The hand that carries a card

    /// <param name="card">Its code, or its number in the hand from 1 at the left.</param>
    /// <param name="loops">How often it is shown.</param>
    public void AnimateHandPointer(int card, bool cardIsCode, Int2 place, int loops)
    {
        if (Form is not { } form)
            return;
        if (Hand is not { } hand || Find(hand, card, cardIsCode) is not { } widget)
        {
            CheckDialogOnDeploy(card);
            return;
        }
        var pointer = form.HandPointerMarkerWidget;
        if (pointer.Targets.Count == 0)
            pointer.SetTargets(hand.Cards);
        pointer.PlayLoopCount(widget, InvertWorldVorrakToWorldUIPoisition(MovingState.GetConvertedVectorFromInt2(place)), loops);
    }

    /// <param name="code">Below 1 it stops whichever card it carries, and remembers that card.</param>
    public void StopHandPointer(int code)
    {
        // Most battles have no use for the hand, and make none.
        if (Form?.Contents.Get<UIHandPointerMarkerWidget>(createIfNotFound: false) is { } pointer && (code < 1 || pointer.Card.Code == code))
            pointer.Stop(true, clearLastCardCode: code >= 1);
    }

    /// <summary>Where the interface lies over a point of the arena.</summary>
    public static Vector3 InvertWorldVorrakToWorldUIPoisition(Vector3 position) => ArenaPoints.ToInterface(position) ?? position;

    // Arrows

    public void HighlightCard(int card, bool cardIsCode)
    {
        if (Hand is { } hand && Find(hand, card, cardIsCode) is { } widget)
            Highlight(widget.Object, CardsHighlightOffset);
    }

    public void HighlightHeroAbilityButton() => Highlight(Hand?.HeroControlAbilityWidget.Object, HeroControlHighlightOffset);

    public void HighlightHeroMoveButton() => Highlight(Hand?.CardHeroMove.Object, HeroControlHighlightOffset);

    /// <param name="position">In the world of the interface.</param>
    public void Highlight(Vector3 position, Vector3 offset)
    {
        RemoveHighlight();
        Form?.MarkersController.ShowMarker(new(position, CursorMarkerDirection.South, DirectUi: true, new(offset.X, offset.Y)));
    }

    public void RemoveHighlight() => Form?.MarkersController.HideActiveArrows(instantly: false);

    void Highlight(SceneObject? target, Vector2 offset)
    {
        if (target == null)
            return;
        RemoveHighlight();
        Form?.MarkersController.ShowMarker(target, CursorMarkerDirection.South, offset);
    }

    static UIArenaDeployWidget? Find(UIFormDeployVorrak hand, int card, bool isCode) => isCode ? hand.GetCardByCode(card) : hand.GetCardByNumber(card);

    List<UIArenaDeployWidget> VisibleCards() => Hand is not { } hand ? []
        : new List<UIArenaDeployWidget> { hand.Card1, hand.Card2, hand.Card3, hand.Card4 }.FindAll(card => card.Visible);
}
