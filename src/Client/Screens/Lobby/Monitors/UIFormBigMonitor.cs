/*
 * Shows either the league or the harbour, and within a league runs an endless round of four
 * messages about the day. UpdateForm is the way in, also on enabling: it chooses the side,
 * refreshes the table, sets the day's pictures and starts Tell as a job. Tell goes from message to
 * message through Step, which uses Fade to bring the two lines in and out while the picture they
 * speak of grows and shrinks. The job is kept in ticker and has to be killed before another
 * starts, since both would write to the same texts.
 */
using System.Numerics;
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vorrak;

/// <summary>
/// The monitor on the right tells in turns what the day of the league brings, over the table of its squads. Without a league it shows the harbour.
/// </summary>
public sealed class UIFormBigMonitor : UIForm
{
    /// <summary>
    /// Seconds for which the lines stay fully visible. With an AnimationInterval of 1.5, a Step
    /// takes about 1.5 + 1 + 1.5 = 4 seconds and the round of four about 16.
    /// </summary>
    const float InfoUpdateInterval = 1;

    Job? ticker;

    public readonly UIAction LeagueClickEvent = new(), HarbourClickEvent = new();

    public SceneObject Content = null!, Harbour = null!;
    public LeagueTable TopLayout = null!;
    public WzText FirstLineText = null!, SecondLineText = null!, NotPlayedText = null!, TokenCounter = null!;
    public CanvasGroup FirstLineCanvasGroup = null!, SecondLineCanvasGroup = null!;
    public Image EventIcon = null!;
    public SceneObject CardOfTheDayLayout = null!, TokenLayout = null!;
    public Image CardOfTheDay = null!;

    /// <summary>What grows while the lines speak of it; the last stands for the time that is left, of which there is no picture.</summary>
    public UIRect DayOfTheDayTransform = null!, EventOfTheDayTransform = null!, TokenTransform = null!, FakeTransform = null!;

    /// <summary>Seconds in which the lines come or go.</summary>
    public float AnimationInterval = 1.5f;

    public Vector3 Zoom = new(1.1f);

    public void OnMonitorClick() => InvokeUIAction(LeagueClickEvent);

    public void OnHarbourClick() => InvokeUIAction(HarbourClickEvent);

    public void UpdateForm()
    {
        // Comes before the early return, so that no ticker runs on behind the harbour.
        JobHelper.kill_job(ticker);
        Content.Active = LeagueHelper.IsInLeague();
        Harbour.Active = !Content.Active;
        if (!Content.Active)
            return;
        TopLayout.Refresh();
        ShowDay();
        // Started last, because Tell may change what ShowDay has set: it greys the pictures and
        // replaces the token counter when there are no tokens.
        ticker = Job.make(Tell());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        UpdateForm();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        JobHelper.kill_job(ticker);
    }

    static int Tokens => LeagueHelper.GetCurrentTokens();

    static string EventCode => LeagueHelper.Now.TodaysEventCode is { Length: > 0 } code ? code : GameModeSettings.UsualMode;

    /// <summary>
    /// A code of 0 or less means no card today. The value is looked up at each read, so every round
    /// of Tell names the card of that moment.
    /// </summary>
    static CardConfig? Card => LeagueHelper.Now.TodaysCardCode is > 0 and var code ? RulesContext.Client.Cards.GetCardItem(code, 1) : null;

    void ShowDay()
    {
        var mode = GameModeSettings.GetGameModeConfigByFunction(RulesContext.Client.Config, EventCode);
        // The icon stays away unless the picture could be set from the atlas.
        EventIcon.Object.Active = FormUtility.SetImageFromAtlas(EventIcon, mode?.Get("icon", "") ?? "");
        CardOfTheDayLayout.Active = Card != null;
        if (Card is { } card)
            FormUtility.SetImageFromAtlas(CardOfTheDay, StringUtils.TextForm(card.CardCode));
        TokenCounter.text = StringUtils.TextForm(Tokens);
    }

