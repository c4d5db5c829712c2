using System.Numerics;
using Vantorel.Engine;

namespace Vorrak;

/// <summary>
/// Shows on a card's page that the card has been raised: Miles fly off, the flame leaps, the copies are used up, the numbers count to what they are now, and
/// then comes what the next level would add.
/// </summary>
sealed class CardRaising(UIFormCardInfo page)
{
    // In seconds
    const float AfterLevel = 0.3f, AfterBar = 0.15f, BetweenRows = 0.3f, AfterRows = 0.5f, BetweenAdditions = 0.3f, BeforeEnd = 0.5f;

    readonly Subscriptions miles = new(), copies = new();
    Job? job;

    public float Speed { get; set; } = 1;

    /// <param name="before">The card at the level that it has left.</param>
    public void Begin(CardConfig before)
    {
        Stop();
        page.ChangeILocalSpeedChangableItemsSpeed(1);
        UIFormCardInfo.UpgradeAnimationIsPlaying = true;
        page.InvokeUIAction(page.NeedToStartExpAnimationEvent, before.UpgradeExp);
        job = Job.make(Steps(before, page.Card!));
    }

    public void Hurry()
    {
        if (JobHelper.is_running(job) && Speed != GlobalConstants.UI_ANIMATIONS_BOOST_SPEED)
            page.ChangeILocalSpeedChangableItemsSpeed(GlobalConstants.UI_ANIMATIONS_BOOST_SPEED);
    }

    /// <summary>Leaves everything where it has got to. Whoever stops it shows the rest.</summary>
    public void Stop() => JobHelper.kill_job(job);

    IEnumerator<Wait?> Steps(CardConfig before, CardConfig now)
    {
        try
        {
            yield return Wait.For(Show(before, now));
        }
        finally
        {
            Release();
        }
        page.ShowRest();
        page.InvokeUIAction(page.UpgradeAnimationCompletedEvent);
    }

    IEnumerator<Wait?> Show(CardConfig before, CardConfig now)
    {
        var held = PlayerCards.Instance.GetCardsCountFromOurWorld(now.CardCode);
        var canGoOn = page.CanUpgradeCard();
        page.UpgradeButon.interactable = false;
        page.UpgradeButon.SetGrayScale(true);
        page.Progress.Sprite!.Color = Vector4.One;
        yield return null;

        page.InvokeUIAction(page.BeforeValuesAddAnimationStartedEvent);
        page.UpgradeExpCounter.EnableSmooth = true;
        miles.Add(page.UpgradeExpCounter.Finished, GoOnWithMiles);
        page.UpgradeExpCounter.CounterValue = 0;
        page.LevelCounter.text = StringUtils.TextForm(now.VisualCardLevel(RulesContext.Client.Application.IsLevelByRarityOn));
        page.LevelAnimationController.Play();
        page.LevelUpEffect.Active = true;
        yield return Pause(AfterLevel);

        // The copies that it took run out of the bar at its far end; those that are left come in from the near one.
        MoveBar(0, Math.Max(held, before.UpgradeMaterialCount), FillSide.Right, before.UpgradeMaterialCount);
        yield return Pause(AfterBar);

        var counting = 0;
        var counted = new List<UICardProperty>();
        foreach (var row in page.GetSortedByColumnsProperties())
        {
            if (!row.CountTo(row.Data!.GetValue(now, page.Actor, alone: !canGoOn), () => counting--))
                continue;
            counting++;
            counted.Add(row);
            yield return Pause(BetweenRows);
        }
        yield return Wait.While(() => counting > 0);
        yield return Pause(AfterRows);

        if (now.LevelMaxed)
            page.ShowRest();
        else
            MoveBar(held, Math.Max(held, now.UpgradeMaterialCount), FillSide.Left, now.UpgradeMaterialCount);
        page.ProgressCounterAnimationController.Play();
        yield return Pause(BetweenAdditions);
        foreach (var row in canGoOn ? counted : [])
        {
            row.ShowAddition();
            yield return Pause(BetweenAdditions);
        }

        // Rows that had nothing to count may still gain by the next level.
        foreach (var row in page.GetSortedByColumnsProperties())
            row.ShowValue(row.Data!.GetValue(now, page.Actor, alone: !canGoOn));
        // The page may close right after, while the bar still fills.
        yield return Pause(BeforeEnd);
    }

    // They have run out. What the next level would bring takes their place, if it is to be had.
    void GoOnWithMiles()
    {
        miles.Dispose();
        if (page.CanUpgradeCard())
            page.UpgradeExpCounter.CounterValue = page.Card!.UpgradeExp;
        else
            page.UpgradeExpGroup.Active = false;
    }

    void MoveBar(int value, int max, FillSide from, int needed)
    {
        var bar = page.Progress;
        bar.Sprite!.FillFrom = from;
        bar.GenerateIntValueChangedOnSmoothEvent = true;
        copies.Dispose();
        copies.Add(bar.IntValueChangedOnSmoothCallback, held => page.ShowProgress(held.Value, needed, isTopLevel: false));
        bar.EnableSmooth = true;
        bar.SetValue(value, 0, max);
    }

    Wait Pause(float seconds)
    {
        var left = seconds;
        return Wait.While(() => (left -= Clock.UnscaledDelta * Speed) > 0);
    }

    void Release()
    {
        UIFormCardInfo.UpgradeAnimationIsPlaying = false;
        page.Progress.StopSmoothUpdate();
        copies.Dispose();
        page.Progress.Sprite?.FillFrom = FillSide.Left;
        miles.Dispose();
        page.UpgradeExpCounter.StopSmoothUpdate();
        page.LevelUpEffect.Active = false;
        foreach (var row in page.Properties)
            row.StopJobs();
        page.ChangeILocalSpeedChangableItemsSpeed(1);
    }
}
