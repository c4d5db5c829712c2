/*
 * Draws one DeckControlData. Show ends the fill job of the previous page, then chooses by mode:
 * ShowDeck fills the first grid at once, while ShowCardsToChoose splits the cards into two groups
 * and fills a grid for each in a job. FillView and SetCells fit the page and its cells to the
 * mode. Both ways finish with OnDeckControlItemWidgetItemsRefreshedEvent, so code that looks for
 * cards should wait for it.
 */
using System.Numerics;
using Vantorel.Engine;
using Texts = Vantorel.GlobalConstants.FormUniversalConstants;

namespace Vorrak;

/// <summary>The page of the deck window: either the eight places of a deck, or all cards, with those that are still to be found below.</summary>
public sealed class UIDeckControlItemWidget : UIScrollItem<DeckControlData>
{
    public Column RootLayout = null!;
    public Padding PaddingMainCards;
    public Padding PaddingAvailableCardsLabels;

    /// <summary>Between the yard and the cards that hang from it.</summary>
    public SceneObject RopesRoom = null!;

    public Grid FirstLayout = null!;
    public WzText FirstLayoutLabel = null!;

    /// <summary>Stands under a deck.</summary>
    public SceneObject Summary = null!;
    public WzText FirstLayoutTopLeftLabel = null!;
    public WzText FirstLayoutEnergyCostLabel = null!;
    public Grid SecondLayout = null!;
    public WzText SecondLayoutLabel = null!;

    public Vector2 CardItemsNormalSize;
    public Vector2 CardItemsNormalSpacing;
    public Vector2 CardItemsWithButtonsSize;

    /// <summary>Of a deck, between whose cards the ropes are seen.</summary>
    public Vector2 CardItemsWidthButtonsSpacing;
    public Vector2 CardItemsCompactSize;
    public Vector2 CardItemsCompactSpacing;

    Job? refreshAvailableCardsJob;

    /// <summary>The page has placed its cards.</summary>
    public static readonly UIAction<UIDeckControlItemWidget> OnDeckControlItemWidgetItemsRefreshedEvent = new();

    /// <summary>It has none.</summary>
    public static readonly UIAction<UIDeckControlItemWidget> OnNoDataItemsEvent = new();

    /// <summary>
    /// Disabling in mid-fill ends the job, and the refreshed event of that page is then not told.
    /// </summary>
    protected override void OnDisabled() => JobHelper.kill_job(refreshAvailableCardsJob);

    protected override void Show(DeckControlData data)
    {
        // A list still being filled would otherwise go on placing cards of the earlier page in the
        // same grids.
        JobHelper.kill_job(refreshAvailableCardsJob);
        // Modes other than this one, None included, are drawn as a deck.
        if (data.mode == DeckMode.DeckModeChooseAvailableCard)
            ShowCardsToChoose(data);
        else
            ShowDeck(data);
    }

    void ShowDeck(DeckControlData data)
    {
        var hasData = data.DataList.Length > 0;
        FillView(true, PaddingMainCards);
        Write(FirstLayoutLabel, null);
        Write(SecondLayoutLabel, null);
        Write(FirstLayoutTopLeftLabel, string.IsNullOrEmpty(data.FirstLayoutTopLeftCounterValue)
            ? DeckControlData.GetCardsFoundStringValue("")
            : data.FirstLayoutTopLeftCounterValue);
        // Null hides the label, so no average is worked out for a deck without cards.
        Write(FirstLayoutEnergyCostLabel, hasData ? AverageCost(data.DataList) : null);
        FirstLayout.Object.Active = hasData;
        SecondLayout.Object.Active = false;

        // Where nothing can be raised there is no need of room for buttons.
        var firstRow = data.DataList.Take(Math.Max(1, FirstLayout.Columns));
        // Only the first row is looked at: with 4 columns, one card among the first four that
        // isn't Empty gives all cells the button size, unless the page is compact. Max makes sure
        // that one card is looked at even if Columns is 0.
        SetCells(FirstLayout, data.Compact, withButtons: firstRow.Any(static card => card.State != CardItemWidgetState.Empty), CardItemsWidthButtonsSpacing);
        if (hasData)
            CardWidgets.Fill<UICardItemWidget>(FirstLayout.Object, data.DataList, data.Compact,
                data.SetAppearanceVisibilityInstantlyInRefresh ? static card => card.Show() : static card => card.Hide());
        InvokeUIAction(OnDeckControlItemWidgetItemsRefreshedEvent, this);
    }

