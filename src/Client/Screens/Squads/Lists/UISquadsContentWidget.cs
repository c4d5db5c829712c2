/*
 * Shows one of two panes and turns what the player types into SearchSquadsEvent. Nothing is
 * fetched here: whoever listens gets the squads and hands them back through RefreshSearchResults
 * or RefreshSearchResultsRandom.
 */
using Vantorel.Engine;
using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Lists of squads: those that would take the player, and those that a search has found. One of the two is shown.</summary>
public sealed class UISquadsContentWidget : UIBase
{
    public readonly UIAction<UISquadItemWidget> MenuClickEvent = new();
    public readonly UIAction<string> SearchSquadsEvent = new();

    public SceneObject JoinContent = null!, SearchContent = null!;
    public UIPane JoinPane = null!, SearchPane = null!;
    public UIScrollList SquadsSearchResultsRandomScroll = null!;
    public UIScrollList SquadsSearchResultScroll = null!;
    public InputProxy SquadNameInput = null!;
    public UISelectableItem SearchButton = null!;

    public void SwitchToJoinContent() => Switch(toSearch: false);

    public void SwitchToSearchContent() => Switch(toSearch: true);

    public void RefreshSearchResultsRandom(SyncData.SquadInfo[] squads) => JoinPane.ShowRows(SquadsSearchResultsRandomScroll, squads);

    /// <param name="searched">What the player has looked for.</param>
    public void RefreshSearchResults(SyncData.SquadInfo[] squads, string searched)
    {
        SearchPane.ShowRows(SquadsSearchResultScroll, squads, fromTop: true);
        // The searched name comes along with the result because the field was emptied when the
        // search began.
        if (squads.Length == 0)
            SearchPane.ShowEmpty(L10N.Format(Words.FoundNothingFormat, [WzText.AsTyped(searched)]));
    }

    // Called by the field and its button

    public void OnSearchClick()
    {
        // The button is grey for blanks, but OnInputComplete comes here without asking it, so the
        // check is repeated. "  Red Fox " is sought as "Red Fox"; blanks alone end here.
        if (SquadNameInput.Written.Trim() is not { Length: > 0 } name)
            return;
        InvokeUIAction(SearchSquadsEvent, name);
        SquadNameInput.Message = "";
    }

    public void OnInputComplete(InputCompleted input)
    {
        if (!input.Cancelled)
            OnSearchClick();
    }

    public void OnTextChanged(string text) => SearchButton.interactable = !string.IsNullOrWhiteSpace(text);

    protected override void OnCreated()
    {
        base.OnCreated();
        // The limit is read at each call, so a config loaded later counts at once.
        SquadNameInput.InputOwnerTextControlEvent += static text => TypedText.Fit(text, RulesContext.Client.Config.Constants.squad_name_max_chars);
        SquadNameInput.Message = "";
        SearchButton.interactable = false;
        SearchPane.ShowEmpty(Words.SearchNewSquad);
    }

    /// <summary>
    /// Both are set together, so that exactly one is shown.
    /// </summary>
    void Switch(bool toSearch) => (JoinContent.Active, SearchContent.Active) = (!toSearch, toSearch);
}
