/*
 * Turns one replay record into a row told from one player's side. Show picks that side by name,
 * orders players and stars to match, and leaves the time, mode and replay buttons to ShowBattle of
 * the base class and each deck to a UIReplayPlayerWidget. OurData and OpponentData keep the pick
 * for whoever handles a click, since the click events pass the row itself.
 */
using Vantorel.Engine;

namespace Vantorel;

/// <summary>A row of the log: how an evening went for the player, against whom and with what.</summary>
public sealed class UIArenaBattleLogWidget : UIReplayBaseWidget<ArenaBattleLogData>
{
    public UIReplayPlayerWidget Our = null!, Opponent = null!;
    public WzText VictoryDefeatText = null!, starsCounter = null!, fameCounter = null!;

    /// <summary>One of them lies behind the word for the result.</summary>
    public SceneObject victoryTitleBack = null!, defeatTitleBack = null!, tieTitleBack = null!;

    public SceneObject FameCounterLayout = null!, ButtonsLayout = null!;

    /// <summary>
    /// Static, so that one subscription hears the clicks of all rows; the argument tells which row
    /// it was.
    /// </summary>
    public static readonly UIAction<UIArenaBattleLogWidget> OnReplayClickEvent = new(), OnShareClickEvent = new(),
        OnOurProfileClickEvent = new(), OnOpponentProfileClickEvent = new();

    /// <summary>The side from which it is told.</summary>
    public PlayerBattleData OurData { get; private set; }

    /// <summary>The other one.</summary>
    public PlayerBattleData OpponentData { get; private set; }

    // Called by the buttons

    public void ReplayButtonClick() => InvokeUIAction(OnReplayClickEvent, this);

    public void ShareButtonClick() => InvokeUIAction(OnShareClickEvent, this);

    public void OnOurProfile() => InvokeUIAction(OnOurProfileClickEvent, this);

    public void OnOpponentProfile() => InvokeUIAction(OnOpponentProfileClickEvent, this);

    protected override void Show(ArenaBattleLogData data)
    {
        var (replay, options) = (data.replay, data.replay.battle_options);
        // Blue is the fallback: when red does not bear the name in data.Player, the row is told
        // from blue's side, even if the name fits neither.
        var isRed = options.red.name == data.Player;
        var (ours, theirs) = isRed ? (options.red, options.blue) : (options.blue, options.red);
        var (ourStars, theirStars) = isRed ? (replay.red_stars, replay.blue_stars) : (replay.blue_stars, replay.red_stars);
        (OurData, OpponentData) = (ours, theirs);
        ShowBattle(replay, data.ShowShareButton);
        Our.Show(ours, ShowsLevels(options), data);
        Opponent.Show(theirs, ShowsLevels(options), data);
        starsCounter.text = $"{ourStars}  -  {theirStars}";
        // Only the sign matters: 1 star against 3 compares as negative, which is a defeat.
        ShowResult(ourStars.CompareTo(theirStars), ours, BattleProcessor.IsFriendlyBattleFromBattleOptions(options));
        ButtonsLayout.Active = data.ShowButtons;
    }

    /// <param name="result">Above 0 for a victory, 0 for a draw.</param>
    void ShowResult(int result, in PlayerBattleData ours, bool isFriendly)
    {
        VictoryDefeatText.text = isFriendly ? GlobalConstants.BattleLogConstants.FriendlyBattle
            : result == 0 ? GlobalConstants.BattleLogConstants.Tie
            : result > 0 ? GlobalConstants.BattleLogConstants.Victory : GlobalConstants.BattleLogConstants.Defeat;
        // The backs follow the stars in friendly battles too, although the word there does not
        // tell the result.
        tieTitleBack.Active = result == 0;
        victoryTitleBack.Active = result > 0;
        defeatTitleBack.Active = result < 0;
        FameCounterLayout.Active = !isFriendly;
        // With win_fame 30 a victory reads +30, and with lose_fame -20 a defeat reads -20. A draw
        // gives a plain 0, as does a victory that brings nothing.
        var change = result == 0 ? 0 : result > 0 ? ours.win_fame : ours.lose_fame;
        // A loss carries its own sign.
        fameCounter.text = result > 0 && change != 0 ? $"+{change}" : StringUtils.TextForm(change);
    }
}
