using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Finds a squad for a player who has none: among those that would take him, or by its name.</summary>
public sealed class JoinSquadTool : SquadsPageTool
{
    UISquadsContentWidget? lists;

    /// <param name="search">Begins with the search.</param>
    public JoinSquadTool(MapView? view, UIFormProxy proxy, bool search) : base(view, proxy) => HasPage<UISquadsContentWidget>((page, window) =>
    {
        lists = page;
        window.SetFormTitle(Words.SquadsTabTitle);
        Follow(page);
        Show(search);
    });

    public override void Initialize()
    {
        base.Initialize();
        Subscribe(SquadDataLoaderHelper.get.SquadSearchResultsRandomComplete, ShowSuggested);
    }

    public void Show(bool search)
    {
        if (search)
            lists?.SwitchToSearchContent();
        else if (lists != null)
        {
            lists.SwitchToJoinContent();
            // A friend may have founded one this minute.
            Fetch(lists.JoinPane, SquadDataLoaderHelper.get.RequestSquadsToJoin);
        }
    }

    void ShowSuggested() => lists?.RefreshSearchResultsRandom(LibModel.Instance.Squad.SquadSearchResultsRandom ?? []);
}
