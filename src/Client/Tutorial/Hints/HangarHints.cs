using System.Numerics;
using Vantorel.Engine;
using Vorrak.Hangar;
using Alignment = Vorrak.UIDialogsWidget.Alignment;
using Direction = Vorrak.CursorMarkerDirection;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel;

/// <summary>Hints about the Captain's parts, in the Hangar. What the player has tried once he is not told again.</summary>
sealed class HangarHints(TutorialBuilderTool tool)
{
    /// <summary>Later on everybody knows that parts can be raised.</summary>
    const int LevelOfBeginners = 3;

    const float PauseBetweenParts = 3;

    /// <summary>Over what is pressed in the deck</summary>
    const int OverAllOrder = 1000;

    /// <summary>Marigold stands on the floor, over the sheet that tells about a part.</summary>
    static readonly Vector2 OverTheSheet = new(0, 464);

    // Of an arrow over one of the sheet's buttons
    static readonly Vector2 OverButton = new(0, 26);

    Job? highlightHeroPartCardsJob;

    public TutorialStep? SetupUpgradeHeroPartItem() =>
        !CardHints.SelectedCardIsShown(tool) && UserInfo.Instance.level <= LevelOfBeginners && !HasHeroicAvailableCardsWithLevelMoreThen() && GetUpgadeHighlightTarget() != null
            ? OverAll(TutorialBuilderTool.Step(TutorialBuilderTool.Narrated(TutorialBuilderTool.UpgradeHeroPartItemStepId, "Upgarde hero part item", "tutorial_msg_20",
                Alignment.Bottom, CardHints.OverTheDeck, HighlightUpgradeHero)))
            : null;

    public TutorialStep? SetupShowHeroPartItem() =>
        !CardHints.SelectedCardIsShown(tool) && !TutorialBuilderTool.IsDone(TutorialBuilderTool.ShowHeroPartItemStepId) && GetHeroPartPointItemTarget().Count > 0
            ? OverAll(TutorialBuilderTool.Step(TutorialBuilderTool.Narrated(TutorialBuilderTool.ShowHeroPartItemStepId, "Show hero part item", "tutorial_msg_18",
                Alignment.Bottom, CardHints.OverTheDeck, HighlightHeroPartPoint)))
            : null;

    public TutorialStep? ShowFormHangarChangeButton()
    {
        const int Id = TutorialBuilderTool.ShowFormHangarChangeButtonStepId;
        const string Description = "Show Change Button Form Hangar";
        if (!TutorialBuilderTool.TutorialStepAvailable(Id, checkSession: false) || TutorialBuilderTool.IsDone(Id) || Display(UIFormHeroHangarDisplay.FormState.CardDescription) == null)
            return null;
        return TutorialBuilderTool.Step(HasChoice
            ? TutorialBuilderTool.Narrated(Id, Description, "tutorial_msg_19", Alignment.Bottom, OverTheSheet, HighlightFormHangarChangeButton)
            : TutorialBuilderTool.ArrowOnly(Id, Description, HighlightFormHangarChangeButton));
    }

    public TutorialStep? ShowHeroPartsToChangeBy()
    {
        const int Id = TutorialBuilderTool.ShowHeroPartsToChangeByStepId;
        if (!TutorialBuilderTool.TutorialStepAvailable(Id, checkSession: false) || TutorialBuilderTool.IsDone(Id) || Display(UIFormHeroHangarDisplay.FormState.ChangeCard) == null)
            return null;
        var message = HasChoice
            ? L10N.Format(L10N.GetLocalizedL10NInfo("tutorial_msg_26"), [GlobalConstants.FormUniversalConstants.ApplyButtonText])
            : "tutorial_msg_25";
        return TutorialBuilderTool.Step(TutorialBuilderTool.Narrated(Id, "Show Hero Parts ToChange By In Form Hangar", message, Alignment.Bottom, OverTheSheet,
            HighlightFormHangarHeroPartsToChangeBy) with { CustomOnCompletedDialogHandler = StopHighlightHeroPartCards });
    }

    public void StopHighlightHeroPartCards()
    {
        JobHelper.kill_job(highlightHeroPartCardsJob);
        highlightHeroPartCardsJob = null;
    }

