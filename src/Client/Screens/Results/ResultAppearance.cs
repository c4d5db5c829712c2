/*
 * Plays a battle's result as a chain of callbacks: Begin leads to the plates, then the stars, the
 * winner and the end with buttons and rewards. Each stage hands its successor to an animation
 * step, so a step that doesn't call back stops everything after it, including completed. Data is
 * read from the form when a stage runs, not when Begin is called.
 */
using Outcome = Vorrak.UIFormVorrakBattleResult.BattleResult;

namespace Vorrak;

/// <summary>The order in which the parts of a battle's result come. A click hurries them until the next great moment.</summary>
sealed class ResultAppearance(UIFormVorrakBattleResult form)
{
    const float SHOW_MATCH_OVER_DELAY = 0.001f;
    const float SHOW_SHADOW_DELAY = 1;
    const float SHOW_OUR_PLATE_DELAY = 0.01f;
    const float SHOW_ENEMY_PLATE_DELAY = 0.12f;
    const float PLAY_STARS_DELAY = 0.01f;
    const float SHOW_RAYS_DELAY = 0.015f;
    const float SHOW_WIN_STATUS_DELAY = 0.015f;
    const float SHOW_REWARD_PLATE_DELAY = 0.1f;

    /// <summary>By the number of rewards that come before them.</summary>
    static readonly float[] BottomButtonsDelays = [0.01f, 0.7f, 0.8f, 0.9f];

    UIBattleEndAnimationController Steps => form.AnimationsController;
    Outcome Result => form.OurData.result;

    public void Begin(Action? completed)
    {
        if (Result != Outcome.None)
            form.InvokeUIAction(Result switch
            {
                Outcome.Won => form.SoundVictoryEvent,
                Outcome.Lost => form.SoundDefeatEvent,
                _ => form.SoundDrawEvent,
            });
        Steps.ShowMatchOver(null, SHOW_MATCH_OVER_DELAY);
        Steps.ShowShadow(Then(() => ShowPlates(completed)), SHOW_SHADOW_DELAY);
    }

    void ShowPlates(Action? completed)
    {
        // Our plate runs beside the chain and only starts the fame counters; the stars don't wait
        // for it.
        if (!form.OurData.DontShowName)
            Steps.ShowOurPlate(Then(form.RefreshFameCounters), SHOW_OUR_PLATE_DELAY);
        // The enemy's plate leads on to the stars, so when it is hidden they must be started
        // directly.
        if (!form.EnemyData.DontShowName)
            Steps.ShowEnemyPlate(Then(() => ShowStars(completed)), SHOW_ENEMY_PLATE_DELAY);
        else
            ShowStars(completed);
    }

    void ShowStars(Action? completed)
    {
        form.InvokeUIAction(form.PlatesShownEvent);
        SlowDown();
        form.StarsGroup.Active = true;
        form.Evening.Prepare();
        // SlowDown is passed on to be called for each star, which brings a hurried show back to
        // speed 1.
        form.StarsController.Play(form.EnemyData.StarsEarned, form.OurData.StarsEarned, Then(() => ShowWinner(completed)), PLAY_STARS_DELAY, SlowDown);
    }

    void ShowWinner(Action? completed)
    {
        // Anything but our victory takes the enemy's data, a draw included; negative stars there
        // mean no rays.
        var winner = Result == Outcome.Won ? form.OurData : form.EnemyData;
        if (winner.StarsEarned >= 0)
            Steps.ShowRays(Result, null, SHOW_RAYS_DELAY);
        Steps.ShowBattleResultText(null, 0);
        form.Evening.Show(Result);
        // With negative stars of ours the win status is left out, and the end follows at once.
        if (form.OurData.StarsEarned < 0)
            ShowEnd(completed);
        else
            Steps.ShowWinStatus(Result, Then(() => ShowEnd(completed)), SHOW_WIN_STATUS_DELAY);
    }

    void ShowEnd(Action? completed)
    {
        // The delay grows with the rewards and stays at the last entry: none gives 0.01, two give
        // 0.8, five give 0.9.
        Steps.ShowBottomButtons(Then(() =>
        {
            form.ControlBottomButtonsGroupActivity(true);
            completed?.Invoke();
        }), BottomButtonsDelays[Math.Min(form.RewardsCount, BottomButtonsDelays.Length - 1)]);
        if (form.RewardsCount > 0)
            Steps.ShowRewardPlate(Then(() => form.InvokeUIAction(form.StartAppearanceAnimationEvent)), SHOW_REWARD_PLATE_DELAY);
    }

    void SlowDown() => form.ChangeILocalSpeedChangableItemsSpeed(1);

    // A form that has gone meanwhile shows nothing more.
    Action Then(Action next) => () =>
    {
        // Checked when the callback runs, because the form can be destroyed while a step is still
        // playing.
        if (UIExtentions.IsAlive(form))
            next();
    };
}
