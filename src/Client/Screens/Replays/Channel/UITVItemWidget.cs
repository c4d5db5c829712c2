/*
 * Fills a row with both players of a replay, their places and the counts of shares and views, and
 * reports clicks on it. The button handlers raise static events that carry the row itself, so a
 * listener reads the replay from its Data.
 */
namespace Vantorel;

/// <summary>A row of a channel: two players, their decks and their places among the best.</summary>
public sealed class UITVItemWidget : UIReplayBaseWidget<SyncData.TVReplay>
{
    public UIReplayPlayerWidget Blue = null!, Red = null!;
    public WzText ShareCounter = null!, ViewCounter = null!;

    public static readonly UIAction<UITVItemWidget> ReplayClickEvent = new(), ShareClickEvent = new(),
        BluePlayerClickEvent = new(), RedPlayerClickEvent = new();

    // Called by the buttons

    public void OnReplay() => InvokeUIAction(ReplayClickEvent, this);

    public void OnShare() => InvokeUIAction(ShareClickEvent, this);

    public void OnBluePlayerClick() => InvokeUIAction(BluePlayerClickEvent, this);

    public void OnRedPlayerClick() => InvokeUIAction(RedPlayerClickEvent, this);

    protected override void Show(SyncData.TVReplay data)
    {
        if (data.replay is not { } replay)
            return;
        var options = replay.battle_options;
        ShowBattle(replay, data.ShowShareButton);
        // Without a user name the player cannot use the button, even where ShowShareButton is set.
        ShareButton.SetUsable(!string.IsNullOrEmpty(RulesContext.Client.User.userName));
        Show(Blue, options.blue, data.additional_data?.top_blue_place ?? 0);
        Show(Red, options.red, data.additional_data?.top_red_place ?? 0);
        (ShareCounter.text, ViewCounter.text) = (StringUtils.TextForm(data.sharing_count), StringUtils.TextForm(data.view_count));

        void Show(UIReplayPlayerWidget widget, in PlayerBattleData player, int place)
        {
            widget.Show(player, ShowsLevels(options), data);
            // Places count from 1. A place of 0, which also stands for missing additional_data,
            // empties the note, while 3 shows as 3.
            widget.ShowNote(place > 0 ? StringUtils.TextForm(place) : "");
        }
    }
}
