namespace Vorrak;

/// <summary>What the window of the best holds: the list of players or that of squads.</summary>
public sealed class UITopContentWidget : UIWindowContent
{
    /// <summary>So many rows pass by on the way to the player's own; those before them are jumped over.</summary>
    const int MAX_SCROLLING_POSITIONS = 20;

    /// <summary>The rows ask for their menus.</summary>
    public readonly UIAction<UIArenaTopWidget> ItemClickEvent = new();
    public readonly UIAction<UIArenaTopSquadsWidget> SquadMenuClickEvent = new();

    public readonly UIAction FindMeEvent = new();
    public readonly UIAction InviteEvent = new();

    public UIPane Pane = null!;
    public UIScrollList TopPlayersScroll = null!;
    public UIScrollList TopSquadsScroll = null!;
    public UISelectableItem FindMe = null!;
    public UISelectableItem Invite = null!;

    /// <summary>The list that is shown.</summary>
    public enum TopMode
    {
        TopPlayers = 0,
        TopSquads = 1,
        None = 2,
    }

    public TopMode CurrentTopMode
    {
        get;
        set
        {
            field = value;
            TopPlayersScroll.Object.Active = value == TopMode.TopPlayers;
            TopSquadsScroll.Object.Active = value == TopMode.TopSquads;
        }
    } = TopMode.None;

    public void UpdateTopPlayersScroll(List<TopPlayersItem> players) => Pane.ShowRows(TopPlayersScroll, players);

    public void UpdateTopSquadsScroll(List<SyncData.SquadInfo> squads) => Pane.ShowRows(TopSquadsScroll, squads);

    public void ScrollToMe(int index) => TopPlayersScroll.ScrollTo(index, MAX_SCROLLING_POSITIONS);

    public void ScrollToMySquad(int index) => TopSquadsScroll.ScrollTo(index, MAX_SCROLLING_POSITIONS);
}
