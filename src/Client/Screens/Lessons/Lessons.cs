/*
 * Builds the rows of the lesson list once, in the constructor, and then answers what the player
 * does with them. Setup ties the list's events to the handlers here and hands the rows over.
 * Starting a lesson leaves the screen for a battle, while claiming one pays it and brings its row
 * up to date in place. The row objects are shared with the list, so a state changed here also
 * decides what Next finds and where the list scrolls.
 */
using Vantorel.Engine;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vantorel;

/// <summary>The lessons beside the channels: which there are, how one begins, and what it pays.</summary>
sealed class Lessons
{
    readonly TVTool screen;
    readonly Action leave;
    readonly List<LessonData> rows;
    readonly LessonData? headline;

    /// <param name="leave">Closes the screen at once, for a battle.</param>
    public Lessons(TVTool screen, Action leave)
    {
        (this.screen, this.leave) = (screen, leave);
        // True sorts before false when descending, so the lessons open now stand in front.
        // TakeWhile and SkipWhile below need that to cut the list cleanly in two.
        var all = AcademyHelper.GetLessons().OrderByDescending(lesson => lesson.Available).ThenBy(lesson => lesson.SortId).ThenBy(lesson => lesson.LessonCode);
        var (now, later) = (all.TakeWhile(lesson => lesson.Available).ToList(), all.SkipWhile(lesson => lesson.Available).ToList());
        // Counted from the lessons and not from the rows, which hold the banner even when there
        // are no lessons.
        Exist = now.Count + later.Count > 0;
        rows = [new() { Banner = true }];
        if (now.Count > 0)
            rows.AddRange([headline = new() { Separator = true }, .. now]);
        if (later.Count > 0)
        {
            var text = L10N.Format(GlobalConstants.FormTVConstants.NotAvailableLessons, [later.Count]);
            rows.AddRange([new() { Separator = true, SeparatorText = text }, .. later]);
        }
        CountThem();
    }

    public bool Exist { get; }

    /// <summary>The first one that the player can win or be paid for now; none when all is done.</summary>
    public LessonData? Next => rows.Find(static row => row is { IsLesson: true, Available: true, State: LessonData.START_STATE or LessonData.CLAIM_STATE });

    public void Setup(UILessonsContentWidget list)
    {
        // Subscribed before Refresh, so that nothing the list reports while it fills is missed.
        screen.Subscribe(list.StartLessonEvent, Start);
        screen.Subscribe(list.RestartEvent, Start);
        screen.Subscribe(list.ClaimEvent, row => Claim(list, row));
        screen.Subscribe(list.CardClickEvent, ShowCard);
        screen.Subscribe(list.LessonsLoadedEvent, () => ScrollToNext(list, smooth: false));
        screen.Subscribe(list.ScrollToCompletedEvent, () => screen.CheckTutorialBuilderTool());
        list.Refresh(rows);
    }

    /// <summary>The button that a new player is led to; none when there is nothing to press.</summary>
    public (SceneObject Button, string Name)? ButtonOfNext(UILessonsContentWidget list)
    {
        // The next lesson may have no widget in the list to point at; then there is no button
        // either.
        if (Next is not { } next || list.Scroll.GetWidgetAccordingData(next) is not UILessonWidget row)
            return null;
        return row.StartButton.Works ? (row.StartButton.Object, $"Start Button. Lesson {next.LessonCode}")
            : row.ClaimButton.Works ? (row.ClaimButton.Object, $"Claim Button. Lesson {next.LessonCode}")
            : null;
    }

    void CountThem()
    {
        // Lessons of later arenas are left out. Three open ones in states 0, 1 and 2 give the
        // numbers 1 and 3.
        var now = rows.FindAll(static row => row is { IsLesson: true, Available: true });
        headline?.SeparatorText = L10N.Format(GlobalConstants.FormTVConstants.AvailableLessons,
            [now.Count(static lesson => lesson.State == LessonData.START_STATE), now.Count]);
    }

    void ScrollToNext(UILessonsContentWidget list, bool smooth)
    {
        // With nothing to scroll to, no scroll will report its end, so the tutorial is checked
        // here at once.
        if (Next is not { } next || list.Scroll.GetWidgetAccordingData(next) is { } row && list.Scroll.ChildRectFullVisible(row.rectTransform))
            screen.CheckTutorialBuilderTool();
        else
            list.Scroll.ScrollTo(rows.IndexOf(next), smooth);
    }

    void Start(UILessonWidget row)
    {
        var lesson = row.Data!;
        // Asks the model at the moment of the press: a lesson with MinArena 3 is refused in arena
        // 2 and starts in arena 3.
        if (LibModel.Instance.OurCurrentArena < lesson.MinArena)
        {
            screen.ShowMessage(lesson.WhereItWaits, MessageDetailsType.Critical);
            return;
        }
        // Whoever comes home comes back to the list.
        if (screen.View is { } view)
            SavedTools.Save(view);
        App.get.Enter(new() { IsOffline = true, Lesson = lesson.LessonCode });
        leave();
    }

    void Claim(UILessonsContentWidget list, UILessonWidget row)
    {
        var lesson = row.Data!;
        // The bar shows the Glints when they have flown there.
        using (BarHold.Now())
        {
            var isPaid = screen.ExecuteAction(new VorrakClaimLessonReward(RulesContext.Client, lesson.LessonCode), showMessage: true);
            // Runs whether or not the claim succeeded; a failed one then leaves the row as it was.
            LibProcessor.Instance.ProcessRequests(true);
            if (!isPaid)
                return;
        }
        list.Hold(true);
        if (screen.View?.ResourcesTool is { } bar)
            bar.AnimateReward(RewardType.redmin, row.RewardText.rectTransform.MiddleOnScreen(), lesson.RewardValue, Arrived);
        else
            Arrived();

        void Arrived()
        {
            // The reward may land after the list is gone.
            if (!list.Alive())
                return;
            // The row keeps the state read when the list was built. Left at CLAIM_STATE, it could
            // be found by Next again.
            lesson.State = LessonData.RESTART_STATE;
            CountThem();
            screen.ShowLessonsCount();
            list.Refresh(rows);
            list.Hold(false);
            ScrollToNext(list, smooth: true);
        }
    }

    void ShowCard(int code)
    {
        if (RulesContext.Client.Cards.GetCardItem(code, 1) is { } card && !InfoAboutArenaTool.IsStillFarAway(card))
            screen.Open(new CardInfoTool(screen.View, code, 1, dontShowProgress: true));
    }
}
