/*
 * Shows one QuestDetails as a row, either as the count of all stars or as a single quest or Medal.
 * Show picks one of two groups and fills it from the data, ending for a quest with the stars at
 * rest. New stars are left dark there, and AnimateStars lights them one by one in a job that calls
 * back at its end. Presses on the buttons are only passed on through static events, so claiming
 * and leading the player happen elsewhere.
 */
using Vantorel.Engine;
using static Vantorel.GlobalConstants.AchievementConstants;
using RewardType = Vantorel.UIRewardItem.RewardType;

namespace Vorrak;

/// <summary>A quest or a Medal in its list: what is asked, how far it is, what it pays. The first row counts the stars of all Medals.</summary>
public sealed class UIArenaAchievementWidget : UIClaimRow<QuestDetails>, ILocalAnimationSpeedChangable, IRewardSource
{
    const string Miles = "exp";

    public WzText QuestNameText = null!, DescriptionText = null!, AchievementCompletedText = null!, RefreshInText = null!;
    public WzText CounterText = null!, ProgressCounter = null!, ExpCounter = null!, CoinsText = null!, RewardText = null!;
    public SceneObject TotalAchievementsGroup = null!, AchievementContentGroup = null!, ProgressGroup = null!, ExpGroup = null!, CoinsGroup = null!;
    public UISelectableItem ClaimButton = null!, OptionalButton = null!;
    public Image Picture = null!, progress = null!, TotalProgress = null!;

    /// <summary>A star for each step of the Medal: still dark, earned, and earned together with all others.</summary>
    public List<SceneObject> inactive_stars = [], dark_stars = [], light_stars = [];

    /// <summary>Over them, those that light up.</summary>
    public List<UIAchievementStar> anim_dark_stars = [], anim_light_stars = [];

    public Animator animator = null!;

    /// <summary>All that can be seen of the row.</summary>
    public SceneObject root = null!;

    /// <summary>
    /// The job that lights stars; it is killed before another begins and when the row is destroyed,
    /// as it switches stars of this row.
    /// </summary>
    Job? lighting;

    /// <summary>
    /// Static, so one subscription hears the buttons of all rows; the argument tells which row was
    /// pressed.
    /// </summary>
    public static readonly UIAction<UIArenaAchievementWidget> OnClameButtonClickedEvent = new();
    public static readonly UIAction<UIArenaAchievementWidget> OnOptionalButtonClickedEvent = new();

    // Called by the buttons

    public void OnClaim() => InvokeUIAction(OnClameButtonClickedEvent, this);

    public void OnOptional() => InvokeUIAction(OnOptionalButtonClickedEvent, this);

    public void EnableClaimButton() => ClaimButton.SetUsable(true);

    public void DisableClaimButton() => ClaimButton.SetUsable(false);

    /// <summary>Lets the stars light up that have been earned since the player looked last.</summary>
    public void AnimateStars(Action complete)
    {
        JobHelper.kill_job(lighting);
        // With no data, or stars already seen, there is nothing to light, but the caller still
        // waits for its call.
        if (Data is not { Seen: false } medal)
        {
            complete();
            return;
        }
        lighting = Job.make(Light(medal, complete));
    }

    public void ChangeSpeed(float speed) => animator.Speed = speed;

    /// <summary>
    /// The amount of one kind of reward, 0 if the quest doesn't pay it, and the place where the row
    /// shows it. Needs Data to be set.
    /// </summary>
    public (int Count, UIRect From) RewardOf(RewardType kind)
    {
        var (name, from) = kind switch
        {
            RewardType.exp => (Miles, ExpCounter.Object),
            RewardType.coins => ($"{ResourceType.coins}", CoinsText.Object),
            RewardType.minerals => ($"{ResourceType.minerals}", ClaimButton.Object),
            _ => ($"{ResourceType.redmin}", ClaimButton.Object),
        };
        return (Data!.reward.GetValueOrDefault(name), from.Get<UIRect>()!);
    }

    protected override Animator Mover => animator;

    protected override void Show(QuestDetails quest)
    {
        // It leaves over its neighbours.
        if (quest.hiding)
            Object.SiblingIndex = int.MaxValue;
        ShowAtRest();
        IsOwn = quest.isAchievementsCompleteInfo;
        TotalAchievementsGroup.Active = quest.isAchievementsCompleteInfo;
        AchievementContentGroup.Active = !quest.isAchievementsCompleteInfo;
        if (quest.isAchievementsCompleteInfo)
            ShowTotal(quest);
        else
            ShowQuest(quest);
    }

    protected override void OnDestroyed() => JobHelper.kill_job(lighting);

    /// <summary>
    /// Switches the first stars on and the rest off: a count of 2 among 3 gives on, on, off. A
    /// count beyond the list just lights all.
    /// </summary>
    static void ShowFirst(List<SceneObject> stars, int count)
    {
        for (var i = 0; i < stars.Count; i++)
            stars[i].Active = i < count;
    }