    void ShowCardsToChoose(DeckControlData data)
    {
        // Stays 0 when the page doesn't ask for the count, which leads to the plain heading below.
        var newCards = data.ShowNewAvailableCards ? PresetManager.Instance.GetNewCardsCount() : 0;
        var onBoard = data.DataList
            .Where(static card => card.State is CardItemWidgetState.Normal or CardItemWidgetState.Locked or CardItemWidgetState.Grayscaled).ToArray();
        // An Unavailable card belongs here only while its progress is 0; with other progress it is
        // in neither group.
        var toBeFound = data.DataList.Where(static card => card is { State: CardItemWidgetState.Unavailable, ProgressValue: 0 }).ToArray();
        FillView(false, PaddingAvailableCardsLabels);
        Write(FirstLayoutLabel, newCards > 0 ? L10N.Format(Texts.AvailableToChooseItemsFormat, [newCards]) : Texts.AvailableToChooseItems);
        SecondLayoutLabel.Object.Active = toBeFound.Length > 0;
        // Blank until the first grid is filled; Steps writes the heading just before the second
        // grid's turn.
        SecondLayoutLabel.text = "";
        FirstLayout.Object.Active = onBoard.Length > 0;
        SecondLayout.Object.Active = toBeFound.Length > 0;
        SetCells(FirstLayout, data.Compact, withButtons: true, CardItemsNormalSpacing);
        SetCells(SecondLayout, data.Compact, withButtons: false, CardItemsNormalSpacing);
        Action<UICardItemWidget> arrive =
            data.SetAppearanceVisibilityInstantlyInRefresh ? static card => card.Show() : static card => card.PlayAnimation(null);
        refreshAvailableCardsJob = Job.make(Steps());

        // The grids are filled strictly in order, the second starting when the first is done. An
        // empty page tells both events, OnNoDataItemsEvent first.
        IEnumerator<Wait?> Steps()
        {
            yield return null;
            yield return Wait.For(CardWidgets.FillSlowly(FirstLayout.Object, onBoard, data.Compact, arrive));
            SecondLayoutLabel.text = Texts.WillBeAvailableToChooseItems;
            yield return Wait.For(CardWidgets.FillSlowly(SecondLayout.Object, toBeFound, data.Compact, arrive));
            if (onBoard.Length == 0 && toBeFound.Length == 0)
                InvokeUIAction(OnNoDataItemsEvent, this);
            InvokeUIAction(OnDeckControlItemWidgetItemsRefreshedEvent, this);
        }
    }

    /// <summary>What the cards of a deck cost on average, as screens write it.</summary>
    public static string AverageCost(CardItem[] cards) =>
        L10N.Format(Texts.AverageCostFormatText, [L10N.ToDigitNumber(PresetManager.GetAvarageCost(cards))]);

    // A deck fills the view; a list is as long as it is.
    void FillView(bool whole, Padding padding)
    {
        RopesRoom.Active = Summary.Active = whole;
        rectTransform.Fit = whole ? Fit.None : Fit.Height;
        // A deck is anchored from (0, 0) to (1, 1), and zero offsets make it cover the view. A
        // list is anchored from (0, 1) to (1, 1): it keeps the full width, while Fit.Height takes
        // the height from the content.
        rectTransform.AnchorMin = new Vector2(0, whole ? 0 : 1);
        rectTransform.AnchorMax = Vector2.One;
        if (whole)
            (rectTransform.OffsetMin, rectTransform.OffsetMax) = (Vector2.Zero, Vector2.Zero);
        RootLayout.Padding = padding;
    }

    /// <summary>
    /// Compact wins over withButtons, and the given spacing is then not used.
    /// </summary>
    void SetCells(Grid grid, bool compact, bool withButtons, Vector2 spacing) => (grid.Cell, grid.Spacing) =
        compact ? (CardItemsCompactSize, CardItemsCompactSpacing) : (withButtons ? CardItemsWithButtonsSize : CardItemsNormalSize, spacing);

    static void Write(WzText label, string? text)
    {
        // Null hides the label and empties it, so no text of an earlier page remains.
        label.Object.Active = text != null;
        label.text = text ?? "";
    }
}