    DeckAndHeroManagementTool? Hangar => tool.View?.ActiveTool as DeckAndHeroManagementTool;

    bool HasChoice => Hangar?.Dressing.AvailableHeroCardsWithSelectedSlotMoreThenOne() == true;

    static TutorialStep OverAll(TutorialStep step)
    {
        step.CanvasSortingOrder = OverAllOrder;
        return step;
    }

    void HighlightUpgradeHero()
    {
        if (GetUpgadeHighlightTarget() is { } target)
            tool.ShowArrow(target, Direction.North, new(0, -10));
    }

    void HighlightHeroPartPoint()
    {
        var parts = GetHeroPartPointItemTarget();
        foreach (var part in parts)
            tool.ShowArrow(part.Object, Direction.North, new(0, -10));
        if (parts.Count > 0)
            TutorialBuilderTool.MarkDone(TutorialBuilderTool.ShowHeroPartItemStepId);
    }

    void HighlightFormHangarChangeButton()
    {
        if (Display(UIFormHeroHangarDisplay.FormState.CardDescription) is not { } display)
            return;
        tool.ShowArrow(display.ChangeButton.Object, Direction.South, OverButton);
        if (HasChoice)
            TutorialBuilderTool.MarkDone(TutorialBuilderTool.ShowFormHangarChangeButtonStepId);
    }

    void HighlightFormHangarHeroPartsToChangeBy()
    {
        if (Display(UIFormHeroHangarDisplay.FormState.ChangeCard) is not { } display)
            return;
        if (!HasChoice)
        {
            tool.ShowArrow(display.ApplyButton.Object, Direction.South, OverButton);
            return;
        }
        if (!JobHelper.is_running(highlightHeroPartCardsJob))
            highlightHeroPartCardsJob = Job.make(HighlightHeroPartCards());
        TutorialBuilderTool.MarkDone(TutorialBuilderTool.ShowHeroPartsToChangeByStepId);
    }

    // One part after the other, as long as there are any to choose from
    IEnumerator<Wait?> HighlightHeroPartCards()
    {
        for (var index = 0; Display(UIFormHeroHangarDisplay.FormState.ChangeCard) is { SelectedCardData: { } worn } display; index++)
        {
            var others = display.ItemsScroll.GetVisibleWidgets().OfType<UIHeroHangarDisplayWidget>().Where(part => part.Data is { } card && card.Code != worn.Code).ToList();
            if (others.Count == 0)
                yield break;
            index %= others.Count;
            var target = others[index].Border.Object;
            tool.GetMarkerController(markers =>
            {
                markers.HideActiveArrows(instantly: false);
                markers.ShowMarker(target, Direction.South, new(0, 85));
            });
            yield return Wait.Real(PauseBetweenParts);
        }
    }

    // Where to find it all

    bool HasHeroicAvailableCardsWithLevelMoreThen() => Hangar is not { ChildTool: null } hangar || hangar.HasAvailableCardsWithLevelMoreThen(1, checkOnlyHeroicCards: true);

    List<UIHeroSlotWidget> GetHeroPartPointItemTarget() =>
        [.. CardWidgets.Below(CardHints.ShownDeck(tool)?.Object).OfType<UIHeroSlotWidget>().Where(static part => part.Data != null)];

    SceneObject? GetUpgadeHighlightTarget() => GetHeroPartPointItemTarget().Find(static part => part.Data!.CanUpgrade(0))?.Object
        ?? (Display(UIFormHeroHangarDisplay.FormState.CardDescription) is { UpgradeButton: { Works: true } button } ? button.Object : null);

    /// <summary>What is shown of the part that the player looks at, if it has that face.</summary>
    UIFormHeroHangarDisplay? Display(UIFormHeroHangarDisplay.FormState state) =>
        Hangar is { ChildTool: null, Dressing.CurrentHangarState: not HANGAR_VIEW_FOCUS_STATE_ENUM.DEFAULT } hangar && !hangar.CardsDeckIsShown()
            && hangar.GetForm<UIFormHeroHangarDisplay>() is { } form && form.State == state ? form : null;
}
