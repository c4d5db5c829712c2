using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Looks for other squads by their names, for whoever has one.</summary>
public sealed class SearchSquadTool : SquadsPageTool
{
    public SearchSquadTool(MapView? view, UIFormProxy proxy) : base(view, proxy) => HasPage<UISquadsContentWidget>((lists, window) =>
    {
        window.SetFormTitle(Words.SearchNewSquad);
        Follow(lists);
        lists.SwitchToSearchContent();
    });
}