    // Whoever came too late to play today sees what there is, and no tokens.
    IEnumerator<Wait?> Tell()
    {
        // Everything that depends on the restriction is set both ways, because an earlier run may
        // have left it in the other state.
        var isRestricted = LeagueHelper.Now.UserStatus == SyncData.LeagueResponse.UserState.Restricted;
        SetGray(isRestricted);
        TokenLayout.Active = !isRestricted;
        NotPlayedText.Object.Active = isRestricted;
        NotPlayedText.text = L10N.Format(Words.NotPlayedText, [LeagueHelper.Now.End]);
        FirstLineText.Object.Active = SecondLineText.Object.Active = !isRestricted;
        if (isRestricted)
            yield break;
        // Without tokens the first line stands alone over grey pictures. Its alpha is set to 1
        // because a killed Fade can have left it at any value.
        if (Tokens == 0)
        {
            SetGray(true);
            TokenCounter.text = "#R0##";
            (FirstLineText.text, FirstLineCanvasGroup.Alpha, SecondLineText.Object.Active) = (Words.NotEnoughTokens, 1, false);
            // The job rests here until there are tokens, then takes back the grey, the counter and
            // the hidden second line before the round begins.
            yield return Wait.While(static () => Tokens == 0);
            SetGray(false);
            TokenCounter.text = StringUtils.TextForm(Tokens);
            SecondLineText.Object.Active = true;
        }
        // The loop has no end of its own; UpdateForm and OnDisabled end it by killing the job.
        while (true)
        {
            yield return Wait.For(Step(Words.CardOfTheDayText, Card is { } card ? L10N.GetCardName($"{card.CardCode}", null) : "", DayOfTheDayTransform));
            yield return Wait.For(Step(Words.EventOfTheDayCaptionText, L10N.GetLocalizedOrInputValue("fsqc_" + EventCode), EventOfTheDayTransform));
            // Written anew before the Step, which takes its second line from this counter, so that
            // both show the same number.
            TokenCounter.text = StringUtils.TextForm(Tokens);
            yield return Wait.For(Step(Words.CurrentTokens, TokenCounter.UnformattedText, TokenTransform));
            yield return Wait.For(Step(Words.EndsText, $"#@{LeagueHelper.Now.TodayEnd}##", FakeTransform));
        }
    }

    IEnumerator<Wait?> Step(string first, string second, UIRect about)
    {
        (FirstLineText.text, SecondLineText.text) = (first, second);
        try
        {
            yield return Wait.For(Fade(about, from: 0, to: 1));
            yield return Wait.Real(InfoUpdateInterval);
            yield return Wait.For(Fade(about, from: 1, to: 0));
        }
        finally
        {
            // News begin the round anew, and what they interrupt would stay large until its next turn.
            about.Object.LocalScale = Vector3.One;
        }
    }

    /// <summary>
    /// Half way through, the sine gives sin(45°), about 0.71: fading in, alpha is then 0.71 and the
    /// scale with a Zoom of 1.1 is 1.071; fading out, alpha is 0.29. Capping passed at 1 makes the
    /// last turn land exactly on the target, and the check at the end lets that turn be drawn
    /// before the loop stops.
    /// </summary>
    IEnumerator<Wait?> Fade(UIRect about, float from, float to)
    {
        var begun = Clock.RealNow;
        float passed;
        do
        {
            passed = Math.Min(1, (float)(Clock.RealNow - begun) / AnimationInterval);
            var part = float.Lerp(from, to, MathF.Sin(passed * MathF.PI / 2));
            about.Object.LocalScale = Vector3.Lerp(Vector3.One, Zoom, part);
            FirstLineCanvasGroup.Alpha = SecondLineCanvasGroup.Alpha = part;
            yield return null;
        }
        while (passed < 1);
    }

    void SetGray(bool gray)
    {
        UIExtentions.SetGrayScale(EventIcon, gray);
        UIExtentions.SetGrayScale(CardOfTheDay, gray);
    }
}
