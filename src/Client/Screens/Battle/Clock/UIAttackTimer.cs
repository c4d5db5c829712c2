/*
 * Writes the time left and a title that fits the phase of the battle. Callers pass the state to
 * ShowTime as often as they like; style and title are set on each call, the digits only when the
 * whole second changes.
 */
using Vantorel.Engine;
using Units = Vantorel.GlobalConstants.FormUtilityConstants;

namespace Vantorel;

/// <summary>The clock of a battle, with a word about what it counts to.</summary>
public sealed class UIAttackTimer : Component
{
    const int SecondsOfMinute = 60;

    public WzText CounterTimer = null!;
    public WzText Title = null!;
    public WzFontStyle NormalTimerStyle = null!;

    /// <summary>In overtime.</summary>
    public WzFontStyle RetreatTimerStyle = null!;

    /// <summary>
    /// No second shown yet; -1 lets a first time of 0 be written too.
    /// </summary>
    int shownSeconds = -1;

    /// <param name="timeLeft">In seconds.</param>
    public void ShowTime(float timeLeft, bool battleStarted, bool retreat)
    {
        CounterTimer.WzFontStyle = retreat ? RetreatTimerStyle : NormalTimerStyle;
        GetTitles(out var start, out var ends, out var retreatEnds);
        Title.text = !battleStarted ? start : retreat ? retreatEnds : ends;
        // The cast drops the fraction: 125.9 becomes 125, shown as 2 minutes and 5 seconds.
        var seconds = (int)timeLeft;
        if (shownSeconds == seconds)
            return;
        shownSeconds = seconds;
        CounterTimer.text = $"{seconds / SecondsOfMinute}{Units.m} {seconds % SecondsOfMinute}{Units.s}";
    }

    public static void GetTitles(out string titleStart, out string titleEnds, out string titleRetreatEnds)
    {
        // A streamed defence runs in replay mode too, but keeps the titles of a live battle.
        var isReplay = App.get.VorrakMapView.OrNull() is { ReplayMode: true } && !LibModel.Instance.Session.IsStreamingDefence;
        titleStart = isReplay ? GlobalConstants.FormAttackTimerConstants.ReplayStartInText : GlobalConstants.FormAttackTimerConstants.BattleStartInText;
        titleEnds = isReplay ? GlobalConstants.FormAttackTimerConstants.ReplayEndInText : GlobalConstants.FormAttackTimerConstants.BattleEndInText;
        titleRetreatEnds = GlobalConstants.FormAttackTimerConstants.RetreatEndInText;
    }
}
