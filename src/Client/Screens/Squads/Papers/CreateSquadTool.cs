using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Founds a squad.</summary>
public sealed class CreateSquadTool : SquadPageTool
{
    /// <summary>The order is given, and the server has not answered yet.</summary>
    bool isCreating;

    public CreateSquadTool(MapView? view, UIFormProxy proxy) : base(view, proxy) => HasPage<UICreateSquadContentWidget>((papers, window) =>
    {
        window.SetFormTitle(Words.CreateSquadTabTitle);
        Subscribe(papers.CreateSquadEvent, squad => Create(papers, squad));
        Subscribe(papers.BadgeEditEvent, badge => Open(new BadgeEditTool(View, badge) { Redraw = papers.RedrawBadge }));
        papers.OpenCreateSquadMode();
    });

    static RulesContext Rules => RulesContext.Client;

    public override void Initialize() => Network.Requests.NotifyOnlyErrors += OnResponseErrors;

    public override void UnsubscribeToEvents() => Network.Requests.NotifyOnlyErrors -= OnResponseErrors;

    void Create(UICreateSquadContentWidget papers, SyncData.SquadInfo squad)
    {
        if (squad.name!.Length < Rules.Config.Constants.squad_name_min_chars)
        {
            ShowMessage(Words.SquadNameError, MessageDetailsType.Critical);
            return;
        }
        var order = new SquadCreateAction(Rules, squad.name, squad.description!, squad.min_fame, squad.badge!, (SquadType)squad.type);
        AddMessageBoxTool(
            box => box.SetMessage(UIFormMessageBox.ButtonsSetup.YesNo, Words.CreatingSquadDialogTitle,
                L10N.Format(Words.CreateSquadQuestionFormat, [WzText.AsTyped(squad.name)])),
            yes: _ => this.ExecuteActionWithChecksAndPrompts(order, _ =>
            {
                isCreating = SquadDataLoaderHelper.CreatingSquad = true;
                papers.ShowCreatingSquadMessage();
            }));
    }

    // The server has told the player why. A refusal of something else leaves the papers alone.
    void OnResponseErrors()
    {
        if (!isCreating)
            return;
        isCreating = SquadDataLoaderHelper.CreatingSquad = false;
        GetInvariantContentObject<UICreateSquadContentWidget>((papers, _) => papers?.ComeBack());
    }
}
