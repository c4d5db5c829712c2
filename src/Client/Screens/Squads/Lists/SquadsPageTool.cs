using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>What the two tabs with lists of squads have in common: a search by the name, and a way to each squad.</summary>
public abstract class SquadsPageTool(MapView? view, UIFormProxy proxy) : SquadPageTool(view, proxy)
{
    string searched = "";

    static SquadCache Squad => LibModel.Instance.Squad;

    public override void Initialize() => Subscribe(SquadDataLoaderHelper.get.SquadSearchComplete, ShowFound);

    protected void Follow(UISquadsContentWidget lists)
    {
        Subscribe(lists.SearchSquadsEvent, name => Search(lists, name));
        Subscribe(lists.MenuClickEvent, row => SquadTool.Open(this, row.Data!.id));
    }

    void Search(UISquadsContentWidget lists, string name)
    {
        searched = name;
        Fetch(lists.SearchPane, () => ExecuteAction(new SquadsSearchAction(RulesContext.Client, searched), showMessage: true));
    }

    void ShowFound() => GetInvariantContentObject<UISquadsContentWidget>((lists, _) =>
    {
        // Members look for others.
        var found = Squad.SquadSearchResults?.Where(squad => squad.id != Squad.squadId).ToArray() ?? [];
        lists?.RefreshSearchResults(found, searched);
    });
}
