namespace Vorrak;

/// <summary>The screen of quests, Medals and Feats. What is done is celebrated there, one after the other, and claimed.</summary>
public sealed class AchievementsTool : ToolBase
{
    const int ACHIEVEMENTS_TAB_INDEX = 0, BATTLE_ACHIEVEMENTS_TAB_INDEX = 1;
    internal const string UnclaimedCounterStyleName = "UnclaimedAchCounter", AvailableCounterStyleName = "AvailableAchCounter";

    /// <summary>The tab that the player has opened last.</summary>
    static readonly Remembered<int> openTab = new(ACHIEVEMENTS_TAB_INDEX);

    readonly FontStyleHolder? counterStyles = ArenaResourcesManager.get.Load<FontStyleHolder>("Font Style Holder");
    QuestRewards? quests;
    FeatRewards? feats;

    public AchievementsTool(MapView? view) : base(view) => HasWindow<UIAchievementsContentWidget>((questList, window) =>
    {
        if (window.Contents.Get<UIBattleAchievementsContentWidget>() is not { } featList)
            return;
        quests = new(this, questList);
        feats = new(this, featList);
        Subscribe(window.TabButtonClickedEvent, tab => Open(window, openTab.Value = tab));
        Subscribe(questList.LocalAnimationsSpeedChangedEvent, SetSpeed);
        Subscribe(featList.LocalAnimationsSpeedChangedEvent, SetSpeed);
        Subscribe(window.FormOpenedEvent, () =>
        {
            IsOpen = true;
            Open(window, openTab.Value);
        });
        Open(window, openTab.Value);
    });

    /// <summary>The window stands still: there may be something to celebrate now.</summary>
    internal bool IsOpen { get; private set; }

    /// <summary>Claims run to their end, but nothing new begins.</summary>
    internal bool IsClosing => IsDestroying;

    public override void Initialize()
    {
        if (View is { } view)
            Subscribe(view.StatsChanged, OnStatsChanged);
        Subscribe(QuestsHelper.get.QuestFinishedEvent, OnQuestsChanged);
        var quests = RulesContext.Client.Processor.Quests;
        Subscribe(() => quests.QuestStartedCallback += OnQuestStarted, () => quests.QuestStartedCallback -= OnQuestStarted);
    }

    protected override void End() => View?.ResourcesTool?.SetCustomAnimationSpeed(1);

    /// <summary>Tells on the tabs what can be claimed; on that of the Feats, if nothing can, how many the present deck may do.</summary>
    internal void UpdateAchievementsCounters() => GetUIForm<UIFormUniversal>(window =>
    {
        var unclaimed = SharedBattleAchievements.GetUnclaimedAchievementsCount;
        Show(ACHIEVEMENTS_TAB_INDEX, QuestsHelper.get.GetUnclaimedAchievementsCount, UnclaimedCounterStyleName);
        if (unclaimed > 0)
            Show(BATTLE_ACHIEVEMENTS_TAB_INDEX, unclaimed, UnclaimedCounterStyleName);
        else
            Show(BATTLE_ACHIEVEMENTS_TAB_INDEX, SharedBattleAchievements.GetAvailableAchievementsForActiveDeck(), AvailableCounterStyleName);

        void Show(int index, int count, string style)
        {
            if (window.Data?.GetTabButtonSetupByIndex(index) is not { } tab)
                return;
            (tab.RightTopCounterValue, tab.RightTopCounterValueStyle) = ($"{count}", counterStyles?.GetStyle(style));
            window.SetupTabButton(tab, index);
        }
    });

    void Open(UIFormUniversal window, int tab)
    {
        window.TabIndex = tab;
        if (tab == ACHIEVEMENTS_TAB_INDEX)
        {
            window.Contents.Switch<UIAchievementsContentWidget>();
            quests!.UpdateAchievements();
        }
        else
        {
            window.Contents.Switch<UIBattleAchievementsContentWidget>();
            feats!.UpdateBattleAchievements();
        }
        UpdateAchievementsCounters();
    }

    void OnQuestStarted(int quest) => OnQuestsChanged();

    void OnQuestsChanged()
    {
        if (openTab.Value == ACHIEVEMENTS_TAB_INDEX)
            quests?.UpdateAchievements();
        UpdateAchievementsCounters();
    }

    // What the player does in a screen in front of this one, such as raising a card, can earn something here.
    void OnStatsChanged()
    {
        if (ChildTool != null)
            OnQuestsChanged();
    }

    void SetSpeed(UIEventArgs speed) => View?.ResourcesTool?.SetCustomAnimationSpeed(UIBase.UIAction<float>.ValueIn(speed));
}
