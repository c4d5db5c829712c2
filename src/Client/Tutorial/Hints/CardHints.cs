/*
 * Builds the tutorial steps that lead a beginner to fill the deck and raise a card, first in the
 * Hangar, then on the card's page. The public Setup methods read the screen and the player's
 * progress, and return null when there is nothing to show. Their steps carry Highlight methods as
 * start actions, which look for the target again when they run, because the screen may have
 * changed since. No target is stored between calls, so a Setup method and its Highlight method
 * must search in the same order.
 */
using System.Numerics;
using System.Text.RegularExpressions;
using Vantorel.Engine;
using Alignment = Vorrak.UIDialogsWidget.Alignment;
using Direction = Vorrak.CursorMarkerDirection;
using TutorialStep = Vantorel.TutorialTool.TutorialStep;

namespace Vantorel;

/// <summary>Hints about cards: an empty place in the deck, a card for it, and one that can be raised.</summary>
sealed partial class CardHints(TutorialBuilderTool tool)
{
    /// <summary>
    /// BridgeHints uses this same id for the arrow that leads to the Hangar, so both halves count
    /// as one hint.
    /// </summary>
    internal const int Upgrade = 5;
    const int EmptyCard = 4, UpgradeDetailed = 7;
    const float Pause = 0.5f, ReadingTime = 3;

    /// <summary>Whoever has won so often fills a deck without help.</summary>
    const int WinsOfBeginners = 2;

    /// <summary>Marigold stands on the Hangar's floor, where she hides neither the deck nor the Captain's parts.</summary>
    internal static readonly Vector2 OverTheDeck = new(0, 424);

    /// <summary>The Hangar with a deck over it, and no other screen in front.</summary>
    internal static UICardsDeckWidget? ShownDeck(TutorialBuilderTool tool) =>
        tool.View?.ActiveTool is DeckAndHeroManagementTool { ChildTool: null, Deck: { } deck } hangar && hangar.CardsDeckIsShown() ? deck : null;

    /// <summary>A card of the deck has been pressed, and lies over the others.</summary>
    internal static bool SelectedCardIsShown(TutorialBuilderTool tool) =>
        tool.View?.ActiveTool is DeckAndHeroManagementTool { ChildTool: null, Deck: { SelectedCardIsShown: true, SelectedCardItem.SelectedItem: not null } };

    /// <summary>
    /// Filling the deck goes first; raising a card is offered when no help is needed or neither an
    /// empty place nor a card for it is on screen.
    /// </summary>
    public TutorialStep? SetupShowEmptyCard()
    {
        // One reason is enough: a player with an active deck and 2 wins fails the last two tests,
        // yet still gets help while NotEnoughExperience holds.
        var mayNeedHelp = TutorialBuilderTool.NotEnoughExperience() || !PresetManager.Instance.HasActiveDeck()
            || LibModel.Instance.Ours.Wins < WinsOfBeginners;
        if (!mayNeedHelp || (GetEmptyCardItemTarget() ?? GetAvailableCardItemTarget())?.Data is not { } card)
            return SetupShowUpgradeCard();
        // The state tells which search found the card, since one accepts Empty alone and the other
        // Normal alone.
        if (card.State == CardItemWidgetState.Empty)
            // The last card may still be on its way to that place. Then only the way back is left to show.
            return Hint.Step(DeckIsFull
                ? Hint.ArrowOnly(EmptyCard, "Show empty card slot", HighlightAvailableOrEmptyCard)
                : Hint.Narrated(EmptyCard, "Show empty card slot", "tutorial_msg_13", Alignment.Bottom, OverTheDeck, HighlightAvailableOrEmptyCard));
        // With an active deck the list of cards needs no arrow, and the upgrade hint is not tried
        // either.
        if (PresetManager.Instance.HasActiveDeck())
            return null;
        return Hint.Step(Pause, Hint.ArrowOnly(EmptyCard, "Show available card", HighlightAvailableOrEmptyCard));
    }

    /// <summary>On the card's page: first the button, then what it has brought, then the way back.</summary>
    public TutorialStep? SetupShowUpgradeCardDetailed()
    {
        // Comparing with true also turns away a missing page, for which the call yields null.
        if (GetFormCardInfo()?.CanUpgradeCard() != true || !TutorialBuilderTool.NotEnoughExperience())
            return null;
        // The three parts share one id and are told apart by SubId. Whether the card can be
        // upgraded is tested before they are built; the highlights later check just that the page
        // is there.
        return Hint.Step(delay: 0,
            Hint.ArrowOnly(UpgradeDetailed, "Show upgrade button", HighlightUpgradeButton) with { SubId = 1, StartDelay = Pause },
            Hint.ArrowOnly(UpgradeDetailed, "Show stats changing", HighlightProperties) with { SubId = 2, ShowTime = ReadingTime },
            Hint.ArrowOnly(UpgradeDetailed, "Show close button (upgrade detailed)", HighlightCloseButtonUpgradeDetailed) with { SubId = 3 });
    }

    // A value to which the next level adds something
    [GeneratedRegex(@"\+\d")]
    private static partial Regex Addition();

    TutorialStep? SetupShowUpgradeCard() => UserInfo.Instance.level <= 1 && GetCanUpgradeTargetForHighlight() != null
        ? Hint.Step(Hint.Narrated(Upgrade, "Show card's upgrade button", "tutorial_msg_12", Alignment.Bottom, OverTheDeck,
            HighlightCardToUpgrade))
        : null;

