/*
 * Shows one channel's name and replays, and relays the clicks on them. On a change of channel the
 * caller names it with SetupCurrentArena, empties the list with SetupForLoadingReplays, and later
 * either calls RefreshScroll or has the Pane show a failure.
 */
namespace Vantorel;

/// <summary>The replays of one channel, with the ways to its neighbours.</summary>
public sealed class UITVContentWidget : UIWindowContent
{
    public readonly UIAction NextArenaEvent = new(), PreviousArenaEvent = new();
    public readonly UIAction<UITVItemWidget> ShareEvent = new(), ReplayEvent = new(), RedPlayerClickEvent = new(), BluePlayerClickEvent = new();
    public readonly UIAction<UIDeckItemWidget> CardItemClickEvent = new();

    public UIPane Pane = null!;
    public WzText ArenaName = null!, ArenaIndex = null!;
    public UIScrollList Scroll = null!;

    public void SetupCurrentArena(int code)
    {
        // Arena codes start at 1 here; a league comes as its level below 0, so -3 is turned back
        // into level 3.
        if (code < 1)
            (ArenaName.text, ArenaIndex.text) = (LeagueHelper.GetLeagueNameWithoutNumber(-code), GlobalConstants.FormSquadsConstants.LeagueText);
        else
        {
            ArenaName.text = L10N.GetArenaName($"{code}", RulesContext.Client.Config.Value<string>("vorrak_arenas", $"{code}", "Name") ?? "");
            // The number shown is one above the code: arena 4 reads as 5.
            ArenaIndex.text = L10N.Format(GlobalConstants.FormTVConstants.ArenaIndexText, [code + 1]);
        }
    }

    public void SetupForLoadingReplays()
    {
        // Otherwise the last channel's rows would stand under the new name until the answer comes.
        Scroll.Clear();
        Pane.ShowWaiting();
    }

    /// <param name="scrollToIndex">The row that is shown first; -1 for the newest.</param>
    public void RefreshScroll(List<SyncData.TVReplay> replays, int scrollToIndex)
    {
        Pane.ShowRows(Scroll, replays, fromTop: true);
        // A jump only follows for a row that was found; otherwise the list stays at the top, where
        // ShowRows has put it.
        if (scrollToIndex >= 0)
            Scroll.JumpTo(scrollToIndex);
    }

    protected override void OnCreated()
    {
        Scroll.ScrollMoved.Subscribe(static _ => OneShotScreenshotsPool.PutOff());
        // Rows announce clicks through static events with themselves as the argument, so one link
        // for each kind serves however many rows there are.
        PassOn(UITVItemWidget.ReplayClickEvent, ReplayEvent);
        PassOn(UITVItemWidget.ShareClickEvent, ShareEvent);
        PassOn(UITVItemWidget.BluePlayerClickEvent, BluePlayerClickEvent);
        PassOn(UITVItemWidget.RedPlayerClickEvent, RedPlayerClickEvent);
        PassOn(UIDeckItemWidget.OnItemClickEvent, CardItemClickEvent);
    }
}
