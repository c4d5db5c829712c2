/*
 * Builds the four Hangar hints: two over the deck and two over the sheet of one part. Each setup
 * method returns null unless the Hangar shows the fitting view and target; otherwise it returns a
 * step whose start handler looks the target up again, since the screen may have changed in
 * between, and draws the arrows. Three of the handlers also store a lasting mark through Hint once
 * they have pointed at what the hint is about. The upgrade hint has no such mark and depends on
 * the player's level and parts instead.
 */
using System.Numerics;
using Vantorel.Engine;
using Vorrak.Hangar;
using static Vantorel.TutorialBuilderTool;
using Alignment = Vorrak.UIDialogsWidget.Alignment;
using Direction = Vorrak.CursorMarkerDirection;
using Face = Vorrak.UIFormHeroHangarDisplay.FormState;

namespace Vantorel;

/// <summary>Hints about the Captain's parts, in the Hangar. What the player has tried once he is not told again.</summary>
sealed class HangarHints(TutorialBuilderTool tool)
{
    /// <summary>Later on everybody knows that parts can be raised.</summary>
    const int LevelOfBeginners = 3;

    /// <summary>
    /// In real seconds: how long the arrow rests on one part before it moves to the next.
    /// </summary>
    const float PauseBetweenParts = 3;

    /// <summary>Over whatever the deck lifts</summary>
    const int OverAll = 1000;

    /// <summary>Marigold stands on the floor, over the sheet that tells about a part.</summary>
    static readonly Vector2 OverTheSheet = new(0, 464);

    // Of arrows: below a mark on the Captain, over a button of the sheet, and over a part to choose
    internal static readonly Vector2 BelowMark = new(0, -10), OverButton = new(0, 26);
    static readonly Vector2 OverPart = new(0, 85);

    /// <summary>
    /// Outlives the handler that starts it, so both the dialog's completion and the end of the tool
    /// have to kill it.
    /// </summary>
    Job? highlightHeroPartCardsJob;

    // Over the deck

    public TutorialTool.TutorialStep? SetupUpgradeHeroPartItem() =>
        UserInfo.Instance.level > LevelOfBeginners || CardHints.SelectedCardIsShown(tool)
        || HasHeroicAvailableCardsWithLevelMoreThen() || GetUpgradeHighlightTarget() == null
            ? null
            : AboutParts(UpgradeHeroPartItemStepId, "Upgarde hero part item", "tutorial_msg_20", HighlightUpgradeHero);

    /// <summary>
    /// Comes until HighlightHeroPartPoint has stored its mark, which outlasts this run of the
    /// program.
    /// </summary>
    public TutorialTool.TutorialStep? SetupShowHeroPartItem() =>
        CardHints.SelectedCardIsShown(tool) || Hint.IsDone(ShowHeroPartItemStepId) || GetHeroPartPointItemTarget().Count == 0
            ? null
            : AboutParts(ShowHeroPartItemStepId, "Show hero part item", "tutorial_msg_18", HighlightHeroPartPoint);

    // Over the sheet of one part

    public TutorialTool.TutorialStep? ShowFormHangarChangeButton()
    {
        const string Description = "Show Change Button Form Hangar";
        if (!IsDue(ShowFormHangarChangeButtonStepId) || Display(Face.CardDescription) == null)
            return null;
        // Without another part to choose, an arrow alone is shown and the step isn't marked as
        // done. The words can therefore still come later, when there is a choice.
        return Hint.Step(HasChoice
            ? OfSheet(ShowFormHangarChangeButtonStepId, Description, "tutorial_msg_19", HighlightFormHangarChangeButton)
            : Hint.ArrowOnly(ShowFormHangarChangeButtonStepId, Description, HighlightFormHangarChangeButton));
    }

    public TutorialTool.TutorialStep? ShowHeroPartsToChangeBy()
    {
        if (!IsDue(ShowHeroPartsToChangeByStepId) || Display(Face.ChangeCard) == null)
            return null;
        // Formatted here because this text takes ApplyButtonText as an argument; the other hints
        // of this class hand over their key as it is.
        var message = L10N.Format(L10N.GetLocalizedL10NInfo(HasChoice ? "tutorial_msg_26" : "tutorial_msg_25"),
            [GlobalConstants.FormUniversalConstants.ApplyButtonText]);
        // OfSheet sets no handler for completion, so the copy made below adds one. Without it the
        // arrow would go on walking after the dialog, until the tool ends.
        var dialog = OfSheet(ShowHeroPartsToChangeByStepId, "Show Hero Parts ToChange By In Form Hangar", message, HighlightFormHangarHeroPartsToChangeBy);
        return Hint.Step(dialog with { CustomOnCompletedDialogHandler = StopHighlightHeroPartCards });
    }

    /// <summary>
    /// PartHintShot uses this too, so a change of place or alignment shows in its picture as well
    /// as in the live hint.
    /// </summary>
    internal static TutorialTool.Setup OfParts(int id, string description, string message, Action start) =>
        Hint.Narrated(id, description, message, Alignment.Bottom, CardHints.OverTheDeck, start);

    internal static TutorialTool.Setup OfSheet(int id, string description, string message, Action start) =>
        Hint.Narrated(id, description, message, Alignment.Bottom, OverTheSheet, start);

    /// <summary>
    /// The tool's End calls this whether or not the arrow ever walked, so the job may be null here.
    /// </summary>
    public void StopHighlightHeroPartCards()
    {
        JobHelper.kill_job(highlightHeroPartCardsJob);
        highlightHeroPartCardsJob = null;
    }

