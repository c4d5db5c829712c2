using Vantorel.Engine;

namespace Vantorel;

/// <summary>A row of the lessons: what one teaches, with which cards, and what it pays; or a line between them.</summary>
public sealed class UILessonWidget : UIScrollItem<LessonData>
{
    public WzText LessonNameText = null!, LessonDescriptionText = null!, RewardText = null!, SeparatorText = null!;
    public UISelectableItem StartButton = null!, ClaimButton = null!, RestartButton = null!;

    /// <summary>On which island a lesson waits that the player is not far enough for.</summary>
    public WzText WaitsText = null!;
    public SceneObject Waits = null!;

    /// <summary>One of them is shown: Marigold's picture, a line of text, or the lesson.</summary>
    public SceneObject Banner = null!, Separator = null!, Root = null!;

    public List<UICardPicture> Cards = [];

    public static readonly UIAction<UILessonWidget> StartEvent = new(), ClaimEvent = new(), RestartEvent = new();
    public static readonly UIAction<int> CardClickEvent = new();

    // Called by the buttons

    public void OnStartCLick() => InvokeUIAction(StartEvent, this);

    public void OnClaimEvent() => InvokeUIAction(ClaimEvent, this);

    public void OnRestartEvent() => InvokeUIAction(RestartEvent, this);

    public void OnCardClick(int card_index) => InvokeUIAction(CardClickEvent, Data!.ActorCodes[card_index]);

    protected override void Show(LessonData data)
    {
        (Banner.Active, Separator.Active, Root.Active) = (data.Banner, data.Separator, data.IsLesson);
        SeparatorText.text = data.SeparatorText;
        if (!data.IsLesson)
            return;
        LessonNameText.text = L10N.GetLocalizedOrInputValue($"lesson_name_{data.LessonCode}");
        LessonDescriptionText.text = L10N.GetLocalizedOrInputValue($"lesson_desc_{data.LessonCode}");
        Waits.Active = !data.Available;
        WaitsText.text = data.WhereItWaits;
        StartButton.SetActive(data.State == LessonData.START_STATE);
        StartButton.SetGrayScale(!data.Available);
        StartButton.Object.Get<BeginsHere>()!.Enabled = data.Available;
        ClaimButton.SetActive(data.State == LessonData.CLAIM_STATE);
        RestartButton.SetActive(data.State == LessonData.RESTART_STATE);
        var reward = new CostValueType(data.RewardValue, data.ResourceType).GetCostTag(RulesContext.Client, grayscale: false, doNotCheckResource: true);
        RewardText.text = $"+{reward}";
        RewardText.Object.Active = data.State != LessonData.RESTART_STATE;
        // As many as there is room for
        for (var i = 0; i < Cards.Count; i++)
        {
            Cards[i].Object.Active = i < data.ActorCodes.Count;
            if (i < data.ActorCodes.Count)
                Cards[i].Show(data.ActorCodes[i], cost: false);
        }
    }
}