    void HighlightAvailableOrEmptyCard()
    {
        // Same order as in SetupShowEmptyCard, so the arrow fits the step. A place without its
        // text gets the arrow on the whole card.
        if ((GetEmptyCardItemTarget() ?? GetAvailableCardItemTarget()) is { } card)
            tool.ShowArrow(card.EmptyText?.Object ?? card.Object, Direction.North, new(0, -10));
        else if (GetDeckAndHeroManagementToolBackButton() is { } wayBack)
            tool.ShowArrow(wayBack, Direction.South, new(0, 20));
        else
            tool.Destroy();
    }

    void HighlightCardToUpgrade()
    {
        // The pattern does not match null, so a target lost since the setup ends the tool.
        if (GetCanUpgradeTargetForHighlight() is var (target, direction, offset))
            tool.ShowArrow(target, direction, offset);
        else
            tool.Destroy();
    }

    void HighlightUpgradeButton()
    {
        if (GetFormCardInfo() is not { } page)
        {
            tool.Destroy();
            return;
        }
        tool.ShowArrow(page.UpgradeButon.Object, Direction.South, new(0, 30), 0.8f);
        tool.ShowArrow(page.LevelCounter.Object, Direction.West, new(40, -5), 0.8f);
    }

    void HighlightProperties()
    {
        if (GetFormCardInfo() is not { } page)
        {
            tool.Destroy();
            return;
        }
        // A row without an addition field gets an arrow regardless; otherwise its text needs a
        // plus followed by a digit, so "+12" matches and "+" alone does not. Several rows may be
        // marked at once.
        foreach (var row in page.GetSortedByColumnsProperties())
            if (row.PropertyValueAdd == null || Addition().IsMatch(row.PropertyValueAdd.text))
                tool.ShowArrow(row.Object, Direction.West, new(10, -11), 0.5f);
    }

    /// <summary>
    /// Unlike the other highlights, this one leaves the tool alone when the page has gone.
    /// </summary>
    void HighlightCloseButtonUpgradeDetailed()
    {
        if (GetFormCardInfo() is { } page)
            tool.ShowArrow(page.BackButton.Object, Direction.North, new(0, -30));
    }

    /// <summary>
    /// Asks the deck being edited in the Hangar, not the widgets, which may lag behind it. False on
    /// any other screen.
    /// </summary>
    bool DeckIsFull => tool.View?.ActiveTool is DeckAndHeroManagementTool hangar
        && !PresetManager.Instance.ContainsEmptyCards(hangar.CurrentDecksLists.GetValueOrDefault(hangar.CurrentPreset));

    /// <summary>
    /// A pressed card covers the others, so no place beneath it is offered. The hero's slot is
    /// passed over even when empty.
    /// </summary>
    UICardItemWidget? GetEmptyCardItemTarget() => SelectedCardIsShown(tool) ? null
        : CardWidgets.Below(ShownDeck(tool)?.Object).Find(static card => card is not UIHeroSlotWidget && card.Data?.State == CardItemWidgetState.Empty);

    UICardItemWidget? GetAvailableCardItemTarget()
    {
        // The list must be in front and open for choosing a card for the deck; giving to a
        // donation request does not count.
        if (tool.View?.ActiveTool?.FindToolInHierarchy<DeckControlTool>() is not { ChildTool: null, Mode: DeckMode.DeckModeChooseAvailableCard } window
            || window.ToolOpenMode == DeckControlTool.OpenMode.DonateRequest || !window.ContainsAvailableCards())
            return null;
        var list = window.GetForm<UIFormUniversal>()?.Object.GetBelow<UIDeckControlItemWidget>();
        return CardWidgets.Below(list?.FirstLayout.Object).Find(static card => card.Data?.State == CardItemWidgetState.Normal);
    }

    /// <summary>
    /// ShownDeck has already matched ActiveTool, which is why the null-forgiving marks hold here.
    /// </summary>
    SceneObject? GetDeckAndHeroManagementToolBackButton() =>
        ShownDeck(tool) != null && !SelectedCardIsShown(tool) && PresetManager.Instance.HasActiveDeck()
            ? tool.View!.ActiveTool!.GetForm<UIFormBackButton>()?.BackButton.Object
            : null;

    (SceneObject Target, Direction Direction, Vector2 Offset)? GetCanUpgradeTargetForHighlight()
    {
        if (ShownDeck(tool) is not { } deck)
            return null;
        // While a card is selected its own button is the sole candidate: if it fails the test the
        // answer is null, and the deck is not searched.
        if (deck.SelectedCardIsShown)
            return deck.SelectedCardItem is { SelectedItem.Data: { State: not CardItemWidgetState.Empty } chosen, UpgradeButton: { } button }
                && chosen.CanUpgrade(0) ? (button.Object, Direction.West, new Vector2(63, 0)) : null;
        var card = CardWidgets.Below(deck.CardsLayout.Object).Find(static card => card is not UIHeroSlotWidget && CanBePaid(card.Data));
        return card?.Border == null ? null : (card.Border.Object, Direction.South, new Vector2(0, 52));
    }

    /// <summary>
    /// The price comes from the row of the card's present level, and having exactly that much
    /// suffices: 50 minerals pay a cost of 50. A null card, an empty place or a level without a row
    /// gives false.
    /// </summary>
    internal static bool CanBePaid(CardItem? card) => card is { State: not CardItemWidgetState.Empty } && card.CanUpgrade(0)
        && SharedBattleTables.Cards.GetCardItem(card.Code, card.Level) is { } level && LibModel.Instance.VorrakMinerals >= level.UpgradeCost;

    /// <summary>
    /// A page with another tool open over it counts as absent.
    /// </summary>
    UIFormCardInfo? GetFormCardInfo() =>
        tool.View?.ActiveTool?.FindToolInHierarchy<CardInfoTool>() is { ChildTool: null } page ? page.GetForm<UIFormCardInfo>() : null;
}
