using Vantorel.Engine;

namespace Vorrak;

/// <summary>The list of Feats, in the window of achievements.</summary>
public sealed class UIBattleAchievementsContentWidget : UIClaimList
{
    /// <summary>The player claims what a step pays.</summary>
    public readonly UIAction<GoalData> ClaimEvent = new();

    /// <summary>The player wants to know the card that does the Feat, or whom it has to beat.</summary>
    public readonly UIAction<UIBattleAchievementWidget> CardInfoEvent = new();
    public readonly UIAction<UIBattleAchievementWidget> TargetCardInfoEvent = new();

    public UIPane Pane = null!;
    public UIScrollList scroll = null!;
    public SceneObject? locker;

    protected override UIScrollList List => scroll;
    protected override SceneObject? Blocker => locker;

    public void UpdateScroll(IReadOnlyCollection<BattleAchievementData> feats) => Pane.ShowRows(scroll, feats);

    /// <summary>The row that shows it now. Another one may a moment later.</summary>
    public UIBattleAchievementWidget? GetWidget(BattleAchievementData feat) => scroll.GetWidgetAccordingData(feat) as UIBattleAchievementWidget;

    /// <summary>The row of that actor's Feat.</summary>
    public UIBattleAchievementWidget? RowOf(int actor) => scroll.GetAllScrollWidgets().OfType<UIBattleAchievementWidget>()
        .FirstOrDefault(row => row.Data is { IsSeparator: false } feat && feat.Achievement.ActorCode == actor);

    protected override void OnCreated()
    {
        Subscribe(UIBattleAchievementWidget.OnClaimEvent, goal =>
        {
            ResoreAnimationSpeed();
            InvokeUIAction(ClaimEvent, goal);
        });
        PassOn(UIBattleAchievementWidget.OnIconClickedEvent, CardInfoEvent);
        PassOn(UIBattleAchievementWidget.OnTargetIconClickedEvent, TargetCardInfoEvent);
    }
}