    /// <summary>
    /// Two memories must agree: that of this run, which holds a hint back for 300 seconds after it
    /// was shown, and the stored mark, which ends it for good. As checkSession is false, a hint not
    /// yet marked may return after 301 seconds even in the same session.
    /// </summary>
    static bool IsDue(int stepId) => TutorialStepAvailable(stepId, checkSession: false) && !Hint.IsDone(stepId);

    static TutorialTool.TutorialStep AboutParts(int id, string description, string message, Action start)
    {
        var step = Hint.Step(OfParts(id, description, message, start));
        step.CanvasSortingOrder = OverAll;
        return step;
    }

    void HighlightUpgradeHero()
    {
        if (GetUpgradeHighlightTarget() is { } target)
            tool.ShowArrow(target, Direction.North, BelowMark);
    }

    void HighlightHeroPartPoint()
    {
        var parts = GetHeroPartPointItemTarget();
        foreach (var part in parts)
            tool.ShowArrow(part.Object, Direction.North, BelowMark);
        // If no part was there to point at, the hint stays unspent and can come another time.
        if (parts.Count > 0)
            Hint.MarkDone(ShowHeroPartItemStepId);
    }

    void HighlightFormHangarChangeButton()
    {
        if (Display(Face.CardDescription) is not { } display)
            return;
        tool.ShowArrow(display.ChangeButton.Object, Direction.South, OverButton);
        if (HasChoice)
            Hint.MarkDone(ShowFormHangarChangeButtonStepId);
    }

    void HighlightFormHangarHeroPartsToChangeBy()
    {
        if (Display(Face.ChangeCard) is not { } display)
            return;
        // With nothing else to put on, the arrow goes to the apply button. Returning here starts
        // no job and leaves the step unmarked, so the hint about choosing is kept for later.
        if (!HasChoice)
        {
            tool.ShowArrow(display.ApplyButton.Object, Direction.South, OverButton);
            return;
        }
        // A second job would overwrite the reference to the first, which could then no longer be
        // killed from here.
        if (!JobHelper.is_running(highlightHeroPartCardsJob))
            highlightHeroPartCardsJob = Job.make(HighlightHeroPartCards());
        Hint.MarkDone(ShowHeroPartsToChangeByStepId);
    }

    // One part after the other, as long as there are any to choose from
    IEnumerator<Wait?> HighlightHeroPartCards()
    {
        for (var index = 0; ; index++)
        {
            var others = PartsToChoose();
            // The list is also empty once the sheet shows another face or the Hangar is left, so
            // that ends the walk too.
            if (others.Count == 0)
                yield break;
            // The list is made anew each round and may have changed its length. With 3 parts the
            // index runs 0, 1, 2, and 3 wraps to 0; if only 2 are left when it reaches 2, it
            // starts at 0 again.
            index %= others.Count;
            tool.GetMarkerController(markers =>
            {
                markers.HideActiveArrows(instantly: false);
                markers.ShowMarker(others[index].Border.Object, Direction.South, OverPart);
            });
            yield return Wait.Real(PauseBetweenParts);
        }
    }

    // Where to find it all

    DeckAndHeroManagementTool? Hangar => tool.View?.ActiveTool as DeckAndHeroManagementTool;

    /// <summary>
    /// False as well when the active tool isn't the Hangar.
    /// </summary>
    bool HasChoice => Hangar?.Dressing.AvailableHeroCardsWithSelectedSlotMoreThenOne() == true;

    /// <summary>
    /// Also true when there is no Hangar or a child tool stands over it. The caller gives no hint
    /// on true, so the upgrade hint needs the bare Hangar.
    /// </summary>
    bool HasHeroicAvailableCardsWithLevelMoreThen() =>
        Hangar is not { ChildTool: null } hangar || hangar.HasAvailableCardsWithLevelMoreThen(1, checkOnlyHeroicCards: true);

    /// <summary>
    /// Slots without data are left out here, which is why GetUpgradeHighlightTarget can read Data
    /// without a check.
    /// </summary>
    List<UIHeroSlotWidget> GetHeroPartPointItemTarget() =>
        [.. CardWidgets.Below(CardHints.ShownDeck(tool)?.Object).OfType<UIHeroSlotWidget>().Where(static part => part.Data != null)];

    /// <summary>
    /// The first part on the deck that can be upgraded wins; failing that, the upgrade button of
    /// the open sheet, while it works. Null means that there is nothing to upgrade in view, and
    /// then the hint isn't chosen.
    /// </summary>
    SceneObject? GetUpgradeHighlightTarget() => GetHeroPartPointItemTarget().Find(static part => part.Data!.CanUpgrade(0))?.Object
        ?? (Display(Face.CardDescription) is { UpgradeButton: { Works: true } button } ? button.Object : null);

    // Those on board that can be seen, but for the one that he wears
    List<UIHeroHangarDisplayWidget> PartsToChoose() => Display(Face.ChangeCard) is { SelectedCardData: { } worn } display
        ? [.. display.ItemsScroll.GetVisibleWidgets().OfType<UIHeroHangarDisplayWidget>()
            .Where(part => part.Data is { State: not CardItemWidgetState.Unavailable } card && card.Code != worn.Code)]
        : [];

    /// <summary>The sheet about the part that the player looks at, if it has that face.</summary>
    UIFormHeroHangarDisplay? Display(Face face) =>
        Hangar is { ChildTool: null, Dressing.CurrentHangarState: not HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT } hangar && !hangar.CardsDeckIsShown()
            && hangar.GetForm<UIFormHeroHangarDisplay>() is { } form && form.State == face ? form : null;
}
