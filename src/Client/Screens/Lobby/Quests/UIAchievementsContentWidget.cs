using Vantorel.Engine;

namespace Vorrak;

/// <summary>The list of quests and Medals, in the window of achievements.</summary>
public sealed class UIAchievementsContentWidget : UIClaimList
{
    /// <summary>The player claims what a row pays.</summary>
    public readonly UIAction<UIArenaAchievementWidget> ClaimEvent = new();

    /// <summary>The player wants to be led to where that quest is done.</summary>
    public readonly UIAction<int> OptionalEvent = new();

    public UIPane Pane = null!;
    public UIScrollList AchievementsScroll = null!;
    public SceneObject? scrollLocker;

    protected override UIScrollList List => AchievementsScroll;
    protected override SceneObject? Blocker => scrollLocker;

    public void UpdateAchievementsScroll(IReadOnlyCollection<QuestDetails> quests) => Pane.ShowRows(AchievementsScroll, quests);

    /// <summary>Lets the stars of a Medal light up that are new. Calls back in any case.</summary>
    public void AnimateStars(QuestDetails quest, Action complete)
    {
        if (RowOf(quest) is { } row)
            row.AnimateStars(complete);
        else
            complete();
    }

    public void RefreshWidget(QuestDetails quest) => RowOf(quest)?.RefreshBase(quest);

    public UIArenaAchievementWidget? RowOf(QuestDetails quest) => AchievementsScroll.GetWidgetAccordingData(quest) as UIArenaAchievementWidget;

    /// <summary>A press while something is celebrated: it hurries that, unless it is meant for another reward.</summary>
    public void ClaimOrHurry(PointerEvent? press)
    {
        if (press != null && AchievementsScroll.GetAllScrollWidgets().OfType<UIArenaAchievementWidget>().FirstOrDefault(IsMeant) is { } row)
            row.ClaimButton.OnPointerClick(press);
        else
            ChangeAnimationsSpeed();

        bool IsMeant(UIArenaAchievementWidget row) =>
            row.ClaimButton is { Works: true, interactable: true } claim && claim.rectTransform.Contains(press.Position, press.PressCamera);
    }

    protected override void OnCreated()
    {
        Subscribe(UIArenaAchievementWidget.OnClameButtonClickedEvent, row =>
        {
            ResoreAnimationSpeed();
            InvokeUIAction(ClaimEvent, row);
        });
        Subscribe(UIArenaAchievementWidget.OnOptionalButtonClickedEvent, row => InvokeUIAction(OptionalEvent, row.Data!.Id));
    }
}
