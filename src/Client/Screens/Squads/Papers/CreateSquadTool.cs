using Words = Vantorel.GlobalConstants.FormSquadsConstants;

namespace Vantorel;

/// <summary>Founds a squad.</summary>
public sealed class CreateSquadTool : SquadPageTool
{
    /// <summary>What the server has refused to found. The papers begin with it, so that nobody writes them twice.</summary>
    static SyncData.SquadInfo? refused;

    /// <summary>The order that the server has not answered yet.</summary>
    SyncData.SquadInfo? ordered;

    public CreateSquadTool(MapView? view, UIFormProxy proxy) : base(view, proxy) => HasPage<UICreateSquadContentWidget>((papers, window) =>
    {
        window.SetFormTitle(Words.CreateSquadTabTitle);
        Subscribe(papers.CreateSquadEvent, squad => Create(papers, squad));
        Subscribe(papers.BadgeEditEvent, badge => Open(new BadgeEditTool(View, badge) { Redraw = papers.RedrawBadge }));
        papers.OpenCreateSquadMode(refused);
        refused = null;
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
                (ordered, SquadDataLoaderHelper.CreatingSquad) = (squad, true);
                papers.ShowCreatingSquadMessage();
            }));
    }

    // The server has told the player why. A refusal of something else leaves the papers alone.
    void OnResponseErrors()
    {
        if (ordered == null)
            return;
        (refused, ordered, SquadDataLoaderHelper.CreatingSquad) = (ordered, null, false);
        // The price comes back with a new world, and that closes all screens.
        if (View != null)
            SavedTools.Save(View);
        GetInvariantContentObject<UICreateSquadContentWidget>((papers, _) => papers?.ComeBack());
    }
}
