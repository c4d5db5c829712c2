using Vantorel.Engine;

namespace Vantorel;

/// <summary>What all rows about replays have: the battle's mode, when it was, and the way to watch it or to pass it on.</summary>
public abstract class UIReplayBaseWidget<TData> : UIScrollItem<TData> where TData : class, IScrollItemData
{
    /// <summary>Battles under these rules or older ones would go another way today.</summary>
    const int OldestRules = 22;

    public WzText Time = null!, GameModeText = null!;
    public Image GameModeIcon = null!, BattleImage = null!;
    public UISelectableItem ReplayButton = null!, ShareButton = null!;

    protected static bool ReplayButtonEnabled(in BattleOptions options) =>
        options is { red.ai_version: > OldestRules, blue.ai_version: > OldestRules };

    /// <summary>In tournaments all cards are on the same step.</summary>
    protected static bool ShowsLevels(in BattleOptions options) =>
        BattleProcessor.GetTournamentModeFromBattleOptions(options) == TournamentLevels.player_levels;

    protected void ShowBattle(SyncData.Replay replay, bool canShare)
    {
        var options = replay.battle_options;
        Time.text = $"#@{StringUtils.TextForm(replay.created_at)}##";
        var isPlayable = ReplayButtonEnabled(options);
        ReplayButton.SetActive(isPlayable);
        // The word alone says that it has been watched: grey would mean that it can't be again.
        ReplayButton.Text = replay.watched
            ? GlobalConstants.FormVorrakBattleResultConstants.PlayAgain : GlobalConstants.BattleLogConstants.Replay;
        ShareButton.SetActive(canShare && isPlayable);

        var mode = GameModeSettings.GetGameModeConfigByFunction(RulesContext.Client.Config, options.extra?.mode ?? "");
        GameModeText.Object.Active = GameModeIcon.Object.Active = mode != null;
        BattleImage.Object.Active = mode == null;
        if (mode == null)
            return;
        GameModeText.text = L10N.GetLocalizedOrInputValue(mode.Get("name", ""));
        FormUtility.SetImageFromAtlas(GameModeIcon, mode.Get("icon", ""));
    }
}