    void ShowTotal(QuestDetails all)
    {
        CounterText.text = $"{all.CurrentTotalAchievementsStars}/{all.TotalAchievementsStars}";
        // The cast comes before the division, which would otherwise drop the fraction: 7 of 28
        // fills 0.25. No stars at all gives an empty bar.
        TotalProgress.FillAmount = all.TotalAchievementsStars > 0 ? (float)all.CurrentTotalAchievementsStars / all.TotalAchievementsStars : 0;
    }

    void ShowQuest(QuestDetails quest)
    {
        var isFinished = quest.Status == QuestStatus.Finished;
        var isWaiting = quest.countdown && LibModel.Instance.Ours.Quest(quest.Id).IsWaiting;
        // Binds as waiting, or finished and rewarded; a finished quest that is still unpaid is not
        // done and keeps showing what it pays.
        var isDone = isWaiting || isFinished && quest.Rewarded;

        (QuestNameText.text, DescriptionText.text, OptionalButton.Text) = (quest.Name, quest.Description, quest.button_name);
        FormUtility.SetImageFromAtlas(Picture, quest.icon);
        DescriptionText.Object.Active = quest.Description != "";
        OptionalButton.SetActive(quest.optional_step && !isFinished);

        ProgressGroup.Active = quest.has_progress && !isWaiting;
        ProgressCounter.text = $"{L10N.ToDigitNumber(quest.value_progress)}/{L10N.ToDigitNumber(quest.value_target)}";
        // Progress below 1 skips the division, so a target of 0 with no progress gives 0 and not
        // NaN.
        progress.FillAmount = quest.value_progress >= 1 ? (float)quest.value_progress / quest.value_target : 0;

        // It pays either of them, never both.
        var paid = quest.reward.ContainsKey($"{ResourceType.redmin}") ? ResourceType.redmin : ResourceType.minerals;
        // Text and button get the same words, but the text shows only until the quest is finished.
        // Without either resource both are empty, which also hides the text.
        RewardText.text = ClaimButton.Text = quest.reward.TryGetValue($"{paid}", out var amount)
            ? L10N.Format(RewardCounter, [L10N.ToDigitNumber(amount), $"{paid}"])
            : "";
        RewardText.Object.Active = !isFinished && !isWaiting && RewardText.text != "";
        ClaimButton.SetActive(quest.IsUnclaimed);
        // Undoes an earlier DisableClaimButton, as that state would otherwise stay with the row.
        EnableClaimButton();
        ExpGroup.Active = !isDone && quest.reward.ContainsKey(Miles);
        ExpCounter.text = L10N.Format(Exp, [quest.reward.GetValueOrDefault(Miles)]);
        CoinsGroup.Active = !isDone && quest.reward.ContainsKey($"{ResourceType.coins}");
        CoinsText.text = $"{quest.reward.GetValueOrDefault($"{ResourceType.coins}")} <sprite name={ResourceType.coins}>";

        AchievementCompletedText.Object.Active = isDone;
        var endsAt = quest.EndsAt;
        RefreshInText.Object.Active = isWaiting || endsAt > 0;
        // Waiting goes before an end time; a negative time is shown as 0.
        if (isWaiting)
            RefreshInText.text = L10N.Format(RefreshIn, [Math.Max(0, LibModel.Instance.Ours.Quest(quest.Id).At)]);
        else if (endsAt > 0)
            RefreshInText.text = L10N.Format(EndsIn, [endsAt]);
        ActivateStars(quest);
    }

    void ActivateStars(QuestDetails medal)
    {
        // For PreviousStars 1, Stars 2 and MaxStars 3, a finished Medal neither seen nor rewarded
        // shows 1, leaving the second to Light. Once seen or rewarded it shows 2. Only when earned
        // reaches MaxStars do the light stars replace the dark ones.
        var earned = medal.Status == QuestStatus.Finished && (medal.Rewarded || medal.Seen) ? medal.Stars : medal.PreviousStars;
        var isComplete = earned == medal.MaxStars;
        ShowFirst(inactive_stars, medal.MaxStars);
        ShowFirst(dark_stars, isComplete ? 0 : earned);
        ShowFirst(light_stars, isComplete ? earned : 0);
    }

    IEnumerator<Wait?> Light(QuestDetails medal, Action complete)
    {
        yield return null;
        var stars = medal.Stars == medal.MaxStars ? anim_light_stars : anim_dark_stars;
        // Star numbers count from 1 and the list from 0, so going from 1 star to 2 animates only
        // index 1.
        for (var i = medal.PreviousStars; i < medal.Stars; i++)
        {
            var isLit = false;
            stars[i].Animate(() => isLit = true);
            // The star also calls back when it is disabled, so hiding it ends this wait too.
            while (!isLit)
                yield return null;
        }
        // The animated stars go out before the caller hears of it. Seen is not set here, so the
        // stars at rest change only when the row is shown again with new data.
        foreach (var star in stars)
            star.Object.Active = false;
        complete();
    }
}
